// A frame of the city with all its buildings, at rest and dragged from side to side. There is a thirtieth of a second
// for each.
#include <algorithm>
#include <cstdlib>
#include <vector>

#include "benchmarks/Game.h"
#include "engine/widgets/Pointer.h"

// The move runs before the clock is read, so only the step itself is timed, in processor time.
// After sorting, entry 150 of the 300 serves as the median and the last is the slowest.
template <class Move>
static void Measure(const Game& game, const char* name, Move move) {
  constexpr int frames = 300;
  std::vector<double> times;
  for (int frame = 0; frame < frames; ++frame) {
    move(frame);
    const double before = Game::ProcessorMilliseconds();
    engine::App::Step();
    times.push_back(Game::ProcessorMilliseconds() - before);
  }
  std::ranges::sort(times);
  const char* place = game.options.headless ? "" : "window.";
  std::fprintf(game.results, "%scity.%s.frame %.2f ms\n", place, name, times[frames / 2]);
  std::fprintf(game.results, "%scity.%s.frame.slowest %.2f ms\n", place, name, times.back());
}

int main() {
  const Game game;
  game.Begin();
  Game::WaitUntilOpen();
  for (int frame = 0; frame < 60; ++frame) Game::Step();

  Measure(game, "rest", [](int) {});
  // Every 20 frames make one drag: press on the first, 15 units further on each next one, release
  // on the last. Frames 0 to 19 go left from x 360 to 75, frames 20 to 39 right to 645.
  Measure(game, "moving", [](int frame) {
    constexpr int turn = 20;
    constexpr engine::Vector2 sky{360, 1020};
    const bool goesLeft = frame / turn % 2 == 0;
    if (frame % turn == 0) engine::Pointer::Press(sky);
    engine::Pointer::Move(sky + engine::Vector2{(goesLeft ? -15.0f : 15.0f) * static_cast<float>(frame % turn), 0});
    if (frame % turn == turn - 1) engine::Pointer::Release(engine::Pointer::Position());
  });
  if (const char* shot = std::getenv("SHOT")) engine::App::SaveScreenshot(shot);
}
