/*
 * The shared part of the purchase dialogs: it wires the buttons and the slider to virtual methods
 * that each dialog supplies, and writes the player's three currencies. The top bar's title image
 * is hidden on Refresh and has to come back however the dialog ends, so both Close and OnClosed
 * show it.
 */
#include "client/Scripts/UIScript/UICommon/UIPurchase.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "engine/scene/Type.h"

COMPONENT(UIPurchase, UIBase, FIELD(itemImage), FIELD(priceTxt), FIELD(purchaseNumTxt), FIELD(purchaseBtn),
          FIELD(purchaseCostTxt), FIELD(purchaseSlider), FIELD(closeBtn), FIELD(GoldText), FIELD(GDPText),
          FIELD(DiamText))

void UIPurchase::Awake() {
  UIBase::Awake();
  // Gold, GDP and diamonds are all rewritten on this one event, the only one listened to here.
  EventCenter::AddListener<EventMsgType::GoldChange, &UIPurchase::TitleRefresh>(this);
  UIUtils::ButtonAddListener(purchaseBtn, [this] { OnPurchaseBtnClicked(); });
  UIUtils::ButtonAddListener(closeBtn, [this] { Close(); });
  purchaseSlider->onChange.Add(this, [this](float value) { OnSliderChanged(value); });
}

void UIPurchase::Refresh() {
  TopInfoController::Instance().ShowTitleImage(false);
  TitleRefresh();
}

void UIPurchase::TitleRefresh() {
  const auto* player = SystemControl::Get<PlayerSystem>();
  GoldText->SetText(player->GetGold().TokenCountText());
  GDPText->SetText(player->GetGdp().TokenCountText());
  DiamText->SetText(std::to_string(player->GetDiamond()));
}

// Doesn't close the form: an override has to do that besides calling this.
void UIPurchase::Close() { TopInfoController::Instance().ShowTitleImage(true); }

// A talk closes all pop-ups without asking them.
void UIPurchase::OnClosed() {
  UIBase::OnClosed();
  TopInfoController::Instance().ShowTitleImage(true);
}
