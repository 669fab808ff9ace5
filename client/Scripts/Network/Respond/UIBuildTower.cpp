#include <utility>
#include <vector>

#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"
#include "protocol/friend.pb.h"
#include "tables/Utf8.h"

namespace NetWorkRespond {

static BuildTowerController& Towers() { return BuildTowerController::Instance(); }

static TowerProgress ReadTower(const protoDef::friendBuilding& tower) {
  return {static_cast<int32_t>(tower.floor()), tower.nextnow(), tower.nextmax()};
}

static void RspSelfBuildTowerInfo(const protoDef::resGetSelfInfo& answer) {
  ReceiveMsg();  // the first of two equal answers may have been taken for the other
  const auto helpsLeft = static_cast<int32_t>(answer.max() - answer.count());
  Towers().buildTowerModel.BuildTowerSelfRespond(ReadTower(answer.selfbuilding()), helpsLeft, answer.selfbuildflag());
}

static void RspGetFriendBuildState(const protoDef::resGetFriendInfo& answer) {
  Towers().buildTowerModel.GetFriendBuildAvailableState(answer.friends_size() > 0);
}

static void RspFriendBuildTowerInfo(const protoDef::resGetFriendInfo& answer) {
  ReceiveMsg();
  if (!std::exchange(Towers().awaitsFriends, false)) return RspGetFriendBuildState(answer);
  std::vector<TowerFriend> friends;
  for (const protoDef::friendInfo& info : answer.friends()) {
    friends.push_back(
        {{static_cast<int32_t>(info.friendid()), RepairUtf8(info.nickname()), static_cast<int32_t>(info.avatar())},
         ReadTower(info.building()),
         info.buildingflag()});
  }
  Towers().buildTowerModel.BuildTowerFriendRespond(std::move(friends));
}

static void RspBuildTower(const protoDef::resFriendBuild& answer) {
  ReceiveMsg();
  BuildTowerModel& model = Towers().buildTowerModel;
  const TowerProgress tower = ReadTower(answer.building());
  if (std::cmp_equal(answer.friendid(), CachePlayerData()->PlayerID)) return model.BuildTowerRespond(tower);
  model.HelpFriendRespond(tower, static_cast<int32_t>(answer.friendid()));
}

static const Failure towerFailures[] = {
    {ProtoBufType::FriendBuild, [] { Towers().OnBuildFailed(); }},
    {ProtoBufType::GetSelfInfo, [] { Towers().awaitsOwnTower = false; }},
    {ProtoBufType::GetFriendInfo, [] { Towers().awaitsFriends = false; }},
};
static const Handlers towerHandlers{RspSelfBuildTowerInfo, RspFriendBuildTowerInfo, RspBuildTower};

}  // namespace NetWorkRespond
