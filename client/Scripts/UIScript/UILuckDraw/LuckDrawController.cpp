#include "client/Scripts/UIScript/UILuckDraw/LuckDrawController.h"

#include <algorithm>

#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UILuckDraw/UILuckDraw.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "engine/base/Time.h"
#include "engine/motion/Clip.h"

void LuckDrawController::Init() {
  luckDrawModel.Init();
  adsCfg = SystemControl::Get<AdsSystem>()->GetAdsConfigByAdsInfoType(QuenmarkConfig::AdsInfoType::LuckDraw);
}

void LuckDrawController::PrizeDrawn() {
  if (!uiLuckDraw || !uiLuckDraw->ActiveAndEnabled()) return GetRewards();
  prize.emplace();
  uiLuckDraw->StartLuckDraw();
}

void LuckDrawController::StartLuckDraw() {
  const float frame = engine::Time::Delta();
  runTime += frame * 1.3f;
  if (runTime <= timer) return;
  PlayShortSound("ui_luckdraw_1");
  uiLuckDraw->SelectBGSetParent(index);
  timer = curRound < allRound ? std::max(timer - frame, timeInterval) : std::min(timer + frame, 3 * timeInterval);
  if (curRound == allRound && index == luckDrawModel.luckDrawPos) LuckDrawEnd();
  if (++index == std::ssize(uiLuckDraw->luckItemLst)) {
    index = 0;
    ++curRound;
  }
  runTime = 0;
}

void LuckDrawController::LuckDrawEnd() {
  if (!isStart) return;
  isStart = false;
  timer = originTimer;
  auto* flash = uiLuckDraw->selectBG->Get<engine::ClipPlayer>();
  flash->Play();
  uiLuckDraw->MiddlePos->SetAnimation(0, "attack", false);
  PlayShortSound("LuckDrawTongue");
  Timer::Register(nullptr, flash->Length("Lucky_bg3"), [this] {
    GetRewards();
    index = 0;
  });
}

void LuckDrawController::GetRewards() {
  ClaimButtons claim;
  claim.normalAction = [this] { PrizeClaimed(); };
  UIShowRewardsController& popUps = UIShowRewardsController::Instance();
  popUps.AddForm<LuckDrawShowRewards>(luckDrawModel.GetReardsItem, ShowRewardsItemType::MiddleReward, claim);
  prize.reset();
  popUps.ShowForm(false);
}

void LuckDrawController::PrizeClaimed() {
  if (uiLuckDraw) {
    uiLuckDraw->InitLuckDrawView();
    luckDrawModel.InitLuckDrawData();
  }
  MyLog::Log("抽奖单倍领取");
  SDKTool::OnPropOutPutEvent("抽奖获得道具", luckDrawModel.GetReardsItem);
  SDKTool::OnCurrencyOutPutEvent("抽奖获得货币", "", luckDrawModel.GetReardsItem);
}

void LuckDrawController::GetRaffleRewards() {
  const std::vector<QuenmarkConfig::RewardItem> tickets{
      {static_cast<int32_t>(adsCfg->Arg1), static_cast<int32_t>(adsCfg->Arg2)}};
  ShowRewardPopUp<RaffleShowRewards>(tickets);
  SDKTool::OnPropOutPutEvent("获得抽奖券道具", tickets);
  --luckDrawModel.luckDarwADCount;
  if (uiLuckDraw) uiLuckDraw->RefreshLuckyNum();
}
