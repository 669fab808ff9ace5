#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "protocol/building.pb.h"
#include "server/features/Building.h"
#include "server/features/UIExplore.h"
#include "tests/client/Play.h"

namespace {

using server::Exploration;

class Away : public Play, public testing::WithParamInterface<Play::Absence> {
 public:
  static std::string NameOf(const testing::TestParamInfo<Play::Absence>& info) {
    constexpr const char* names[] = {"InBackground", "Disconnected", "Asleep"};
    return names[static_cast<int>(info.param)];
  }

 protected:
  // What the buildings hold, and what was earned offline.
  uint64_t CollectGold() {
    if (Find("UIOfflineRevenue")) {
      Press("normalBtn");
      RunUntilGone("UIOfflineRevenue");
    }
    uint64_t gold = 0;
    OnServer([&](server::Context& context) {
      for (const auto& [type, building] : context.player.Get<server::City>().buildings) {
        if (!building.coinRate) continue;
        protoDef::collectCoins collect;
        collect.set_buildingid(type);
        context.Answer(collect);
      }
      gold = context.player.Count(server::Player::Gold);
    });
    RunUntilAnswered();
    return gold;
  }

  static float SecondsLeft(uint32_t team) { return Explorers().AllTeamsDic.at(team)->SecondsLeft(); }
};

TEST_P(Away, PaysEachSecondAndShowsWhatIsLeft) {
  EnterGame(Village::Middle);
  const struct {
    const char* name;
    double begins;  // hour of the day
    double seconds;
  } trips[] = {{"minutes", 12, 120}, {"a meal", 13, 3600}, {"midnight", 23.99, 150}, {"a night", 22, 8 * 3600}};
  for (const auto& trip : trips) {
    SCOPED_TRACE(trip.name);
    JumpToHour(trip.begins);
    double rate = 0;
    OnServer([&](server::Context& context) {
      context.player.Get<Exploration>().teams = {{1, {.members = {1}, .endsAt = context.now + 100}},
                                                 {2, {.members = {2}, .endsAt = context.now + 86400}}};
      rate = context.player.coinRate;
    });
    ExploreController::Instance().Reload();
    RunUntilAnswered();
    const uint64_t gold = CollectGold();
    const int32_t diamonds = NetWorkRespond::CachePlayerData()->diamond;

    LeaveFor(trip.seconds, GetParam());
    EXPECT_EQ(SecondsLeft(1), 0);
    EXPECT_NEAR(SecondsLeft(2), 86400 - trip.seconds, 5);
    EXPECT_NEAR(static_cast<double>(CollectGold() - gold) / rate, trip.seconds, 10);
    EXPECT_EQ(NetWorkRespond::CachePlayerData()->diamond, diamonds);
  }
}

INSTANTIATE_TEST_SUITE_P(Ways, Away,
                         testing::Values(Play::Absence::InBackground, Play::Absence::Disconnected,
                                         Play::Absence::Asleep),
                         Away::NameOf);

}  // namespace
