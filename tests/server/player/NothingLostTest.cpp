#include "protocol/building.pb.h"
#include "protocol/mainTask.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "tests/server/Rules.h"

namespace {

// No client sends this message. Its rate says how the request ends.
enum Ending { Refused, Thrown };
void SpendAndFail(server::Context& context, const protoDef::resCoin& request) {
  context.player.Take(Player::Gold, 500);
  context.player.name = "changed";
  context.player.Get<server::City>().buildings.clear();
  server::SendCoin(context);
  if (request.rate() == Thrown) throw std::runtime_error("on purpose");
  context.Refuse(protoDef::paramError);
}
const server::Answers failingAnswers{SpendAndFail};

TEST_F(Rules, ARequestThatIsRefusedOrThrowsChangesNothing) {
  Begin(Village::Early);
  const server::City& city = player.Get<server::City>();
  const nlohmann::json before = player.Save();
  for (const Ending ending : {Refused, Thrown}) {
    protoDef::resCoin request;
    request.set_rate(ending);
    const Reply reply = Send(request);
    EXPECT_TRUE(reply.Find<protoDef::error>() && reply.messages.size() == 1) << reply.ToString();
    EXPECT_EQ(player.Save(), before);
    EXPECT_TRUE(city.Find(server::City::committee));
  }
}

TEST_F(Rules, AnAdRewardOutlivesARestartAndIsPaidOnce) {
  const uint64_t diamonds = player.Count(Player::Diamond);
  server::OfferAdReward(context(), {{Player::Diamond, 7}});
  for (int time = 0; time < 2; ++time) {
    Restart();
    Send(protoDef::receiveAdRewards());
    EXPECT_EQ(player.Count(Player::Diamond), diamonds + 7);
  }
}

TEST_F(Rules, CollectedTimeIsNotPaidAgainAfterACrash) {
  Begin(Village::Early);
  now += 100;  // without a heartbeat
  protoDef::collectCoins collect;
  collect.set_buildingid(11000);
  ASSERT_GT(Ask<protoDef::resCollectCoins>(collect).collectcoins(), 0u);
  now += 200;
  Restart();
  EXPECT_EQ(player.earnedAway, 200u * player.coinRate);
  EXPECT_EQ(Ask<protoDef::resCollectCoins>(collect).collectcoins(), 0u);
  now += 100'000;
  Restart();
  EXPECT_EQ(player.earnedAway, (200u + 8 * 3600u) * player.coinRate);
}

TEST_F(Rules, AMainTaskNeedsItsBuildings) {
  const auto complete = [&](uint32_t task) {
    protoDef::completeMainTask request;
    request.set_taskid(task);
    return Refusal(request);
  };
  player.Add(Player::GDP, 1'000'000);
  auto& buildings = player.Get<server::City>().buildings;
  EXPECT_EQ(complete(1), protoDef::mainTaskUnComplete);
  for (const uint32_t type : {11000, 12000, 13000}) buildings[type] = {.level = 1};
  for (const uint32_t task : {1, 2, 3}) EXPECT_EQ(complete(task), Granted) << task;
  EXPECT_EQ(complete(4), protoDef::mainTaskUnComplete);
  buildings[server::City::committee].level = 2;
  EXPECT_EQ(complete(4), Granted);
}

}  // namespace
