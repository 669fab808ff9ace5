/*
 * Sets the triggers OnEnter and OnExit on the animator, and hides the node once the clip Exit has
 * had time to play.
 */
#include "client/Scripts/UIScript/UIAnimator/UIAnimator.h"

#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(UIAnimator, engine::Component, OPTIONAL_FIELD(ani))

namespace {

engine::Job OnPlayAnimationEnd(engine::Ref<UIAnimator> panel, float time) {
  co_await engine::Seconds(time);
  // The panel may have been destroyed during the wait.
  if (panel) panel->Hide();
}

}  // namespace

void UIAnimator::Awake() {
  if (!ani) ani = node->Get<engine::Animator>();
}

void UIAnimator::OnEnable() {
  if (ani) ani->SetTrigger("OnEnter");
}

void UIAnimator::Hide() { node->SetActive(false); }

void UIAnimator::CloseView() {
  if (ani) ani->SetTrigger("OnExit");
  // Without an animator or that clip the wait is 0 seconds.
  const engine::Clip* exit = ani ? ani->FindClip("Exit") : nullptr;
  StartJob(OnPlayAnimationEnd(this, exit ? exit->length : 0));
}
