// A frame of the city with all its buildings, at rest and dragged from side to side. There is a thirtieth of a second
// for each.
#include <algorithm>
#include <cstdlib>
#include <vector>

#include "benchmarks/Game.h"
#include "client/Scripts/Tools/GetDeviceInfo.h"
#include "engine/widgets/Pointer.h"
#include "server/features/Building.h"
#include "server/player/Players.h"
#include "tables/BuildingTables.h"

static void BuildAll(const Game& game) {
  const auto saved = server::Players(game.folder / "server/players").Get(GetDeviceInfo::UUID());
  auto& buildings = saved->player.Get<server::City>().buildings;
  for (const auto& place : game.local->tables.BuildingInitInfo) {
    buildings[static_cast<uint32_t>(place.ID - 1)] = {.level = 1};
  }
  saved->Save();
}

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
  BuildAll(game);
  Game::WaitUntilOpen();
  for (int frame = 0; frame < 60; ++frame) Game::Step();

  Measure(game, "rest", [](int) {});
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
