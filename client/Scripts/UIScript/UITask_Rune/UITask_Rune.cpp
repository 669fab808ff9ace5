/*
 * Switches one window between its task page and its rune page. Each handler sets both buttons and
 * both panels, so the result is the same whichever page was open before.
 */
#include "client/Scripts/UIScript/UITask_Rune/UITask_Rune.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(UITask_Rune, UIBase, FIELD(RuneBtn), FIELD(TaskBtn), FIELD(RunePanel), FIELD(TaskPanel))

void UITask_Rune::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(RuneBtn, [this] { OnRuneBtnClick(); });
  UIUtils::ButtonAddListener(TaskBtn, [this] { OnTaskBtnClick(); });
}

void UITask_Rune::SetViewToControl() { UITask_RuneController::Instance().view = this; }

void UITask_Rune::OnTaskBtnClick() {
  RuneBtn->AllowClick();
  // The chosen tab gets SelectedClick and the other one AllowClick, which leaves the way back
  // open.
  TaskBtn->SelectedClick();
  RunePanel->SetActive(false);
  TaskPanel->SetActive(true);
}

void UITask_Rune::OnRuneBtnClick() {
  RuneBtn->SelectedClick();
  TaskBtn->AllowClick();
  RunePanel->SetActive(true);
  TaskPanel->SetActive(false);
}
