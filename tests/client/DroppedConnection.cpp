#include "tests/client/DroppedConnection.h"

#include <algorithm>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Pointer.h"

static bool SomeButtonCanBePressed(engine::Node& within = engine::Scene::Root()) {
  return std::ranges::any_of(within.GetAllInChildren<MyButton>(),
                             [](const MyButton* button) { return engine::Pointer::CanReach(*button->node); });
}

std::string DroppedConnection::NameOf(const testing::TestParamInfo<ParamType>& info) {
  const auto& [row, reachesServer] = info.param;
  return row.name + std::string(reachesServer ? "AnswerLost" : "RequestLost");
}

// A pop-up that is closed gives what its plain button would. While it fades it can't be pressed, and closing it again
// would begin its fading anew.
void DroppedConnection::ClaimRewards() {
  RunUntil("all rewards are claimed", [] {
    if (!Balances::IsRewardPending()) return true;
    engine::Node* const popUp = Find("UIShowRewardsView");
    if (popUp && !Find("OpenMask") && SomeButtonCanBePressed(*popUp)) {
      UIManager::Instance().CloseUIForms("UIShowRewardsView");
    }
    return false;
  });
  RunUntilAnswered();
}

TEST_P(DroppedConnection, LeavesTheGamePlayable) {
  const auto& [row, reachesServer] = GetParam();
  if (row.prepare) {
    row.prepare(*this);
    RunUntilAnswered();
  }
  log.clear();
  local->server->DropAt(row.request, reachesServer);
  row.send(*this);
  RunUntil("the request was sent and the game has logged in again", [&] { return HasLogged("重新登陆成功"); });
  RunUntilAnswered();
  ASSERT_TRUE(NetWorkMgr::Instance()->IsIdle());
  if (row.check) row.check(*this, reachesServer);
  ClaimRewards();
  RunUntil("the screen takes taps", [] { return !Find("UILoadingView") && SomeButtonCanBePressed(); });
}
