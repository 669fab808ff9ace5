#include "client/Scripts/UIScript/UIPVE/UIPVERewardView.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "engine/scene/Type.h"
#include "tables/ServiceTables.h"

COMPONENT(UIPVERewardView, UIBase, FIELD(MinuteText), FIELD(ProfitText), FIELD(diamondTxt), FIELD(AdBtn),
          FIELD(CloseBtn))

void UIPVERewardView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(AdBtn, [this] { AdClick(); });
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseUIBase(); });
  consumeDiamond = DiamondPrice(QuenmarkConfig::AdsInfoType::PVEMeatReward);
  diamondTxt->SetText(ToText(consumeDiamond));
}

void UIPVERewardView::Refresh() {
  const auto* info = Data<PVERewardInfo>();
  if (!info) return;
  rewardInfo = *info;
  const int32_t minutes = info->rewardItems.empty() ? 0 : info->rewardItems.front().ItemNumber;
  MinuteText->SetText(ToText(minutes));
  ProfitText->SetText(Buildings().GetCurPBGold(minutes * 60).TokenCountText());
}

void UIPVERewardView::AdClick() {
  if (!Ledger().ConsumeDiamond(consumeDiamond, false)) return;
  UIPVEController::Instance().model->PveReward(rewardInfo.plotID, [view = engine::Ref(this)] {
    if (view) view->Bought();
  });
}

void UIPVERewardView::Bought() {
  Ledger().ConsumeDiamond(consumeDiamond, true);
  UIPVEController::Instance().model->GetRewardsIDList.insert(rewardInfo.plotID);
  ShowRewardPopUp<NormalOneCloseBtnShowRewards>(rewardInfo.rewardItems);
  CloseUIBase();
  if (rewardInfo.CurBoxItem) rewardInfo.CurBoxItem->SetNormalType();
}
