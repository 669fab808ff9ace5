#include <cmath>
#include <map>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/FormatText.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Screen.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/widgets/Pointer.h"
#include "tests/client/Play.h"
#include "tests/client/Scripts/UIScript/UIShowRewards/RewardForms.h"

namespace {

enum Item : int32_t { Gold = 1001, Diamonds, Gdp };

class ShowRewardsTest : public Play {
 protected:
  ShowRewardsTest() {
    BalancesMayDiffer("the server knows nothing of these rewards");
    EnterGame();
    GotDiamonds();
  }

  static UIShowRewardsController& Rewards() { return UIShowRewardsController::Instance(); }

  // What the player has got since the last call.
  int32_t GotDiamonds() {
    const int32_t before = std::exchange(diamonds, SystemControl::Get<PlayerSystem>()->GetDiamond());
    return diamonds - before;
  }

  // A talk closes all pop-ups when it begins.
  void BeginTalk() {
    talks = true;
    UIManager::Instance().CloseAllUIToPopShow();
  }

  static std::vector<std::string> Pressable() {
    std::vector<std::string> names;
    for (const char* name : {"normalBtn_Green", "normalBtn_Gray", "doubleBtn", "sureBtn", "closeButton"}) {
      const engine::Node* const node = Screen::FindPressable(name);
      if (node && node->Get<MyButton>()->Interactable()) names.push_back(name);
    }
    return names;
  }

  // Long enough to open and to close. As minutes pass, the game asks the server behind its loading view.
  void StepTwice() {
    engine::App::Step(1);
    engine::App::Step(1);
    RunUntilAnswered();
  }

  // Everything that the form shows, with its texts and their places.
  static std::string Picture(const engine::Node& node) {
    if (!node.ActiveSelf() || !node.Alive()) return "";
    std::string all = node.name;
    if (const auto* const label = node.Get<engine::Label>()) {
      const engine::Vector2 place = node.WorldPosition();
      all += FormatText("={0} at {1}, {2}", label->Text(), std::lround(place.x), std::lround(place.y));
    }
    all += "\n";
    for (int i = 0; i < node.ChildCount(); ++i) all += Picture(*node.Child(i));
    return all;
  }

  bool& talks = UITalkController::Instance().IsTalking;
  int32_t diamonds = 0;
};

}  // namespace

// Each one after each other, in the order of a walk that takes every such step once.
TEST_F(ShowRewardsTest, NothingOfAPopUpIsLeftInTheNext) {
  ExpectError("Id为11000");  // the farm is not built
  const std::vector<RewardForm> forms = AllRewardForms();
  std::vector<size_t> walk;
  for (size_t i = 0; i < forms.size(); ++i) {
    walk.push_back(i);
    for (size_t k = i + 1; k < forms.size(); ++k) walk.insert(walk.end(), {i, k});
  }
  std::map<size_t, std::string> pictures;
  UIRoot::Instance()->EnableNormalAndFixedCanvas(false);  // the city takes long to draw
  std::string before = "nothing";
  for (const size_t i : walk) {
    SCOPED_TRACE(forms[i].name + " after " + before);
    before = forms[i].name;
    forms[i].add(Rewards());
    Rewards().ShowForm(false);
    StepTwice();
    ASSERT_TRUE(Rewards().IsShowing);
    ASSERT_EQ(Pressable(), forms[i].buttons);
    const std::string picture = Picture(*Rewards().UIShowRewardsView->node);
    ASSERT_EQ(picture, pictures.emplace(i, picture).first->second);
    engine::Pointer::Tap(*Screen::FindPressable(forms[i].buttons[0]));
    StepTwice();
    ASSERT_FALSE(Rewards().IsShowing);
  }
}

TEST_F(ShowRewardsTest, EachRewardIsGivenOnceWhateverComesBetween) {
  const ClaimButtons claim{.normalName = "领取"};
  constexpr auto bottom = ShowRewardsItemType::BottomReward;

  talks = true;
  Rewards().AddForm<StoreShowRewards>(RewardItemList{{Diamonds, 1}});
  Rewards().ShowForm(false);
  EXPECT_FALSE(Rewards().IsShowing) << "it waits for the end of the talk";
  Rewards().AddForm<UIPlotsSuccessShowRewards>("", RewardItemList{{Diamonds, 20}}, bottom, claim);
  Rewards().AddForm<StoreShowRewards>(RewardItemList{{Diamonds, 300}});
  Rewards().AddForm<TwoButtonShowRewards>(RewardItemList{{Diamonds, 4000}}, bottom, claim);
  talks = false;
  Rewards().ShowForm(false);
  Press("closeButton");
  EXPECT_EQ(GotDiamonds(), 1);
  Press("sureBtn");
  EXPECT_EQ(GotDiamonds(), 20);
  Run(0.3);
  EXPECT_FALSE(Rewards().IsShowing) << "what follows the challenge comes first";

  Run(1);
  EXPECT_TRUE(Rewards().IsShowing);
  const auto stale = Rewards().UIShowRewardsView->closeButton->clickAction;
  BeginTalk();
  Run(1);
  EXPECT_EQ(GotDiamonds(), 300) << "who was interrupted gets it all the same";
  stale();
  Press("normalBtn_Gray");
  EXPECT_EQ(GotDiamonds(), 4000);
  Run(1);
  EXPECT_FALSE(Rewards().IsShowing);
  EXPECT_EQ(GotDiamonds(), 0);
}

static std::function<void()> gdpChanged;
static void OnGdpChange() { gdpChanged(); }

TEST_F(ShowRewardsTest, ADoubledRewardThatBeginsATalkLeavesTheNextAlone) {
  gdpChanged = [this] { BeginTalk(); };
  EventCenter::AddListener<EventMsgType::GDPChange, &OnGdpChange>();
  int doubled = 0;
  const ClaimButtons claim{.ratio = 2.5f, .doubleName = "双倍", .doubleAction = [&] { ++doubled; }};
  Rewards().AddForm<TwoButtonShowRewards>(RewardItemList{{Diamonds, 3}, {Gdp, 1}}, ShowRewardsItemType::MiddleReward,
                                          claim);
  Rewards().AddForm<StoreShowRewards>(RewardItemList{{Diamonds, 100}});
  Rewards().ShowForm(false);
  Press("doubleBtn");
  EXPECT_EQ(GotDiamonds(), 7);
  Run(3);
  EXPECT_EQ(doubled, 1);
  EXPECT_EQ(GotDiamonds(), 0);
  Press("closeButton");
  EXPECT_EQ(GotDiamonds(), 100);
}

TEST_F(ShowRewardsTest, TheCityStaysDarkBetweenTwoPopUps) {
  for (int i = 0; i < 2; ++i) Rewards().AddForm<StoreShowRewards>(RewardItemList{{Diamonds, 1}});
  Rewards().ShowForm(false);
  Press("closeButton");
  while (Pressable().empty()) {
    EXPECT_TRUE(Find("popMask"));
    EXPECT_EQ(UIRoot::Instance()->popMask->Opacity(), 1);
    engine::App::Step();
  }
  Press("closeButton");
  RunUntilGone("popMask");
}

TEST_F(ShowRewardsTest, ADoubledRewardStaysForASecond) {
  Rewards().AddForm<TwoButtonShowRewards>(RewardItemList{{Diamonds, 3}}, ShowRewardsItemType::BottomReward,
                                          ClaimButtons{.ratio = 2, .doubleName = "双倍"});
  Rewards().ShowForm(false);
  Press("doubleBtn");
  EXPECT_EQ(GotDiamonds(), 6);
  Run(0.8);
  EXPECT_TRUE(Find("doubleRoot"));
  EXPECT_EQ(Pressable(), std::vector<std::string>());
  Run(0.6);
  EXPECT_FALSE(Find("UIShowRewardsView"));
}

// What a feature hands over may fail, or name what this version doesn't know.
TEST_F(ShowRewardsTest, AFaultyRewardHoldsUpNoOther) {
  ExpectError("the feature's view is gone");
  ExpectError("range_check");
  ExpectError("987654");
  const auto fails = [] { throw std::runtime_error("the feature's view is gone"); };
  Rewards().AddForm<TwoButtonShowRewards>(RewardItemList{{Diamonds, 1}}, ShowRewardsItemType::BottomReward,
                                          ClaimButtons{.normalAction = fails});
  Rewards().AddForm<ExploreShowRewards>(RewardItemList{{Diamonds, 20}, {Diamonds, 20}}, std::vector{1.0f});
  Rewards().AddForm<StoreShowRewards>(RewardItemList{{987654, 1}, {Diamonds, 300}});
  Rewards().ShowForm(false);
  Press("normalBtn_Gray");
  EXPECT_EQ(GotDiamonds(), 1);
  Press("closeButton");
  EXPECT_EQ(GotDiamonds(), 320) << "the one without a factor for each reward has closed by itself";
  Run(1);
  EXPECT_FALSE(Rewards().IsShowing);
}

TEST_F(ShowRewardsTest, TheGuideGoesOnAfterABuildingsReward) {
  for (const char* button : {"normalBtn_Gray", "doubleBtn"}) {
    SCOPED_TRACE(button);
    TutorialController& guide = TutorialController::Instance();
    guide.isBuildingTransfer = guide.isWaiting = true;
    EventCenter::Broadcast<EventMsgType::BuildingTransition>(20002);
    EXPECT_FALSE(Rewards().IsShowing) << "it waits for the end of the animation";
    EventCenter::Broadcast<EventMsgType::UFOEnd>();
    Press(button);
    Run(2);
    EXPECT_FALSE(guide.isBuildingTransfer);
    EXPECT_FALSE(guide.isWaiting);
  }
}
