#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "engine/app/Settings.h"
#include "engine/widgets/Pointer.h"
#include "server/player/Feature.h"
#include "tables/StoreTables.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"

namespace {

constexpr char goldCard[] = "Cards/Card1", lastingCard[] = "Cards/Card4";

const QuenmarkConfig::PolicyDefine& Policy(int32_t id) { return *ConfigHelper::tableConfig->GetPolicyById(id); }
std::string Percent(int32_t more) { return std::to_string(more + Policy(4).RewardList[0].ItemNumber) + "%"; }

void EnterPolicies(Play& game) {
  game.EnterGame(Village::Early, [](server::Context& context) { context.player.items[1002] = 1000; });
  game.Press("policyBtn");
}

void AskForPolicy(Play& game, const std::string& card) {
  game.Press(card);
  game.Press("UIPolicyView/buyBtn");
}

void BuyPolicy(Play& game, const std::string& card) {
  AskForPolicy(game, card);
  game.Press("Confirm");
  game.RunUntilAnswered();
}

// What the first policy brings at the present income.
std::string PolicyGold() { return Buildings().GetCurPBGold(Policy(1).RewardList[0].ItemNumber * 60).TokenCountText(); }

void BuyBothKinds(Play& game) {
  EnterPolicies(game);
  EXPECT_EQ(game.TextOf("UIPolicyView/Price/Text"), "4500") << "the last card is selected";
  const std::string plainGold = PolicyGold();
  BuyPolicy(game, lastingCard);
  EXPECT_EQ(game.TextOf("bannerText"), "全体收益+" + Percent(0));
  EXPECT_EQ(game.TextOf("incomeTxt"), "当前全体收益 " + Percent(100));
  EXPECT_NE(PolicyGold(), plainGold);

  BuyPolicy(game, goldCard);
  EXPECT_EQ(game.TextOf("popTxt"), "+" + PolicyGold());
  EXPECT_EQ(game.TextOf("UIPolicyView/Diamonds/Text"), "40");
  EXPECT_EQ(game.DifferingBalances(), "");
  game.JumpClock(1);  // for its heartbeat
  game.RunUntilGone("popTxt");
}

void BuyAgainWithTooFewDiamonds(Play& game) {
  game.EnterGame();
  game.Press("policyBtn");
  BuyPolicy(game, lastingCard);
  game.RunUntilShown("UIStoreView");
  EXPECT_EQ(NetWorkRespond::CachePlayerData()->diamond, 40);
  EXPECT_EQ(game.TextOf("incomeTxt"), "当前全体收益 " + Percent(100));
  EXPECT_EQ(engine::Settings::GetString("Policy"), "4,1,");
  EXPECT_TRUE(game.Find("Slot1") && game.Find("Slot2") && !game.Find("Slot3"));
}

TEST(Policies, PayAndLastOverARestart) { PlayWithRestarts({BuyBothKinds, BuyAgainWithTooFewDiamonds}); }

TEST_F(Play, APolicyIsAskedForOnlyWhenSelectedAndRecordedOnce) {
  EnterPolicies(*this);
  EXPECT_FALSE(BackGroundController::Instance().IsMain);
  AskForPolicy(*this, "Cards/Card6");  // deselects it
  EXPECT_FALSE(Find("uiConfirm"));

  AskForPolicy(*this, goldCard);
  EXPECT_EQ(TextOf("uiConfirm/Panel/content"), "花费60钻石，\n推行“赶集日”吗？");
  EXPECT_FALSE(engine::Pointer::CanReach(*Find("UIPolicyView/buyBtn")));
  Press("Cancel");
  for (int purchase = 0; purchase < 2; ++purchase) {
    Press("UIPolicyView/buyBtn");
    Press("Confirm");
    RunUntilGone("uiConfirm");
  }
  EXPECT_EQ(TextOf("UIPolicyView/Diamonds/Text"), "880");
  EXPECT_EQ(engine::Settings::GetString("Policy"), "1,");

  Press("UIPolicyView/CloseBtn");
  EXPECT_TRUE(BackGroundController::Instance().IsMain);
}

const DroppedRequest policyRequests[] = {
    {.name = "Lasting",
     .request = ProtoBufType::PolicyBuy,
     .prepare =
         [](DroppedConnection& game) {
           EnterPolicies(game);
           AskForPolicy(game, lastingCard);
         },
     .send = [](DroppedConnection& game) { game.Press("Confirm"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(game.TextOf("incomeTxt"), "当前全体收益 " + (reachedServer ? Percent(100) : "100%"));
           EXPECT_EQ(game.TextOf("UIPolicyView/Diamonds/Text"), reachedServer ? "100" : "1000");
         }},
};

}  // namespace

DROPPED_CONNECTIONS(Policies, policyRequests);
