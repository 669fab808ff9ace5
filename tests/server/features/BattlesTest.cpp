#include "protocol/arena.pb.h"
#include "protocol/pve.pb.h"
#include "protocol/rune.pb.h"
#include "server/features/Tasks.h"
#include "server/features/UIPVE.h"
#include "tables/BattleTables.h"
#include "tables/GeneralTables.h"
#include "tests/server/Rules.h"

namespace {

constexpr uint32_t ticketItem = 7003;

protoDef::pveChallenge StageChallenge(uint32_t order, uint32_t supervisor = 0) {
  protoDef::pveChallenge request;
  request.set_order(order);
  request.set_supervisorid(supervisor);
  return request;
}

protoDef::pveReward MapReward(uint32_t id) {
  protoDef::pveReward request;
  request.set_pveid(id);
  return request;
}

protoDef::arenaStart RunAt(uint32_t stage) {
  protoDef::arenaStart request;
  request.set_stage(stage);
  return request;
}

// In the middle village, which has cleared stage 7.
class BattleRules : public Rules {
 protected:
  BattleRules() { Begin(Village::Middle); }
  int32_t Power(uint32_t supervisor = 0) { return server::TeamPower(context(), supervisor); }
  QuenmarkConfig::PVEDefine& Stage(int order) { return tables.PVE[order - 1]; }
};

}  // namespace

TEST_F(BattleRules, AStageIsWonWithAtLeastItsPower) {
  const struct {
    int32_t beyondOwnPower;
    uint32_t supervisor;
    bool isWon;
  } cases[] = {{0, 0, true}, {1, 0, false}, {1, 2, true}, {1, 12, false}, {1, 999, false}};  // only 2 is owned
  for (const auto& [beyond, supervisor, isWon] : cases) {
    SCOPED_TRACE(testing::Message() << beyond << " with " << supervisor);
    Begin(Village::Middle);
    Stage(8).Power = Power() + beyond;
    const auto before = player.items;
    EXPECT_EQ(Ask<protoDef::resPveChallenge>(StageChallenge(8, supervisor)).victory(), isWon);
    Restart();
    EXPECT_EQ(Ask<protoDef::resGetPveInfo>(protoDef::getPveInfo()).order(), isWon ? 8u : 7u);
    EXPECT_EQ(player.items != before, isWon);
  }
}

TEST_F(BattleRules, OnlyTheNextStageCanBeChallenged) {
  for (const uint32_t order : {0u, 7u, 9u, UINT32_MAX}) {
    EXPECT_EQ(Refusal(StageChallenge(order)), protoDef::pveOrderError);
  }
  Stage(8).unlocklimt = 7;
  EXPECT_EQ(Refusal(StageChallenge(8)), protoDef::mainBuildingLevelNotEnough);
  server::SetLastClearedOrder(context(), 56);
  EXPECT_EQ(Refusal(StageChallenge(57)), protoDef::pveOrderError);
}

TEST_F(BattleRules, TheMapIsClosedWhileTheMeadowIs) {
  player.items[Player::GDP] = 0;
  EXPECT_EQ(Refusal(StageChallenge(8)), protoDef::GDPNotEnough);
  EXPECT_EQ(Refusal(MapReward(110024)), protoDef::GDPNotEnough);
}

TEST_F(BattleRules, StagesCountForTheRuneWhichMultipliesByItsWholePart) {
  auto& rune = const_cast<QuenmarkConfig::RuneDefine&>(*tables.GetRuneByOrder(server::RuneType::PVE));
  rune.TargetNum = 8;
  rune.Reward = 2.9f;
  Stage(8).Power = Stage(9).Power = 1;
  Stage(9).RewardItem = {{1002, 10}};
  Ask<protoDef::resPveChallenge>(StageChallenge(8));
  protoDef::runeComplete claim;
  claim.set_order(static_cast<uint32_t>(server::RuneType::PVE));
  Ask<protoDef::resRuneComplete>(claim);
  const uint64_t diamonds = player.Count(Player::Diamond);
  Ask<protoDef::resPveChallenge>(StageChallenge(9));
  EXPECT_EQ(player.Count(Player::Diamond), diamonds + 20);
}

TEST_F(BattleRules, AMapRewardIsPaidOnceInAChapterReached) {
  player.items[Player::Diamond] = 19;
  const struct {
    uint32_t id;
    std::optional<protoDef::errCode> refusal;
    uint64_t diamonds;
  } steps[] = {
      {120001, protoDef::paramError, 19},        {130024, protoDef::paramError, 19},
      {120026, protoDef::itemNotEnough, 19},     {110024, Granted, 29},
      {110024, protoDef::pveRewardReceived, 29}, {120026, Granted, 9},
      {120026, protoDef::pveRewardReceived, 9},
  };
  for (const auto& [id, refusal, diamonds] : steps) {
    EXPECT_EQ(Refusal(MapReward(id)), refusal) << id;
    EXPECT_EQ(player.Count(Player::Diamond), diamonds) << id;
  }
  Restart();
  const auto claimed = Ask<protoDef::resGetPveRewards>(protoDef::getPveRewards()).received();
  EXPECT_EQ(std::vector(claimed.begin(), claimed.end()), (std::vector<uint32_t>{110024, 120026}));
}

TEST_F(BattleRules, AnArenaRunNeedsGdpStakeAndTicket) {
  const struct {
    uint32_t stage;
    uint64_t gdp, gold, tickets;
    std::optional<protoDef::errCode> refusal;
  } cases[] = {
      {8, 200000, 200000, 1, protoDef::paramError},
      {1, 199999, 200000, 1, protoDef::GDPNotEnough},
      {1, 200000, 199999, 1, protoDef::coinNotEnough},
      {1, 200000, 200000, 0, protoDef::itemNotEnough},
      {1, 200000, 200000, 1, Granted},
  };
  for (const auto& [stage, gdp, gold, tickets, refusal] : cases) {
    Begin(Village::Middle);
    player.items[Player::GDP] = gdp;
    player.items[Player::Gold] = gold;
    player.items[ticketItem] = tickets;
    EXPECT_EQ(Refusal(RunAt(stage)), refusal);
    EXPECT_EQ(player.Count(Player::Gold), refusal ? gold : 0);
    EXPECT_EQ(player.Count(ticketItem), refusal ? tickets : 0);
    EXPECT_EQ(Refusal(protoDef::arenaChallenge()), refusal ? std::optional(protoDef::arenaNotStarted) : Granted);
  }
}

TEST_F(BattleRules, RivalsGrowUntilTheRunIsLost) {
  const uint64_t gold = player.Count(Player::Gold);
  Ask<protoDef::resArenaStart>(RunAt(1));
  double base = 1500;
  double prize = 200000;
  uint32_t wins = 0;
  for (;; base *= 1.12) {
    const auto fight = Ask<protoDef::resArenaChallenge>(protoDef::arenaChallenge());
    EXPECT_NEAR(fight.power(), base, base * 0.1 + 1);
    ASSERT_EQ(fight.win(), Power() >= static_cast<int32_t>(fight.power()));
    if (!fight.win()) break;
    prize *= 1.2;
    EXPECT_NEAR(static_cast<double>(fight.coin()), prize, 20);
    EXPECT_EQ(fight.maxtimes(), ++wins);
  }
  EXPECT_GT(wins, 2u);
  EXPECT_EQ(Ask<protoDef::resArenaSettle>(protoDef::arenaSettle()).coin(), 0u);
  EXPECT_EQ(player.Count(Player::Gold), gold - 200000);
  EXPECT_EQ(Ask<protoDef::resArenaMaxTimes>(protoDef::arenaMaxTimes()).times(), wins);
}

TEST_F(BattleRules, AnOpenRunOutlivesARestartAndIsPaidOutOnce) {
  const protoDef::arenaSettle settle;
  const protoDef::arenaMaxTimes maxTimes;
  const protoDef::arenaStart start = RunAt(1);
  for (const google::protobuf::Message* ending :
       std::initializer_list<const google::protobuf::Message*>{&settle, &maxTimes, &start}) {
    for (const uint32_t wins : {0, 1}) {
      SCOPED_TRACE(ending->GetTypeName() + " after wins: " + std::to_string(wins));
      Begin(Village::Middle);
      const uint64_t gold = player.Count(Player::Gold);
      const uint64_t tickets = player.Count(ticketItem);
      Ask<protoDef::resArenaStart>(start);
      if (wins) Ask<protoDef::resArenaChallenge>(protoDef::arenaChallenge());
      Restart();
      const Reply reply = Send(*ending);
      EXPECT_EQ(reply.Find<protoDef::resCoin>() != nullptr, ending != &settle);
      if (ending == &maxTimes) {
        EXPECT_FALSE(reply.Find<protoDef::resArenaSettle>());
      }
      Send(settle);
      EXPECT_EQ(player.Count(Player::Gold), gold + wins * 40000);
      EXPECT_EQ(player.Count(ticketItem), tickets - wins) << "one that was never used comes back";
    }
  }
}
