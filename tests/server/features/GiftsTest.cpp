#include "protocol/dailyTask.pb.h"
#include "protocol/luckyDraw.pb.h"
#include "protocol/rune.pb.h"
#include "protocol/signIn.pb.h"
#include "protocol/timeGift.pb.h"
#include "server/features/Tasks.h"
#include "server/features/UISupervisor.h"
#include "tables/ServiceTables.h"
#include "tables/StoreTables.h"
#include "tests/server/Rules.h"

class GiftRules : public Rules {
 protected:
  protoDef::resGetTimeGift Offer() { return Ask<protoDef::resGetTimeGift>(protoDef::getTimeGift()); }
  auto BuyPack() { return Refusal(protoDef::receiveTimeGift()); }
};

TEST_F(GiftRules, TheCalendarWaitsForMissedDaysAndGivesItsSupervisorOnce) {
  uint64_t pieces = 0;  // the first of the two days that give the supervisor gives no pieces
  for (uint32_t claim = 0; claim < 28 + 14; ++claim) {
    SCOPED_TRACE(claim);
    const auto state = Ask<protoDef::resGetSignIn>(protoDef::getSignIn());
    EXPECT_FALSE(state.signed_());
    EXPECT_EQ(state.days(), claim % 28 + 1);
    EXPECT_EQ(Ask<protoDef::resSignIn>(protoDef::signIn()).days(), state.days());
    EXPECT_EQ(Refusal(protoDef::signIn()), protoDef::singedToday);
    EXPECT_EQ(server::OwnsSupervisor(context(), 102), claim >= 13);
    for (const auto& reward : tables.GetSignInConfigByDay(static_cast<int32_t>(state.days()))->RewardList) {
      if (reward.ItemID == 2102 && claim != 13) pieces += static_cast<uint64_t>(reward.ItemNumber);
    }
    EXPECT_EQ(player.Count(2102), pieces);
    NextDay(claim % 2 ? 1 : 3);
  }
}

TEST_F(GiftRules, ThreeAdvertsADayPayForThreeDraws) {
  for (int i = 0; i < 3; ++i) EXPECT_EQ(Refusal(protoDef::luckyDrawAD()), Granted);
  Restart();
  EXPECT_EQ(Refusal(protoDef::luckyDrawAD()), protoDef::luckyDrawADTimesNotEnough);
  for (uint64_t left : {2, 1, 0}) {
    const auto draw = Ask<protoDef::resLuckyDraw>(protoDef::luckyDraw());
    EXPECT_EQ(draw.ticketnum(), left);
    EXPECT_EQ(static_cast<int32_t>(draw.reward().id()), tables.GetLuckDrawByID(draw.index())->Reward.ItemID);
  }
  EXPECT_EQ(Refusal(protoDef::luckyDraw()), protoDef::luckyDrawTicketNotEnough);
  NextDay();
  EXPECT_EQ(Ask<protoDef::resGetLuckyDrawADTime>(protoDef::getLuckyDrawADTime()).times(), 3u);
}

TEST_F(GiftRules, EachWindowSellsOnePackWhileItIsOpen) {
  player.items[Player::Diamond] = 29;
  EXPECT_EQ(BuyPack(), protoDef::timeGiftTimeErr) << "nothing was offered";
  EXPECT_EQ(Offer().index(), 32u);
  EXPECT_EQ(BuyPack(), protoDef::itemNotEnough);
  player.items[Player::Diamond] = 70;
  SetHour(11);
  EXPECT_EQ(BuyPack(), protoDef::timeGiftTimeErr) << "the morning is over";
  EXPECT_EQ(Offer().remainingtime(), 6u * 3600);
  EXPECT_EQ(BuyPack(), Granted);
  EXPECT_EQ(player.Count(Player::Diamond), 40u);
  Restart();
  EXPECT_TRUE(Offer().received());
  EXPECT_EQ(BuyPack(), protoDef::timeGiftReceived);

  SetHour(18);
  EXPECT_FALSE(Offer().received());
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Ask<protoDef::resSkipTimeGift>(protoDef::skipTimeGift()).index(), 34u);
  EXPECT_EQ(BuyPack(), protoDef::timeGiftReceived);
  SetHour(0);
  EXPECT_EQ(Offer().remainingtime(), 11u * 3600);
  EXPECT_FALSE(Offer().received());
}

TEST_F(GiftRules, OnlyWhatIsGrantedCountsForTasksAndTheRune) {
  using server::TaskType;
  const auto count = [&](TaskType type) {
    const auto today = Ask<protoDef::resDailyTask>(protoDef::getDailyTask());
    for (const auto& task : today.tasks()) {
      if (task.tasktype() == static_cast<uint32_t>(type)) return task.completetimes();
    }
    throw std::runtime_error("today has no such task");
  };
  player.items.clear();
  Send(protoDef::luckyDraw());
  EXPECT_EQ(count(TaskType::LuckyDrawCount), 0u);
  Send(protoDef::luckyDrawAD());
  Send(protoDef::luckyDraw());
  EXPECT_EQ(count(TaskType::LuckyDrawCount), 1u);

  player.items.clear();
  Offer();
  EXPECT_EQ(BuyPack(), protoDef::itemNotEnough);
  EXPECT_EQ(count(TaskType::ReceiveParcel), 0u);
  player.items[Player::Diamond] = 30;
  EXPECT_EQ(BuyPack(), Granted);
  EXPECT_EQ(count(TaskType::ReceiveParcel), 1u);
  const auto runes = Ask<protoDef::resGetRuneInfo>(protoDef::getRuneInfo());
  EXPECT_EQ(runes.info(static_cast<int>(server::RuneType::TimeGift)).schedule(), 1u);

  NextDay();
  Send(protoDef::receiveOfflineIncome());
  EXPECT_EQ(count(TaskType::OfflineRevenueCount), 0u);
  player.earnedAway = 100;
  Send(protoDef::receiveOfflineIncome());
  EXPECT_EQ(count(TaskType::OfflineRevenueCount), 1u);
}

TEST_F(GiftRules, TripledGoldIsNotDoubledAgainAndNoGoldCostsNothing) {
  const auto price =
      static_cast<uint64_t>(tables.GetAdvertiseById(QuenmarkConfig::AdsInfoType::Offline)->ConsumeDiamond);
  player.items = {{Player::Diamond, price + 30}};
  player.earnedAway = 100;
  protoDef::receiveOfflineIncome claim;
  claim.set_diamond(true);
  for (int i = 0; i < 2; ++i) {
    Send(claim);
    Send(protoDef::receiveAdRewards());
    EXPECT_EQ(player.Count(Player::Gold), 300u);
    EXPECT_EQ(player.Count(Player::Diamond), 30u);
  }
}

TEST_F(GiftRules, AnAdvertWhoseClaimWasLostPaysNoOlderOffer) {
  player.items.clear();
  player.earnedAway = 100;
  Send(protoDef::receiveOfflineIncome());
  player.earnedAway = 7;
  Send(protoDef::getOfflineIncome());
  Send(protoDef::receiveAdRewards());
  EXPECT_EQ(player.Count(Player::Gold), 100u);

  Send(protoDef::receiveOfflineIncome());
  Send(protoDef::getOfflineIncome());  // nothing waits, so the offer stands
  Send(protoDef::receiveAdRewards());
  EXPECT_EQ(player.Count(Player::Gold), 114u);
}
