#include <algorithm>

#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIHeadBook/HeadBookItem.h"
#include "engine/app/App.h"
#include "protocol/training.pb.h"
#include "tables/BuildingTables.h"
#include "tables/TableConfig.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UITraining/Meadow.h"

namespace TestMeadow {
namespace {

using Training = Play;

int32_t Power() { return SystemControl::Get<PlayerSystem>()->GetPower(); }
int32_t SecondsLeft(int32_t ground) {
  return UITrainingController::Instance().model.TrainingInfoDic.at(ground).TimeLeft;
}

int64_t ClaimsIn(const engine::Node& book) {
  return std::ranges::count_if(book.GetAllInChildren<HeadBookItem>(),
                               [](const HeadBookItem* item) { return item->RewardBtn->node->ActiveInHierarchy(); });
}
int32_t TrainingDot() { return RedDotController::Instance().GetValue("PVE/Training"); }

}  // namespace

TEST_F(Training, GivesALevelAndThePowerThatTheBubblePromises) {
  EnterGame(Village::New, TwoPets);
  Open(*this);
  const int32_t power = Power();
  Train(*this, cow, 2);
  EXPECT_EQ(TextOf("Ground2/Timer"), "00:00:08");
  Run(4.5);
  EXPECT_EQ(TextOf("Ground2/Timer"), "00:00:04");
  EXPECT_FLOAT_EQ(View().FindGround(2)->TimerObj->FillAmount(), 0.5f);
  EXPECT_FALSE(UITrainingController::Instance().model.IsFinishTraining());

  // It ends while the player is in the city.
  Press("BuildingBtn");
  Run(4);
  EXPECT_TRUE(UITrainingController::Instance().model.IsFinishTraining());
  EXPECT_EQ(TrainingDot(), 1);
  Open(*this);
  EXPECT_EQ(View().SpineParent->ChildCount(), 2);
  EXPECT_FALSE(Find("Ground2/Timer"));
  EXPECT_EQ(TextOf("Bubble2"), "+6");

  Press("Bubble2");
  RunUntilShown("Ground2/popTxt");
  EXPECT_EQ(TextOf("Ground2/popTxt"), "<sprite index=3>+6");
  EXPECT_EQ(Power(), power + 6);
  EXPECT_EQ(ShownLevel(cow), "1");
  EXPECT_FALSE(Find("Bubble2"));
  RunUntilGone("Ground2/popTxt");

  Train(*this, cow, 2);
  EXPECT_EQ(TextOf("Ground2/Timer"), "00:01:00");
  Press("HandBookBtn");
  RunUntilShown("UIHeadBookView");
  EXPECT_TRUE(Find("UITrainingView"));
}

TEST_F(Training, AnEntryOfTheBookThatIsClaimedAfterARefusalLosesItsButton) {
  EnterGame(Village::New, TwoPets);
  Open(*this);
  Press("HandBookBtn");
  RunUntilShown("UIHeadBookView");
  const int64_t claims = ClaimsIn(*Find("UIHeadBookView"));
  local->server->Refuse(ProtoBufType::AchievementBookReward, protoDef::unknownError);
  local->server->Delay(0.5);
  Press("HeadBookItem/RewardBtn");
  Run(0.6);
  local->server->AnswerAgain(ProtoBufType::AchievementBookReward);
  Press("HeadBookItem/RewardBtn");
  RunUntilAnswered();
  EXPECT_EQ(ClaimsIn(*Find("UIHeadBookView")), claims - 1);
}

TEST_F(Training, APetStaysWhereItIsDroppedOnlyOnTheMeadow) {
  EnterGame(Village::New, TwoPets);
  Open(*this);
  Train(*this, duck, 1);
  const auto dropAt = [&](engine::Vector2 point) {
    Pet(cow).SetTalk(3);  // so that it stands still
    Drag("Pet11000", point - Pet(cow).node->WorldRect().Center());
    return Pet(cow).node->WorldPosition();
  };
  const engine::Vector2 spot{100, -200};
  EXPECT_LT((dropAt(spot) - spot).Length(), 1);
  for (const engine::Vector2 outside :
       {engine::Vector2{-340, -200}, {340, -200}, {0, -400}, {0, 500}, Find("Ground1")->WorldPosition()}) {
    EXPECT_LT((dropAt(outside) - spot).Length(), 1) << outside.x << ", " << outside.y;
  }
  RunUntil("it walks on", [&] { return (Pet(cow).node->WorldPosition() - spot).Length() > 10; });
  EXPECT_EQ(UITrainingController::Instance().model.TrainingInfoDic.size(), 1u);
}

TEST_F(Training, NeitherATrainingPetNorOneAtTheTopCanBeDragged) {
  EnterGame(Village::New, [](server::Context& context) {
    TwoPets(context);
    BuildingOf(context, duck).trainingLevel = 10;
  });
  Open(*this);
  Train(*this, cow, 1);
  log.clear();
  DragOnto(*this, cow, 2);
  DragOnto(*this, duck, 3);
  Run(0.5);
  EXPECT_FALSE(HasLogged("UILoadingView")) << "nothing was asked";
  EXPECT_EQ(Pet(cow).node->WorldPosition(), Find("Ground1")->WorldPosition());
  EXPECT_LT(Pet(duck).node->WorldPosition().y, 0);
  EXPECT_EQ(ShownLevel(duck), "10");
}

TEST_F(Training, PetsTalkAndFaceTheWayTheyWalk) {
  EnterGame(Village::New, TwoPets);
  Open(*this);
  for (const int32_t type : {cow, duck}) {
    const float from = Pet(type).node->LocalPosition().x;
    Run(0.5);
    EXPECT_EQ(Pet(type).SpineParent->Scale().x, Pet(type).node->LocalPosition().x < from ? -1 : 1);
  }
  RunUntilShown("TalkBg");
  EXPECT_NE(TextOf("TalkBg"), "");
  Run(3.1);
  EXPECT_FALSE(Find("TalkBg"));
  EXPECT_GE(View().SpineParent->Child(0)->LocalPosition().y, View().SpineParent->Child(1)->LocalPosition().y);
}

TEST_F(Training, CatchesUpWithTheTimeInTheBackground) {
  EnterGame(Village::New, [](server::Context& context) {
    TwoPets(context);
    BuildingOf(context, cow).trainingLevel = 4;
  });
  Open(*this);
  Train(*this, cow, 3);
  LeaveFor(1800, Absence::InBackground);
  Press("normalBtn");
  Press("Bubble3");
  RunUntil("the level has risen", [] { return Level(cow) == 5; });
}

TEST_F(Training, TheArenaOpensWithItsGdp) {
  EnterGame(Village::New, TwoPets);
  Open(*this);
  EXPECT_EQ(TextOf("ArenaLock"), "GDP 20万");
  BalancesMayDiffer("only the client's GDP is raised");
  Ledger().AddGDP(139000);
  EXPECT_FALSE(View().ArenaBtn->Interactable());
  Ledger().AddGDP(2000);
  EXPECT_FALSE(Find("ArenaLock"));
  Press("ArenaBtn");
  RunUntilShown("UIArena");
}

TEST(TrainingAcrossRestarts, GoesOnUntilItsBuildingChangesItsStage) {
  PlayWithRestarts({
      [](Play& game) {
        game.EnterGame(Village::Middle, [](server::Context& context) {
          const auto lastStar = static_cast<uint32_t>(context.tables.GetProductBuildingById(cow + 1)->NeedStars - 1);
          BuildingOf(context, cow) = {.level = 1, .updateCount = lastStar, .trainingLevel = 2};
        });
        Open(game);
        Train(game, cow, 2);
        game.JumpClock(100);
      },
      [](Play& game) {
        game.EnterGame();
        Open(game);
        EXPECT_NEAR(SecondsLeft(2), 190, 10);
        EXPECT_EQ(View().FindGround(2)->PetCtrlCache, &Pet(cow));

        game.Press("BuildingBtn");
        engine::App::SendPause(true);
        game.JumpClock(200);
        engine::App::SendPause(false);
        game.RunUntil("it waits to be collected", [] { return TrainingDot() == 1; });
        NetWorkRequest::UpgradeBuilding(cow);
        game.Press("normalBtn_Gray");
        game.RunUntil("it is dropped", [] { return TrainingDot() == 0; });
        Open(game);
        EXPECT_FALSE(View().FindGround(2)->isTraining);
        EXPECT_EQ(ShownLevel(cow), "0");
      },
      [](Play& game) {
        game.EnterGame();
        Open(game);
        EXPECT_EQ(ShownLevel(cow), "0");
        Train(game, duck, 2);
      },
  });
}

static const DroppedRequest trainingRequests[] = {
    {.name = "Start",
     .request = ProtoBufType::StartTraining,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::New, TwoPets);
           Open(game);
         },
     .send = [](DroppedConnection& game) { DragOnto(game, cow, 1); },
     .check =
         [](DroppedConnection&, bool reachedServer) {
           EXPECT_EQ(View().FindGround(1)->isTraining, reachedServer);
           EXPECT_EQ(Pet(cow).isTraining, reachedServer);
           EXPECT_EQ(View().FindGround(1)->node->Scale().x, 1);
         }},
    {.name = "Settle",
     .request = ProtoBufType::SettleTraining,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::New, TwoPets);
           Open(game);
           Train(game, cow, 1);
           game.RunUntilShown("Bubble1");
         },
     .send = [](DroppedConnection& game) { game.Press("Bubble1"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(game.Find("Bubble1") == nullptr, reachedServer);
           EXPECT_EQ(Level(cow), reachedServer ? 1 : 0);
           if (!reachedServer) game.Press("Bubble1");
           game.RunUntil("the pet shows level 1", [] { return !Pet(cow).isTraining && ShownLevel(cow) == "1"; });
         }},
    {.name = "Book",
     .request = ProtoBufType::AchievementBookReward,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::New, TwoPets);
           Open(game);
           game.Press("HandBookBtn");
           game.RunUntilShown("UIHeadBookView");
         },
     .send = [](DroppedConnection& game) { game.Press("HeadBookItem/RewardBtn"); },
     .check = [](DroppedConnection& game,
                 bool reachedServer) { EXPECT_EQ(ClaimsIn(*game.Find("UIHeadBookView")), reachedServer ? 2 : 3); }},
    {.name = "List",
     .request = ProtoBufType::GetTraining,
     .send =
         [](DroppedConnection& game) {
           game.EnterGame(Village::New, [](server::Context& context) {
             TwoPets(context);
             protoDef::startTraining request;
             request.set_trainingid(3);
             request.set_buildingid(duck);
             context.Answer(request);
           });
         },
     .check = [](DroppedConnection&,
                 bool) { EXPECT_TRUE(UITrainingController::Instance().model.TrainingInfoDic.contains(3)); }},
};
DROPPED_CONNECTIONS(Training, trainingRequests);

}  // namespace TestMeadow
