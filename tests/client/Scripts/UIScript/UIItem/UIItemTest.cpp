/*
 * Checks the text an item cell shows for a reward, which depends on the kind of item and on the
 * setter used. A small template supplies the cell with its icon, number and name nodes, and the
 * fixture adds the player and one localized text. The last test also follows a multiplied reward
 * into the player's balance.
 */
#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "engine/draw/Template.h"
#include "tests/client/Scripts/System/Systems.h"

namespace {

struct UIItemTest : Systems {
  UIItem& cell = *engine::Template::Parse("Cell", R"({
    "UIItem": {}, "children": [
      {"name": "itemIconImage", "Image": {}}, {"name": "numberTxt", "Label": {}}, {"name": "nameTxt", "Label": {}}
    ]})")
                      ->Instantiate(nullptr)
                      ->Get<UIItem>();

  UIItemTest() {
    // With a coin rate of 1, minutes turn into as many coins as seconds: 2 minutes read "120".
    Build(1002, 1).CoinRate = 1;
    Localization::Load("TitleReward=all earn {0}% more");
  }
  const std::string& Number() const { return cell.numberTxt->Text(); }
};

}  // namespace

TEST_F(UIItemTest, EachKindCountsInItsOwnWay) {
  const struct {
    QuenmarkConfig::RewardItem item;
    const char* plain;
    const char* inRewards;
    const char* inDraw;
  } cases[] = {
      {{Diamonds, 5}, "5", "5", "5"},
      {{Percent, 5}, "5%", "5%", "5"},
      {{Minutes, 2}, "", "120", ""},
      {{Gems, 7}, "", "7", ""},
      {{Mayor, 1}, "all earn 15% more", "all earn 15% more", "1"},
  };
  for (const auto& [item, plain, inRewards, inDraw] : cases) {
    SCOPED_TRACE(item.ItemID);
    cell.ItemSetReward(item);
    EXPECT_EQ(Number(), plain);
    cell.ItemSetRewardNoIncome(item);
    EXPECT_EQ(Number(), inRewards);
    cell.SetLuckDrawItemRewards(item);
    EXPECT_EQ(Number(), inDraw);
    // A text passed along replaces the computed one for each kind in the table, while Data still
    // holds the item.
    cell.ItemSetReward(item, "few");
    EXPECT_EQ(Number(), "few");
    EXPECT_EQ(cell.Data.ItemID, item.ItemID);
  }
}

TEST_F(UIItemTest, AFactorCountsForTheTextAndForThePlayer) {
  const auto* const system = SystemControl::Get<PlayerSystem>();
  // 3 × 1.5 is 4.5, and both the cell and the balance come to 4.
  cell.ItemSetRewardNoIncomeByMultie({Diamonds, 3}, 1.5f);
  EXPECT_EQ(Number(), "4");
  EXPECT_EQ(system->GetDiamond(), 4);

  // Seconds of production, halves to the even neighbour.
  cell.ItemSetRewardNoIncomeByMultie({Minutes, 1}, 0.125f);
  // 60 × 0.125 is 7.5, which becomes 8.
  EXPECT_EQ(Number(), "8");
  cell.ItemSetRewardNoIncomeByMultie({Minutes, 3}, 0.125f);
  // 180 × 0.125 is 22.5, which becomes 22.
  EXPECT_EQ(Number(), "22");
}
