// From the start of the program to its first picture, and to the game that can be played. The logo is left out, which
// only waits. The server is in the same process, but ready before.
#include <sys/resource.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <ctime>
#include <optional>

#include "client/Scripts/GameEnter/GameEnterController.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "client/Scripts/Network/LocalServer.h"
#include "engine/Settings.h"

namespace {

using Clock = std::chrono::steady_clock;

// Of this thread, which is the game's.
double ProcessorMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

double PeakMegabytes() {
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  return static_cast<double>(usage.ru_maxrss) / 1024;
}

bool IsOpen() {
  const GameEnterController* const start = GameEnterController::Instance();
  return start && start->loadEnd && start->isPlayAudio && engine::Scene::Root().Find("Main");
}

}  // namespace

int main() {
  FILE* const results = fdopen(dup(STDOUT_FILENO), "w");
  if (!results || !freopen("/dev/null", "w", stdout)) return 1;  // where the game's log goes

  engine::AppOptions options;
  options.headless = options.fast = true;
  options.dataFolder = std::filesystem::temp_directory_path() / ("village-bench-" + std::to_string(getpid()));
  options.packageFolder = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
  std::optional<LocalServer> local(std::in_place, options.dataFolder / "server", options.packageFolder);

  const auto begin = Clock::now();
  const double processor = ProcessorMilliseconds();
  const auto print = [&](const char* what) {
    const std::chrono::duration<double, std::milli> passed = Clock::now() - begin;
    std::fprintf(results, "start.%s %.1f ms\n", what, passed.count());
    std::fprintf(results, "start.%s.processor %.1f ms\n", what, ProcessorMilliseconds() - processor);
  };
  engine::App::Start(options);
  engine::Settings::SetInt("FirstGame", 1);
  GameScene::OpenBuiltIn(GameScene::AssetsUpdate);
  engine::App::Step();
  print("picture");
  while (!IsOpen() && !engine::App::Quitting()) {
    engine::MainQueue::WaitForPending();
    engine::App::Step();
  }
  print("game");
  std::fprintf(results, "start.memory %.1f MB\n", PeakMegabytes());
  std::fclose(results);

  engine::App::End();
  local.reset();
  std::filesystem::remove_all(options.dataFolder);
}
