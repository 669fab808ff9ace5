#include "client/Scripts/UIScript/UILoading/UILoadingView.h"

#include "engine/Node.h"
#include "engine/Type.h"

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
