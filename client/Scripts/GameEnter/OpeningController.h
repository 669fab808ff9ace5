#pragma once

#include <memory>
#include <set>
#include <string>

#include "engine/motion/Animator.h"
#include "engine/widgets/Button.h"

class Timer;

// The comic that tells how it all began. The moments of its clip steer it:
//
//   "pause NAME"     stops, the first time only, until the player has read enough or taps
//   "marker NAME"    names its time; of two with one name the first counts
//   "jumpTo NAME"    goes on at that marker, each time
//   "jumpToTime 2.5" goes on at that second, each time
//   "end"            it is over, which the start waits for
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
  void JumpToMarker(const std::string& name);

  std::shared_ptr<Timer> reading;
  std::set<std::string> pausesMade;
};
