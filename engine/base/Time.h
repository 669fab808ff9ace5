#pragma once

#include <cstdint>

namespace engine {

// Game time, the same for the whole frame. It stands still while the application is in the background, and a
// frame counts a third of a second at most.
class Time {
 public:
  static double Now() { return now; }     // seconds since the start
  static float Delta() { return delta; }  // seconds since the frame before
  static uint64_t Frame() { return frame; }
  static float Scale() { return scale; }
  static void SetScale(float value) { scale = value; }
  // Seconds since the program's start, read afresh at each call; frames, scale and background don't matter.
  static double RealNow();

 private:
  friend class App;
  static void BeginFrame(float seconds);
  static double now;
  static float delta;
  static uint64_t frame;
  static float scale;
};

}  // namespace engine
