/*
 * Offers the arrow that leads to the city's other screen and passes taps to BackGroundMove. That
 * component calls Refresh when a move has ended, so the arrows change on arrival.
 */
#include "client/Scripts/UIScript/UIArrow/UIArrow.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/UIScript/UIArrow/BackGroundMove.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "engine/scene/Type.h"

COMPONENT(UIArrow, UIBase, FIELD(rightBtn), FIELD(liftBtn), FIELD(backGroundMove))

void UIArrow::Awake() {
  UIBase::Awake();
  backGroundMove->Init();
  UIUtils::ButtonAddListener(rightBtn, [this] { backGroundMove->MoveScreen(true); });
  UIUtils::ButtonAddListener(liftBtn, [this] { backGroundMove->MoveScreen(false); });
}

void UIArrow::SetViewToControl() { BackGroundController::Instance().uiArrow = this; }

void UIArrow::Refresh() {
  const bool isAtTheRight = backGroundMove->screenType == ScreenType::R;
  // On L as well as on M the right arrow shows.
  liftBtn->node->SetActive(isAtTheRight);
  rightBtn->node->SetActive(!isAtTheRight);
}
