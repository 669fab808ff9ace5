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

std::vector<DroppedConnection::ParamType> DroppedConnection::Plays(const std::vector<DroppedRequest>& rows) {
  std::vector<ParamType> plays;
  for (const DroppedRequest& row : rows) {
    plays.emplace_back(row, Mishap::RequestLost);
    plays.emplace_back(row, Mishap::AnswerLost);
    if (row.refused) plays.emplace_back(row, Mishap::Refused);
  }
  return plays;
}

std::string DroppedConnection::NameOf(const testing::TestParamInfo<ParamType>& info) {
  static constexpr const char* endings[] = {"RequestLost", "AnswerLost", "Refused"};
  return info.param.first.name + std::string(endings[static_cast<int>(info.param.second)]);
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
  const auto& [row, mishap] = GetParam();
  if (row.prepare) {
    row.prepare(*this);
    RunUntilAnswered();
  }
  log.clear();
  const bool isRefused = mishap == Mishap::Refused;
  if (isRefused) {
    local->server->Refuse(row.request, protoDef::unknownError);  // as with a full disk
  } else {
    local->server->DropAt(row.request, mishap == Mishap::AnswerLost);
  }
  row.send(*this);
  RunUntil(isRefused ? "the server has refused" : "the request was sent and the game has logged in again",
           [&] { return HasLogged(isRefused ? "错误类型:UnknownError" : "重新登陆成功"); });
  local->server->AnswerAgain(row.request);
  RunUntilAnswered();
  ASSERT_TRUE(NetWorkMgr::Instance()->IsIdle());
  if (isRefused) {
    row.refused(*this);
  } else if (row.check) {
    row.check(*this, mishap == Mishap::AnswerLost);
  }
  ClaimRewards();
  RunUntil("the screen takes taps", [] { return !Find("UILoadingView") && SomeButtonCanBePressed(); });
}
