#include "client/Scripts/UIScript/UILoading/UILoadingView.h"

#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(UILoadingView, UIBase, FIELD(mask))

namespace {

engine::Job maskDelay(engine::Ref<engine::Node> mask) {
  co_await engine::Seconds(0.5);
  if (mask) mask->SetActive(true);
}

}  // namespace

void UILoadingView::OnEnable() {
  mask->SetActive(false);
  StartJob(maskDelay(mask));
}
