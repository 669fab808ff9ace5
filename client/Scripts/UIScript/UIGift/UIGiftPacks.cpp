#include "client/Scripts/UIScript/UIGift/UIGiftPacks.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UIGift.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIGift/UIGiftController.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "engine/scene/Type.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"
#include "tables/ServiceTables.h"
#include "tables/TaskTables.h"

using QuenmarkConfig::GeneralType;

COMPONENT(UIGiftPacks, UIBase, FIELD(morningTimeTxt), FIELD(noonTimeTxt), FIELD(eveningTimeTxt), FIELD(diamondTxt),
          FIELD(giftItems), FIELD(adsReceiveBtn), FIELD(closeBtn))

void UIGiftPacks::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(closeBtn, [] { NetWorkRequest::SkipTimeGift(); });
  UIUtils::ButtonAddListener(adsReceiveBtn, [this] { ClickAdsReceiveBtn(); });
  EventCenter::AddListener<EventMsgType::AdsPlayFailed, &UIGiftPacks::OnGiftPackageAdPlayFailed>(this);
  consumeDiamond = DiamondPrice(QuenmarkConfig::AdsInfoType::GiftPack);
  diamondTxt->SetText(std::to_string(consumeDiamond));
}

void UIGiftPacks::SetViewToControl() { UIGiftController::Instance().UIGiftPacks = this; }

void UIGiftPacks::Refresh() {
  adsReceiveBtn->AllowClick();
  SetGiftPacksView(static_cast<int32_t>(UIGiftController::Instance().Index));
}

void UIGiftPacks::SetGiftPacksView(int32_t index) {
  const auto rowOf = [](GeneralType window) { return ConfigHelper::tableConfig->GetGeneralByGeneral_Type(window); };
  morningTimeTxt->SetText(rowOf(GeneralType::MorningGift)->String_Arg0);
  noonTimeTxt->SetText(rowOf(GeneralType::NoonGift)->String_Arg0);
  eveningTimeTxt->SetText(rowOf(GeneralType::EveningGift)->String_Arg0);
  Rewards.clear();
  if (const auto* row = rowOf(static_cast<GeneralType>(index))) {
    Rewards = UIRuneController::Instance().Raised(row->RewardList_Arg0, QuenmarkConfig::RuneType::TimeGift);
  }
  for (size_t i = 0; i < giftItems.size(); ++i) {
    giftItems[i]->node->SetActive(i < Rewards.size());
    if (i < Rewards.size()) giftItems[i]->ItemSetRewardNoIncome(Rewards[i]);
  }
}

void UIGiftPacks::ClickAdsReceiveBtn() {
  if (!Ledger().ConsumeDiamond(consumeDiamond, false)) return;
  adsReceiveBtn->PauseClick();
  NetWorkRequest::GetGiftRewards();
}

void UIGiftPacks::GetRewardsCallBack() {
  SetGiftPacksView(static_cast<int32_t>(UIGiftController::Instance().Index));  // its rune may have been granted since
  Ledger().ConsumeDiamond(consumeDiamond, true);
  UIGiftController::Instance().EndOffer();
  UIShowRewardsController& popUps = UIShowRewardsController::Instance();
  popUps.AddForm<GiftPacksRewards>(
      Rewards, [&popUps, rewards = Rewards] { popUps.UIShowRewardsView->ShowRewardEffect(rewards); });
  popUps.ShowForm(false);
  Ledger().AddItem(Rewards);
  UIRuneController::Instance().SetRuneData(QuenmarkConfig::RuneType::TimeGift, 1);
  SDKTool::OnAdsModuleActived(QuenmarkConfig::FucntionModuleType::DailyGift);
  SDKTool::OnPropOutPutEvent("早中晚礼包获得道具", Rewards);
  SDKTool::OnCurrencyOutPutEvent("早中晚礼包获得货币", "", Rewards);
}

void UIGiftPacks::OnGiftPackageAdPlayFailed(AdsType adsType) {
  MyLog::Log("每日礼包数广告失败回调， 广告类型：{0}", QuenmarkConfig::NameOf(adsType));
  if (adsType == AdsType::GiftPacks) adsReceiveBtn->AllowClick();
}
