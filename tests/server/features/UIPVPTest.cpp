#include <algorithm>

#include "protocol/dailyTask.pb.h"
#include "protocol/pvp.pb.h"
#include "protocol/rune.pb.h"
#include "server/features/Building.h"
#include "server/features/Tasks.h"
#include "server/features/UIPVE.h"
#include "server/features/UIPVP.h"
#include "tables/BattleTables.h"
#include "tests/server/Rules.h"

namespace {

class LadderRules : public Rules {
 protected:
  enum Rival { Weak, Even, Strong };

  LadderRules() {
    Begin(Village::Middle);
    Open();
  }

  protoDef::resPvpInit Open() { return Ask<protoDef::resPvpInit>(protoDef::pvpInit()); }
  auto Offer() { return Ask<protoDef::resPvpGetTarget>(protoDef::pvpGetTarget()); }
  auto Log() { return Ask<protoDef::resPvpGetLog>(protoDef::pvpGetLog()).logs(); }
  void SetPoints(int32_t points) { server::SetLadderPoints(context(), points); }
  uint64_t Diamonds() const { return player.Count(Player::Diamond); }

  static protoDef::pvpPK Against(uint32_t id) {
    protoDef::pvpPK request;
    request.set_recipientmark(id);
    return request;
  }
  protoDef::pvpPK Challenge(Rival rival) { return Against(Offer().targets(rival).id()); }
  protoDef::resPvpPK Fight(Rival rival) { return Ask<protoDef::resPvpPK>(Challenge(rival)); }

  auto Claim(uint32_t milestone) {
    protoDef::pvpIntegralReward request;
    request.set_index(milestone);
    return Refusal(request);
  }
};

TEST_F(LadderRules, OnlyTheStandingIsToldBelowTheGate) {
  player.items[Player::GDP] = 149'999;
  EXPECT_EQ(Refusal(protoDef::pvpGetChallengeInfo()), Granted);
  EXPECT_EQ(Refusal(protoDef::pvpInit()), protoDef::GDPNotEnough);
  EXPECT_EQ(Refusal(protoDef::pvpAD()), protoDef::GDPNotEnough);
  player.items[Player::GDP] = 150'000;
  EXPECT_EQ(Refusal(protoDef::pvpInit()), Granted);
}

TEST_F(LadderRules, PowerDecidesAndPointsStayWithinTheStages) {
  const struct {
    int32_t points;
    Rival rival;
    int32_t change;
  } fights[] = {{0, Weak, 10}, {10, Even, 20}, {30, Strong, -5}, {3, Strong, -3}, {1495, Even, 5}};
  for (const auto& [points, rival, change] : fights) {
    SetPoints(points);
    const uint32_t listed = Offer().targets(rival).power();
    const protoDef::resPvpPK result = Fight(rival);
    EXPECT_EQ(result.power(), listed);
    EXPECT_EQ(result.victory(), server::TeamPower(context(), 0) >= static_cast<int32_t>(listed));
    EXPECT_EQ(result.change(), change);
    EXPECT_EQ(result.info().integral(), static_cast<uint32_t>(points + change));
    EXPECT_EQ(Log()[0].integral(), change);
  }
}

TEST_F(LadderRules, TheOfferStandsUntilAFight) {
  const protoDef::resPvpGetTarget offer = Offer();
  Restart();
  EXPECT_EQ(Offer().DebugString(), offer.DebugString());
  EXPECT_EQ(Refusal(Against(player.id)), protoDef::pvpCanNotPkSelf);
  EXPECT_EQ(Refusal(Against(7)), protoDef::pvpCacheNotFound);
  EXPECT_EQ(Refusal(Against(offer.targets(Weak).id())), Granted);
  EXPECT_EQ(Refusal(Against(offer.targets(Weak).id())), protoDef::pvpCacheNotFound);
}

TEST_F(LadderRules, FiveChallengesADayAreFreeAndSixMoreCanBeBought) {
  for (int i = 0; i < 5; ++i) Fight(Weak);
  EXPECT_EQ(Refusal(Challenge(Weak)), protoDef::paramError);
  player.items[Player::Diamond] = 19;
  EXPECT_EQ(Refusal(protoDef::pvpAD()), protoDef::itemNotEnough);
  player.items[Player::Diamond] = 200;
  for (int i = 0; i < 6; ++i) EXPECT_EQ(Refusal(protoDef::pvpAD()), Granted);
  EXPECT_EQ(Refusal(protoDef::pvpAD()), protoDef::paramError);
  EXPECT_EQ(Diamonds(), 80u);
  EXPECT_EQ(Fight(Weak).info().count(), 6u);

  NextDay();
  const protoDef::pvpInfo info = Open().info();
  EXPECT_EQ(info.count(), 0u);
  EXPECT_EQ(info.limit(), 5u);
}

TEST_F(LadderRules, TheRankingShowsThePlayerAtTheRank) {
  SetPoints(120);
  const uint32_t rank = Open().info().rank();
  const auto top = Ask<protoDef::resPvpTop>(protoDef::pvpTop()).topplayers();
  ASSERT_EQ(top.size(), 100);
  ASSERT_TRUE(rank > 1 && rank <= 100) << rank;
  EXPECT_EQ(top[static_cast<int>(rank) - 1].id(), player.id);
  EXPECT_TRUE(std::ranges::is_sorted(top, std::greater(), &protoDef::pvpTarget::integral));
}

TEST_F(LadderRules, AMilestonePaysOnceAndABoxPaysItsStage) {
  SetPoints(149);
  EXPECT_EQ(Claim(3), protoDef::paramError);
  EXPECT_EQ(Claim(40), protoDef::paramError);
  SetPoints(150);
  const auto& stage = tables.CharmCityStageData[0];
  const uint64_t before = Diamonds();
  EXPECT_EQ(Claim(1), Granted);
  EXPECT_EQ(Claim(3), Granted);
  Restart();
  EXPECT_EQ(Claim(3), protoDef::paramError);
  EXPECT_EQ(Diamonds(), before + stage.IntegralRewardList[1].ItemNumber + stage.IntegralBoxRewardList[0].ItemNumber);
  EXPECT_EQ(Open().integralreward(0), 0b1010u);
}

TEST_F(LadderRules, ALostDefenceComesOnceADayAndIsAvengedOnce) {
  Fight(Even);
  protoDef::pvpRevenge revenge;
  revenge.set_logid(Log()[0].id());
  EXPECT_EQ(Refusal(revenge), protoDef::pvpCacheNotFound) << "the player's own challenge";

  NextDay();
  Open();
  const uint32_t points = Open().info().integral();
  const protoDef::pvpLog defence = Log()[0];
  ASSERT_TRUE(defence.passive() && defence.victory());
  EXPECT_TRUE(defence.integral() >= -10 && defence.integral() <= -5) << defence.integral();
  EXPECT_EQ(points, static_cast<uint32_t>(20 + defence.integral()));

  revenge.set_logid(defence.id());
  const protoDef::resPvpPK result = Ask<protoDef::resPvpRevenge>(revenge).revengepk();
  EXPECT_EQ(result.change(), -5) << "the attacker is stronger";
  EXPECT_EQ(result.info().count(), 1u);
  EXPECT_TRUE(Log()[0].revenge());
  EXPECT_EQ(Refusal(revenge), protoDef::pvpCacheNotFound);
}

TEST_F(LadderRules, AVillageThatHasGrownWinsItsRevengeAndBothFightsCountForTheTask) {
  const auto fightsCounted = [&] {
    const auto today = Ask<protoDef::resDailyTask>(protoDef::getDailyTask());
    for (const auto& task : today.tasks()) {
      if (task.tasktype() == static_cast<uint32_t>(server::TaskType::PVPCount)) return task.completetimes();
    }
    return 0u;
  };
  for (auto& task : tables.TaskConfig) {
    task.TypeID = task.Task == 1 ? server::TaskType::PVPCount : server::TaskType::PVECount;
    task.CompleteNumber = 3;
  }
  SetPoints(100);
  NextDay();
  Open();
  for (auto& [type, building] : player.Get<server::City>().buildings) {
    if (tables.GetBuildTypeBytypeID(static_cast<int32_t>(type))) building.level += 2;
  }
  protoDef::pvpRevenge revenge;
  revenge.set_logid(Log()[0].id());
  EXPECT_EQ(Ask<protoDef::resPvpRevenge>(revenge).revengepk().change(), 20);
  Fight(Weak);
  EXPECT_EQ(fightsCounted(), 2u);
}

TEST_F(LadderRules, AFinishedSeasonWaitsAndIsPaidOnceWithTheRunesFactor) {
  SetPoints(740);
  Fight(Weak);
  Claim(0);
  protoDef::runeComplete rune;
  rune.set_order(static_cast<uint32_t>(server::RuneType::PVP));
  ASSERT_EQ(Refusal(rune), Granted) << "750 points reach the rune's target";

  const int32_t end = Ask<protoDef::resPvpStopTime>(protoDef::pvpStopTime()).stoptime();
  EXPECT_NEAR(end - now, (6 * 24 + 14) * 3600, 3600);
  Wait(end - now - 1);
  EXPECT_EQ(Log().size(), 1);
  Wait(1);
  EXPECT_TRUE(Log().empty());

  NextDay(30);
  Restart();
  const uint64_t before = Diamonds();
  const protoDef::resPvpInit first = Open();
  EXPECT_EQ(first.lastcycle().integral(), 750u);
  EXPECT_EQ(first.info().integral(), 0u);
  EXPECT_EQ(first.integralreward(0), 0u);
  EXPECT_EQ(Open().lastcycle().integral(), 0u);
  EXPECT_EQ(Diamonds(), before + 2 * tables.CharmCityStageData[4].StageRewardList[0].ItemNumber);
}

TEST_F(LadderRules, TheLogKeepsTheNewestTwenty) {
  Begin(Village::Late);
  const uint32_t newest = Log()[0].id();
  Fight(Weak);
  const auto log = Log();
  EXPECT_EQ(log.size(), 20);
  EXPECT_EQ(log[0].id(), newest + 1);
}

}  // namespace
