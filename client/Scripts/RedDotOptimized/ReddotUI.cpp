#include "client/Scripts/RedDotOptimized/ReddotUI.h"

#include <utility>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "engine/base/Time.h"
#include "engine/scene/Type.h"

COMPONENT(ReddotUI, engine::Component, FIELD(Path), OPTIONAL_FIELD(txt), FIELD(hasValue), OPTIONAL_FIELD(sign),
          FIELD(RegistAwake))

void ReddotUI::Awake() {
  if (RegistAwake) RegisterPath();
}

void ReddotUI::Allow(const engine::Node& wearer, bool isAllowed) {
  for (const ReddotUI* badge : wearer.GetAllInChildren<ReddotUI>(true)) badge->node->SetActive(isAllowed);
}

void ReddotUI::RegisterPath() {
  UnRegisterPath();
  treeNode = RedDotController::Instance().AddListener(Path, this, [this](int32_t value) { RedDotCallback(value); });
  SetDisplay(treeNode->Value());
}

void ReddotUI::UnRegisterPath() {
  if (const auto former = std::exchange(treeNode, nullptr)) former->RemoveListener(this);
}

void ReddotUI::RedDotCallback(int32_t value) {
  MyLog::Log("红点刷新，路径:{0},当前帧数:{1},值:{2}", Path, engine::Time::Frame(), value);
  SetDisplay(value);
}

void ReddotUI::SetDisplay(int32_t value) const {
  if (!hasValue) {
    if (sign) sign->node->SetActive(value > 0);
  } else if (txt) {
    if (value > 0) txt->SetText(std::to_string(value));
    txt->node->Parent()->SetActive(value > 0);
  }
}
