#include "client/Scripts/UIScript/UIPolicy/SelectableItem.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "engine/scene/Type.h"

COMPONENT(SelectableItem, UIItem, FIELD(selfToggle), FIELD(selectedEfx))

void SelectableItem::Start() {
  UIUtils::ToggleAddListener(selfToggle, [this](bool isOn) { OnToggled(isOn); });
}

void SelectableItem::OnEnable() {
  if (selfToggle->IsOn()) selectedEfx->Play();
}

bool SelectableItem::ShowSelection(bool isOn) {
  if (Data.ItemID == 0) {
    MyLog::LogError("没有政策数据");
    return false;
  }
  if (!isOn) selectedEfx->Stop();
  if (isOn && selfToggle->IsOn()) selectedEfx->Play();
  return true;
}
