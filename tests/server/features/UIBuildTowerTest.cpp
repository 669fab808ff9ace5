#include "protocol/friend.pb.h"
#include "protocol/rune.pb.h"
#include "server/features/Tasks.h"
#include "tables/TaskTables.h"
#include "tests/server/Rules.h"

namespace {

template <class Request>
Request To(uint32_t id) {
  Request request;
  request.set_friendid(id);
  return request;
}

class TowerRules : public Rules {
 protected:
  TowerRules() { Begin(Village::Middle); }  // with the friends 101 to 103

  auto Build(uint32_t id) { return Refusal(To<protoDef::friendBuild>(id)); }
  auto Apply(uint32_t id) { return Refusal(To<protoDef::friendApply>(id)); }
  auto Delete(uint32_t id) { return Refusal(To<protoDef::friendDelete>(id)); }
  auto Own() { return Ask<protoDef::resGetSelfInfo>(protoDef::getSelfInfo()); }
  auto Friends() { return Ask<protoDef::resGetFriendInfo>(protoDef::getFriendInfo()).friends(); }
  auto Applications() { return Ask<protoDef::resGetFriendApplies>(protoDef::getFriendApplies()).applies(); }
};

TEST_F(TowerRules, BuildsAndHelpsAreLimited) {
  player.items[Player::GDP] = 79'999;
  EXPECT_EQ(Build(player.id), protoDef::GDPNotEnough);
  EXPECT_EQ(Build(101), protoDef::GDPNotEnough);
  player.items[Player::GDP] = 80'000;
  EXPECT_EQ(Build(player.id), Granted);
  EXPECT_EQ(Build(120), protoDef::playerNotExist);
  for (const uint32_t id : {118, 119, 120}) ASSERT_EQ(Apply(id), Granted);
  for (const uint32_t id : {101, 102, 103, 118, 119}) EXPECT_EQ(Build(id), Granted);

  Restart();
  EXPECT_EQ(Build(player.id), protoDef::builtToday);
  EXPECT_EQ(Build(120), protoDef::buildLimit);
  ASSERT_EQ(Delete(101), Granted);
  ASSERT_EQ(Apply(101), Granted);
  EXPECT_EQ(Build(101), protoDef::builtToday);
  EXPECT_EQ(Own().count(), 5u);
  NextDay();
  EXPECT_EQ(Build(101), Granted);
}

TEST_F(TowerRules, HelpedFriendsHelpBackOnceHoweverLongThePlayerWasAway) {
  const uint32_t factor = player.totalIncome;
  for (const uint32_t id : {101, 102, 103}) Build(id);
  Delete(103);
  const uint32_t progress = Friends()[0].building().nextnow();
  NextDay(4);
  EXPECT_EQ(Friends()[0].building().nextnow(), progress + 1);
  EXPECT_EQ(Own().selfbuilding().ShortDebugString(), "floor: 1 nextNow: 1 nextMax: 3");
  EXPECT_EQ(player.totalIncome, factor + 10);
  NextDay();
  EXPECT_EQ(Own().selfbuilding().nextnow(), 1u);
}

TEST_F(TowerRules, TheRunesFactorIsCutForFloorsButNotForHelps) {
  std::ranges::find(tables.Rune, server::RuneType::Building, &QuenmarkConfig::RuneDefine::Order)->Reward = 2.5f;
  ReportToRune(context(), server::RuneType::Building, 1000);
  protoDef::runeComplete claim;
  claim.set_order(static_cast<uint32_t>(server::RuneType::Building));
  Send(claim);
  const uint32_t factor = player.totalIncome;
  const Reply built = Send(To<protoDef::friendBuild>(player.id));
  ASSERT_TRUE(built.Find<protoDef::resGetTotalIncome>());
  EXPECT_EQ(built.Find<protoDef::resGetTotalIncome>()->totalincome(), factor + 20);

  const uint64_t gold = player.Count(Player::Gold);
  Build(101);
  EXPECT_EQ(player.Count(Player::Gold) - gold, uint64_t{12} * 60 * player.coinRate);
}

TEST_F(TowerRules, FriendRequestsAreChecked) {
  const uint32_t applicant = Applications()[0].friendid();
  EXPECT_EQ(Apply(player.id), protoDef::playerNotExist);
  EXPECT_EQ(Apply(121), protoDef::playerNotExist);
  EXPECT_EQ(Apply(101), protoDef::isYourFriend);
  EXPECT_EQ(Delete(applicant), protoDef::playerNotExist);
  EXPECT_EQ(Refusal(To<protoDef::confirmFriendApply>(120)), protoDef::playerNotExist);
  EXPECT_EQ(Refusal(To<protoDef::rejectFriendApply>(101)), protoDef::playerNotExist);
  EXPECT_EQ(Apply(applicant), Granted);
  EXPECT_EQ(Applications().size(), 2);

  for (uint32_t id = 115; id <= 120; ++id) ASSERT_EQ(Apply(id), Granted);
  EXPECT_EQ(Apply(114), protoDef::selfFriendLimit);
  EXPECT_EQ(Refusal(To<protoDef::confirmFriendApply>(Applications()[0].friendid())), protoDef::selfFriendLimit);
  NextDay();
  EXPECT_EQ(Applications().size(), 2) << "none is lost, and none comes to a full list";
}

TEST_F(TowerRules, OneApplicationADayComesUntilThreeWait) {
  for (int i = 0; i < 2; ++i) Send(To<protoDef::rejectFriendApply>(Applications()[0].friendid()));
  for (const bool comes : {true, true, false}) {
    NextDay();
    EXPECT_EQ(Send(protoDef::getSelfInfo()).Find<protoDef::onFriendApply>() != nullptr, comes);
  }
  const auto applications = Applications();
  ASSERT_EQ(applications.size(), 3);
  const std::string& remark = applications[2].remark();
  EXPECT_EQ(Apply(std::stoi(remark.substr(remark.find('1')))), Granted) << remark;
}

}  // namespace
