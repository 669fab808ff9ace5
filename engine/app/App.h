#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/scene/Scene.h"

namespace engine {

struct AppOptions {
  std::string title{};
  std::string icon{};  // an emoji
  std::string version = "1.0.0";
  std::string identifier{};
  std::filesystem::path dataFolder{};     // what the game writes
  std::filesystem::path packageFolder{};  // what was delivered with the program, read only
  Vector2 window{540, 960};               // in pixels
  Rect safeArea{};                        // in pixels; empty: the whole screen
  bool headless = false;                  // draws into memory alone
  bool fast = false;                      // frames follow one another without waiting, each a thirtieth of a second
  uint64_t seed = 0;                      // 0: chance
};

// The program around the game: one frame after the other, thirty a second.
//
// A frame takes events, the posts of other threads, Update, jobs, delayed calls and tweens, LateUpdate,
// destroys what was given up, lays out and draws, the last two only when something has changed.
class App {
 public:
  static void Start(const AppOptions& options);
  // Runs until Quit, and then ends the game in order.
  static int Run();
  // One frame; a test calls it by hand. Without waiting, game time moves by `seconds`.
  static void Step(float seconds = 1.0f / 30);
  static void Quit(int status = 0);
  static bool Quitting();
  // The last calls of all components, then the scene is gone.
  static void End();

  static const AppOptions& Options();
  // The screen in canvas units: always 720 wide and at least 1280 high.
  static Vector2 ScreenSize();
  static Vector2 ScreenPixels();  // without the margins of a wide window
  static Rect SafeArea();         // the part in pixels that no notch or rounded corner takes away
  // What the screen shows now, drawn anew if need be.
  static void SaveScreenshot(const std::filesystem::path& png);

  // Called once a frame between Update and LateUpdate, in the order of their adding, and never removed.
  static void OnFrame(std::function<void()> call);

  // F12, or a fourth finger on the screen.
  static Event<>& OnDebugGesture();

  static std::string ClipboardText();
  static void SetClipboardText(const std::string& text);
  static void Vibrate();

  // The system's own notices; a test sends them by hand.
  static void SendPause(bool paused);
  static void SendFocus(bool focused);
};

}  // namespace engine
