#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UICommon/UIPurchase.h"
#include "engine/draw/Template.h"
#include "tests/client/Play.h"

// A dialog for carts of hay.
class HayPurchase : public UIPurchase {
 public:
  int32_t bought = 0;

 private:
  void OnPurchaseBtnClicked() override { bought += PurchaseNum; }
  void OnSliderChanged(float value) override { PurchaseNum = static_cast<int32_t>(value); }
  void Close() override {
    UIPurchase::Close();
    OnExit();
  }
};
COMPONENT(HayPurchase, UIPurchase)

TEST_F(Play, PurchasesCoverTheCurrenciesOfTheTopBar) {
  BalancesMayDiffer("the test changes the client's ledger alone");
  EnterGame();
  std::string children;
  for (const char* label : {"priceTxt", "purchaseNumTxt", "purchaseCostTxt", "GoldText", "GDPText", "DiamText"}) {
    children += std::string(R"({"name": ")") + label + R"(", "Label": {"touchable": false}},)";
  }
  const auto form = engine::Template::Parse("Hay", R"({"anchor": "stretch", "HayPurchase": {"uiBaseType": "PopUp"},
    "children": [)" + children + R"(
      {"name": "itemImage", "Image": {"touchable": false}},
      {"name": "purchaseSlider", "pos": [0, 200], "Slider": {"max": 9, "fill": null, "handle": null}},
      {"name": "purchaseBtn", "pos": [0, -200], "Image": {}, "MyButton": {}},
      {"name": "closeBtn", "pos": [200, -200], "Image": {}, "MyButton": {}}]})");
  const UIRoot& layers = *UIRoot::Instance();
  layers.popMask->SetActive(false);
  auto& dialog = *form->Instantiate(layers.popupRoot)->Get<HayPurchase>();

  for (const bool isClosedFromOutside : {false, true}) {
    dialog.OnEnter();
    EXPECT_FALSE(Find("tokenObj"));
    Ledger().AddGold("5W");
    EXPECT_EQ(TextOf("GoldText"), isClosedFromOutside ? "10.12万" : "5.12万");
    dialog.purchaseSlider->SetValue(isClosedFromOutside ? 2 : 4);
    Press("purchaseBtn");
    if (isClosedFromOutside) {
      dialog.OnExit();
    } else {
      Press("closeBtn");
    }
    RunUntilShown("tokenObj");
  }
  EXPECT_EQ(dialog.bought, 6);
}
