#include <map>

#include "client/AutoPlay.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/TutorialHooks.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "engine/Image.h"
#include "engine/Pointer.h"
#include "tests/client/Play.h"
#include "tests/client/Scripts/UIScript/UIShowRewards/RewardForms.h"

namespace {

const RewardItemList fiveDiamonds = {{1002, 5}};

class ShowRewardsTest : public Play {
 protected:
  ShowRewardsTest() { EnterGame(); }

  static UIShowRewardsController& Rewards() { return UIShowRewardsController::Instance(); }
  static int32_t Diamonds() { return SystemControl::Get<PlayerSystem>()->GetDiamond(); }

  static std::vector<std::string> Pressable() {
    std::vector<std::string> names;
    for (const char* name : {"normalBtn_Green", "normalBtn_Gray", "doubleBtn", "sureBtn", "closeButton"}) {
      if (AutoPlay::FindPressable(name)) names.push_back(name);
    }
    return names;
  }

  // Everything that the form shows, with its texts.
  static std::string Picture(const engine::Node& node) {
    if (!node.ActiveSelf() || !node.Alive()) return "";
    const auto* const label = node.Get<engine::Label>();
    std::string all = node.name + (label ? "=" + label->Text() : "") + "\n";
    for (int i = 0; i < node.ChildCount(); ++i) all += Picture(*node.Child(i));
    return all;
  }
};

}  // namespace

// Each one after each other, in the order of a walk that takes every such step once.
TEST_F(ShowRewardsTest, NothingOfAPopUpIsLeftInTheNext) {
  const std::vector<RewardForm> forms = AllRewardForms();
  std::vector<size_t> walk;
  for (size_t i = 0; i < forms.size(); ++i) {
    walk.push_back(i);
    for (size_t k = i + 1; k < forms.size(); ++k) walk.insert(walk.end(), {i, k});
  }
  std::map<size_t, std::string> pictures;
  std::string before = "nothing";
  for (const size_t i : walk) {
    SCOPED_TRACE(forms[i].name + " after " + before);
    before = forms[i].name;
    forms[i].add(Rewards());
    Rewards().ShowForm(false);
    for (int frame = 0; frame < 4; ++frame) engine::App::Step(0.25f);
    ASSERT_TRUE(Rewards().IsShowing);
    ASSERT_EQ(Pressable(), forms[i].buttons);
    const std::string picture = Picture(*Rewards().UIShowRewardsView->node);
    ASSERT_EQ(picture, pictures.emplace(i, picture).first->second);
    engine::Pointer::Tap(*AutoPlay::FindPressable(forms[i].buttons[0]));
    for (int frame = 0; frame < 4; ++frame) engine::App::Step(0.25f);
    ASSERT_FALSE(Rewards().IsShowing);
  }
}
