#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/SecretShopController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/app/Settings.h"
#include "engine/widgets/Slider.h"
#include "server/features/UIPVE.h"
#include "server/features/UISupervisor.h"
#include "server/player/Feature.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"

namespace {

int ShopDot() { return RedDotController::Instance().GetValue("Policy/SecretShop"); }
int32_t PiecesOf(int32_t id) { return SupervisorController::Instance().GetSupervisor(id)->PieceNum; }

void OpenSecretShop(Play& game) {
  game.Press("policyBtn");
  game.Press("secretBtn");
  game.RunUntilGone("UIPolicyView");
}

void EnterSecretShop(Play& game) {
  game.EnterGame(Village::Middle, [](server::Context& context) {
    context.player.items[1002] = 500;
    context.player.items[2001] = context.player.items[2007] = 0;
  });
  OpenSecretShop(game);
}

void TurnToShopPage(Play& game, int page) {
  game.Press("Dot" + std::to_string(page));
  game.Run(1);
}

void ChoosePurchases(Play& game, const std::string& cell, float count) {
  game.Press(cell);
  game.Press("unlcokScene/buyBtn");
  game.RunUntilShown("purchaseSlider");
  game.Find("purchaseSlider")->Get<engine::Slider>()->SetValue(count);
}

class SecretShopPlay : public Play {};

TEST_F(SecretShopPlay, OpensWhenItsLastConditionComesToHold) {
  EnterGame(Village::Middle, [](server::Context& context) { context.player.items[1003] = 199'999; });
  RunUntilAnswered();
  EXPECT_EQ(ShopDot(), 0) << "what held at start-up is no news";
  OpenSecretShop(*this);
  EXPECT_TRUE(Find("Committee/Mark") && Find("Chapter/Mark"));
  EXPECT_FALSE(Find("Gdp/Mark") || Find("unlcokScene"));
  Press("UISecretShopView/closeBtn");

  OnServer([](server::Context& context) { context.player.items[1003] = 200'000; });
  NetWorkRequest::GetPlayerGDP();
  RunUntilAnswered();
  EXPECT_EQ(ShopDot(), 1);
  OpenSecretShop(*this);
  EXPECT_EQ(ShopDot(), 0);
  EXPECT_TRUE(Find("unlcokScene"));
  EXPECT_EQ(engine::Settings::GetInt("SecretUnlock"), 1);
}

TEST_F(SecretShopPlay, StaysLockedAtTheChaptersLastStage) {
  EnterGame(Village::Middle, [](server::Context& context) { server::SetLastClearedOrder(context, 6); });
  OpenSecretShop(*this);
  EXPECT_TRUE(Find("Gdp/Mark"));
  EXPECT_FALSE(Find("Chapter/Mark"));
}

void BuyThreeBundlesOnPageTwo(Play& game) {
  EnterSecretShop(game);
  game.Press("Cell1");
  TurnToShopPage(game, 2);
  EXPECT_FALSE(game.Find("InfoPanel")) << "turning the page clears the selection";
  game.Press("unlcokScene/buyBtn");
  EXPECT_FALSE(game.Find("UIShopItemPurchase"));

  game.Press("Cell2");
  ChoosePurchases(game, "Cell1", 3);
  EXPECT_EQ(game.Find("purchaseSlider")->Get<engine::Slider>()->Max(), 5);
  EXPECT_EQ(game.TextOf("purchaseCostTxt"), "共需270钻石");
  game.Press("purchaseBtn");
  game.RunUntilGone("UIShopItemPurchase");
  EXPECT_EQ(game.TextOf("InfoPanel/Pieces/Text"), "15/10");
  EXPECT_EQ(game.TextOf("unlcokScene/Diamonds/Text"), "230");
  EXPECT_TRUE(game.Find("tokenObj")) << "the top bar is back";
}

TEST(SecretShopPieces, AreBoughtInBundlesAndLastOverARestart) {
  PlayWithRestarts({BuyThreeBundlesOnPageTwo, [](Play& game) {
                      game.EnterGame();
                      OpenSecretShop(game);
                      EXPECT_EQ(PiecesOf(7), 15);
                      EXPECT_EQ(game.TextOf("unlcokScene/Diamonds/Text"), "230");
                    }});
}

TEST_F(SecretShopPlay, SellsAHiddenSupervisorsPiecesOnceItIsOwned) {
  EnterSecretShop(*this);
  EXPECT_FALSE(Find("Dot3"));
  OnServer([](server::Context& context) { server::GiveSupervisor(context, 102); });
  Press("UIShowRewardsView/Panel/buttonsRoot/sureBtn");
  TurnToShopPage(*this, 3);
  Press("Cell1");
  EXPECT_EQ(SecretShopController::Instance().curSelectedItemID, 102);
  EXPECT_FALSE(Find("Cell2"));
}

TEST_F(SecretShopPlay, SellsNothingToWhoHasTooFewDiamonds) {
  EnterGame(Village::Middle, [](server::Context& context) { context.player.items[1002] = 10; });
  OpenSecretShop(*this);
  Press("Cell1");
  Press("UISecretShopView/closeBtn");
  OpenSecretShop(*this);
  EXPECT_FALSE(Find("InfoPanel"));
  Press("unlcokScene/buyBtn");  // the selection has stayed
  RunUntilShown("purchaseSlider");
  EXPECT_EQ(Find("purchaseSlider")->Get<engine::Slider>()->Max(), 0);
  EXPECT_FALSE(Find("purchaseBtn")->Get<MyButton>()->selfInteractable);
}

TEST_F(SecretShopPlay, SendsNothingForASupervisorAtTheTop) {
  EnterGame(Village::Late);
  OpenSecretShop(*this);
  ChoosePurchases(*this, "Cell1", 1);
  EXPECT_EQ(TextOf("InfoPanel/Pieces/Text"), "已达最高等级");
  Press("purchaseBtn");
  RunUntilAnswered();  // a refusal would be logged as an error
  EXPECT_TRUE(Find("UIShopItemPurchase"));
}

const DroppedRequest secretShopRequests[] = {
    {.name = "Pieces",
     .request = ProtoBufType::SecretShopBuy,
     .prepare =
         [](DroppedConnection& game) {
           EnterSecretShop(game);
           ChoosePurchases(game, "Cell1", 2);
         },
     .send = [](DroppedConnection& game) { game.Press("purchaseBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(PiecesOf(1), reachedServer ? 10 : 0);
           game.RunUntilGone("UIShopItemPurchase");
           EXPECT_EQ(game.TextOf("InfoPanel/Pieces/Text"), reachedServer ? "10/10" : "0/10");
           EXPECT_EQ(game.TextOf("unlcokScene/Diamonds/Text"), reachedServer ? "400" : "500");
         }},
};

}  // namespace

DROPPED_CONNECTIONS(SecretShop, secretShopRequests);
