#include <map>
#include <set>

#include "protocol/Frames.h"
#include "protocol/dailyTask.pb.h"
#include "protocol/explore.pb.h"
#include "protocol/rune.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/UIExplore.h"
#include "tables/ExploreTables.h"
#include "tables/TaskTables.h"
#include "tests/server/Rules.h"

namespace {

class ExploreRules : public Rules {
 protected:
  static constexpr uint32_t ticket = 7002;

  ExploreRules() { BeginWithFourExplorers(); }

  // Two stages are open. 1 finds gold (C), 2 diamonds (B), 3 gold (A) and 4 diamonds (C).
  void BeginWithFourExplorers() {
    Begin(Village::Middle);
    player.Get<server::City>().buildings.at(19000).level = 2;
  }
  protoDef::resGetExploreTeamMember Info() {
    return Ask<protoDef::resGetExploreTeamMember>(protoDef::getExploreInfo());
  }
  protoDef::exploreMember Hire() {
    return Ask<protoDef::resHireExploreMember>(protoDef::hireExploreMember()).newmember();
  }

  template <class Request>
  static Request About(uint32_t member) {
    Request request;
    request.set_memberid(member);
    return request;
  }
  static protoDef::upgradeExploreMember Upgrade(uint32_t id) { return About<protoDef::upgradeExploreMember>(id); }
  static protoDef::fireExploreMember Fire(uint32_t id) { return About<protoDef::fireExploreMember>(id); }
  static protoDef::startExplore Start(uint32_t stage, const std::vector<uint32_t>& members) {
    protoDef::startExplore request;
    request.set_teamid(stage);
    request.mutable_teammembers()->Assign(members.begin(), members.end());
    return request;
  }
  static protoDef::settleExplore Settle(uint32_t stage, bool diamond) {
    protoDef::settleExplore request;
    request.set_teamid(stage);
    request.set_diamond(diamond);
    return request;
  }
};

TEST_F(ExploreRules, ARefusalChangesNothing) {
  ASSERT_EQ(Refusal(Start(1, {1})), Granted);
  ASSERT_EQ(Refusal(Upgrade(2)), Granted);
  player.items[ticket] = 0;
  player.items[Player::Diamond] = 29;
  const auto before = player.Save();
  const auto expect = [&](const google::protobuf::Message& request, protoDef::errCode code) {
    SCOPED_TRACE(request.GetTypeName() + " " + request.ShortDebugString());
    EXPECT_EQ(Refusal(request), code);
    EXPECT_EQ(player.Save()["items"], before["items"]);
    EXPECT_EQ(Info().members_size(), 4);
    EXPECT_EQ(Info().teams_size(), 1);
    EXPECT_EQ(Info().adremaining(), 0u);
  };
  expect(protoDef::hireExploreMember(), protoDef::itemNotEnough);
  expect(Upgrade(9), protoDef::exploreMemberNotExist);
  expect(Upgrade(1), protoDef::exploreMemberIsBusy);
  expect(Upgrade(2), protoDef::exploreMemberUpgraded);
  expect(Upgrade(3), protoDef::itemNotEnough);
  expect(Fire(9), protoDef::exploreMemberNotExist);
  expect(Fire(1), protoDef::exploreMemberIsBusy);
  expect(Start(0, {2}), protoDef::paramError);
  expect(Start(3, {2}), protoDef::paramError);
  expect(Start(1, {2}), protoDef::exploreTeamUnSettle);
  expect(Start(2, {}), protoDef::exploreMembersLengthError);
  expect(Start(2, {2, 2}), protoDef::exploreMembersLengthError);
  expect(Start(2, {1, 2, 3, 4}), protoDef::exploreMembersLengthError);
  expect(Start(2, {2, 9}), protoDef::exploreMemberNotExist);
  expect(Start(2, {2, 1}), protoDef::exploreMemberIsBusy);
  expect(Settle(2, false), protoDef::exploreTeamNotExist);
  expect(Settle(1, false), protoDef::exploreTeamUnDone);
  expect(Settle(1, true), protoDef::itemNotEnough);
}

TEST_F(ExploreRules, HiresFollowTheChancesAndUpgradesImprove) {
  constexpr int hires = 600;
  player.items[ticket] = hires;
  player.items[Player::Diamond] = hires * 30;
  std::map<uint32_t, int> qualities;
  std::set<uint32_t> kinds;
  for (int i = 0; i < hires; ++i) {
    const protoDef::exploreMember hired = Hire();
    ++qualities[hired.quality()];
    kinds.insert(hired.explorer());
    ASSERT_GT(Ask<protoDef::resUpgradeExploreMember>(Upgrade(hired.memberid())).member().quality(), hired.quality());
    player.Get<server::Exploration>().members.erase(hired.memberid());
  }
  const double chances[] = {0.5, 0.3, 0.15, 0.05};
  for (uint32_t quality = 0; quality < 4; ++quality) EXPECT_NEAR(qualities[quality], hires * chances[quality], 40);
  EXPECT_EQ(qualities[4], 0);
  EXPECT_EQ(kinds.size(), tables.Explorer.size());
  EXPECT_EQ(player.Count(ticket) + player.Count(Player::Diamond), 0u);
}

TEST_F(ExploreRules, AFullRosterTakesNoTicket) {
  player.items[ticket] = QuenmarkConfig::explorerLimit;
  player.Get<server::Exploration>().nextId = 4'000'000'000;
  const auto& roster = player.Get<server::Exploration>().members;
  while (roster.size() < QuenmarkConfig::explorerLimit) Hire();
  const uint64_t tickets = player.Count(ticket);
  EXPECT_EQ(Refusal(protoDef::hireExploreMember()), protoDef::exploreMembersLengthError);
  EXPECT_EQ(player.Count(ticket), tickets);
  EXPECT_LE(Info().ByteSizeLong(), Frames::LongestPayload);
}

TEST_F(ExploreRules, FiringPaysAndItsIdIsNotUsedAgain) {
  const uint64_t diamonds = player.Count(Player::Diamond);
  ASSERT_EQ(Refusal(Fire(3)), Granted);
  ASSERT_EQ(Refusal(Fire(4)), Granted);
  EXPECT_EQ(player.Count(Player::Diamond), diamonds + 8 + 2);
  Restart();
  EXPECT_EQ(Hire().memberid(), 5u);
}

TEST_F(ExploreRules, ATeamPaysOnceByItsMembersWhenItsTimeIsUp) {
  player.items[Player::Gold] = 0;
  Give(context(), 9001, 16);  // 8 minutes x (1 + 0.25 + 0.75)
  const uint64_t gold = std::exchange(player.items[Player::Gold], 0);
  const uint64_t diamonds = player.Count(Player::Diamond);
  EXPECT_EQ(Ask<protoDef::resStartExplore>(Start(2, {3, 2, 1})).team().remainder(), 7200u);
  Wait(7199.5);
  EXPECT_EQ(Info().teams(0).remainder(), 1u);
  EXPECT_EQ(Refusal(Settle(2, false)), protoDef::exploreTeamUnDone);
  Wait(0.5);
  EXPECT_EQ(Refusal(Settle(2, false)), Granted);
  EXPECT_EQ(Refusal(Settle(2, false)), protoDef::exploreTeamNotExist);
  ASSERT_GT(gold, 0u);
  EXPECT_EQ(player.Count(Player::Gold), gold);
  EXPECT_EQ(player.Count(Player::Diamond), diamonds + 6);
}

TEST_F(ExploreRules, AStartCountsForTheDailyTaskAndASettlementForTheRune) {
  const auto runeProgress = [&] {
    const auto runes = Ask<protoDef::resGetRuneInfo>(protoDef::getRuneInfo()).info();
    const auto rune = std::ranges::find(runes, uint32_t(QuenmarkConfig::RuneType::Explore), &protoDef::runeInfo::order);
    return rune == runes.end() ? 0 : rune->schedule();
  };
  tables.TaskConfig = {{.Day = 1, .TypeID = QuenmarkConfig::TaskType::MerchantCount, .CompleteNumber = 1}};
  tables.BuildIndexes();
  NextDay();
  const uint32_t before = runeProgress();
  EXPECT_TRUE(Send(Start(1, {1})).Find<protoDef::dailyTaskCompleted>());
  EXPECT_EQ(runeProgress(), before);
  Send(Settle(1, true));
  EXPECT_EQ(runeProgress(), before + 1);
}

TEST_F(ExploreRules, SomeTeamsBringATicket) {
  player.items[ticket] = 0;
  uint64_t announced = 0;
  for (int i = 0; i < 200; ++i) {
    Send(Start(1, {1}));
    Wait(7200);
    announced += Ask<protoDef::resSettleExplore>(Settle(1, false)).ticket();
  }
  EXPECT_NEAR(announced, 60, 20);
  EXPECT_EQ(player.Count(ticket), announced);
}

TEST_F(ExploreRules, ThreeSpeedUpsADayArePaidWhileTheTeamIsOut) {
  const uint64_t diamonds = player.Count(Player::Diamond);
  for (const double wait : {0, 60, 7199}) {
    Send(Start(1, {1}));
    Wait(wait);
    EXPECT_EQ(Refusal(Settle(1, true)), Granted);
  }
  EXPECT_EQ(player.Count(Player::Diamond), diamonds - 3 * (30 - 4));
  Send(Start(1, {1}));
  Restart();
  EXPECT_EQ(Info().adremaining(), 3u);
  EXPECT_EQ(Refusal(Settle(1, true)), protoDef::exploreSettleAdLimit);
  NextDay();
  EXPECT_EQ(Info().adremaining(), 0u);
  EXPECT_EQ(Refusal(Settle(1, true)), protoDef::exploreTeamUnSettle);
  EXPECT_EQ(Refusal(Settle(1, false)), Granted);
  Send(Start(1, {1}));
  EXPECT_EQ(Refusal(Settle(1, true)), Granted);
}

}  // namespace
