#pragma once

#include <deque>
#include <functional>
#include <string>

#include "engine/draw/Label.h"

// How many frames the game shows in a second.
class FrameRate : public engine::Component {
 public:
  engine::Ref<engine::Label> text;

  void OnEnable() override;
  void Update() override;

 private:
  void Begin();
  double since = 0;
  int frames = 0;
};

// The last lines of the log, shown and hidden with F12 or four fingers.
class DebugConsole : public engine::Component {
 public:
  engine::Ref<engine::Node> panel;
  engine::Ref<engine::Label> lines;
  engine::Ref<FrameRate> frameRate;  // shown together with the panel; may be missing

  void Awake() override;
  void OnDestroy() override;

 private:
  void Toggle();
  void ShowLines();

  std::deque<std::string> last;
  std::function<void()> stopListening;
};
