// From the start of the program to its first picture, and to the game that can be played.
#include <sys/resource.h>

#include <chrono>

#include "benchmarks/Game.h"

using Clock = std::chrono::steady_clock;

static double PeakMegabytes() {
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  return static_cast<double>(usage.ru_maxrss) / 1024;
}

int main() {
  const Game game;
  const auto begin = Clock::now();
  const double processor = Game::ProcessorMilliseconds();
  const auto print = [&](const char* what) {
    const std::chrono::duration<double, std::milli> passed = Clock::now() - begin;
    std::fprintf(game.results, "start.%s %.1f ms\n", what, passed.count());
    std::fprintf(game.results, "start.%s.processor %.1f ms\n", what, Game::ProcessorMilliseconds() - processor);
  };
  game.Begin();
  print("picture");
  Game::WaitUntilOpen();
  print("game");
  std::fprintf(game.results, "start.memory %.1f MB\n", PeakMegabytes());
}
