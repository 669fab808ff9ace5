#include "client/Scripts/UIScript/UIECom/Purchase/UISpecialtyPurchase.h"

#include <algorithm>

#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/Network/Request/UIECom.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"

COMPONENT(UISpecialtyPurchase, UIPurchase, FIELD(spcNameTxt), FIELD(tutorialHand))

void UISpecialtyPurchase::SetViewToControl() { EComController::Instance().uiSpecialtyPurchase = this; }

void UISpecialtyPurchase::Refresh() {
  UIPurchase::Refresh();
  tutorialHand->SetActive(false);
  specialty.reset();
  if (!Data<Specialty>()) return MyLog::LogError("UISpecialtyPurchase Refresh specialty is null");
  specialty = *Data<Specialty>();
  specialty->PurchasePrice = specialty->Price;
  itemImage->SetSprite(specialty->SpecialtySprite());
  spcNameTxt->SetText(specialty->Name());
  priceTxt->SetText(specialty->Price.TokenCountText());

  const int32_t room = EComController::Instance().GetCurWhBalance();
  const int32_t affordable = Ledger().CalculateAvailableNum(QuenmarkConfig::PropertyDefine::Gold, specialty->Price);
  purchaseSlider->SetValue(0);
  purchaseSlider->SetMax(static_cast<float>(std::min(room, affordable)));
  OnSliderChanged(0);
  if (room < 1) {
    purchaseCostTxt->SetText(Localization::Get("WarehouseIsFull"));
  } else if (affordable < 1) {
    purchaseCostTxt->SetText(Localization::Get("GoldShortage"));
  }
}

void UISpecialtyPurchase::ShowTutorialHand() { tutorialHand->SetActive(true); }

TokenNum UISpecialtyPurchase::CalculateCost() const { return specialty ? specialty->Price * PurchaseNum : TokenNum(); }

void UISpecialtyPurchase::OnSliderChanged(float value) {
  tutorialHand->SetActive(false);
  PurchaseNum = FloatTools::ToInt32(value);
  purchaseNumTxt->SetText(std::to_string(PurchaseNum));
  purchaseCostTxt->SetText(Localization::Get("SpecialtyPurchaseCost", CalculateCost().TokenCountText()));
  purchaseBtn->AllowClickIf(value > 0);
}

void UISpecialtyPurchase::OnPurchaseBtnClicked() {
  if (!specialty || PurchaseNum <= 0) {
    Message::PushKey("SpecPurchase");
    return MyLog::Log("先选择购买数量");
  }
  if (!Ledger().ConsumeGold(CalculateCost())) return MyLog::Log("确认购买时,金币不足,检查进度条的赋值");
  specialty->Num = PurchaseNum;
  AddSpecialtyCallBack = [this, bought = *specialty] {
    EComController::Instance().AddSpecialty(bought);
    TutorialController::Instance().ReportStep(GuideStep::BuyGoods);
    Close();
  };
  NetWorkRequest::EcomBuy(specialty->ID, specialty->Num, specialty->DiscountTag);
}

void UISpecialtyPurchase::Close() {
  UIPurchase::Close();
  CloseUIBase();
}

// Closed without a purchase, it sends the guide back to the offers, unless the player can't buy any.
void UISpecialtyPurchase::OnClosed() {
  UIPurchase::OnClosed();
  TutorialController& guide = TutorialController::Instance();
  if (!guide.IsAt(GuideStep::BuyGoods)) return;
  if (purchaseSlider->Max() < 1) return guide.DefeatDone();
  guide.GoTo(GuideStep::ChooseGoods);
}
