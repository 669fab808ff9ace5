/*
 * Shows the present main task with its rewards and progress, or the announcement when opened with
 * an argument. Refresh takes the task from the model into define, which the success and failure
 * steps go on using after the page has closed. ShowTask fills the texts, the reward cells, the
 * button and the slider in turn. Closing an announcement tells the top bar, if there is one.
 */
#include "client/Scripts/UIScript/UIPlots/UIPlotInfoView.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "client/Scripts/UIScript/UIPlots/PlotsController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "tables/StoryTables.h"

COMPONENT(UIPlotInfoView, UIBase, FIELD(PlotObj), FIELD(showBackGround), FIELD(targetGdp), FIELD(descContent),
          FIELD(taskProgress), FIELD(progressText), FIELD(rewardsParent), FIELD(rewardCell), FIELD(closeBtn),
          FIELD(pkButton), FIELD(NewTargetObj), FIELD(NewCloseBtn))

void UIPlotInfoView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(closeBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(NewCloseBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(pkButton, [this] { OnPKClick(); });
}

void UIPlotInfoView::SetViewToControl() { PlotsController::Instance().UIPlotInfoView = this; }

void UIPlotInfoView::Refresh() {
  define = PlotsController::Instance().uiPlotInfoModel->CurPlotDefine;
  const bool isAnnouncement = data.has_value();
  NewTargetObj->SetActive(isAnnouncement);
  // With neither an argument nor a task left, both panels stay hidden.
  PlotObj->SetActive(!isAnnouncement && define);
  if (!isAnnouncement && define) ShowTask();
}

void UIPlotInfoView::ShowTask() {
  targetGdp->SetText(define->targetDesc);
  descContent->SetText(define->targetSketch);
  UIUtils::ChangeSpriteToImage(showBackGround, AtlasMgr::Instance().LoadSpriteByAtlas(define->plotBG));
  GenerateRewards();
  RefreshPKBtn(TopInfoController::IsDone(*define));
  ShowTaskSlider();
}

void UIPlotInfoView::GenerateRewards() {
  rewardsParent->ClearChildren();
  for (const QuenmarkConfig::RewardItem& reward : define->RewardList) {
    engine::Node* cell = rewardCell->node->Clone(rewardsParent);
    // The clone is switched on explicitly, so rewardCell itself can stay inactive as a mere
    // pattern.
    cell->SetActive(true);
    cell->Get<UIItem>()->ItemSetReward(reward);
  }
}

// The button isn't hidden: visable decides whether it can be pressed, and ShowTask takes it from
// TopInfoController::IsDone.
void UIPlotInfoView::RefreshPKBtn(bool visable) {
  pkButton->SetInteractable(visable);
  pkButton->AllowClickIf(visable);
}

// The trigger gdpAndProductID hides the bar. Of the others, gdp and gdpAndProductNumber set the
// text and value; a further trigger would leave both as they were.
void UIPlotInfoView::ShowTaskSlider() {
  using enum QuenmarkConfig::PlotTriggerType;
  const QuenmarkConfig::LimitCondition& limit = define->LimitCond;
  taskProgress->node->SetActive(define->triggerLimit != gdpAndProductID);
  if (define->triggerLimit == gdp) {
    const TokenNum current = SystemControl::Get<PlayerSystem>()->GetGdp();
    const TokenNum target = std::to_string(limit.TargetGDP);
    progressText->SetText(current.TokenCountText() + "/" + target.TokenCountText());
    taskProgress->SetValue(TokenNum::CalcuatePercentage(current, target));
  } else if (define->triggerLimit == gdpAndProductNumber) {
    const int32_t count = Buildings().GetCurUnlockPbNum();
    progressText->SetText(std::to_string(count) + "/" + std::to_string(limit.BuildingNumber));
    // The casts come before the division: 3 of 4 buildings give 0.75, where whole numbers would
    // give 0.
    taskProgress->SetValue(static_cast<float>(count) / static_cast<float>(limit.BuildingNumber));
  }
}

void UIPlotInfoView::OnShowed() {
  UIBase::OnShowed();
  if (!data.has_value()) TutorialController::Instance().SetStateMachine();
}

void UIPlotInfoView::OnClosed() {
  UIBase::OnClosed();
  // The cells aren't kept while the page is closed; GenerateRewards makes them anew when a task is
  // next shown.
  rewardsParent->ClearChildren();
  UITopInfoView* bar = TopInfoController::Instance().UITopInfoView;
  if (data.has_value() && bar) bar->SetPlotsInfoUnlock();
}
