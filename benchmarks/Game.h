#pragma once

#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <memory>

#include "client/Scripts/GameEnter/GameEnterController.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "client/Scripts/Network/LocalServer.h"
#include "engine/app/Settings.h"
#include "server/player/Village.h"
#include "tests/TempFolder.h"

// The whole game for a measurement, with its server in the same process and the middle village.
// Standard output is for the measures alone.
struct Game {
  const TempFolder folder{"bench"};
  std::unique_ptr<LocalServer> local;
  FILE* const results = fdopen(dup(STDOUT_FILENO), "w");
  engine::AppOptions options;

  Game() {
    if (!results || !freopen("/dev/null", "w", stdout)) std::exit(1);  // where the game's log goes
    options.fast = true;
    options.headless = !std::getenv("WINDOW");
    options.dataFolder = folder;
    options.packageFolder = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
    local = std::make_unique<LocalServer>(folder / "server", options.packageFolder);
    local->server->PrepareNewPlayers(
        [](server::Context& context) { PrepareVillage(context, server::Village::Middle); });
  }
  ~Game() {
    std::fclose(results);
    engine::App::End();
    local.reset();
  }

  static void Step() {
    engine::MainQueue::WaitForPending();
    engine::App::Step();
  }

  // The logo is left out, which only waits.
  void Begin() const {
    engine::App::Start(options);
    engine::Settings::SetInt("FirstGame", 1);
    GameScene::OpenBuiltIn(GameScene::AssetsUpdate);
    Step();
  }
  static void WaitUntilOpen() {
    while (!IsOpen() && !engine::App::Quitting()) Step();
  }

  // Of this thread, which is the game's.
  static double ProcessorMilliseconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
  }

 private:
  static bool IsOpen() {
    const GameEnterController* const start = GameEnterController::Instance();
    return start && start->loadEnd && start->isPlayAudio && engine::Scene::Root().Find("Main");
  }
};
