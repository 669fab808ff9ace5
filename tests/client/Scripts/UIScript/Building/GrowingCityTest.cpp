/*
 * Plays the building screens through their buttons, from empty plots to a named village, and
 * checks that the city reads the same after a restart. PlayWithRestarts runs grow, which plays,
 * reads every label and stores the texts in shown.txt, and then comeBack, which compares its own
 * labels with that file. The whole play runs once with a willing server and once with a slow one
 * that refuses and drops. A second test breaks a stage change on purpose and then goes on
 * building.
 */
#include <iostream>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "engine/base/Files.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Pointer.h"
#include "tables/BuildingTables.h"
#include "tables/GeneralTables.h"
#include "tests/client/Restarts.h"

namespace {

// The first steps of a village, by its buttons alone. The player is an heir, so that nobody has to wait for long.
class GrowingCity : public Play {
 protected:
  // The rows are changed first, then the indexes are rebuilt over them, and only then is the game
  // entered, so that the new Init row is in force from the start.
  explicit GrowingCity(const std::filesystem::path& shared = {}) : Play(shared) {
    auto& general = local->tables.General;
    std::erase_if(general, [](const auto& row) { return row.General_Type == QuenmarkConfig::GeneralType::Init; });
    general.push_back(
        {.General_Type = QuenmarkConfig::GeneralType::Init, .RewardList_Arg0 = {{1001, 6000}, {1003, 600}}});
    local->tables.BuildIndexes();
    EnterGame();
  }

  static std::string Button(const std::string& place, const std::string& name) {
    return place + "/UIProductBuilding/baseInfo/" + name;
  }

  void Build(const std::string& place) {
    Press(place + "/Sign/buildBtn");
    RunUntilShown(place + "/UIProductBuilding");
    RunUntilGone("smook");
  }

  // Hides Play::Hold, so the call inside needs its qualifier; without it this method would call
  // itself.
  void Hold(const std::string& button, double seconds) {
    Run(0.5);  // until the city rests
    Play::Hold(button, seconds);
    Run(0.1);
  }

  // Waits until the window is gone, so that the next press doesn't meet it still open. Most
  // rewards close by the default button, the main task's by sureBtn.
  void ClaimReward(const std::string& button = "normalBtn_Gray") {
    Press("UIShowRewardsView/Panel/buttonsRoot/" + button);
    RunUntilGone("UIShowRewardsView");
  }

  static BuildingController& City() { return BuildingController::Instance(); }
  // Dereferences the lookup at once, so the farm has to be built before this is called.
  static ProductBuildingModel& Farm() { return *City().GetPbModelByTypeId(11000); }
};

// The same from the first building to the village's name. In bad times the server is slow and refuses each request at
// first, and the connection is lost again and again.
class FirstHour : public GrowingCity {
 public:
  using GrowingCity::GrowingCity;

  // To be set before PlayIt, which slows the server just once, at its start.
  bool isBadTime = false;

  void PlayIt() {
    if (isBadTime) local->server->Delay(0.3);
    Ask(ProtoBufType::UpgradeBuilding, [&] { Press("Place0/Sign/buildBtn"); });
    RunUntilShown("Place0/UIProductBuilding");
    LoseConnection();
    Build("Place1");
    Press("rightBtn");
    Build("Place2");
    Build("Place3");
    Press("liftBtn");

    Ask(ProtoBufType::UpdateBuilding, [&] { Press(Button("Place0", "updateBtn")); });
    LoseConnection();
    Hold(Button("Place0", "updateBtn"), 3);
    EXPECT_EQ(Farm().updateCount, 4) << "up to the stage change and no further";
    Ask(ProtoBufType::CollectCoins, [&] { Press(Button("Place0", "recycleGoldButton")); });
    RunUntilGone(Button("Place0", "recycleGoldButton"));

    // The hold stopped at 4 stars, so the stage change takes this press of its own; level 2 is
    // expected once the reward is claimed.
    Press(Button("Place0", "updateBtn"));
    LoseConnection();  // and with it the answer
    ClaimReward();
    EXPECT_EQ(Farm().curLevel, 2);
    Ask(ProtoBufType::UpgradeBuilding, [&] { Press("UICommittee/baseInfo/updateBtn"); });
    ClaimReward();
    EXPECT_EQ(City().committeeModel->level, 2);

    Ask(ProtoBufType::CompleteMainTask, [&] {
      Press("plotsInfoBtn");
      Press("UIPlotInfoView/Panel/PlotObj/pkButton");
    });
    ClaimReward("sureBtn");
    Press("villageInfoBtn");
    Press("playerChangeNameBtn");
    // In bad times this whole step runs twice, so waiting for the window and typing the name
    // belong inside it.
    Ask(ProtoBufType::SetNickName, [&] {
      RunUntilShown("UIVillageInfoChangeName");
      Find("UIVillageInfoChangeName/Panel/inputField")->Get<engine::InputField>()->SetText("桃花村");
      Press("UIVillageInfoChangeName/Panel/sureButton");
    });
    RunUntilGone("UIVillageInfoChangeName");
    Press("UIVillageInfoView/Panel/CloseBtn");
  }

  // Needs the state that PlayIt leaves, with the farm at its second stage and without stars; only
  // then does one tap make updateCount 1.
  void TryAllButtons() {
    Press(Button("Place0", "updateBtn"));
    RunUntil("the tap has brought a star", [] { return Farm().updateCount == 1; });
    Press(Button("Place1", "Plate/buildingInfoBtn"));
    Press("UIBuildingDetails/Panel/CloseBtn");
    RunUntilGone("UIBuildingDetails");
    Press(Button("Place1", "updateBtn"));
    Press("rightBtn");
    Press(Button("Place2", "recycleGoldButton"));
    RunUntilGone(Button("Place2", "recycleGoldButton"));
    Press(Button("Place3", "updateBtn"));
    Press("liftBtn");
    Press("plotsInfoBtn");
    Press("UIPlotInfoView/Panel/PlotObj/CloseBtn");
    RunUntilGone("UIPlotInfoView");
  }

  // All that is written over the city and on its buildings, when the last counter has come to rest.
  std::string Read() const {
    Run(2);
    std::string texts;
    for (const char* const part : {"UITopInfoView", "UICommittee", "Place0", "Place1", "Place2", "Place3"}) {
      for (const engine::Label* const label : Find(part)->GetAllInChildren<engine::Label>()) {
        // The path stands before each text, so a text that turns up on another label counts as a
        // difference too.
        texts += label->node->Path() + ": " + label->Text() + "\n";
      }
    }
    return texts;
  }

  // The two seconds that Read runs first give the three answers time to arrive. Equal texts then
  // mean that the client's own counting agrees with the server's balances.
  std::string ReadAsTheServerSays() const {
    NetWorkRequest::GetPlayerCoin();
    NetWorkRequest::GetPlayerGDP();
    NetWorkRequest::GetPlayerDiamond();
    return Read();
  }

 private:
  // In bad times the press is made twice, once to be refused and once to succeed, so the button
  // must be usable again after a refusal. The second in between outlasts the server's delay of
  // 0.3.
  void Ask(ProtoBufType request, const std::function<void()>& press) {
    if (isBadTime) {
      local->server->Refuse(request, protoDef::unknownError);
      press();
      Run(1);
      local->server->AnswerAgain(request);
    }
    press();
  }

  // The drop comes 0.1 seconds after the last press, while answers take 0.3, so an answer still
  // under way is lost. The second afterwards leaves time to connect again.
  void LoseConnection() {
    if (!isBadTime) return;
    Run(0.1);
    local->server->Drop();
    Run(1);
  }
};

class FirstHours : public testing::TestWithParam<bool> {};

// A named function, because AddListener takes its listener as a template argument.
void Fail() { throw std::runtime_error("a listener fails"); }

}  // namespace

TEST_P(FirstHours, AreAsTheyWereAfterARestart) {
  const auto grow = [](FirstHour& game) {
    game.isBadTime = GetParam();
    game.PlayIt();
    game.TryAllButtons();
    const std::string shown = game.Read();
    EXPECT_EQ(shown, game.ReadAsTheServerSays());
    engine::WriteFile(game.folder / "shown.txt", shown);
  };
  const auto comeBack = [](FirstHour& game) { EXPECT_EQ(game.Read(), engine::ReadFile(game.folder / "shown.txt")); };
  PlayWithRestarts<FirstHour>({grow, comeBack});
}
INSTANTIATE_TEST_SUITE_P(Server, FirstHours, testing::Bool(),
                         [](const auto& info) { return info.param ? "SlowRefusingAndVanishing" : "Well"; });

TEST_F(GrowingCity, CanBePlayedOnWhenAStageChangeFails) {
  ExpectError("SpriteName: lost");
  ExpectError("a listener fails");
  Build("Place0");
  Hold(Button("Place0", "updateBtn"), 3);
  // 11002 is the farm's second stage. Its sprite is spoiled only after the first stage has been
  // built and filled with stars, so that the error falls into the stage change itself.
  const_cast<QuenmarkConfig::BuildingDefine*>(City().GetBuildingDefine(11002))->buildingSpine.SpriteName = "lost";
  EventCenter::AddListener<EventMsgType::UFOEnd, Fail>();
  Press(Button("Place0", "updateBtn"));
  RunUntil("the stage has changed", [] { return Farm().curLevel == 2 && !City().isHaveUpgrade; });
  // With a failing listener the reward window may or may not open; both are accepted, but an open
  // one has to be closed before the next press.
  if (Find("UIShowRewardsView")) ClaimReward();
  Press(Button("Place0", "updateBtn"));
  RunUntil("the tap has brought a star", [] { return Farm().updateCount == 1; });
  Build("Place1");
}
