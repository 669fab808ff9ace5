#include "client/Scripts/Network/Request/UIIslandDevelopment.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentController.h"
#include "protocol/island.pb.h"

namespace NetWorkRespond {

static UIIslandDevelopmentModel& Island() { return UIIslandDevelopmentController::Instance().model; }

static void ResGetIslandInfo(const protoDef::resGetIslandInfo& answer) {
  const bool isFirstOfRun = Island().Level == 0;
  const bool isFirstOfDay = Island().isGetGold && !answer.islandgoldflag();
  Island().ResGetIslandInfo(answer);
  UIIslandDevelopmentController::Instance().RedrawOpenIsland(isFirstOfRun || isFirstOfDay);
}

static void ResIslandBuildingUpgrade(const protoDef::resIslandBuildingUpgrade& answer) {
  ReceiveMsg();
  Island().ResIslandBuildingUpgrade(answer);
}

static void ResReceiveIslandGold(const protoDef::resReceiveIslandGold& answer) {
  ReceiveMsg();
  Island().ResReceiveIslandGold(answer);
}

static void ResReceiveSkinFragments(const protoDef::resReceiveSkinFragments&) {
  ReceiveMsg();
  Island().ResReceiveSkinFragments();
}

static void ResIslandBuildingReward(const protoDef::resIslandBuildingReward& answer) {
  Island().ResIslandBuildingReward(answer);
}

static const Failure giftFailure({ProtoBufType::ReceiveIslandGold, ProtoBufType::ReceiveSkinFragments},
                                 NetWorkRequest::GetIslandInfo);
static const Failure rewardFailure(ProtoBufType::IslandBuildingReward, [] { Island().OnBuildingRewardFailed(); });
static const Failure upgradeFailure(ProtoBufType::IslandBuildingUpgrade, [] {
  NetWorkRequest::GetIslandInfo();
  EventCenter::Broadcast<EventMsgType::IncomeChange>();
});
static const Handlers islandHandlers{ResGetIslandInfo, ResIslandBuildingUpgrade, ResReceiveIslandGold,
                                     ResReceiveSkinFragments, ResIslandBuildingReward};

}  // namespace NetWorkRespond
