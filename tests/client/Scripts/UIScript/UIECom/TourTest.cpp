#include "tables/ItemTables.h"
#include "tests/client/Scripts/UIScript/UIECom/Trading.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UIECom) {
  EnterGame(Village::Middle);
  Press("ecomBuildingBtn");
  Look("news");
  trading::CloseNews(*this);
  Look("market");
  trading::ChooseMost(*this);
  Look("purchase");
  Press("purchaseBtn");
  Press("whBtn");
  Look("lifted");
  Press("desBtn");
  Look("help");
}

TEST_F(Tour, UIEComLate) {
  for (auto& row : local->tables.MarketQuotation) row.Probability = 0.25;  // every good is in the news
  EnterGame(Village::Late);
  Press("ecomBuildingBtn");
  Look("news");
  trading::CloseNews(*this);
  Look("market");
  trading::ChooseMost(*this);
  Look("purchase");
}
