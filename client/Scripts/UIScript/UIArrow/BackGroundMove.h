#pragma once

#include <cstdint>

#include "engine/base/Math.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Pointer.h"

// The city's screens, from left to right.
enum class ScreenType : int32_t { L, M, R };
const char* const* EnumNames(ScreenType);

// Moves the city from one screen to the next: by a drag that goes far enough, or by script.
class BackGroundMove : public engine::Component {
 public:
  ScreenType screenType = ScreenType::M;

  void Init();
  void Start() override;

  // True when that is another screen.
  bool MoveScreen(bool isRight);
  bool TutorialMoveScreen(bool isRight);  // ends the guide's step on arrival

 private:
  void OnCloseDrag(bool isClose);
  void OnPress(const engine::PointerEvent& event);
  void OnHold(const engine::PointerEvent& event);
  void OnRelease(const engine::PointerEvent& event);
  bool ChangeScreen(bool isRight);
  void MoveToScreen(bool endsGuideStep);
  engine::Job MoveComplete();
  float RestX() const;
  float X() const;
  void SetX(float x);

  engine::Ref<engine::Node> curRecTran;  // the city
  bool isCloseDrag = false;              // no new drag begins
  bool isCanDrag = false;                // one is under way
  bool isMoveComplete = true;            // the city rests
  bool isDragSuccess = false;            // the city's buttons are paused
  float initPointerDownPosX = 0;
  float lastX = 0;
  float liftLimit = 0;  // where the city lies on each screen
  float normalLimit = 0;
  float rightLimit = 0;
  float successDis = 0;  // a drag beyond it changes the screen
  float moveTime = 0;
};
