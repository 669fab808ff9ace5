#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <optional>
#include <string>
#include <thread>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/base/MainQueue.h"
#include "server/Server.h"
#include "tables/TableConfig.h"
#include "tests/KeptPort.h"
#include "tests/client/FrameWork/Game.h"

// A client that can open the game's forms, and its server.
class Network : public testing::Test {
 protected:
  Network() {
    StartServer();
    const auto manifest = quor::Assets::Initialize();
    while (!manifest->IsDone()) engine::App::Step();
    UIManager::Instance().Init();
    network.IsFirstFocus = true;
    network.IsCanLoading = true;
  }
  ~Network() override { engine::App::End(); }

  void StartServer() {
    server.emplace(tables, server::Options{.folder = game.folder / "server", .port = port});
    Deployment::Current() = Deployment::Read(server->ClientSettings());
  }

  // Game time follows the real one.
  template <class Condition>
  static bool Until(Condition done) {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::seconds(20);
    for (auto before = Clock::now(); !done() && before < end;) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      const auto now = Clock::now();
      engine::App::Step(std::chrono::duration<float>(now - before).count());
      before = now;
    }
    return done();
  }

  // As fast as the server answers.
  static void Run(float seconds) {
    for (float passed = 0; passed < seconds; passed += 1.0f / 30) {
      engine::MainQueue::WaitForPending();
      engine::App::Step();
    }
  }

  bool LogIn() {
    network.ConnectToServer();
    return Until([&] { return IsLoggedIn(); });
  }
  bool IsLoggedIn() const { return network.IsConnected() && network.SetPlayerDataSuccess; }
  static bool IsShown(const char* form) {
    const engine::Node* node = engine::Scene::Root().FindDeep(form);
    return node && node->ActiveInHierarchy();
  }
  static const std::string& Name() { return NetWorkRespond::CachePlayerData()->PlayerName; }
  bool HasLogged(const std::string& text) {
    std::ranges::move(game.TakeLog(), std::back_inserter(log));
    return std::ranges::any_of(log, [&](const std::string& line) { return line.find(text) != std::string::npos; });
  }

  Game game{BuildFolder() / "content"};
  QuenmarkConfig::TableConfig tables;
  const KeptPort port;
  std::optional<server::Server> server;
  std::vector<std::string> log;
  NetWorkMgr& network = *NetWorkMgr::Instance();
};
