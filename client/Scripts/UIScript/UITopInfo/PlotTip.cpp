/*
 * Shows or hides the main task's tip, changes its text with a short squeeze, and flies an effect
 * to it when it is unlocked. ChangeText and UpdateText share tipsState, which UpdateText sets once
 * a text is there. Both SetPlotsInfoUnlock methods go through FlyToTip, which runs their callback
 * on arrival, or at once if there is no effect.
 */
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/UIScript/UIPlots/PlotsController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/motion/Tween.h"

// The top bar's tip for the present main task.

void UITopInfoView::ShowPlotInfoObj() {
  // Past this step but without a present task, the tip is left as it is.
  if (TutorialController::Instance().CurID() < GuideStep::IntroduceGoals) {
    plotsInfoObj->SetActive(false);
  } else if (PlotsController::Instance().uiPlotInfoModel->CurPlotDefine) {
    plotsInfoObj->SetActive(true);
  }
}

void UITopInfoView::ChangeText(const std::string& text) {
  if (!tipsState) return UpdateText(text);
  // Shrinks the frame's width to 0 first; UpdateText then swaps the text unseen and widens the
  // frame again. The text is copied, as the tween ends after this call has returned.
  engine::Tween::Scale(taskTipstext->node->Parent(), {0, 1}, 0.15f).OnComplete([this, text] { UpdateText(text); });
}

void UITopInfoView::UpdateText(const std::string& text) {
  constexpr float margins = 80;
  constexpr float height = 37;
  taskTipstext->SetText(text);
  engine::Node* frame = taskTipstext->node->Parent();
  engine::Tween::Scale(frame, {1, 1}, 0.3f);
  // The frame follows the text: a preferred width of 200 gives a frame of 280 by 37.
  frame->SetSizeDelta({taskTipstext->PreferredSize().x + margins, height});
  tipsState = true;
}

void UITopInfoView::PlotsInfoClick() { UIManager::Instance().ShowUIForms("UIPlotInfoView"); }

void UITopInfoView::SetPlotsInfoUnlock() {
  FlyToTip([this] {
    ShowPlotInfoObj();
    boom->Play();
    TutorialController::Instance().ReportStep(GuideStep::AnnounceGoal);
  });
}

void UITopInfoView::SetPlotsInfoUnlock(std::function<void()> action) {
  FlyToTip([this, action = std::move(action)] {
    boom->Play();
    if (action) action();
  });
}

void UITopInfoView::FlyToTip(std::function<void()> arrived) {
  FXManager* effects = FXManager::Instance();
  const engine::Ref<engine::Node> flying = effects ? effects->UnlockChallengeEffect() : nullptr;
  if (!flying) return arrived();
  engine::Tween::MoveWorld(flying, plotsInfoObj->WorldPosition(), 0.75f).OnComplete([flying, arrived] {
    flying->Destroy();
    arrived();
  });
}

void UITopInfoView::OnPlayPlotTaskAniOnce() { plotSuccessAni->Play("UI_Task_Once"); }

void UITopInfoView::OnPlayPlotTaskAniLoop() { plotSuccessAni->Play("UI_Task"); }

// Back to the first pose.
void UITopInfoView::StopPlotTaskAni() {
  plotSuccessAni->Play("UI_Task");
  plotSuccessAni->Stop();
}
