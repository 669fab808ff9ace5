#include "client/Scripts/UIScript/UIStore/UIStoreView.h"

#include <charconv>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIStore/StoreScrollView.h"
#include "client/Scripts/UIScript/UIStore/UIStoreController.h"
#include "engine/scene/Type.h"

COMPONENT(UIStoreView, UIBase, FIELD(VIPBtn), FIELD(BuyVIPBtn), FIELD(storeScrollView), FIELD(CloseBtn),
          FIELD(diamondTxt), FIELD(moneyIcon), FIELD(diamIcon), FIELD(Ad))

std::string StorePriceText(const QuenmarkConfig::StoreDefine& row) {
  char text[32];
  return {text, std::to_chars(text, std::end(text), row.Price, std::chars_format::general, 7).ptr};
}

void UIStoreView::Awake() {
  UIBase::Awake();
  const auto openCard = [] { UIManager::Instance().ShowUIForms("StoreVIPView"); };
  UIUtils::ButtonAddListener(VIPBtn, openCard);
  UIUtils::ButtonAddListener(BuyVIPBtn, openCard);
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseUIBase(); });
  EventCenter::AddListener<EventMsgType::DiamondChange, &UIStoreView::RefreshDiamond>(this);
}

void UIStoreView::SetViewToControl() { UIStoreController::Instance().view = this; }

void UIStoreView::Refresh() {
  storeScrollView->Refresh();
  RefreshVIPButtons();
  RefreshDiamond();
}

void UIStoreView::RefreshVIPButtons() {
  const VIPData& vip = UIStoreController::Instance().model.vipData;
  VIPBtn->AllowClickIf(!vip.isGetRewards);
  VIPBtn->node->SetActive(vip.isVIP);
  BuyVIPBtn->node->SetActive(!vip.isVIP);
}

void UIStoreView::RefreshDiamond() {
  diamondTxt->SetText(std::to_string(SystemControl::Get<PlayerSystem>()->GetDiamond()));
}

const UIStoreView::Sprite& UIStoreView::IconOf(QuenmarkConfig::CostType costType) const {
  using enum QuenmarkConfig::CostType;
  return costType == Diamond ? diamIcon : costType == AD ? Ad : moneyIcon;
}
