#pragma once

#include <cstdint>

#include "engine/scene/Component.h"
#include "engine/widgets/Pointer.h"

class MyButton;

// Lets a building's upgrade button be held: steps are counted while it is, and go to the server in batches. A short
// press stays the button's own click.
class ButtonContinuity : public engine::Component,
                         public engine::PointerDown,
                         public engine::PointerUp,
                         public engine::PointerExit {
 public:
  bool isTransfer = false;  // a stage change comes next, which can't be held
  bool isDown = false;      // the guide sets it too, for a hold of its own
  int32_t buildTypeID = 0;
  float ConnectingClick = 0;  // steps per second

  void Awake() override;
  void Update() override;
  void OnDisable() override;
  void OnPointerDown(const engine::PointerEvent&) override;
  void OnPointerUp(const engine::PointerEvent&) override;
  void OnPointerExit(const engine::PointerEvent&) override;

  void SetTransfer(bool value);
  void Reset();  // ends a hold and sends what is pending

 private:
  void CountStep();
  void ShowEffect() const;
  void Send();
  void AllowLater();

  engine::Ref<MyButton> myButton;
  float time = 0;
  float updateRate = 0;
  uint32_t updateCount = 1;  // steps of a batch
  uint32_t number = 0;       // counted and not yet sent
  uint32_t soundNumber = 0;
  bool isNotTutorial = false;  // the player presses the button itself
};
