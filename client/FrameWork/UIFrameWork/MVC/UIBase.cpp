/*
 * Takes a form through opening and closing. OnEnter raises the open mask, shows and refreshes the
 * form and starts a job that waits for the clip "Enter"; OnShowed then lowers the mask. OnExit
 * blocks presses and starts a job for the clip "Exit", after which OnClosed hides the form. Each
 * of the two first finishes the other's pending job, so its closing steps and callbacks still run,
 * and in order.
 */
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Type.h"
#include "engine/widgets/Pointer.h"

COMPONENT(Framework::UIBase, engine::Component, FIELD(uiBaseType), FIELD(isFirstView))

namespace Framework {

// The names stand in the order of the enum's values, and the null marks the end; a new value needs
// its name at the same position.
const char* const* EnumNames(UIBaseType) {
  static const char* const names[] = {"Normal", "Fixed",    "PopUp",   "NonFixed", "Menu",
                                      "Page",   "Tutorial", "NetWork", nullptr};
  return names;
}

namespace {

void ShowOpenMask(bool show) {
  if (UIRoot* root = UIRoot::Instance()) root->OpenMask->SetActive(show);
}

void BlockPresses(engine::Node& form, bool block) {
  auto* blocker = form.Get<engine::PressBlocker>();
  (blocker ? blocker : form.Add<engine::PressBlocker>())->SetEnabled(block);
}

// The form may be destroyed during the wait, hence the reference and the check after it. The extra
// frame means that even a clip of length 0 ends after OnEnter has stored the job's handle.
engine::Job EndEntering(engine::Ref<UIBase> view, float seconds) {
  co_await engine::NextFrame();
  co_await engine::Seconds(seconds);
  if (view) view->FinishEntering();
}

engine::Job EndClosing(engine::Ref<UIBase> view, float seconds) {
  co_await engine::NextFrame();
  co_await engine::Seconds(seconds);
  if (view) view->FinishClosing();
}

}  // namespace

void UIBase::Awake() {
  SetViewToControl();
  animator = node->Get<engine::Animator>();
}

// What was destroyed while it was open must not leave its masks behind.
void UIBase::OnDestroy() {
  if (enterCoroutine.Running()) ShowOpenMask(false);
  if (uiBaseType == UIBaseType::PopUp && node->ActiveSelf()) UIManager::Instance().ForgetPopUp(*this);
}

void UIBase::OnEnter() {
  // A closing that is still playing must end first; its OnClosed would otherwise hide the form
  // just after it was shown again.
  FinishClosing();
  ShowOpenMask(true);
  OnShow();
  if (AudioManager* audio = AudioManager::Instance()) {
    audio->LongMusicCheckTrigger(myName);
    if (uiBaseType == UIBaseType::PopUp) audio->PlayShortSound("interface");
  }
  if (animator) animator->SetTrigger("OnEnter");
  if (enterCoroutine) MyLog::Log("停止协程enterCoroutine");
  enterCoroutine.Stop();
  // Tested after OnShow, which activates the node. A form that is still inactive, for example
  // under a hidden parent, counts as shown at once, or the mask would stay up.
  if (ActiveAndEnabled()) {
    enterCoroutine = engine::Job::Start(EndEntering(this, ClipLength("Enter")));
  } else {
    OnShowed();
  }
  UIRoot* root = UIRoot::Instance();
  if (engine::Animator* mask = root ? root->popMask->Get<engine::Animator>() : nullptr) mask->SetTrigger("OnEnter");
}

void UIBase::OnShow() {
  MyLog::Log(ClassName() + "  OnShow");
  node->SetActive(true);
  engine::Guard(ClassName() + "::Refresh", [this] { Refresh(); });
}

void UIBase::OnShowed() {
  ShowOpenMask(false);
  // Called through a copy, since the action may replace onEnteredAction while it runs.
  if (const auto action = onEnteredAction) action();
}

void UIBase::OnExit() {
  // Lowers the open mask and runs onEnteredAction if the form is closed while its opening still
  // plays.
  FinishEntering();
  engine::Guard(ClassName() + "::OnClosing", [this] { OnClosing(); });
  if (animator) animator->SetTrigger("OnExit");
  if (exitCoroutine) MyLog::Log("停止协程exitCoroutine");
  exitCoroutine.Stop();
  if (!ActiveAndEnabled()) return;
  BlockPresses(*node, true);  // or a double tap would buy twice
  exitCoroutine = engine::Job::Start(EndClosing(this, ClipLength("Exit")));
}

void UIBase::OnClosed() {
  MyLog::Log(ClassName() + "  OnClosed");
  // Hidden before the action runs, so an action that opens the form again is not undone here.
  OnHide();
  if (const auto action = onClosedAction) engine::Guard(ClassName() + "::onClosedAction", action);
  if (uiBaseType == UIBaseType::PopUp) UIManager::Instance().MaskClose();
}

void UIBase::OnHide() { node->SetActive(false); }

// The job counts as over before the call: that may open or close the form again.
void UIBase::FinishEntering() {
  if (!enterCoroutine.Running()) return;
  enterCoroutine.Stop();
  OnShowed();
}

void UIBase::FinishClosing() {
  // With nothing pending this does nothing, so the job and OnEnter can both call it and OnClosed
  // still runs once for a closing.
  if (!exitCoroutine.Running()) return;
  exitCoroutine.Stop();
  // The node is used again at the next opening, so the block must not outlast the closing.
  BlockPresses(*node, false);
  OnClosed();
}

void UIBase::CloseUIBase() { UIManager::Instance().CloseUIForms(ClassName()); }

void UIBase::DestroySelf() { node->Destroy(); }

// Without an animator or such a clip the length is 0, which adds no wait beyond the job's one
// frame.
float UIBase::ClipLength(const char* name) const {
  const engine::Clip* clip = animator ? animator->FindClip(name) : nullptr;
  return clip ? clip->length : 0;
}

bool IsShown(const UIBase* form) { return form && form->node->ActiveInHierarchy(); }

}  // namespace Framework
