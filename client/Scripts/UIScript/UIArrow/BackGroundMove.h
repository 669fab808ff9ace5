#pragma once

#include <cstdint>

#include "engine/Math.h"
#include "engine/Node.h"
#include "engine/Pointer.h"

enum class ScreenType : int32_t { L, M, R };
const char* const* EnumNames(ScreenType);

// Moves the city between its screens: by a drag that goes far enough, or by script.
class BackGroundMove : public engine::Component {
 public:
  ScreenType screenType = ScreenType::M;

  void Init();
  void Start() override;

  // True when the screen changes.
  bool MoveScreen(bool isRight);
  bool TutorialMoveScreen(bool isRight);  // ends the guide's present step on arrival

 private:
  void OnCloseDrag(bool isClose);
  void OnPress(const engine::PointerEvent& event);
  void OnHold(const engine::PointerEvent& event);
  void OnRelease(const engine::PointerEvent& event);
  float RestX(ScreenType screen) const;
  bool Switch(bool isRight);
  void Settle(bool endsGuideStep);
  void MoveTo(engine::Vector2 target, float seconds);
  engine::Job MoveComplete();

  engine::Ref<engine::Node> curRecTran;
  bool isCanDrag = false;
  bool isMoveComplete = true;
  bool isCloseDrag = false;
  bool isDragSuccess = false;  // the city's buttons are paused
  engine::Vector2 targetPosition;
  engine::Vector2 curPosition;
  float initPointerDownPosX = 0;
  float lastX = 0;
  int32_t liftLimit = 0;
  int32_t normalLimit = 0;
  int32_t rightLimit = 0;
  int32_t successDis = 0;
  float moveTime = 0;
};
