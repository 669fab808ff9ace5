
#include "client/FrameWork/Localization/Localization.h"
#include "client/Screen.h"
#include "engine/widgets/Pointer.h"
#include "tables/GeneralTables.h"
#include "tables/ItemTables.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UIECom/Trading.h"

using namespace trading;
using QuenmarkConfig::DiscountType;
using QuenmarkConfig::MarketType;

namespace {

// On the server, from the next market on.
void AlwaysQuote(Play& game, DiscountType discount, MarketType move) {
  for (auto& row : game.local->tables.MarketQuotation) {
    const bool isOffer = row.DiscountMark == QuenmarkConfig::MarketMark::SpecMark;
    row.Probability = isOffer ? row.SpecDisType == discount : row.MarketDisType == move;
  }
}

class Trading : public Play {
 protected:
  QuenmarkConfig::GeneralDefine& ServerSettings() {
    return *std::ranges::find(local->tables.General, QuenmarkConfig::GeneralType::ECom,
                              &QuenmarkConfig::GeneralDefine::General_Type);
  }
};

}  // namespace

TEST(TradingRestart, KeepsTheOffersAndAFullWarehouse) {
  const auto first = [](Play& game) {
    AlwaysQuote(game, DiscountType::Discount_1, MarketType::Rise_1);
    game.EnterGame(Village::New, PrepareSite);
    game.Press("Place7/Sign/buildBtn");
    game.Press("ecomBuildingBtn");
    game.RunUntilShown("UIMarketDes");
    EXPECT_NE(game.TextOf("contentTxt").find("涨50%"), std::string::npos);
    CloseNews(game);
    EXPECT_TRUE(game.Find("Offer0/hot"));
    EXPECT_TRUE(game.Find("Offer1/mask"));

    FillWarehouse(game);
    EXPECT_EQ(Purse().goldNum, TokenNum(50'000 - 10'000 - 50 * 45));
    game.Press("Offer0");
    game.RunUntilShown("UISpecialtyPurchase");
    EXPECT_EQ(game.TextOf("purchaseCostTxt"), Localization::Get("WarehouseIsFull"));
    game.Drag("purchaseSlider", {300, 0});
    EXPECT_EQ(game.TextOf("purchaseNumTxt"), "0");
  };
  const auto second = [](Play& game) {
    AlwaysQuote(game, DiscountType::Normal, MarketType::Normal);
    game.EnterGame();
    OpenMarket(game);
    EXPECT_EQ(game.TextOf("Offer0/priceTxt"), "45");
    EXPECT_EQ(game.TextOf("whCapacityTxt"), "50/50");
    EXPECT_TRUE(game.Find("discountImage"));
  };
  PlayWithRestarts({first, second});
}

TEST_F(Trading, GoldBoundsAPurchaseAndStocksAddUp) {
  AlwaysQuote(*this, DiscountType::Normal, MarketType::Normal);
  EnterGame(Village::New, [](server::Context& context) {
    PrepareShop(context);
    context.player.items[1001] = 10 * 60 + 59;
  });
  OpenMarket(*this);
  Press("openLiveBtn");
  EXPECT_TRUE(IsToastShown(Localization::Get("WarehouseIsEmpty")));
  FillWarehouse(*this);
  EXPECT_EQ(TextOf("whCapacityTxt"), "10/50");
  Press("Offer0");
  RunUntilShown("UISpecialtyPurchase");
  EXPECT_EQ(TextOf("purchaseCostTxt"), Localization::Get("GoldShortage"));
  Press("UISpecialtyPurchase/Panel/CloseBtn");

  AlwaysQuote(*this, DiscountType::Discount_1, MarketType::Normal);
  Press("refreshSpecialtyBtn");
  CloseNews(*this);
  EXPECT_EQ(Purse().diamond, 19);
  FillWarehouse(*this);
  ASSERT_EQ(Market().SpecilatyDic.size(), 1);
  EXPECT_EQ(TextOf("Specialty/num"), "11");
  EXPECT_NEAR(Market().SpecilatyDic.front().PurchasePrice.tokenValue, (10 * 60 + 45) / 11.0, 0.01);
}

TEST_F(Trading, LiftAndMarketEndByThemselves) {
  ServerSettings().Int_Arg0 = 20;
  ServerSettings().Int_Arg4 = 10;
  AlwaysQuote(*this, DiscountType::Normal, MarketType::Normal);
  EnterShop(*this);
  OpenMarket(*this);
  Press("whBtn");
  RunUntilShown("whLiftTimeObj");
  FillWarehouse(*this);
  EXPECT_EQ(TextOf("whCapacityTxt"), "75/75");
  RunUntilGone("whLiftTimeObj");
  EXPECT_EQ(TextOf("whCapacityTxt"), "75/50");

  Press("marketBtn");
  AlwaysQuote(*this, DiscountType::Normal, MarketType::Fall_1);
  RunUntil("the open news tells of the next market",
           [] { return TextOf("contentTxt").find("跌25%") != std::string::npos; });
}

TEST_F(Trading, HastyTapsPayOnce) {
  AlwaysQuote(*this, DiscountType::Normal, MarketType::Normal);
  EnterShop(*this);
  local->server->Delay(0.3);
  const auto tapFor = [](const char* button, int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      if (engine::Node* node = Screen::FindPressable(button)) engine::Pointer::Tap(*node);
      Run(0.03);
    }
  };
  Press("ecomBuildingBtn");
  Press("refreshTimeBtn");
  tapFor("refreshTimeBtn", 5);
  RunUntilAnswered();
  EXPECT_EQ(Purse().diamond, 19);
  CloseNews(*this);

  Press("Offer0");
  Drag("purchaseSlider", {-100, 0});
  const std::string number = TextOf("purchaseNumTxt");
  ASSERT_LT(std::stoi(number), 25) << "a second purchase would fit";
  tapFor("purchaseBtn", 40);  // also while the dialog closes
  EXPECT_EQ(TextOf("whCapacityTxt"), number + "/50");
}

static void EnterMarket(Play& game) {
  EnterShop(game);
  OpenMarket(game);
}

static const DroppedRequest tradingRequests[] = {
    {.name = "Goods",
     .request = ProtoBufType::GetECommerceGoods,
     .prepare = EnterShop,
     .send = [](Play& game) { game.Press("ecomBuildingBtn"); },
     .check = [](Play& game, bool) { CloseNews(game); }},
    {.name = "Purchase",
     .request = ProtoBufType::ECommerceBuy,
     .prepare =
         [](Play& game) {
           EnterMarket(game);
           ChooseMost(game);
         },
     .send = [](Play& game) { game.Press("purchaseBtn"); },
     .check =
         [](Play& game, bool arrived) {
           EXPECT_EQ(game.TextOf("whCapacityTxt"), arrived ? "50/50" : "0/50");
           ChooseMost(game);
           EXPECT_EQ(game.TextOf("purchaseNumTxt"), arrived ? "0" : "50");
         },
     .refused =
         [](Play& game) {
           EXPECT_EQ(game.TextOf("whCapacityTxt"), "0/50");
           game.Press("purchaseBtn");
           game.RunUntilGone("UISpecialtyPurchase");
           EXPECT_EQ(game.TextOf("whCapacityTxt"), "50/50");
         }},
    {.name = "Lift",
     .request = ProtoBufType::ECommerceAdCapacity,
     .prepare = EnterMarket,
     .send = [](Play& game) { game.Press("whBtn"); },
     .check =
         [](Play& game, bool arrived) {
           if (!arrived) game.Press("whBtn");
           game.RunUntilShown("whLiftTimeObj");
           EXPECT_EQ(game.TextOf("whCapacityTxt"), "0/75");
           EXPECT_EQ(Purse().diamond, 17);
         }},
};
DROPPED_CONNECTIONS(Trading, tradingRequests);
