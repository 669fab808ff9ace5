#pragma once

#include <chrono>
#include <filesystem>
#include <memory>
#include <optional>
#include <stdexcept>
#include <thread>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/Scripts/Network/Connection.h"
#include "client/Scripts/System/TimeSystem/DateTime.h"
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
    server = std::make_shared<server::Server>(tables, server::Options{.folder = folder,
                                                                      .content = content / "Bundles",
                                                                      .seed = engine::App::Options().seed,
                                                                      .keptBack = answerIsLate});
    Deployment::Current() = Deployment::Read(server->ClientSettings());
    DateTime::SetClock(Now);
    newest = server;
    const auto tick = [server = std::weak_ptr(server)] {
      const auto present = server.lock();
      if (!present) return;
      present->SetTime(Now());
      WaitUntilInStep(*present);
    };
    tick();
    engine::App::OnFrame(tick);
  }

  // The date and time that server and client share, as Unix time. It begins at the system's and moves with game time.
  static double Now() {
    if (!origin) SetClock(std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count());
    return *origin + engine::Time::Now();
  }
  static void SetClock(double now) { origin = now - engine::Time::Now(); }

  // Between two frames: waits for the answers to what was sent since the last one, so that the next takes them all.
  static void Settle() {
    if (const auto present = newest.lock()) WaitUntilInStep(*present);
  }

  QuenmarkConfig::TableConfig tables;
  std::shared_ptr<server::Server> server;

 private:
  // Holds the frame until nothing is under way between client and server, so that the game time which an answer takes
  // doesn't depend on how busy the machine is.
  static void WaitUntilInStep(server::Server& server) {
    const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!IsInStep(server) && std::chrono::steady_clock::now() < limit) {
      std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
  }

  static bool IsInStep(server::Server& server) {
    using State = Connection::Traffic::State;
    const Connection::Traffic client = Connection::NewestTraffic();
    if (client.state == State::Closed || client.port != server.Port()) return true;
    if (client.state == State::Opening) return false;
    const server::Server::Traffic answered = server.NewestTraffic();
    return answered.isOpen && answered.received == client.sent && answered.sent == client.received;
  }

  static inline std::weak_ptr<server::Server> newest;
  static inline std::optional<double> origin;  // when game time was 0
};
