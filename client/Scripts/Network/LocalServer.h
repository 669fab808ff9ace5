#pragma once

#include <chrono>
#include <filesystem>
#include <memory>
#include <stdexcept>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "engine/app/App.h"
#include "engine/base/MainQueue.h"
#include "engine/base/Time.h"
#include "server/Server.h"
#include "server/files/Files.h"
#include "tables/TableConfig.h"
#include "tables/TableFile.h"

// The game's server within the client's own process, for fast games and played tests: it goes by the game's time, and
// the game waits for its answers. The client finds it from then on.
//
//   LocalServer local(folder / "server", packageFolder);
//   local.server->Delay(0.3);
class LocalServer {
 public:
  // `content` is what the content builder has packed.
  LocalServer(const std::filesystem::path& folder, const std::filesystem::path& content) {
    const auto file = content / "Table.bytes";
    if (QuenmarkConfig::ReadTableFile(server::ReadFile(file), tables) != QuenmarkConfig::TableFileCheck::Accepted) {
      throw std::runtime_error(file.string() + ": no table file of this version");
    }
    const auto answerIsLate = [] { engine::MainQueue::Post([] {}); };  // the game must go on, or its time never comes
    server = std::make_shared<server::Server>(
        tables, server::Options{.folder = folder, .content = content / "Bundles", .keptBack = answerIsLate});
    Deployment::Current() = Deployment::Read(server->ClientSettings());
    const std::chrono::duration<double> now = std::chrono::system_clock::now().time_since_epoch();
    const double start = now.count() - engine::Time::Now();
    const auto tick = [start, server = std::weak_ptr(server)] {
      if (const auto present = server.lock()) present->SetTime(start + engine::Time::Now());
    };
    tick();
    engine::App::OnFrame(tick);
  }

  QuenmarkConfig::TableConfig tables;
  std::shared_ptr<server::Server> server;
};
