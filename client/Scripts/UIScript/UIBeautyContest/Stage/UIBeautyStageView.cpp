/*
 * Fills the stage page: each stage gets its title, GDP limit and piece icons in Awake, and Refresh
 * uncovers the stages that have opened since. Tapping a stage stores its number and opens the
 * participation form. Awake also asks the server for the wins towards the hidden supervisor;
 * SetHiddenSpvsrBtn takes them, saves them for the roster's dot and shows the progress. Lists
 * count from 0 but stages from 1, hence the index + 1 throughout.
 */
#include "client/Scripts/UIScript/UIBeautyContest/Stage/UIBeautyStageView.h"

#include <algorithm>

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Request/UIBeautyContest.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Stage/BeautyStageController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Stage/UIHiddenSpvsr.h"
#include "client/Scripts/UIScript/UICommon/ProgressBar.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/app/Settings.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"
#include "tables/TokenNum.h"

COMPONENT(UIBeautyStageView, UIBase, FIELD(enrollBtn), FIELD(stageGdpTxtList), FIELD(stageTitleTxtList),
          FIELD(stageMaskList), FIELD(stagePieces), FIELD(hiddenBtn), FIELD(spvsrDes), FIELD(spvsrProgress),
          FIELD(imgProgress), FIELD(spvsrInfo), FIELD(scrollView))

namespace {

// The roster lights its hidden dot from these settings, also after a restart. It tests the progress for equality.
void StoreHiddenProgress(int32_t winTimes, bool isGained) {
  const UISupervisorModel& roster = *SupervisorController::Instance().supervisorModel;
  const std::string id = ToText(roster.GetHiddenMissionSpvsrID());
  // Capped at the goal so that the equality test still holds after further wins: with a goal of 5,
  // 7 wins are stored as 5.
  engine::Settings::SetInt(id + "progress", std::min(winTimes, roster.SpvsrUnlockDefine.Int_Arg0));
  engine::Settings::SetInt(id + "gain", isGained);
  roster.SetHiddenSpvsrDotState();
}

}  // namespace

void UIBeautyStageView::Awake() {
  UIBase::Awake();
  const UIBeautyStageModel& stages = BeautyStageController::Instance().StageModel;
  for (int32_t i = 0; i < std::ssize(enrollBtn); ++i) {
    // The index is captured by value, since the loop variable is gone by the time the button is
    // tapped.
    UIUtils::ButtonAddListener(enrollBtn[i], [this, i] { OnEnrollBtnClicked(i); });
    const std::string limit = ConvertTokenTools::ConverToString(stages.GetStageLimit(i + 1));
    stageGdpTxtList[i]->SetText(Localization::Get("BeautyStageUnlock", limit));
    stageTitleTxtList[i]->SetText(stages.GetStageTitle(i + 1));
    SetPieceDisplay(i);
  }
  UIUtils::ButtonAddListener(hiddenBtn, [this] { OnHiddenBtnClicked(); });
  NetWorkRequest::GetBeautyHide();
}

void UIBeautyStageView::SetViewToControl() { BeautyStageController::Instance().StageView = this; }

void UIBeautyStageView::Refresh() {
  SetEnrollBtnState();
  spvsrInfo->Hide();
}

void UIBeautyStageView::SetPieceDisplay(int32_t index) {
  // There may be fewer icon holders than enroll buttons; such a stage keeps its texts and only
  // goes without icons.
  if (index >= std::ssize(stagePieces)) return MyLog::Log("没有该阶段的村花大赛：{0}", index + 1);
  int place = 0;
  for (const uint32_t piece : BeautyContestController::Instance().beautyModel->GetPieceListByStage(index + 1)) {
    const Supervisor* owner = SupervisorController::Instance().GetSupervisorByPieceID(static_cast<int32_t>(piece));
    // The place advances even when a piece has no owner, so the later pieces keep their own icons.
    // The check for a missing icon covers a stage with more pieces than places.
    engine::Node* icon = stagePieces[index]->Child(place++);
    if (owner && icon) icon->Get<engine::Image>()->SetSprite(owner->PieceSprite);
  }
}

void UIBeautyStageView::SetEnrollBtnState() {
  for (int32_t i = 0; i < std::ssize(stageMaskList); ++i) {
    // Works in one direction only: a locked stage keeps its cover and the limit text from Awake,
    // and an opened one is never covered again here.
    if (!BeautyStageController::Instance().StageModel.IsStageOpen(i + 1)) continue;
    stageMaskList[i]->SetActive(false);
    stageGdpTxtList[i]->SetText(Localization::Get("GetSupervisorTxt"));
  }
}

void UIBeautyStageView::OnEnrollBtnClicked(int32_t index) {
  MyLog::Log("村花大赛阶段(+1后)：{0}", index + 1);
  // The stage is set before the form is shown, so the contest already has it when the player
  // joins.
  BeautyContestController::Instance().SetStage(index + 1);
  UIManager::Instance().ShowUIForms("UIBeautyParticipateView");
}

// Once the supervisor has been gained, the progress button goes and the content shrinks to the
// height of the scroll view, leaving nothing to scroll to. Until then the button shows the wins
// against the goal.
void UIBeautyStageView::SetHiddenSpvsrBtn(int32_t winTimes, bool reward) {
  StoreHiddenProgress(winTimes, reward);
  hiddenBtn->node->SetActive(!reward);
  if (!reward) return SetSpvsrDisplay(winTimes);
  engine::Node& content = *scrollView->content;
  content.SetSize({content.Size().x, scrollView->node->Size().y});
}

void UIBeautyStageView::SetSpvsrDisplay(int32_t winTimes) {
  const QuenmarkConfig::GeneralDefine& goal = SupervisorController::Instance().supervisorModel->SpvsrUnlockDefine;
  spvsrDes->SetText(FormatText(goal.String_Arg0, goal.Int_Arg0));
  ShowProgressBar(*spvsrProgress, *imgProgress, winTimes, goal.Int_Arg0);
  // UIHiddenSpvsr reads this flag when it is enabled, to decide whether its claim button works.
  // With a goal of 5, 4 wins leave it false and 5 make it true.
  BeautyContestController::Instance().HiddenSpvsrDone = winTimes >= goal.Int_Arg0;
}

void UIBeautyStageView::OnHiddenBtnClicked() {
  MyLog::Log("隐藏主管被点击！");
  spvsrInfo->node->SetActive(true);
}
