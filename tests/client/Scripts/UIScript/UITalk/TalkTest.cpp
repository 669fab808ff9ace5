#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "client/Scripts/UIScript/UITalk/UITalkView.h"
#include "engine/motion/Figure.h"
#include "tests/client/Play.h"

namespace {

class TalkTest : public Play {
 protected:
  enum Speaker : int32_t { Chief = 1, Elder, Secretary, Boatman = 6 };

  TalkTest() { EnterGame(); }

  void Begin(UITalkModel::TalkData talk) {
    player.Play(std::move(talk), [this] { ++ends; });
  }
  // After the pause that the form asks for between two presses.
  void PressLater(const std::string& button) {
    Run(UITalkView::clickInterval + 0.1);
    Press(button);
  }
  size_t PortraitObjects() const { return player.view->node->GetAllInChildren<engine::Figure>(true).size(); }

  const UITalkModel::TalkData fourLines{{{0, "一二三四"}, {1, "五六七八"}, {1, "九十"}, {0, "完"}},
                                        {"甲", "乙", "丙", "丁"},
                                        {Elder, Chief, Secretary, Boatman}};
  UITalkController& player = UITalkController::Instance();
  int ends = 0;
};

TEST_F(TalkTest, APressCompletesTheLineOrShowsTheNext) {
  Begin(fourLines);
  EXPECT_TRUE(player.IsTalking);
  Press("nextBtn");
  EXPECT_EQ(player.model.TalkIndex(), 0u) << "too early";
  Run(0.3);
  Press("nextBtn");
  EXPECT_EQ(player.model.TalkIndex(), 1u) << "cut short";
  Run(2);
  EXPECT_EQ(player.model.TalkIndex(), 1u) << "the typing doesn't complete it a second time";
  EXPECT_EQ(TextOf("leftNode/Box"), "一二三四");
  EXPECT_EQ(TextOf("leftNode/NamePlate"), "甲");

  Press("nextBtn");
  EXPECT_FALSE(Find("leftNode"));
  EXPECT_EQ(TextOf("rightNode/NamePlate"), "乙");
  Run(1.1);
  Press("nextBtn");
  EXPECT_TRUE(Find("rightNode/SpineNode/Speaker"));
  EXPECT_EQ(PortraitObjects(), 2u) << "the NPCs share one";
  Run(1.1);
  Press("nextBtn");
  EXPECT_TRUE(Find("leftNode/Image"));
  EXPECT_FALSE(Find("Speaker"));
  Run(1.1);
  EXPECT_EQ(ends, 0);

  Press("nextBtn");
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(player.IsTalking);
  EXPECT_EQ(PortraitObjects(), 0u);
  RunUntilGone("UITalkView");
}

TEST_F(TalkTest, SkippingEndsOnlyTheFirstTalkOfTheQueue) {
  Begin(fourLines);
  player.model.AddTalkData({{{1, "下一段"}}, {}, {Chief}});
  PressLater("skipBtn");
  Run(2);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(player.model.TalkIndex(), 0u) << "the typing has stopped";
  EXPECT_FALSE(Find("UITalkView"));

  UIManager::Instance().ShowUIForms("UITalkView");
  Run(1.1);
  EXPECT_EQ(TextOf("rightNode/Box"), "下一段");
  Press("nextBtn");
  EXPECT_FALSE(player.model.GetTalkData());
  EXPECT_EQ(ends, 1) << "a callback runs once";
}

TEST_F(TalkTest, ARewardThatComesDuringATalkIsShownAfterIt) {
  Begin(fourLines);
  UIShowRewardsController::Instance().AddForm<StoreShowRewards>(RewardItemList{{ConstDefine::Diamond, 1}});
  UIShowRewardsController::Instance().ShowForm(false);
  PressLater("skipBtn");
  RunUntilShown("UIShowRewardsView");
}

TEST_F(TalkTest, AFaultyTalkDoesNotLockTheGame) {
  Begin({});
  EXPECT_EQ(ends, 1) << "one without lines ends at once";
  const std::pair<UITalkModel::TalkData, const char*> faults[] = {
      {{{{0, "一"}, {1, "二"}}, {"甲", "乙"}, {Chief}}, "数量不匹配"},
      {{{{2, "一"}}, {"甲"}, {Chief}}, "stateID:2"},
      {{{{0, "一"}}, {"甲"}, {999}}, "GetPlotPeopleByID failed"},
  };
  for (const auto& [talk, error] : faults) {
    SCOPED_TRACE(error);
    ExpectError(error);
    ends = 0;
    Begin(talk);
    PressLater("skipBtn");
    EXPECT_TRUE(HasLogged(error));
    EXPECT_EQ(ends, 1);
    RunUntilGone("UITalkView");
  }
  Press("Place0/Sign/buildBtn");
}

}  // namespace
