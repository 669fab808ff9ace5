#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UIDragon/UIDragonController.h"
#include "client/Scripts/UIScript/UIDragon/UIDragonView.h"
#include "tables/GeneralTables.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Tour.h"

namespace {

constexpr const char* dragonButton = "UIDragonView/GetRewardsBtn";

// Shortens the client's times to seconds; the server keeps its own.
void HurryDragon(Play& game) {
  game.EnterGame(Village::Middle);
  auto& settings =
      const_cast<QuenmarkConfig::GeneralDefine&>(ConfigHelper::General(QuenmarkConfig::GeneralType::AdsRewards));
  settings.Int_Arg0 = 3;
  settings.Int_Arg1 = settings.Int_Arg2 = 8;
  UIDragonController::Instance().RefreshTimer();
  game.RunUntilShown(dragonButton);
  game.RunUntilAnswered();
}

TEST_F(Play, TheDragonPaysOverTheCityOrInTheTopBarAndComesAgainAfterARefusal) {
  HurryDragon(*this);
  Press(dragonButton);
  Press("closeButton");
  EXPECT_FALSE(Find("dragonBtn") || Find("UIDragonView"));

  ExpectError("too soon");
  RunUntilShown("dragonBtn");
  RunUntilGone("UIDragonView");
  Press("dragonBtn");
  RunUntilAnswered();
  EXPECT_TRUE(Find("dragonBtn")) << "refused, he can be tapped again";
  EXPECT_FALSE(Find("UIShowRewardsView"));

  RunUntilShown(dragonButton);
  RunUntilAnswered();
  EXPECT_FALSE(Find("dragonBtn"));
  JumpClock(600);
  Press("dragonBtn");
  Press("closeButton");
  EXPECT_FALSE(Find("dragonBtn"));
}

TEST(DragonRestart, HeComesAfterHisRestAndLaterInTheFirstRun) {
  const auto comesLater = [](double delay) {
    return [delay](Play& game) {
      game.EnterGame(Village::Middle);
      const double due =
          engine::Time::Now() + ConfigHelper::General(QuenmarkConfig::GeneralType::AdsRewards).Int_Arg0 + delay;
      while (!Play::Find(dragonButton) && engine::Time::Now() < due + 60) {
        LocalServer::Settle();
        engine::App::Step(1);
      }
      EXPECT_NEAR(engine::Time::Now(), due, 5);
      game.RunUntilAnswered();
    };
  };
  PlayWithRestarts({comesLater(40), comesLater(0)});
}

TEST_F(Tour, UIDragon) {
  HurryDragon(*this);
  Look("visit");
  RunUntilShown("dragonBtn");
  Look("top bar");
}

const DroppedRequest dragonRequests[] = {
    {.name = "Claim",
     .request = ProtoBufType::FlashADReward,
     .prepare = HurryDragon,
     .send = [](DroppedConnection& game) { game.Press(dragonButton); },
     .check = [](DroppedConnection&,
                 bool) { EXPECT_TRUE(UIDragonController::Instance().DragonView->GetRewardsBtn->selfInteractable); }},
};
DROPPED_CONNECTIONS(Dragon, dragonRequests);

}  // namespace
