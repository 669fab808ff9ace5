/*
 * Hands the same list of goods to the server's player and to the client's ledger, then checks that
 * both hold matching amounts. A second session logs in again and runs the same checks, so a gift
 * that was lost between sessions or booked twice would show there.
 */
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "server/features/Rewards.h"
#include "tables/ItemTables.h"
#include "tests/client/Restarts.h"

namespace {

void GiveOnBothSides(Play& game) {
  game.EnterGame(Village::Early);
  game.Run(1);
  constexpr int32_t ratio = 111001;  // the row of a good serves as one
  const auto makeRatio = [](const QuenmarkConfig::TableConfig& tables) {
    // Server and client read their own tables, so the row must become a ratio in both before
    // anything is given.
    const_cast<QuenmarkConfig::ItemDefine*>(tables.GetItemById(ratio))->ItemTypeID = QuenmarkConfig::ItemType::Ratio;
  };
  const server::Rewards rewards = {{ratio, 25}, {9001, 3}, {7002, 3}};
  game.OnServer([&](server::Context& context) {
    makeRatio(context.tables);
    Give(context, rewards, 1.5f);
  });
  makeRatio(*ConfigHelper::tableConfig);
  Ledger().AddItemMultiple(rewards, 1.5f);
  game.Run(1);
}

void ExpectTheGiftOnce(Play& game) {
  const PlayerData& client = *NetWorkRespond::CachePlayerData();
  // 3 * 1.5 is 4.5, of which 4 count on top of the 1 held before.
  EXPECT_EQ(client.HireNum, 1 + 4);
  // 25 * 1.5 is 37.5, of which 37 count as hundredths on top of 1; the server holds the same sum
  // as 137.
  EXPECT_FLOAT_EQ(client.baseIncome, 1.37f);
  game.OnServer([&](server::Context& context) {
    const server::Player& player = context.player;
    EXPECT_EQ(player.Count(7002), 1u + 4);
    EXPECT_EQ(player.totalIncome, 137u);
    EXPECT_GT(player.Count(1001), 20'000u);
    EXPECT_EQ(client.goldNum.TokenCountText(), TokenNum(player.Count(1001)).TokenCountText());
    EXPECT_EQ(Buildings().GetCurPBGold(1), TokenNum(player.coinRate));
  });
}

}  // namespace

TEST(Rewards, AreTheSameOnBothSidesAlsoAfterANewLogin) {
  PlayWithRestarts({[](Play& game) {
                      GiveOnBothSides(game);
                      ExpectTheGiftOnce(game);
                    },
                    [](Play& game) {
                      game.EnterGame();
                      game.Run(1);
                      ExpectTheGiftOnce(game);
                    }});
}
