#include "protocol/policy.pb.h"
#include "protocol/secretShop.pb.h"
#include "server/features/Building.h"
#include "server/features/UIPVE.h"
#include "server/features/UISupervisor.h"
#include "tables/StoreTables.h"
#include "tests/server/Rules.h"

namespace {

protoDef::policyBuy BuyPolicy(uint32_t id) {
  protoDef::policyBuy request;
  request.set_policyid(id);
  return request;
}

protoDef::secretShopBuy BuyPieces(uint32_t row, uint32_t pieces) {
  protoDef::secretShopBuy request;
  request.set_secretshopitemid(row);
  request.set_number(pieces);
  return request;
}

TEST_F(Rules, PoliciesRaiseTheIncomeOrPayMinutesOfIt) {
  Begin(Village::Middle);
  const auto& lasting = *tables.GetPolicyById(4);
  const auto& minutes = *tables.GetPolicyById(1);
  player.items[Player::Diamond] = static_cast<uint64_t>(2 * lasting.Cost + minutes.Cost);
  const Player before = player;
  EXPECT_EQ(Refusal(BuyPolicy(7)), protoDef::paramError);
  EXPECT_EQ(Refusal(BuyPolicy(4)), Granted);
  EXPECT_EQ(Refusal(BuyPolicy(4)), Granted);
  EXPECT_EQ(Refusal(BuyPolicy(4)), protoDef::itemNotEnough);
  EXPECT_EQ(player.totalIncome, before.totalIncome + 2 * static_cast<uint32_t>(lasting.RewardList[0].ItemNumber));
  EXPECT_GT(player.coinRate, before.coinRate);

  EXPECT_EQ(Refusal(BuyPolicy(1)), Granted);
  EXPECT_EQ(player.Count(Player::Gold),
            before.Count(Player::Gold) +
                uint64_t{player.coinRate} * 60 * static_cast<uint64_t>(minutes.RewardList[0].ItemNumber));
  EXPECT_EQ(player.Count(Player::Diamond), 0u);
}

TEST_F(Rules, TheSecretShopNeedsAllThreeConditions) {
  const struct {
    uint32_t committee;
    int32_t cleared;
    uint64_t gdp;
    std::optional<protoDef::errCode> refusal;
  } cases[] = {
      {4, 7, 200'000, Granted},
      {3, 7, 200'000, protoDef::secretShopNotUnlocked},
      {4, 6, 200'000, protoDef::secretShopNotUnlocked},
      {4, 7, 199'999, protoDef::secretShopNotUnlocked},
  };
  for (const auto& [committee, cleared, gdp, refusal] : cases) {
    Begin(Village::Middle);
    player.Get<server::City>().buildings[server::City::committee].level = committee;
    server::SetLastClearedOrder(context(), cleared);
    player.items[Player::GDP] = gdp;
    EXPECT_EQ(Refusal(BuyPieces(1, 5)), refusal) << committee << ", " << cleared << ", " << gdp;
  }
}

TEST_F(Rules, TheSecretShopSellsWholeBundlesOfUsablePieces) {
  Begin(Village::Middle);
  server::SetSupervisorLevel(context(), 2, 10);
  player.items[Player::Diamond] = 160;
  player.items[2001] = 0;
  const std::pair<protoDef::secretShopBuy, protoDef::errCode> refused[] = {
      {BuyPieces(99, 5), protoDef::paramError},
      {BuyPieces(1, 0), protoDef::paramError},
      {BuyPieces(1, 7), protoDef::paramError},
      {BuyPieces(1, 20), protoDef::itemNotEnough},
      {BuyPieces(1, 429'496'730), protoDef::itemNotEnough},  // would cost 4 in 32 bits
      {BuyPieces(2, 5), protoDef::supervisorMaxLevel},
      {BuyPieces(101, 5), protoDef::supervisorNotExist},
  };
  for (const auto& [request, code] : refused) EXPECT_EQ(Refusal(request), code) << request.ShortDebugString();

  EXPECT_EQ(Ask<protoDef::ResSecretShopBuy>(BuyPieces(1, 15)).number(), 3u);
  EXPECT_EQ(player.Count(2001), 15u);
  EXPECT_EQ(player.Count(Player::Diamond), 10u);
}

}  // namespace
