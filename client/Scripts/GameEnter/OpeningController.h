#pragma once

#include <memory>
#include <string>

#include "engine/motion/Animator.h"
#include "engine/widgets/Button.h"

class Timer;

// The comic that tells how it all began. Its clip stops at each moment "pause", once, until the player has read enough
// or taps; at the moment "end" it is over, which the start waits for.
class OpeningController : public engine::Component {
 public:
  engine::Ref<engine::Button> skipBtn;
  engine::Ref<engine::Button> nextBtn;
  engine::Ref<engine::ClipPlayer> timeline;
  float readingTime = 3;

  void Awake() override;
  void OnDisable() override;

  void OnSkipBtnClicked();
  void PauseTimeline();
  void ResumeTimeline();

 private:
  void OnMoment(const std::string& moment);
  std::shared_ptr<Timer> reading;
};
