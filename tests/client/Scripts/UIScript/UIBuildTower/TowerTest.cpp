#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "engine/app/App.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Pointer.h"
#include "protocol/friend.pb.h"
#include "server/player/Feature.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Toasts.h"

namespace {

constexpr char ownBuildButton[] = "bottomSelfGo/buildTowerBtn";

PlayerData& TowerOwner() { return *NetWorkRespond::CachePlayerData(); }
const std::vector<TowerFriend>& KnownFriends() {
  return BuildTowerController::Instance().buildTowerModel._cacheFriendData;
}
int32_t FriendDot(const std::string& name) { return RedDotController::Instance().GetValue("Friend/" + name); }
bool IsClickable(const std::string& button) { return Play::Find(button)->Get<MyButton>()->selfInteractable; }
int RowsIn(const std::string& list) { return Play::Find("List/" + list)->ChildCount(); }

void PressAndWait(Play& game, const std::string& button) {
  game.Press(button);
  game.RunUntilAnswered();
  game.Run(0.1);
}

void OpenMiddleTower(Play& game) {
  game.EnterGame(Village::Middle);
  PressAndWait(game, "buildTowerBtn");
}

void OpenApplications(Play& game) {
  PressAndWait(game, "friendBtn");
  PressAndWait(game, "applyFriendBtn");
}

// The heads have one name, so this one gets its own.
void PressHead(Play& game, int index) {
  engine::Node* head = game.Find("topFriendContent")->Child(index);
  head->name = "Head" + std::to_string(index);
  if (index == 3) game.Drag("Heads", {-400, 0});
  game.Run(0.5);
  game.Press(head->name);
}

void HelpFriend(Play& game) {
  PressAndWait(game, "friendTowerBtn");
  PressAndWait(game, "helpBtn");
  game.RunUntilShown("UIShowRewardsView");
  game.Press("closeButton");
  game.RunUntilGone("UIShowRewardsView");
}

void ApplyTo(Play& game, const std::string& id) {
  game.Find("friendIDInput")->Get<engine::InputField>()->SetText(id);
  PressAndWait(game, "sendApplyBtn");
}

TEST(TowerTest, OpensAtTheFirstTapPastTheGateAndPaysAFloorOnce) {
  const auto firstRun = [](Play& game) {
    game.EnterGame(Village::Early);
    EXPECT_EQ(FriendDot("Quest"), 0);
    game.OnServer([](server::Context& context) { context.player.items[server::Player::GDP] = 80'000; });
    NetWorkRequest::GetPlayerGDP();
    game.RunUntil("the applications are known", [] { return FriendDot("Quest") == 1; });
    const TokenNum income = BuildingController::Instance().GetCurPBGold(1);

    PressAndWait(game, "buildTowerBtn");
    EXPECT_EQ(game.TextOf("scheduleGo/Text"), "0/1");
    PressAndWait(game, "friendTowerBtn");
    EXPECT_TRUE(IsToastShown("你还没有好友，快去邀请吧!"));
    PressAndWait(game, ownBuildButton);
    EXPECT_EQ(game.TextOf("txtTowerCount"), "已盖1层");
    EXPECT_TRUE(IsToastShown("全体收益 +10%"));
    game.RunUntil("the bonus has landed", [] { return Play::TextOf("txtCurEarningMsg") == "10%"; });
    EXPECT_FLOAT_EQ(TowerOwner().baseIncome, 1.1f);
    EXPECT_GT(BuildingController::Instance().GetCurPBGold(1), income);

    OpenApplications(game);
    EXPECT_EQ(FriendDot("HelpBuild"), 0);
    PressAndWait(game, "acceptedBtn");
    EXPECT_EQ(FriendDot("HelpBuild"), 5);
  };
  const auto secondRun = [](Play& game) {
    game.EnterGame();
    PressAndWait(game, "buildTowerBtn");
    EXPECT_EQ(game.TextOf("txtCurEarningMsg"), "10%");
    EXPECT_FLOAT_EQ(TowerOwner().baseIncome, 1.1f);
    EXPECT_FALSE(IsToastShown("全体收益 +10%"));
    EXPECT_FALSE(IsClickable(ownBuildButton));
  };
  PlayWithRestarts({firstRun, secondRun});
}

TEST_F(Play, FriendsAreAcceptedRejectedAddedAndDeleted) {
  OpenMiddleTower(*this);
  OpenApplications(*this);
  for (const char* answer : {"acceptedBtn", "passBtn", "acceptedBtn"}) {
    EXPECT_EQ(FriendDot("Quest"), 1);
    PressAndWait(*this, answer);
  }
  EXPECT_EQ(FriendDot("Quest"), 0);
  EXPECT_TRUE(Find("noApplyMsgGo"));

  Press("addFriendBtn");
  Press("copyBtn");
  EXPECT_EQ(engine::App::ClipboardText(), std::to_string(TowerOwner().PlayerID));
  const std::pair<std::string, std::string> toasts[] = {{"", "好友ID不能为空!"},
                                                        {std::to_string(TowerOwner().PlayerID), "没有找到这位村长"},
                                                        {"120", "申请已送到，去好友列表看看吧"},
                                                        {" 120 ", "你们已经是好友啦"}};
  for (const auto& [id, toast] : toasts) {
    ApplyTo(*this, id);
    EXPECT_TRUE(IsToastShown(toast)) << id;
  }

  PressAndWait(*this, "setFriendBtn");
  EXPECT_EQ(TextOf("friendTitleNum"), "好友 6/10");
  Find("List/content")->Child(1)->Find("deleteFriendBtn")->name = "deleteSecond";
  const PlayerCard second = KnownFriends().at(1).player;
  Press("deleteSecond");
  EXPECT_EQ(TextOf("deleteFriendNameTxt"), second.nickName);
  PressAndWait(*this, "deleteBtn");
  EXPECT_FALSE(Find("deleteFriendGo"));
  EXPECT_EQ(RowsIn("content"), 5);
  for (const TowerFriend& one : KnownFriends()) EXPECT_NE(one.player.id, second.id);

  Press("addFriendBtn");
  for (int id = 114; id <= 119; ++id) ApplyTo(*this, std::to_string(id));
  EXPECT_TRUE(HasLogged("SelfFriendLimit"));
}

TEST_F(Play, ADoubleTapRejectsOneApplicantWhenTheNextMovesUp) {
  OpenMiddleTower(*this);
  OpenApplications(*this);
  const engine::Node* first = Find("List/applyContent")->Child(0)->Find("passBtn");
  const engine::Vector2 place = engine::Pointer::WorldToScreen(first->WorldRect().Center());
  const auto tap = [&](double pause) {
    engine::Pointer::Press(place);
    Run(0.05);
    engine::Pointer::Release(place);
    Run(pause);
  };
  local->server->Delay(0.1);  // the row goes between the taps
  EXPECT_EQ(RowsIn("applyContent"), 3);
  tap(0.2);
  EXPECT_EQ(RowsIn("applyContent"), 2);
  tap(0.7);
  EXPECT_EQ(RowsIn("applyContent"), 2);
  tap(0.5);
  EXPECT_EQ(RowsIn("applyContent"), 1) << "a later tap is meant for whom it hits";
}

TEST_F(Play, FiveHelpsArePaidAndComeBackOnTheNextDay) {
  OpenMiddleTower(*this);
  const float factor = TowerOwner().baseIncome;
  EXPECT_EQ(FriendDot("HelpBuild"), 5);
  PressAndWait(*this, ownBuildButton);
  OpenApplications(*this);
  for (int i = 0; i < 3; ++i) PressAndWait(*this, "acceptedBtn");
  Press("UIFriend/Panel/CloseBtn");
  PressAndWait(*this, "friendTowerBtn");

  for (int index = 0; index < 5; ++index) {
    const TowerFriend before = KnownFriends().at(index);
    const auto progress = [&](uint32_t builds) {
      return std::to_string(before.building.nextNow + builds) + "/" + std::to_string(before.building.nextMax);
    };
    PressHead(*this, index);
    EXPECT_EQ(TextOf("txtFriendTowerCount"), "已盖" + std::to_string(before.building.floor) + "层");
    EXPECT_EQ(TextOf("scheduleGo/Text"), progress(0));
    EXPECT_EQ(TextOf("helpNumTxt"), "今日还能帮" + std::to_string(5 - index) + "次");

    const TokenNum gold = TowerOwner().goldNum;
    PressAndWait(*this, "helpBtn");
    RunUntilShown("UIShowRewardsView");
    EXPECT_EQ(Find("UIShowRewardsView")->GetInChildren<UIItem>()->numberTxt->Text(),
              (TowerOwner().goldNum - gold).TokenCountText());
    Press("closeButton");
    RunUntilGone("UIShowRewardsView");
    EXPECT_EQ(TextOf("txtTowerTitle"), before.player.nickName + "的大楼");
    EXPECT_FALSE(IsClickable("helpBtn"));
    if (index == 1) {
      EXPECT_EQ(TextOf("scheduleGo/Text"), progress(1));
    }
  }
  PressHead(*this, 5);
  PressAndWait(*this, "helpBtn");
  EXPECT_TRUE(IsToastShown("今日帮助次数已经用完啦!"));
  EXPECT_TRUE(IsClickable("helpBtn"));
  EXPECT_EQ(FriendDot("HelpBuild"), 0);
  EXPECT_EQ(UIRuneController::Instance().model.GetRuneData(QuenmarkConfig::RuneType::Friend)->Num, 1u)
      << "the friends' floors don't count";

  PressHead(*this, 3);
  EXPECT_FALSE(IsClickable("helpBtn"));
  JumpToNextDay();
  RunUntil("the friend can be helped again", [] { return IsClickable("helpBtn"); });
  EXPECT_EQ(TextOf("txtTowerTitle"), KnownFriends().at(3).player.nickName + "的大楼");
  PressAndWait(*this, "selfTowerBtn");
  EXPECT_EQ(TextOf("txtTowerCount"), "已盖2层");
  EXPECT_FLOAT_EQ(TowerOwner().baseIncome, factor + 0.2f);
  EXPECT_TRUE(IsClickable(ownBuildButton));
  EXPECT_EQ(FriendDot("Quest"), 1);
}

TEST_F(Play, ARefusedBuildShowsTheServersTower) {
  OpenMiddleTower(*this);
  HelpFriend(*this);
  PressAndWait(*this, "selfTowerBtn");
  OnServer([](server::Context& context) {
    protoDef::friendBuild elsewhere;
    elsewhere.set_friendid(context.player.id);
    context.Answer(elsewhere);
    context.frames.clear();
  });
  PressAndWait(*this, ownBuildButton);
  EXPECT_TRUE(HasLogged("BuiltToday"));
  EXPECT_EQ(TextOf("txtTowerCount"), "已盖1层");
  EXPECT_FALSE(IsClickable(ownBuildButton));
  EXPECT_EQ(FriendDot("MyBuild"), 0);
  JumpToNextDay();
  RunUntil("the open screen lets build again", [] { return IsClickable(ownBuildButton); });
  EXPECT_EQ(TextOf("scheduleGo/Text"), "1/3") << "the friend has returned the help";
}

TEST_F(Play, TheOwnTowerStaysWhenOlderQuestionsAreAnswered) {
  OpenMiddleTower(*this);
  PressAndWait(*this, "friendTowerBtn");
  local->server->Delay(1);
  JumpToNextDay();
  RunUntil("the friends are asked for", [] { return BuildTowerController::Instance().awaitsFriends; });
  PressAndWait(*this, "selfTowerBtn");
  EXPECT_TRUE(Find("topSelfGo"));
}

const DroppedRequest towerRequests[] = {
    {.name = "Opening",
     .request = ProtoBufType::GetSelfInfo,
     .prepare = [](DroppedConnection& game) { game.EnterGame(Village::Middle); },
     .send = [](DroppedConnection& game) { game.Press("buildTowerBtn"); },
     .check = [](DroppedConnection& game, bool) { EXPECT_TRUE(game.Find("UIBuildTower")); }},
    {.name = "Build",
     .request = ProtoBufType::FriendBuild,
     .prepare = OpenMiddleTower,
     .send = [](DroppedConnection& game) { game.Press(ownBuildButton); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(game.TextOf("txtCurEarningMsg"), reachedServer ? "10%" : "0%");
           EXPECT_EQ(IsClickable(ownBuildButton), !reachedServer);
         }},
    {.name = "Help",
     .request = ProtoBufType::FriendBuild,
     .prepare =
         [](DroppedConnection& game) {
           OpenMiddleTower(game);
           game.Press("friendTowerBtn");
         },
     .send = [](DroppedConnection& game) { game.Press("helpBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(game.TextOf("helpNumTxt"), reachedServer ? "今日还能帮4次" : "今日还能帮5次");
           EXPECT_EQ(IsClickable("helpBtn"), !reachedServer);
         }},
    {.name = "Accept",
     .request = ProtoBufType::ConfirmFriendApply,
     .prepare =
         [](DroppedConnection& game) {
           OpenMiddleTower(game);
           OpenApplications(game);
         },
     .send = [](DroppedConnection& game) { game.Press("acceptedBtn"); },
     .check = [](DroppedConnection&, bool reachedServer) { EXPECT_EQ(RowsIn("applyContent"), reachedServer ? 2 : 3); }},
    {.name = "Delete",
     .request = ProtoBufType::FriendDelete,
     .prepare =
         [](DroppedConnection& game) {
           OpenMiddleTower(game);
           PressAndWait(game, "friendBtn");
           game.Press("deleteFriendBtn");
         },
     .send = [](DroppedConnection& game) { game.Press("deleteBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_FALSE(game.Find("deleteFriendGo"));
           EXPECT_EQ(RowsIn("content"), reachedServer ? 2 : 3);
         },
     .refused =
         [](DroppedConnection& game) {
           EXPECT_EQ(RowsIn("content"), 3);
           game.Press("deleteBtn");
           game.RunUntilGone("deleteFriendGo");
         }},
};
DROPPED_CONNECTIONS(Tower, towerRequests);

}  // namespace
