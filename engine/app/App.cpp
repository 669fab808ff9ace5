#include "engine/app/App.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <deque>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/MainQueue.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/JobRunner.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Pointer.h"

namespace engine {

namespace {

constexpr float frameSeconds = 1.0f / 30;

AppOptions options;
bool quitting = false;
bool inBackground = false;
int exitStatus = 0;
int fingersDown = 0;

// A deque keeps a call in its place when it adds another.
std::deque<std::function<void()>>& FrameCalls() {
  static auto& calls = *new std::deque<std::function<void()>>;
  return calls;
}

template <class MouseEvent>
Vector2 FromMouse(const MouseEvent& mouse) {
  int width = 1;
  int height = 1;
  SDL_GetWindowSize(SDL_GetWindowFromID(mouse.windowID), &width, &height);
  return Renderer::WindowToCanvas({static_cast<float>(mouse.x) / static_cast<float>(width),
                                   static_cast<float>(mouse.y) / static_cast<float>(height)});
}

Vector2 FromFinger(const SDL_TouchFingerEvent& finger) { return Renderer::WindowToCanvas({finger.x, finger.y}); }

// Four, as three may still be tapping when a match that takes several fingers has just ended.
void TakeFingerDown(const SDL_TouchFingerEvent& finger) {
  if (++fingersDown == 4 && !Pointer::IsMultiTouch()) App::OnDebugGesture()();
  Pointer::Press(FromFinger(finger), static_cast<int>(finger.fingerId));
}

void TakeFingerUp(const SDL_TouchFingerEvent& finger) {
  fingersDown = std::max(0, fingersDown - 1);
  Pointer::Release(FromFinger(finger), static_cast<int>(finger.fingerId));
}

void TakeKey(const SDL_KeyboardEvent& key) {
  constexpr int wholeText = 1 << 20;
  if (key.keysym.sym == SDLK_F12 && !key.repeat) App::OnDebugGesture()();
  InputField* field = InputField::Focused();
  if (!field) return;
  const bool command = key.keysym.mod & (KMOD_CTRL | KMOD_GUI);
  const bool select = key.keysym.mod & KMOD_SHIFT;
  switch (key.keysym.sym) {
    case SDLK_BACKSPACE: field->Backspace(); break;
    case SDLK_DELETE: field->Delete(); break;
    case SDLK_LEFT: field->MoveCursor(-1, select); break;
    case SDLK_RIGHT: field->MoveCursor(1, select); break;
    case SDLK_HOME: field->MoveCursor(-wholeText, select); break;
    case SDLK_END: field->MoveCursor(wholeText, select); break;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
    case SDLK_ESCAPE: field->End(); break;
    // The input method that composes also takes the key's release, and SDL would hold it for pressed from then on.
    case SDLK_LCTRL:
    case SDLK_RCTRL:
      if (field->Composing()) SDL_SetModState(static_cast<SDL_Keymod>(SDL_GetModState() & ~KMOD_CTRL));
      break;
    default: break;
  }
  if (!command) return;
  if (key.keysym.sym == SDLK_a) field->SelectAll();
  if (key.keysym.sym == SDLK_v) field->Insert(App::ClipboardText());
  const bool cut = key.keysym.sym == SDLK_x;
  if ((cut || key.keysym.sym == SDLK_c) && !field->Selected().empty()) {
    App::SetClipboardText(field->Selected());
    if (cut) field->Backspace();
  }
}

void TakeWindowEvent(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: Renderer::Resized(); break;
    case SDL_WINDOWEVENT_EXPOSED: Renderer::Repaint(); break;
    case SDL_WINDOWEVENT_MINIMIZED: App::SendPause(true); break;
    case SDL_WINDOWEVENT_RESTORED: App::SendPause(false); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: App::SendFocus(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST: App::SendFocus(false); break;
    default: break;
  }
}

void TakeEvent(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT: App::Quit(); break;
    case SDL_WINDOWEVENT: TakeWindowEvent(event.window); break;
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.which != SDL_TOUCH_MOUSEID) {
        Pointer::Press(FromMouse(event.button), 0, event.button.button - SDL_BUTTON_LEFT);
      }
      break;
    case SDL_MOUSEBUTTONUP:
      if (event.button.which != SDL_TOUCH_MOUSEID) {
        Pointer::Release(FromMouse(event.button), 0, event.button.button - SDL_BUTTON_LEFT);
      }
      break;
    case SDL_MOUSEMOTION:
      if (event.motion.which != SDL_TOUCH_MOUSEID) Pointer::Move(FromMouse(event.motion));
      break;
    case SDL_MOUSEWHEEL: Pointer::Wheel(event.wheel.preciseY); break;
    case SDL_FINGERDOWN: TakeFingerDown(event.tfinger); break;
    case SDL_FINGERUP: TakeFingerUp(event.tfinger); break;
    case SDL_FINGERMOTION: Pointer::Move(FromFinger(event.tfinger), static_cast<int>(event.tfinger.fingerId)); break;
    case SDL_TEXTINPUT:
      if (InputField* field = InputField::Focused()) field->Insert(event.text.text);
      break;
    case SDL_TEXTEDITING:
      if (InputField* field = InputField::Focused()) field->Compose(event.edit.text);
      break;
    case SDL_TEXTEDITING_EXT:  // longer ones
      if (InputField* field = InputField::Focused()) field->Compose(event.editExt.text);
      SDL_free(event.editExt.text);
      break;
    case SDL_KEYDOWN: TakeKey(event.key); break;
    default: break;
  }
}

// A phone may end the process as soon as this call returns, so it can't wait for the next frame.
int TakeSystemNotice(void*, SDL_Event* event) {
  if (event->type == SDL_APP_WILLENTERBACKGROUND) App::SendPause(true);
  if (event->type == SDL_APP_DIDENTERFOREGROUND) App::SendPause(false);
  if (event->type == SDL_APP_TERMINATING) App::End();
  return 0;
}

void WaitForNextFrame() {
  using Clock = std::chrono::steady_clock;
  static Clock::time_point next = Clock::now();
  next = std::max(next + std::chrono::microseconds(33333), Clock::now() - std::chrono::milliseconds(33));
  std::this_thread::sleep_until(next);
}

template <class Call>
void ForEachWoken(const char* what, Call call) {
  std::vector<Ref<Component>> all;
  for (Component* component : Scene::Root().GetAllInChildren<Component>()) all.emplace_back(component);
  for (const auto& component : all) {
    if (component) Guard(what, [&] { call(*component); });
  }
}

}  // namespace

void App::Start(const AppOptions& wanted) {
  options = wanted;
  if (options.seed) Random::Seed(options.seed);
  Renderer::Start({options.title, options.icon, options.window, options.headless});
  SDL_AddEventWatch(TakeSystemNotice, nullptr);
  // A closed terminal ends the game as the signals do that SDL takes.
  if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
  Scene::Root().SetSizeDelta(ScreenSize());
}

int App::Run() {
  double before = Time::RealNow();
  while (!quitting) {
    if (inBackground) {
      SDL_WaitEventTimeout(nullptr, 200);
      SDL_Event event;
      while (SDL_PollEvent(&event)) TakeEvent(event);
      before = Time::RealNow();
      continue;
    }
    if (options.fast) {
      MainQueue::WaitForPending();
      Step(frameSeconds);
      continue;
    }
    WaitForNextFrame();
    const double now = Time::RealNow();
    Step(static_cast<float>(now - before));
    before = now;
  }
  End();
  return exitStatus;
}

void App::Step(float seconds) {
  Time::BeginFrame(seconds);
  SDL_Event event;
  while (SDL_PollEvent(&event)) TakeEvent(event);
  Pointer::BeginFrame();
  MainQueue::Drain();
  Scene::StartNew();
  Scene::UpdateAll();
  JobRunner::Tick();
  Tween::StepAll();
  for (size_t i = 0; i < FrameCalls().size(); ++i) Guard("frame", FrameCalls()[i]);
  Scene::LateUpdateAll();
  Scene::FreeBuried();
  Renderer::Draw();
}

void App::Quit(int status) {
  quitting = true;
  if (status) exitStatus = status;
}

bool App::Quitting() { return quitting; }

void App::End() {
  static bool ended = false;
  if (std::exchange(ended, true)) return;
  quitting = true;
  ForEachWoken("quit", [](Component& component) { component.OnApplicationQuit(); });
  while (Scene::Root().ChildCount()) Scene::Root().ClearChildren();
  Scene::FreeBuried();
  Renderer::Stop();
}

const AppOptions& App::Options() { return options; }
Vector2 App::ScreenSize() { return Renderer::CanvasSize(); }
Vector2 App::ScreenPixels() { return Renderer::Viewport().Size(); }
Rect App::SafeArea() {
  const Vector2 pixels = ScreenPixels();
  return options.safeArea == Rect{} ? Rect{0, 0, pixels.x, pixels.y} : options.safeArea;
}
void App::SaveScreenshot(const std::filesystem::path& png) { Renderer::Save(png); }
void App::OnFrame(std::function<void()> call) { FrameCalls().push_back(std::move(call)); }

Event<>& App::OnDebugGesture() {
  static auto& event = *new Event<>;
  return event;
}

std::string App::ClipboardText() {
  char* text = SDL_GetClipboardText();
  const std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void App::SetClipboardText(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

// No desktop has something to shake.
void App::Vibrate() {}

void App::SendPause(bool paused) {
  if (inBackground == paused) return;
  inBackground = paused;
  paused ? Pointer::Cancel() : MainQueue::Drain();
  ForEachWoken("pause", [paused](Component& component) { component.OnApplicationPause(paused); });
}

void App::SendFocus(bool focused) {
  if (!focused) Pointer::Cancel();
  ForEachWoken("focus", [focused](Component& component) { component.OnApplicationFocus(focused); });
}

}  // namespace engine
