/*
 * Slides the city sideways between its screens by finger or by script. Init reads the limits and
 * hooks up the press area; a press starts a drag, holding moves the city, and a release picks the
 * screen. Releases and scripted moves both end in MoveToScreen, whose tween runs to the rest
 * position of screenType, and MoveComplete then lets new drags begin. The flags isCanDrag and
 * isMoveComplete keep a new drag from starting while the city is still moving.
 */
#include "client/Scripts/UIScript/UIArrow/BackGroundMove.h"

#include <algorithm>
#include <cmath>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UIArrow/UIArrow.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"

COMPONENT(BackGroundMove, engine::Component, FIELD(screenType))

const char* const* EnumNames(ScreenType) {
  // In the order of the enum's values, with a null pointer as the end mark.
  static const char* const names[] = {"L", "M", "R", nullptr};
  return names;
}

void BackGroundMove::Init() {
  EventCenter::AddListener<EventMsgType::BackGroundMove, &BackGroundMove::OnCloseDrag>(this);
  MyLog::Log("BackGroundMove Init执行！！！");
  const auto& settings = ConfigHelper::General(QuenmarkConfig::GeneralType::BackGroundMove);
  liftLimit = static_cast<float>(settings.Int_Arg0);
  normalLimit = static_cast<float>(settings.Int_Arg1);
  rightLimit = static_cast<float>(settings.Int_Arg2);
  successDis = static_cast<float>(settings.Int_Arg3);
  moveTime = settings.Float_Arg0;
  // Pop-ups may be open already, before the first event arrives.
  isCloseDrag = UIManager::Instance().GetPopUpCount() > 0;

  auto* area = node->Get<engine::PressArea>();
  area->onPress = [this](const engine::PointerEvent& event) { OnPress(event); };
  area->onHold = [this](const engine::PointerEvent& event) { OnHold(event); };
  area->onRelease = [this](const engine::PointerEvent& event) { OnRelease(event); };
}

void BackGroundMove::Start() {
  // Until the city is found here, X() gives 0 and SetX does nothing.
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) curRecTran = city->node;
}

void BackGroundMove::OnCloseDrag(bool isClose) {
  MyLog::Log("isCloseDrag{0}", isClose);
  isCloseDrag = isClose;
}

float BackGroundMove::X() const { return curRecTran ? curRecTran->OffsetMin().x : 0; }

void BackGroundMove::SetX(float x) {
  if (!curRecTran) return;
  // Both offsets get the same point, and y keeps its value, so only the horizontal place changes.
  const engine::Vector2 place{x, curRecTran->OffsetMin().y};
  curRecTran->SetOffsets(place, place);
}

float BackGroundMove::RestX() const {
  return screenType == ScreenType::L ? liftLimit : screenType == ScreenType::M ? normalLimit : rightLimit;
}

void BackGroundMove::OnPress(const engine::PointerEvent& event) {
  // A second finger, an open pop-up or a city still gliding keeps a drag from starting.
  if (isCloseDrag || !isMoveComplete || engine::Pointer::TouchCount() > 1) return;
  isCanDrag = true;
  isMoveComplete = false;
  initPointerDownPosX = lastX = event.position.x;
}

void BackGroundMove::OnHold(const engine::PointerEvent& event) {
  if (!isCanDrag || engine::Pointer::TouchCount() > 1) return;
  constexpr float pauseDistance = 8;
  constexpr float follow = 0.6f;
  const float delta = event.position.x - lastX;
  lastX = event.position.x;
  // Measures the step since the last call, not the whole way from the press, so a slow drag may
  // move the city without pausing the buttons. The flag makes the pause go out once per drag.
  if (std::abs(delta) > pauseDistance && !isDragSuccess) {
    isDragSuccess = true;
    EventCenter::Broadcast<EventMsgType::ClickedEvent>(false);
  }
  const float x = X();
  // The limits are tested with the full step, but the city follows by only 0.6 of it. With limits
  // 0 and -1000, a step of 20 moves it from -100 to -88, while from -10 the same step would pass 0
  // and puts it at 0. This needs normalLimit to be the larger limit.
  if (x + delta > normalLimit) {
    SetX(normalLimit);
  } else if (x + delta < rightLimit) {
    SetX(rightLimit);
  } else {
    SetX(x + delta * follow);
  }
}

void BackGroundMove::OnRelease(const engine::PointerEvent& event) {
  if (!isCanDrag || engine::Pointer::TouchCount() > 1) return;
  const float travel = event.position.x - initPointerDownPosX;
  // A finger that moves left has negative travel and brings in the screen to the right.
  if (std::abs(travel) > successDis) ChangeScreen(travel < 0);
  // Runs even when the screen stays the same, to glide the city back to its rest position after a
  // short drag.
  MoveToScreen(false);
}

bool BackGroundMove::ChangeScreen(bool isRight) {
  // The only changes are from M to R and from R to M; a city on L stays there.
  if (screenType != (isRight ? ScreenType::M : ScreenType::R)) return false;
  screenType = isRight ? ScreenType::R : ScreenType::M;
  return true;
}

bool BackGroundMove::MoveScreen(bool isRight) {
  const bool changes = ChangeScreen(isRight);
  MoveToScreen(false);
  return changes;
}

bool BackGroundMove::TutorialMoveScreen(bool isRight) {
  const bool changes = ChangeScreen(isRight);
  MoveToScreen(true);
  return changes;
}

void BackGroundMove::MoveToScreen(bool endsGuideStep) {
  // Also ends a drag under way, so that the finger doesn't pull against the tween.
  isCanDrag = isMoveComplete = false;
  engine::Tween::To<float>(
      this, [this] { return X(); }, [this](float x) { SetX(x); }, RestX(), moveTime)
      .OnComplete([this, endsGuideStep] {
        if (endsGuideStep) TutorialController::Instance().ReportStep(GuideStep::SlideCity);
        engine::Job::Start(MoveComplete());
      });
}

engine::Job BackGroundMove::MoveComplete() {
  const engine::Ref<BackGroundMove> self = this;
  co_await engine::NextFrame();
  // The component may have been destroyed during that frame.
  if (!self) co_return;
  isMoveComplete = true;
  // Answers the pause sent by OnHold; without it the city's buttons would stay paused.
  if (isDragSuccess) {
    isDragSuccess = false;
    EventCenter::Broadcast<EventMsgType::ClickedEvent>(true);
  }
  if (UIArrow* arrows = BackGroundController::Instance().uiArrow) arrows->Refresh();
}
