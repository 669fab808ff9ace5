#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <stdexcept>
#include <vector>

#include "client/Scripts/Network/Balances.h"
#include "tests/client/RandomPlay/Monkey.h"
#include "tests/client/Restarts.h"

// Whatever a player does, no error is logged, he can return to the city, and his balances are the server's.
// For a long run: RANDOM_STEPS=5000 RANDOM_SEED=7 ./check -R RandomPlay

namespace {

int NumberFromEnvironment(const char* variable, int otherwise) {
  const char* text = std::getenv(variable);
  return text ? std::stoi(text) : otherwise;
}

// Game time stands still while the version list is fetched, which takes more frames on a busy machine.
void EnterPunctually(Play& game, std::optional<Village> village) {
  game.MeetGuide();
  if (village)
    game.local->server->PrepareNewPlayers([=](server::Context& player) { PrepareVillage(player, *village); });
  game.OpenLogo(false);
  game.RunUntil("the version list is asked for", [&] { return game.HasLogged("获取服务器版本信息"); });
  for (int frame = 0; frame < 10000 && !game.HasLogged("更新完成"); ++frame) engine::App::Step(0);
  game.RunUntil("the game has opened", [] { return engine::Scene::Root().Find("Main"); });
}

void ExpectNotStuck(Play& game, Monkey& monkey) {
  monkey.ReturnToCity();
  EXPECT_EQ(game.DifferingBalances(), "") << monkey.LastMoves();
  EXPECT_FALSE(game.HasLogged("the server has gone silent")) << "It answers all, so the game waited for nothing.";
}

// In the middle of things, as each loss or refusal makes the game read all balances again.
void ExpectBalances(Play& game, const Monkey& monkey) {
  Play::Run(1.5);  // doubled offline gold is asked for after a second
  Play::RunUntilAnswered();
  if (Balances::IsRewardPending()) return;
  const std::string differences = game.DifferingBalances();
  if (!differences.empty()) throw std::runtime_error(differences + "\n" + monkey.LastMoves());
}

// One run of the game. All but the last end wherever the monkey happens to be.
void PlayAtRandom(Play& game, uint32_t seed, Monkey::Line line, int steps, bool isLast) {
  constexpr int stepsBetweenChecks = 200;
  for (const char* refusal : {"the secret shop refused", "设置皮肤出错"}) game.ExpectError(refusal);
  Monkey monkey(game, seed, line);
  for (int step = 1; step <= steps; ++step) {
    monkey.Move();
    if (step % 10 == 0) ExpectBalances(game, monkey);
    if (step < steps ? step % stepsBetweenChecks == 0 : isLast) ExpectNotStuck(game, monkey);
  }
  if (!isLast) game.BalancesMayDiffer("the game is ended in the middle of things");
  std::cout << "Played " << steps << " steps" << std::endl;
}

// "guided" or the name of a village.
class RandomPlay : public testing::TestWithParam<const char*> {};

TEST_P(RandomPlay, NobodyGetsStuck) {
  const int steps = NumberFromEnvironment("RANDOM_STEPS", 200);
  const int seed = NumberFromEnvironment("RANDOM_SEED", 1);
  const int stepsPerRun = std::clamp(steps / 2, 1, 750);
  const std::optional<Village> village = server::VillageNamed(GetParam());
  std::vector<std::function<void(Play&)>> runs;
  for (int done = 0; done < steps; done += stepsPerRun) {
    runs.push_back([=](Play& game) {
      EnterPunctually(game, village);
      const uint32_t runSeed = static_cast<uint32_t>(seed) * 1000003u + static_cast<uint32_t>(done);
      const auto line = done / stepsPerRun % 2 ? Monkey::Line::Slow : Monkey::Line::Quick;
      PlayAtRandom(game, runSeed, line, std::min(stepsPerRun, steps - done), done + stepsPerRun >= steps);
    });
  }
  PlayWithRestarts(runs);
}

INSTANTIATE_TEST_SUITE_P(From, RandomPlay, testing::Values("guided", "new", "early", "middle", "late"),
                         [](const auto& start) { return std::string(start.param); });

}  // namespace
