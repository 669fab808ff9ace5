/*
 * Shows the gifts as cells with picture, count and popularity, and sends one as soon as its cell
 * is switched on. ShowPresents fills the cells on opening and again after a sent gift. The cell
 * only passes its ID to PresentController, whose callback closes the panel.
 */
#include "client/Scripts/UIScript/UIBeautyContest/Present/UIPresentView.h"

#include <algorithm>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIBeautyContest/Present/PresentController.h"
#include "engine/scene/Type.h"

COMPONENT(UIPresentItem, engine::Component, FIELD(selfToggle), FIELD(image), FIELD(number), FIELD(popValue))
COMPONENT(UIPresentView, UIBase, FIELD(backBtn), FIELD(presentItems))

void UIPresentItem::Awake() {
  UIUtils::ToggleAddListener(selfToggle, [this](bool isOn) { OnPresentSelected(isOn); });
}

void UIPresentItem::SetItemDisplay(const QuenmarkConfig::RewardItem& item) {
  constexpr float opacityWhenOut = 0.45f;
  Data = item;
  image->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(item.ItemID));
  number->SetText(ToText(item.ItemNumber));
  popValue->SetText(ToText(UIPresentModel::GetPopularityAdditionByID(item.ItemID)));
  node->SetOpacity(item.ItemNumber > 0 ? 1 : opacityWhenOut);
  // Without notifying, as refilling a cell must not count as a tap. The next line lifts the lock
  // from OnPresentSelected, unless the last gift is gone.
  selfToggle->SetOnWithoutNotify(false);
  selfToggle->SetInteractable(item.ItemNumber > 0);
}

void UIPresentItem::OnPresentSelected(bool isOn) {
  if (Data.ItemID == 0) return MyLog::LogError("没有礼物数据！");
  if (!isOn) return;
  // Locks the cell before sending, so quick taps can't spend a second gift while the answer is
  // pending.
  selfToggle->SetInteractable(false);
  PlayShortSound("ui_btn");
  PresentController::Instance().GetGift(Data.ItemID);
}

void UIPresentView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(backBtn, [this] { Close(); });
}

void UIPresentView::SetViewToControl() { PresentController::Instance().presentView = this; }

// The match goes on behind it, so that isn't darkened.
void UIPresentView::Refresh() {
  UIManager::Instance().CloseMask(false);
  ShowPresents();
}

void UIPresentView::ShowPresents() {
  const auto gifts = UIPresentModel::GetUIPresentItems();
  // Stops at the shorter list: with six gifts and four cells, the four lowest IDs are shown; with
  // fewer gifts than cells, the spare cells stay untouched.
  for (size_t i = 0; i < std::min(gifts.size(), presentItems.size()); ++i) presentItems[i]->SetItemDisplay(gifts[i]);
}

void UIPresentView::Close() {
  MyLog::Log("Back clicked!");
  CloseUIBase();
}
