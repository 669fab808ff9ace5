#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/System/TitleSystem/TitleSystem.h"
#include "tests/client/Scripts/System/Systems.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

using Heard = std::vector<std::string>;

// Writes down each announcement with what the record holds at that moment.
struct Purse : Systems {
  Heard heard;
  const PlayerSystem& reader = *SystemControl::Get<PlayerSystem>();

  Purse() {
    EventCenter::AddListener<EventMsgType::GoldChange, &Purse::OnGold>(this);
    EventCenter::AddListener<EventMsgType::DiamondChange, &Purse::OnDiamonds>(this);
    EventCenter::AddListener<EventMsgType::GDPChange, &Purse::OnGdp>(this);
    EventCenter::AddListener<EventMsgType::ItemChange, &Purse::OnItems>(this);
    EventCenter::AddListener<EventMsgType::IncomeChange, &Purse::OnIncome>(this);
    EventCenter::AddListener<EventMsgType::LivePropsChange, &Purse::OnProps>(this);
    EventCenter::AddListener<EventMsgType::RaffleChanged, &Purse::OnRaffle>(this);
    EventCenter::AddListener<EventMsgType::HireChange, &Purse::OnHire>(this);
    EventCenter::AddListener<EventMsgType::ArenaChanged, &Purse::OnArena>(this);
    EventCenter::AddListener<EventMsgType::IslandProp, &Purse::OnIsland>(this);
    EventCenter::AddListener<EventMsgType::IslandFragment, &Purse::OnCloth>(this);
    EventCenter::AddListener<EventMsgType::SpvsrSkinUnlocked, &Purse::OnSkin>(this);
    EventCenter::AddListener<EventMsgType::TitleChange, &Purse::OnTitle>(this);
    Build(1002, 1).CoinRate = 2;
  }

  void Hear(const std::string& what, float value) { heard.push_back(what + " " + ToText(value)); }
  void OnGold() { heard.push_back("gold " + reader.GetGold().TokenCountText()); }
  void OnDiamonds() { heard.push_back("diamonds " + ToText(reader.GetDiamond())); }
  void OnGdp() { heard.push_back("gdp " + reader.GetGdp().TokenCountText()); }
  void OnItems() { heard.push_back("items"); }
  void OnIncome() { Hear("income", reader.GetCurrentBaseIncome()); }
  void OnProps() { Hear("props", reader.GetItemNumById(Prop)); }
  void OnRaffle() { Hear("raffle", reader.GetItemNumById(Raffle)); }
  void OnHire() { Hear("hire", reader.GetHireNum()); }
  void OnArena() { Hear("arena", player.ArenaNum); }
  void OnIsland() { Hear("island", player.IslandProp); }
  void OnCloth() { Hear("cloth", player.FragmentNum); }
  void OnSkin() { heard.push_back("skin"); }
  void OnTitle() { heard.push_back("title"); }

  // Everything starts at 100, the income at 1.
  void Fill() {
    player.goldNum = player.gdpNum = 100;
    player.diamond = player.RaffleNum = player.HireNum = player.ArenaNum = player.FragmentNum = player.IslandProp = 100;
    player.PopularityItemDic = {{Flower, 100}};
    player.LivePropDic = {{Prop, 100}};
    player.baseIncome = 1;
    heard.clear();
  }
};

}  // namespace

TEST_F(Purse, TellsEachChangeOnceWithTheNewValue) {
  const struct {
    const char* name;
    std::function<void(StagePropertySystem&)> change;
    Heard heard;
  } cases[] = {
      {"gold", [](auto& l) { l.AddGold(50); }, {"gold 150"}},
      {"gold as text", [](auto& l) { l.AddGold("50"); }, {"gold 150"}},
      {"gold as a big number", [](auto& l) { l.AddGold(TokenNum(50)); }, {"gold 150"}},
      {"no gold", [](auto& l) { l.AddGold(0); }, {"gold 100"}},
      {"more gold lost than there is", [](auto& l) { l.AddGold(-300); }, {"gold 0"}},
      {"gdp", [](auto& l) { l.AddGDP("50"); }, {"gdp 150"}},
      {"gdp set", [](auto& l) { l.UpdateGDP(40); }, {"gdp 40"}},
      {"gold item", [](auto& l) { l.AddItem(Gold, 5); }, {"gold 105", "items"}},
      {"gold item beyond 32 bits", [](auto& l) { l.AddItem(Gold, uint64_t{5}); }, {"gold 105"}},
      {"gold item set", [](auto& l) { l.UpdateItem(Gold, 0); }, {"gold 0", "items"}},
      {"diamond item", [](auto& l) { l.AddItem(Diamonds, -103); }, {"diamonds -3", "items"}},
      {"diamond item beyond 32 bits", [](auto& l) { l.AddItem(Diamonds, uint64_t{3} << 31); }, {"diamonds 2147483647"}},
      {"diamond item set", [](auto& l) { l.UpdateItem(Diamonds, 7); }, {"diamonds 7", "items"}},
      {"flower", [](auto& l) { l.AddItem(Flower, 5); }, {"items", "items"}},
      {"prop", [](auto& l) { l.AddItem(Prop, 5); }, {"props 105", "items"}},
      {"prop set", [](auto& l) { l.UpdateItem(Prop, 5); }, {"props 5", "items"}},
      {"raffle", [](auto& l) { l.AddItem(Raffle, 5); }, {"raffle 105", "items"}},
      {"island", [](auto& l) { l.AddItem(Island, 5); }, {"island 105", "items"}},
      {"cloth", [](auto& l) { l.AddItem(Cloth, 5); }, {"cloth 105", "items"}},
      {"hire", [](auto& l) { l.AddItem(Hire, -103); }, {"hire -3", "items"}},
      {"arena", [](auto& l) { l.UpdateItem(Arena, 5); }, {"arena 5", "items"}},
      {"income", [](auto& l) { l.AddItem(Percent, 5); }, {"income 1.05", "items"}},
      {"income set", [](auto& l) { l.UpdateItem(Percent, 150); }, {"income 1.5", "items"}},
      {"two minutes of production", [](auto& l) { l.AddItem(Minutes, 2); }, {"gold 340", "items"}},
      {"bag of diamonds", [](auto& l) { l.AddItem(Gems, 2); }, {"diamonds 102", "items"}},
      {"supervisor piece", [](auto& l) { l.AddItem(Piece, 2); }, {"items"}},
      {"skin", [](auto& l) { l.AddItem(Skin, 3); }, {"skin", "items"}},
      {"skin, doubled", [](auto& l) { l.AddItemMultiple(Skin, 1, 2); }, {"skin", "items"}},
      {"title, doubled", [](auto& l) { l.AddItemMultiple(Sponsor, 1, 2); }, {"income 0.87", "title", "items"}},
  };
  for (const auto& [name, change, expected] : cases) {
    SCOPED_TRACE(name);
    Fill();
    change(ledger);
    EXPECT_EQ(heard, expected);
  }
}

TEST_F(Purse, SpendsOnlyWhatIsThere) {
  const struct {
    int32_t item, number;
    bool isTaken;
    Heard heard;
  } cases[] = {
      {Gold, 100, true, {"gold 0"}},
      {Gold, 101, false, {}},
      {Diamonds, 100, true, {"diamonds 0"}},
      {Diamonds, 101, false, {}},
      {Gdp, 1, false, {}},
      {Flower, 100, true, {"items"}},
      {Flower, 101, false, {}},
      {Prop, 100, true, {"props 0"}},
      {Prop, 101, false, {}},
      {Raffle, 0, true, {"raffle 100"}},
      {Raffle, 101, false, {}},
      {Hire, 30, true, {"hire 70"}},
      {Hire, 101, false, {}},
      {Arena, 30, true, {"arena 70"}},
      {Island, 30, true, {"island 70"}},
      {Cloth, 101, false, {}},
      {Piece, 1, false, {}},
      {Fruit, 1, false, {}},
      {Newer, 1, false, {}},
  };
  for (const auto& [item, number, isTaken, expected] : cases) {
    SCOPED_TRACE(testing::Message() << number << " of item " << item);
    Fill();
    EXPECT_EQ(ledger.ConsumeItem(item, number), isTaken);
    EXPECT_EQ(heard, expected);
  }
  Fill();
  EXPECT_FALSE(ledger.ConsumeGold("600"));
  EXPECT_TRUE(ledger.ConsumeDiamond(100, false));
  EXPECT_THAT(heard, IsEmpty());
}

TEST_F(Purse, SendsToTheStoreWhoLacksDiamonds) {
  Fill();
  Localization::Load("DiamondLacked=too few");
  for (const bool isConsume : {false, true}) {
    game.TakeLog();
    EXPECT_FALSE(ledger.ConsumeDiamond(101, isConsume));
    const auto log = game.TakeLog();
    EXPECT_THAT(log, Contains(HasSubstr("Message Prefab is null: too few")));
    EXPECT_THAT(log, Contains(HasSubstr("UIStoreView")));
  }
  EXPECT_THAT(heard, IsEmpty());
}

TEST_F(Purse, GrantsTheRestOfAListWithBrokenRewards) {
  Fill();
  ledger.AddItem({{Gold, 1}, {0, 5}, {Gold, 0}, {Newer, 5}, {Fruit, 5}, {LostTitle, 1}, {Diamonds, 1}});
  EXPECT_EQ(player.goldNum, TokenNum(101));
  EXPECT_EQ(player.diamond, 101);
  EXPECT_EQ(player.baseIncome, 1);
  EXPECT_EQ(CountLogged("AddItem StageItemStruct item 为空 不能进行物品加减"), 2u);
}

TEST_F(Purse, MultipliesInSinglePrecisionAndCutsOff) {
  const struct {
    int32_t number;
    float ratio;
    int32_t granted;
  } cases[] = {
      {3, 1.5f, 4}, {7, 0.5f, 3}, {-3, 1.5f, -4}, {5, 0, 0}, {(1 << 24) + 1, 1, 1 << 24}, {INT32_MAX, 2, INT32_MAX},
      {1, NAN, 0}};
  for (const auto& [number, ratio, granted] : cases) {
    player.RaffleNum = 0;
    ledger.AddItemMultiple(Raffle, number, ratio);
    EXPECT_EQ(player.RaffleNum, granted) << number << " x " << ratio;
  }
}

TEST_F(Purse, StopsAtTheEndsOfItsRange) {
  for (const int32_t item : {Diamonds, Flower, Raffle}) {
    SCOPED_TRACE(item);
    Fill();
    const auto count = [&] { return item == Diamonds ? player.diamond : reader.GetItemNumById(item); };
    ledger.AddItem(item, INT32_MAX);
    EXPECT_EQ(count(), INT32_MAX);
    EXPECT_TRUE(ledger.ConsumeItem(item, -5));
    EXPECT_EQ(count(), INT32_MAX);
    ledger.UpdateItem(item, -5);
    ledger.AddItem(item, INT32_MIN);
    EXPECT_EQ(count(), INT32_MIN);
  }
}

TEST_F(Purse, KnowsHowMuchThePlayerCanPayFor) {
  using enum QuenmarkConfig::PropertyDefine;
  player.goldNum = "1.5Y";
  player.gdpNum = 1000;
  player.diamond = 1000;
  EXPECT_EQ(ledger.CalculateAvailableNum(Gold, "0.5W"), 30000);
  EXPECT_EQ(ledger.CalculateAvailableNum(GDP, 250), 4);
  EXPECT_EQ(ledger.CalculateAvailableNum(Diamond, 300), 3);
  EXPECT_EQ(ledger.CalculateAvailableNum(Diamond, 0), 0);
  EXPECT_EQ(ledger.CalculateAvailableNum(Other, 1), 0);
}

TEST_F(Purse, RefusesAnAmountThatIsNoNumber) {
  Fill();
  for (const char* text : {"", "W", "a lot"}) {
    EXPECT_THROW(ledger.AddGold(text), std::invalid_argument) << text;
    EXPECT_THROW(ledger.ConsumeGold(text), std::invalid_argument) << text;
  }
  EXPECT_THAT(heard, IsEmpty());
}
