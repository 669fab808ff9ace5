#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "engine/draw/Image.h"
#include "engine/widgets/InputField.h"
#include "tables/GeneralTables.h"
#include "tests/client/Restarts.h"

namespace {

// A player with a few diamonds gives the village another name.
class Rename : public Play {
 protected:
  Rename() {
    auto& general = local->tables.General;
    std::erase_if(general, [](const auto& row) { return row.General_Type == QuenmarkConfig::GeneralType::Init; });
    general.push_back(
        {.General_Type = QuenmarkConfig::GeneralType::Init, .RewardList_Arg0 = {{1001, 10}, {1002, 150}}});
    local->tables.BuildIndexes();
    EnterGame();
  }

  void OpenDialog() {
    if (!Find("UIVillageInfoView")) Press("villageInfoBtn");
    Press("playerChangeNameBtn");
    RunUntilShown("UIVillageInfoChangeName");
  }
  void Submit(const std::string& name) {
    Find("UIVillageInfoChangeName/Panel/inputField")->Get<engine::InputField>()->SetText(name);
    Press("UIVillageInfoChangeName/Panel/sureButton");
    Run(1);
  }
  static const PlayerData& Player() { return *NetWorkRespond::CachePlayerData(); }
};

}  // namespace

TEST_F(Rename, CostsOnlyWhenItWorksAndFromTheSecondTimeOn) {
  OpenDialog();
  EXPECT_EQ(TextOf("UIVillageInfoChangeName/Panel/Price"), "0");
  Submit("");
  EXPECT_TRUE(Find("UIVillageInfoChangeName"));
  Submit("官方客服");
  EXPECT_TRUE(Find("UIVillageInfoChangeName")) << "the server refuses, and the player can try again";
  Submit("桃花村");
  EXPECT_FALSE(Find("UIVillageInfoChangeName"));
  EXPECT_EQ(TextOf("villageTipName"), "桃花村");
  EXPECT_EQ(TextOf("villageTitleText"), "桃花村");
  EXPECT_EQ(TextOf("playerNameText"), "桃花村");
  EXPECT_EQ(Player().diamond, 150);

  OpenDialog();
  EXPECT_EQ(TextOf("UIVillageInfoChangeName/Panel/Price"), "100");
  for (const char* refused : {"官方客服", " 　"}) Submit(refused);
  EXPECT_EQ(Player().diamond, 150);
  Submit("<b>杏林村");
  EXPECT_EQ(Player().diamond, 50);
  EXPECT_EQ(TextOf("villageTipName"), "<b>杏林村");
  OpenDialog();
  Submit("柳溪村");
  EXPECT_EQ(Player().diamond, 50) << "too few";
  EXPECT_EQ(Player().PlayerName, "<b>杏林村");
}

TEST_F(Play, TheTownHallsBarGrowsInStepsOfItsOwn) {
  EnterGame(Village::Middle);
  Press("villageInfoBtn");
  RunUntilShown("progressImage");
  EXPECT_EQ(TextOf("UIVillageInfoView/Panel/Bar/progressText"), "5/8");
  EXPECT_FLOAT_EQ(Find("progressImage")->Get<engine::Image>()->FillAmount(), 0.542f);
}

TEST(VillageInfo, KeepsTheSoundsOff) {
  PlayWithRestarts({[](Play& game) {
                      game.EnterGame();
                      game.Press("villageInfoBtn");
                      game.Press("clipBtn");
                    },
                    [](Play& game) {
                      game.EnterGame();
                      game.Press("villageInfoBtn");
                      game.RunUntilShown("clipBtn");
                      EXPECT_EQ(game.Find("clipBtn")->GetInChildren<engine::Label>()->Text(), "音效：关");
                    }});
}

TEST_F(Rename, CanBeTriedAgainAfterALostConnection) {
  OpenDialog();
  local->server->Swallow(ProtoBufType::SetNickName);
  Submit("桃花村");
  EXPECT_TRUE(Find("UILoadingView"));
  local->server->AnswerAgain(ProtoBufType::SetNickName);
  local->server->Drop();
  RunUntilGone("UILoadingView");
  Submit("桃花村");
  EXPECT_EQ(Player().PlayerName, "桃花村");
  EXPECT_EQ(Player().diamond, 150);
  Press("UIVillageInfoView/Panel/CloseBtn");
  RunUntilGone("UIVillageInfoView");
}
