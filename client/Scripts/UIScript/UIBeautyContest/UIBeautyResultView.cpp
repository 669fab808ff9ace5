/*
 * Shows the outcome of a match and takes the claim of its rewards. Refresh reads the score and
 * rank straight from the contest model, so both have to be final before the form is opened. It
 * also has the model build the reward list, from which the cells are filled. The claim closes the
 * form, then lets the supervisor controller handle its level-up, and last asks the contest
 * controller for the rewards.
 */
#include "client/Scripts/UIScript/UIBeautyContest/UIBeautyResultView.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/EffectScript/ChangeSpineAni.h"
#include "client/Scripts/Tools/SpineTools.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/scene/Type.h"

COMPONENT(UIBeautyResultView, UIBase, FIELD(finalPopValue), FIELD(lines), FIELD(rankTxt), FIELD(winnerObj),
          FIELD(supervisorSkeleton), FIELD(changeSpineAni), FIELD(signInPool), FIELD(getRewardBtn))

void UIBeautyResultView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(getRewardBtn, [this] { GetRewardClicked(); });
}

void UIBeautyResultView::SetViewToControl() { BeautyContestController::Instance().resultView = this; }

void UIBeautyResultView::Refresh() {
  const BeautyContestController& contest = BeautyContestController::Instance();
  // The claim of the previous match left the button locked.
  getRewardBtn->SetInteractable(true);
  finalPopValue->SetText(ToText(contest.beautyModel->player.Popularity));
  lines->SetText(contest.GetResultLine());
  rankTxt->SetText(ToText(contest.beautyModel->rank));
  winnerObj->SetActive(contest.beautyModel->rank == 1);
  SetResultHeadSpine();
  RefreshRewardList();
}

void UIBeautyResultView::SetResultHeadSpine() {
  const UIBeautyContestModel& match = *BeautyContestController::Instance().beautyModel;
  // Without a figure the skeleton stays as it was, and the idle sequence isn't started.
  if (!match.player.aniPrefab) return;
  SpineTools::CopySkeletonGraphic(*supervisorSkeleton, *match.player.aniPrefab->GetInChildren<engine::Figure>());
  supervisorSkeleton->SetAnimation(0, match.rank == 1 ? "win" : "lose", true);  // until the first kiss
  changeSpineAni->StartIdle();
}

void UIBeautyResultView::RefreshRewardList() {
  const BeautyContestController& contest = BeautyContestController::Instance();
  // The list is rebuilt on every refresh, and this call can also show the message that all pieces
  // are collected.
  contest.beautyModel->GetRewardListByRank(contest.CurStage);
  signInPool->DespawnAll();
  for (const QuenmarkConfig::RewardItem& reward : contest.beautyModel->RewardList) {
    signInPool->Spawn()->Get<UIItem>()->ItemSetReward(reward);
  }
}

void UIBeautyResultView::GetRewardClicked() {
  // Locked before anything else, so a second press can't claim the same rewards again.
  getRewardBtn->SetInteractable(false);
  MyLog::Log("比赛结果页面关闭!");
  CloseUIBase();
  SupervisorController::Instance().BeautyResultLevelUp();
  BeautyContestController::Instance().GetRewards();
}
