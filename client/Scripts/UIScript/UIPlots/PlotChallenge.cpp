/*
 * Settles the present main task and leads on to the next. OnPKClick compares the player's GDP with
 * the task's target; a defeat goes straight to its pop-up, while a success is first sent to the
 * server through the model. NormalLogic is the action given to the rewards pop-up, and it moves
 * the model on. The callbacks hold this view, so it must stay alive after CloseUIBase.
 */
#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIPlots/PlotsController.h"
#include "client/Scripts/UIScript/UIPlots/UIPlotInfoView.h"
#include "client/Scripts/UIScript/UIShowRewards/ContestRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "tables/CommonTables.h"
#include "tables/StoryTables.h"

// What comes of a main task when the player says that it is done.

void UIPlotInfoView::OnPKClick() {
  CloseUIBase();
  const TokenNum target = std::to_string(define->LimitCond.TargetGDP);
  // Reaching the target exactly is enough: a GDP of 500 against a target of 500 succeeds.
  ShowResult(SystemControl::Get<PlayerSystem>()->GetGdp() >= target);
}

// The reward is shown when the server has taken the task, so that a refused one can be tried again.
void UIPlotInfoView::ShowResult(bool result) {
  if (result) {
    PlotsController::Instance().uiPlotInfoModel->SetData(0, [this] {
      PlayShortSound("telecast_finish_success");
      GetSuccessRewards();
    });
  } else {
    PlayShortSound("telecast_finish_defeat");
    GetFailureRewards();
  }
}

void UIPlotInfoView::GetSuccessRewards() {
  ClaimButtons claim;
  claim.normalAction = [this] { NormalLogic(); };
  PlayShortSound("contest_over");
  ShowRewardPopUp<UIPlotsSuccessShowRewards>(Localization::Get("PKSuccessLinesStr"), define->RewardList,
                                             ShowRewardsItemType::BottomReward, std::move(claim));
}

void UIPlotInfoView::GetFailureRewards() {
  ShowRewardPopUp<UIPlotsFailuerShowRewards>(RewardItemList(), Localization::Get("PKFauilureStr"),
                                             Localization::Get("PKFailureLinesStr"));
}

void UIPlotInfoView::NormalLogic() {
  // SuccessTask moves the model to the next task, but define still points at the finished one, so
  // the reports below carry the rewards that were just earned.
  SuccessTask();
  SDKTool::OnAdsModuleActived(QuenmarkConfig::FucntionModuleType::Target);
  SDKTool::OnPropOutPutEvent("目标挑战获得道具", define->RewardList);
  SDKTool::OnCurrencyOutPutEvent("目标挑战获得货币", "", define->RewardList);
}

void UIPlotInfoView::SuccessTask() {
  UIPlotInfoModel& plots = *PlotsController::Instance().uiPlotInfoModel;
  // Finishing task 7 makes 8 the present one. After the last task CurPlotDefine becomes null, and
  // showNext passes that on when it runs.
  plots.SetCurTalkID(static_cast<uint32_t>(define->ID) + 1);
  const auto showNext = [&plots] { TopInfoController::Instance().UpdateTipsText(plots.CurPlotDefine, true); };
  if (UITopInfoView* bar = TopInfoController::Instance().UITopInfoView) bar->SetPlotsInfoUnlock(showNext);
}
