#include "protocol/beautyContest.pb.h"
#include "server/features/UIBeautyContest.h"
#include "server/features/UISupervisor.h"
#include "tests/server/Rules.h"

namespace {

protoDef::startBeautyContest StartOn(uint32_t stage) {
  protoDef::startBeautyContest request;
  request.set_stage(stage);
  return request;
}

protoDef::settleBeautyContest Place(uint32_t stage, uint32_t rank) {
  protoDef::settleBeautyContest request;
  request.set_stage(stage);
  request.set_rank(rank);
  return request;
}

protoDef::beautySendGift ContestGift(uint32_t item) {
  protoDef::beautySendGift request;
  request.set_itemid(item);
  return request;
}

struct ContestRules : Rules {
  ContestRules() {
    player.items = {{Player::GDP, 200000}, {Player::Diamond, 100}};
    server::SetSupervisorLevel(context(), 2, 1);
  }
  uint32_t Entries() { return Ask<protoDef::ResGetBeautyContestTimes>(protoDef::getBeautyContestTimes()).times(); }
  uint32_t Wins() { return Ask<protoDef::resGetBeautyHide>(protoDef::getBeautyHide()).wintimes(); }
  uint32_t Settle(uint32_t stage, uint32_t rank) {
    return Ask<protoDef::resSettleBeautyContest>(Place(stage, rank)).piecesindex();
  }
};

}  // namespace

TEST_F(ContestRules, ARefusedStartCostsNoEntry) {
  EXPECT_EQ(Refusal(StartOn(0)), protoDef::paramError);
  EXPECT_EQ(Refusal(StartOn(3)), protoDef::GDPNotEnough);
  EXPECT_EQ(Entries(), 3u);
  Begin(Village::New);
  player.items[Player::GDP] = 24000;
  EXPECT_EQ(Refusal(StartOn(1)), protoDef::supervisorNotExist);
}

TEST_F(ContestRules, ADayHasThreeFreeEntriesAndTwoToBuy) {
  const protoDef::beautyAd buy;
  EXPECT_EQ(Refusal(buy), protoDef::paramError);
  for (int entry = 0; entry < 3; ++entry) EXPECT_EQ(Refusal(StartOn(2)), Granted);
  EXPECT_EQ(Refusal(StartOn(2)), protoDef::beautyContestLimit);
  player.items[Player::Diamond] = 29;
  EXPECT_EQ(Refusal(buy), protoDef::itemNotEnough);

  player.items[Player::Diamond] = 100;
  for (const uint32_t left : {1, 0}) {
    EXPECT_EQ(Ask<protoDef::resBeautyAd>(buy).adtimes(), left);
    EXPECT_EQ(Refusal(StartOn(1)), Granted);
  }
  EXPECT_EQ(Refusal(buy), protoDef::beautyAdLimit);
  EXPECT_EQ(player.Count(Player::Diamond), 40u);

  NextDay();
  EXPECT_EQ(Entries(), 3u);
  EXPECT_EQ(Ask<protoDef::resGetBeautyAd>(protoDef::getBeautyAd()).adtimes(), 2u);
}

TEST_F(ContestRules, AMatchPaysOnceAlsoOverMidnightAndARestart) {
  EXPECT_EQ(Refusal(Place(1, 1)), protoDef::paramError);
  Send(StartOn(1));
  Send(StartOn(2));
  for (const auto& wrong : {Place(1, 1), Place(2, 5), Place(0, 0)}) EXPECT_EQ(Refusal(wrong), protoDef::paramError);
  NextDay();
  Restart();
  const uint32_t piece = Settle(2, 1);
  Restart();
  EXPECT_EQ(Settle(2, 1), piece);
  EXPECT_EQ(Refusal(Place(2, 2)), protoDef::paramError);
  EXPECT_EQ(player.Count(2005 + piece), 5u);
  EXPECT_EQ(player.Count(3004), 1u);
  EXPECT_EQ(player.Count(Player::Diamond), 115u);
  EXPECT_EQ(Wins(), 1u);

  Send(StartOn(2));
  Settle(2, 1);
  Send(StartOn(2));
  Settle(2, 2);
  EXPECT_EQ(Wins(), 2u) << "the same place in a new match is no repeat, and a second place no win";
}

TEST_F(ContestRules, PiecesGoOnlyToSupervisorsBelowTheTop) {
  for (const int32_t id : {1, 2, 4}) server::SetSupervisorLevel(context(), id, 10);
  for (int match = 0; match < 2; ++match) {
    Send(StartOn(1));
    EXPECT_EQ(Settle(1, 4), 2u);
  }
  server::SetSupervisorLevel(context(), 3, 10);
  auto expected = player.items;
  expected[Player::Diamond] += 20;
  Send(StartOn(1));
  EXPECT_EQ(Settle(1, 1), 99u);
  EXPECT_EQ(player.items, expected);
}

TEST_F(ContestRules, GiftsAndBoostsNeedAnOpenMatchAndTheirPrice) {
  const protoDef::beautyIncreasePopularity boost;
  player.items[3001] = 2;
  EXPECT_EQ(Refusal(ContestGift(3001)), protoDef::paramError);
  EXPECT_EQ(Refusal(boost), protoDef::paramError);

  Send(StartOn(1));
  EXPECT_EQ(Refusal(ContestGift(Player::Diamond)), protoDef::paramError);
  EXPECT_EQ(Refusal(ContestGift(3002)), protoDef::itemNotEnough);
  EXPECT_EQ(Ask<protoDef::resBeautySendGift>(ContestGift(3001)).number(), 1u);
  EXPECT_EQ(Refusal(boost), Granted);
  EXPECT_EQ(Refusal(boost), Granted);
  EXPECT_EQ(Refusal(boost), protoDef::paramError);
  EXPECT_EQ(player.Count(Player::Diamond), 80u);

  Send(StartOn(1));
  player.items[Player::Diamond] = 9;
  EXPECT_EQ(Refusal(boost), protoDef::itemNotEnough);
}

TEST_F(ContestRules, TenWinsBringTheHiddenSupervisorOnce) {
  const protoDef::beautyHideReward claim;
  server::SetContestWins(context(), 9);
  EXPECT_EQ(Refusal(claim), protoDef::beautyWinNotEnough);
  server::SetContestWins(context(), 10);
  EXPECT_EQ(Refusal(claim), Granted);
  EXPECT_TRUE(server::OwnsSupervisor(context(), 101));
  EXPECT_EQ(Refusal(claim), protoDef::beautyHideRewarded);
}
