/*
 * Drives the supervisors from gift to wardrobe: they are unlocked and raised with pieces, put to
 * work in buildings, sorted in pickers and dressed in skins. EnterWithSupervisors builds a known
 * village on the server, the tests act through the buttons or requests, and the checks read the
 * client's models, red dots and texts. Numbers such as rates and piece counts are therefore worked
 * out from that village. The last part repeats the main requests over a dropped connection, where
 * client and server must agree again afterwards.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/TimeSystem/TimeSystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UISpvsrCharacter.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorView.h"
#include "engine/app/Settings.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/UISupervisor.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Toasts.h"

using testing::ElementsAre;

namespace {

constexpr int32_t firstWorkplace = 11000, secondWorkplace = 12000, skinFragments = 8002;
constexpr char claimLevelReward[] = "UIShowRewardsView/Panel/buttonsRoot/sureBtn";

SupervisorController& Roster() { return SupervisorController::Instance(); }
Supervisor& SupervisorNo(int32_t id) { return *Roster().GetSupervisor(id); }
ProductBuildingModel& Workplace(int32_t type) { return *BuildingController::Instance().GetPbModelByTypeId(type); }
// A rate is stored as a value and a power of 10000, so 1.5 with unit 1 is 15000. Rounding to whole
// coins lets the tests compare rates with EXPECT_EQ.
double RateAt(int32_t type) {
  const TokenNum& rate = Workplace(type).CoinRate;
  return std::round(rate.tokenValue * std::pow(10000.0, rate.tokenUnit));
}

// Two production buildings, 100 diamonds and these supervisors at level 1, all off duty.
void EnterWithSupervisors(Play& game, const std::vector<int32_t>& owned, const Play::ServerCall& change = {}) {
  game.EnterGame(Village::New, [=](server::Context& context) {
    context.player.items = {{1001, 500}, {1002, 100}, {1003, 600}};
    for (const int32_t type : {firstWorkplace, secondWorkplace}) {
      context.player.Get<server::City>().buildings[type] = {.level = 4};
    }
    for (const int32_t id : owned) server::SetSupervisorLevel(context, id, 1);
    // The change comes after the levels, so it can override them, and before the income is
    // renewed, so that a supervisor it puts on duty counts in the rates.
    if (change) change(context);
    server::RenewIncome(context);
  });
  game.RunUntilAnswered();
}

// The path of a node in the supervisor's card, once that is shown.
std::string InCard(Play& game, int32_t id, const std::string& node) {
  // Looks the card up by supervisor, because its place in the list depends on the sorting. The
  // roster or a picker has to be open or opening, or the wait can't end.
  game.RunUntil("the card is shown", [=] { return Roster().GetUISpvsrCharacterByID(id); });
  return Roster().GetUISpvsrCharacterByID(id)->node->name + "/" + node;
}

void OpenDetails(Play& game, int32_t id) {
  game.Press("spvsrBtn");
  game.Press(InCard(game, id, "selfbtn"));
  game.RunUntilShown("UISpvsrDetailView");
}

// From the worn plain skin past the suit to the swimsuit.
void SelectSwimsuit(Play& game) {
  // One drag moves the shelf by one skin, and the pause lets it come to rest before the next.
  for (int cell = 0; cell < 2; ++cell) {
    game.Drag("UISkinView/Shelf/loopListView", {-140, 0});
    game.Run(0.7);
  }
}

// The ids come in the order of the view's children, so the tests can check sorting and paging as
// well as who is there.
std::vector<int32_t> ShownCards() {
  std::vector<int32_t> ids;
  for (const auto* card : Roster().supervisorView->node->GetAllInChildren<UISpvsrCharacter>()) {
    ids.push_back(card->spvsrID);
  }
  return ids;
}

std::string SkinShownBy(const std::string& node) {
  return Play::Find(node)->GetInChildren<engine::Figure>()->startSkin;
}

struct Supervisors : Play {
  // The default path lets TEST_F create the fixture without arguments, while a caller that has a
  // folder to share can pass it on to Play.
  explicit Supervisors(const std::filesystem::path& shared = {}) : Play(shared) {}

  void Claim() {
    Press(claimLevelReward);
    RunUntilGone("UIShowRewardsView");
  }
  // The place must have no supervisor yet, as its set button is pressed. The final wait matters to
  // callers that read rates or income right afterwards, which have to include the server's answer.
  void Assign(const std::string& place, int32_t id) {
    Press(place + "/UIProductBuilding/baseInfo/setSupervisorBtn");
    Press(InCard(*this, id, "multiFuncBtn"));
    RunUntilShown(place + "/UIProductBuilding/baseInfo/supervisorImageBtn");
    RunUntilAnswered();
  }
  void TurnPage() {
    Drag("UISupervisorView/loopListView", {-500, 0});
    Run(1);
  }
  static int32_t Dot(const std::string& path) { return RedDotController::Instance().GetValue(path); }
};

}  // namespace

TEST_F(Supervisors, TheGiftRaisesTheRateOfTheBuildingWhereItWorks) {
  EnterWithSupervisors(*this, {});
  const double first = RateAt(firstWorkplace), second = RateAt(secondWorkplace);
  const std::string plainIncome = TextOf("TotalIncome");
  int callbacks = 0;
  Roster().GetGiftSupervisor([&] { ++callbacks; });
  RunUntilShown("UIShowRewardsView");
  EXPECT_EQ(callbacks, 1);
  Claim();

  Assign("Place0", 2);
  // Guards the next check, which a rate of zero or a few coins would pass without any bonus: 4 *
  // 1.12 rounds back to 4.
  ASSERT_GT(RateAt(firstWorkplace), first);
  // Supervisor 2 adds 12 percent at level 1, so 1000 would become 1120.
  EXPECT_EQ(RateAt(firstWorkplace), std::round(first * 1.12));
  EXPECT_NE(TextOf("TotalIncome"), plainIncome);

  // Picking someone who already works elsewhere moves them, so the first building must fall back
  // to its plain rate.
  Assign("Place1", 2);
  EXPECT_EQ(RateAt(firstWorkplace), first);
  EXPECT_EQ(RateAt(secondWorkplace), std::round(second * 1.12));
  EXPECT_FALSE(Find("Place0/UIProductBuilding/baseInfo/supervisorImageBtn"));

  Press("Place1/UIProductBuilding/baseInfo/supervisorImageBtn");
  Press("confirmBtn");
  RunUntilGone("UIRemoveSupervisor");
  RunUntilAnswered();
  EXPECT_EQ(RateAt(secondWorkplace), second);
  EXPECT_EQ(TextOf("TotalIncome"), plainIncome);
  EXPECT_TRUE(Roster().IsThereAnIdleSupervisor());
}

TEST_F(Supervisors, ASecondPickReleasesTheFirst) {
  EnterWithSupervisors(*this, {2, 3});
  // Both requests go out before either is answered, so the second has to replace the first on the
  // server and in the client.
  for (const int32_t id : {2, 3}) NetWorkRequest::BuildingOnDuty(firstWorkplace, id);
  RunUntilAnswered();
  EXPECT_EQ(SupervisorNo(2).BuildingTypeID, 0);
  EXPECT_EQ(SupervisorNo(3).BuildingTypeID, firstWorkplace);
}

TEST_F(Supervisors, PiecesUnlockAndRaiseOneOnALaterPage) {
  EnterWithSupervisors(*this, {9, 10, 11, 12});
  OnServer([](server::Context& context) { server::Give(context, 2001, 15); });
  // The server's gift and the client's ledger are changed separately, and by the same amount, so
  // that both sides agree on the pieces.
  Ledger().AddItem(2001, 15);
  RunUntil("the dot is lit", [] { return Dot("Supervisor") == 1; });

  Press("spvsrBtn");
  // The four owned supervisors fill the first page, and supervisor 1, not owned yet, comes up on
  // the third.
  TurnPage();
  TurnPage();
  EXPECT_EQ(TextOf(InCard(*this, 1, "Pieces/Text")), "15/10");
  EXPECT_TRUE(Find(InCard(*this, 1, "redDot")));
  Press(InCard(*this, 1, "selfbtn"));
  RunUntilShown("levelUpBtn");
  EXPECT_EQ(TextOf("Now/Level"), "未解锁");
  EXPECT_FALSE(Find("skinBtn"));
  // The first press unlocks for 10 pieces and the second raises to level 2 for 5, which uses up
  // all 15 and leaves 0 of the next 8.
  for (int level = 1; level <= 2; ++level) {
    Press("levelUpBtn");
    Claim();
    EXPECT_EQ(TextOf("Now/Level"), std::to_string(level));
  }
  EXPECT_EQ(TextOf("Panel/Pieces/Text"), "0/8");
  EXPECT_FALSE(Find("levelUpBtn"));
  EXPECT_EQ(NetWorkRespond::CachePlayerData()->diamond, 120);
  EXPECT_EQ(Dot("Supervisor"), 0);
  Press("UISpvsrDetailView/Panel/CloseBtn");

  OnServer([](server::Context& context) { server::GiveSupervisor(context, 101); });
  Claim();
  // Six are the four from the start, supervisor 1 and the newly given 101.
  EXPECT_EQ(TextOf("UISupervisorView/Count/Text"), "6/13");
  EXPECT_THAT(ShownCards(), ElementsAre(101, 9, 10, 11));
  // Thirteen cards at four a page leave a single one on the fourth page.
  for (int page = 1; page < 4; ++page) TurnPage();
  EXPECT_THAT(ShownCards(), ElementsAre(4));
}

TEST_F(Supervisors, APickerSortsByItsBonusAndTagsWhoIsBusy) {
  EnterWithSupervisors(*this, {9}, [](server::Context& context) {
    server::SetSupervisorLevel(context, 3, 10);
    context.player.Get<server::City>().buildings[firstWorkplace].supervisorID = 3;
  });
  // Each picker shows its own bonus and sorts the owned supervisors by it, with those not owned
  // behind them. Supervisor 3 is on duty at the first workplace, which the building picker tags
  // while still offering the button. The plain roster puts 9 before 3, and its empty bonus matches
  // whatever text is shown, so the bonus isn't checked there.
  const struct {
    IdentityType purpose;
    int32_t data;
    std::vector<int32_t> cards;
    const char *bonus, *button, *tag;  // on the card of supervisor 3
  } pickers[] = {
      {IdentityType::Building, secondWorkplace, {3, 9, 10, 11}, "39", "上岗", "在岗"},
      {IdentityType::Anchor, 3, {3, 9, 10, 11}, "11", "", "主播"},
      {IdentityType::PVE, 9, {3, 9, 10, 11}, "13", "出战", ""},
      {IdentityType::None, 3, {9, 3, 10, 11}, "", "", "在岗"},
  };
  for (const auto& picker : pickers) {
    SCOPED_TRACE(static_cast<int>(picker.purpose));
    UIManager::Instance().ShowUIForms("UISupervisorView", picker.data, picker.purpose);
    Run(0.5);
    EXPECT_EQ(ShownCards(), picker.cards);
    EXPECT_THAT(TextOf(InCard(*this, 3, "Bonus/property")), testing::StartsWith(picker.bonus));
    EXPECT_EQ(TextOf(InCard(*this, 3, "multiFuncBtn")), picker.button);
    EXPECT_EQ(TextOf(InCard(*this, 3, "backdrop/desBtn")), picker.tag);
    EXPECT_FALSE(Find(InCard(*this, 10, "multiFuncBtn"))) << "it isn't owned";
    // The view has to be gone before the next round, which opens the same form with another
    // purpose.
    Press("UISupervisorView/CloseBtn");
    RunUntilGone("UISupervisorView");
  }
}

TEST_F(Supervisors, TheTopLevelTakesNoMorePieces) {
  EnterWithSupervisors(*this, {}, [](server::Context& context) {
    // One level below the top, with enough pieces for the last step.
    server::SetSupervisorLevel(context, 2, 9);
    context.player.items[2002] = 40;
  });
  OpenDetails(*this, 2);
  Press("levelUpBtn");
  Claim();
  EXPECT_EQ(TextOf("Next/Addition"), "满级");
  EXPECT_EQ(TextOf("Panel/Pieces/Text"), "");
  // These two calls change the client's ledger alone, once by adding and once by setting. At the
  // top level PieceNum is -1, and neither way may overwrite it with a count.
  Ledger().AddItem(2002, 50);
  RunUntilShown("RemindMessage");
  Ledger().UpdateItem(2002, 55);
  EXPECT_EQ(SupervisorNo(2).PieceNum, -1);
  EXPECT_FALSE(Find("levelUpBtn"));
}

TEST_F(Supervisors, TheWardrobeBeginsAnewForTheNextSupervisor) {
  EnterWithSupervisors(*this, {2, 3});
  // Item 50023 is the suit of supervisor 2, which makes the change button appear below without a
  // purchase.
  OnServer([](server::Context& context) { server::Give(context, 50023, 1); });
  Ledger().AddItem(50023, 1);
  OpenDetails(*this, 2);
  Press("skinBtn");
  Drag("UISkinView/Shelf/loopListView", {-140, 0});
  RunUntilShown("changeBtn");  // the suit that was a reward
  Press("UISkinView/backBtn");
  Press("UISpvsrDetailView/Panel/CloseBtn");
  // The wardrobe was left on the suit of supervisor 2. For supervisor 3 it has to start at the
  // skin being worn, with nothing selected that could be changed to.
  Press(InCard(*this, 3, "selfbtn"));
  Press("skinBtn");
  RunUntilShown("wearedReminder");
  EXPECT_FALSE(Find("changeBtn"));
  EXPECT_EQ(SkinShownBy("Stage/spineRoot"), "normal");
}

TEST_F(Supervisors, WhoLacksFragmentsForASuitIsSentToTheStore) {
  EnterWithSupervisors(*this, {2});
  OpenDetails(*this, 2);
  Press("skinBtn");
  // The swimsuit costs 40 fragments and this village was given none.
  SelectSwimsuit(*this);
  Press("Shelf/buyBtn");
  RunUntil("it is told", [] { return IsToastShown("钻石或服装碎片不足，买不了这套服装"); });
  RunUntilShown("UIStoreView");
}

TEST_F(Supervisors, TheContestsProgressLightsTheHiddenDotUntilItIsClaimed) {
  // The progress must be stored before the game starts, since entering is what lights the dot and
  // sets "101".
  engine::Settings::SetInt("101progress", 10);
  EnterWithSupervisors(*this, {});
  EXPECT_EQ(Dot("Mano/Contest/Hidden"), 1);
  EXPECT_EQ(engine::Settings::GetInt("101"), 1);
  engine::Settings::SetInt("101gain", 1);
  Roster().supervisorModel->CheckDot();
  EXPECT_EQ(Dot("Mano/Contest/Hidden"), 0);
}

TEST_F(Supervisors, StoredCountdownsRunOnAfterTimeAway) {
  EnterWithSupervisors(*this, {});
  SpvsrCountDownTime& store = *SystemControl::Get<TimeSystem>()->CountDownTime;
  store.spvsrTimeDataDic = {{1, 100}, {2, 20}, {3, 31}};
  // Thirty seconds away turn 100 into 70, end the 20 and leave 1 of the 31. The 1.5 seconds that
  // follow end that one too and bring the first to 68, so one entry remains to be saved.
  store.CalculatingTime(30);
  Run(1.5);
  store.SaveTimeToTimeDic();
  EXPECT_THAT(store.spvsrTimeDataDic, ElementsAre(testing::Pair(1, 68)));
}

TEST(SupervisorSkins, AreBoughtWornAndStillThereAfterARestart) {
  const auto buyAndWear = [](Supervisors& game) {
    EnterWithSupervisors(game, {2}, [](server::Context& context) {
      // Exactly the price of the swimsuit, so the dot is lit before the purchase and dark after
      // it. The 3 pieces are there to be found again after the restart.
      context.player.items[skinFragments] = 40;
      context.player.items[2002] = 3;
    });
    const double plain = RateAt(firstWorkplace);
    game.Assign("Place0", 2);
    OpenDetails(game, 2);
    game.RunUntil("the skin button has a dot", [] { return Supervisors::Dot("Supervisor/Skin2") == 1; });
    game.Press("skinBtn");
    SelectSwimsuit(game);
    EXPECT_EQ(game.TextOf("buyBtn/cost"), "40");
    game.Press("Shelf/buyBtn");
    game.Press("changeBtn");
    game.RunUntilShown("wearedReminder");
    game.RunUntilAnswered();
    EXPECT_EQ(game.TextOf("Fragments/Text"), "0");
    EXPECT_EQ(Supervisors::Dot("Supervisor/Skin2"), 0);
    // The swimsuit raises the supervisor's bonus by a tenth, from 12 to 13.2 percent, so 1000
    // would become 1132.
    EXPECT_EQ(RateAt(firstWorkplace), std::round(plain * (1 + 0.12 * 1.1)));
    EXPECT_EQ(SkinShownBy("Meadow/spineRoot"), "swimsuit");
    EXPECT_EQ(SkinShownBy(InCard(game, 2, "backdrop/spineRoot")), "swimsuit");

    // Dragging the other way returns to the suit, whose purchase fails. The skin must stay locked
    // and the client's balances must still match the server's.
    game.Drag("UISkinView/Shelf/loopListView", {160, 0});
    game.Run(0.7);
    EXPECT_EQ(game.TextOf("buyBtn/cost"), "300");
    game.Press("Shelf/buyBtn");
    game.RunUntil("the suit is refused", [&] { return game.HasLogged("皮肤解锁失败"); });
    EXPECT_FALSE(SupervisorNo(2).OwnsSkin(23));
    EXPECT_EQ(game.DifferingBalances(), "");
  };
  const auto comeBack = [](Supervisors& game) {
    game.EnterGame();
    OpenDetails(game, 2);
    EXPECT_EQ(game.TextOf("Now/Level"), "1");
    EXPECT_EQ(game.TextOf("Panel/Pieces/Text"), "3/5");
    EXPECT_EQ(SupervisorNo(2).BuildingTypeID, firstWorkplace);
    game.Press("skinBtn");
    game.RunUntilShown("wearedReminder");
    EXPECT_EQ(SkinShownBy("Stage/spineRoot"), "swimsuit");
  };
  PlayWithRestarts<Supervisors>({buyAndWear, comeBack});
}

// Supervisor 2 works at the first building and can afford one level at 5 pieces and one swimsuit
// at 40 fragments. A request that went through therefore shows in what is left.
static void EnterWithSupervisorOnDuty(DroppedConnection& game) {
  EnterWithSupervisors(game, {2}, [](server::Context& context) {
    context.player.Get<server::City>().buildings[firstWorkplace].supervisorID = 2;
    context.player.items[2002] = 6;
    context.player.items[skinFragments] = 40;
  });
}

static const DroppedRequest supervisorRequests[] = {
    {.name = "Gift",
     .request = ProtoBufType::GiftSupervisor,
     .prepare = [](DroppedConnection& game) { EnterWithSupervisors(game, {}); },
     .send = [](DroppedConnection&) { Roster().GetGiftSupervisor(nullptr); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           // The supervisor arrives in both cases, but the pop-up is shown only where the server
           // hadn't handled the lost request.
           EXPECT_EQ(SupervisorNo(2).Level, 1);
           EXPECT_EQ(!game.Find("UIShowRewardsView"), reachedServer);
         }},
    {.name = "LevelUp",
     .request = ProtoBufType::UpgradeSupervisor,
     .prepare =
         [](DroppedConnection& game) {
           EnterWithSupervisorOnDuty(game);
           OpenDetails(game, 2);
         },
     .send = [](DroppedConnection& game) { game.Press("levelUpBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(game.TextOf("Now/Level"), reachedServer ? "2" : "1");
           // One level costs 5 of the 6 pieces; the 1 left is short of the next 8, so the dot goes
           // out.
           EXPECT_EQ(game.TextOf("Panel/Pieces/Text"), reachedServer ? "1/8" : "6/5");
           EXPECT_EQ(Supervisors::Dot("Supervisor/LevelUp"), reachedServer ? 0 : 1);
         }},
    {.name = "SkinPurchase",
     .request = ProtoBufType::UnlockSupervisorSkin,
     .prepare =
         [](DroppedConnection& game) {
           EnterWithSupervisorOnDuty(game);
           OpenDetails(game, 2);
           game.Press("skinBtn");
           SelectSwimsuit(game);
         },
     .send = [](DroppedConnection& game) { game.Press("Shelf/buyBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_TRUE(game.Find(reachedServer ? "changeBtn" : "Shelf/buyBtn"));
           EXPECT_EQ(game.TextOf("Fragments/Text"), reachedServer ? "0" : "40");
         }},
    {.name = "Assignment",
     .request = ProtoBufType::BuildingOnDuty,
     .prepare =
         [](DroppedConnection& game) {
           EnterWithSupervisorOnDuty(game);
           game.Press("Place1/UIProductBuilding/baseInfo/setSupervisorBtn");
         },
     .send = [](DroppedConnection& game) { game.Press(InCard(game, 2, "multiFuncBtn")); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           // The move is one change: the model and both places have to tell the same story, either
           // all moved or all as before.
           EXPECT_EQ(SupervisorNo(2).BuildingTypeID, reachedServer ? secondWorkplace : firstWorkplace);
           EXPECT_EQ(!game.Find("Place0/UIProductBuilding/baseInfo/supervisorImageBtn"), reachedServer);
           EXPECT_EQ(!game.Find("Place1/UIProductBuilding/baseInfo/setSupervisorBtn"), reachedServer);
         }},
    {.name = "Removal",
     .request = ProtoBufType::BuildingOnDuty,
     .prepare =
         [](DroppedConnection& game) {
           EnterWithSupervisorOnDuty(game);
           // The short name is enough, as just one building has a supervisor.
           game.Press("supervisorImageBtn");
         },
     .send = [](DroppedConnection& game) { game.Press("confirmBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           // The dialog has to close in both cases, even when the supervisor stays on duty.
           game.RunUntilGone("UIRemoveSupervisor");
           EXPECT_EQ(Roster().IsThereAnIdleSupervisor(), reachedServer);
           EXPECT_EQ(Workplace(firstWorkplace).supervisorId, reachedServer ? 0 : 2);
         },
     .refused =
         [](DroppedConnection& game) {
           EXPECT_EQ(Workplace(firstWorkplace).supervisorId, 2);
           // After a refusal the dialog is still open, so pressing the same button again is enough
           // to finish the removal.
           game.Press("confirmBtn");
           game.RunUntilGone("UIRemoveSupervisor");
           EXPECT_EQ(Workplace(firstWorkplace).supervisorId, 0);
         }},
};
DROPPED_CONNECTIONS(Supervisor, supervisorRequests);
