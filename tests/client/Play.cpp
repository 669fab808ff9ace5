#include "tests/client/Play.h"

#include <unistd.h>

#include <algorithm>
#include <iostream>
#include <stdexcept>

#include "client/Screen.h"
#include "client/Scripts/GameEnter/GameEnterController.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/widgets/Pointer.h"
#include "tests/client/FrameWork/Game.h"

namespace {

constexpr double patience = 30;  // seconds of game time

void Step() {
  engine::MainQueue::WaitForPending();
  engine::App::Step();
}

}  // namespace

Play::Play(const std::filesystem::path& shared)
    : folder(!shared.empty() ? shared
                             : std::filesystem::temp_directory_path() / ("village-play-" + std::to_string(getpid()))),
      isShared(!shared.empty()),
      stopListening(
          engine::ListenToLog([this](const engine::LogEntry& entry) { log.push_back(entry.message); }, false)) {
  engine::AppOptions options;
  options.dataFolder = folder / "data";
  options.packageFolder = BuildFolder() / "content";
  options.headless = options.fast = true;
  options.seed = 1;
  engine::App::Start(options);
  engine::Renderer::SetOn(false);  // pictures are only made of failures
  local = std::make_unique<LocalServer>(folder / "server", options.packageFolder);
}

Play::~Play() {
  if (HasFailure()) {
    const auto picture = BuildFolder() / (std::string("failed-") +
                                          testing::UnitTest::GetInstance()->current_test_info()->name() + ".png");
    engine::App::SaveScreenshot(picture);
    std::cout << "The last picture: " << picture.string() << std::endl;
  }
  engine::App::End();
  local.reset();  // which saves its players
  stopListening();
  if (!isShared) std::filesystem::remove_all(folder);
}

void Play::OpenLogo(bool isNew) {
  if (!isNew) engine::Settings::SetInt("FirstGame", 1);
  GameScene::OpenBuiltIn(GameScene::Logo);
}

void Play::EnterGame() {
  OpenLogo(false);
  RunUntil("the game has opened", [] { return engine::Scene::Root().Find("Main"); });
}

void Play::Press(const std::string& node) {
  RunUntil(node + " can be pressed", [&] { return Screen::FindPressable(node); });
  engine::Pointer::Tap(*Screen::FindPressable(node));
  Step();
}

void Play::RunUntilShown(const std::string& node) {
  RunUntil(node + " is shown", [&] { return Find(node); });
}

void Play::RunUntilGone(const std::string& node) {
  RunUntil(node + " is gone", [&] { return !Find(node); });
}

void Play::RunUntil(const std::string& what, const std::function<bool()>& isSo) {
  for (const double end = engine::Time::Now() + patience; engine::Time::Now() < end; Step()) {
    if (isSo()) return;
  }
  throw std::runtime_error("it never came about that " + what);
}

void Play::Run(double seconds) {
  for (const double end = engine::Time::Now() + seconds; engine::Time::Now() < end;) Step();
}

engine::Node* Play::Find(const std::string& node) { return Screen::Find(node); }

std::string Play::TextOf(const std::string& node) {
  const engine::Node* const found = Find(node);
  const auto* const label = found ? found->GetInChildren<engine::Label>() : nullptr;
  return label ? label->Text() : "";
}

bool Play::HasLogged(const std::string& text) const {
  return std::ranges::any_of(log, [&](const std::string& line) { return line.find(text) != std::string::npos; });
}
