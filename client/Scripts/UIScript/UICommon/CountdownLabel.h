#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "client/FrameWork/FrameTools/TimeUtil.h"
#include "engine/scene/Component.h"

class Timer;

// Counts down in the label of its own node, also while that is hidden. In a template: `"Label": {…}, "CountdownLabel":
// {}`.
//
//   timeLeft->format = [](int32_t seconds) { return Localization::Get("Seconds", seconds); };
//   timeLeft->Run(30, [this] { ShowResult(); });
class CountdownLabel : public engine::Component {
 public:
  // Gets the seconds that are left, rounded up.
  std::function<std::string(int32_t seconds)> format = TimeUtil::ConvertToHMSAcrossDay;

  // Replaces a countdown that is running. `onEnd` is called once at 0, unless the label is stopped or destroyed before.
  void Run(float seconds, std::function<void()> onEnd = {});
  void Stop();                  // leaves the text as it is
  int32_t SecondsLeft() const;  // 0 when nothing runs

 private:
  void Show();

  std::shared_ptr<Timer> timer;
  int32_t shown = -1;
};
