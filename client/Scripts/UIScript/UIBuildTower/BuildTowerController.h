#pragma once

#include <cstdint>
#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerModel.h"
#include "tables/BuildingTables.h"

class UIBuildTower;

enum class RequestState : int32_t {
  SelfRequest,  // opens the own tower
  FriendData,   // fills the friend window if that is open, else shows the friends' towers
  UpdateFriendData,
  GetSelfBuildState,  // the two probes, for the red dots
  GetFriendBuildState,
};

// The tower that the player builds with friends. Each floor raises the income factor; the server keeps both.
class BuildTowerController : public BaseController<BuildTowerController> {
 public:
  engine::Ref<UIBuildTower> uiBuildTower;  // null until the tower is first opened
  BuildTowerModel buildTowerModel;
  // A probe sends the same message as the request that shows its answer. These say that the latter is under way.
  bool awaitsOwnTower = false;
  bool awaitsFriends = false;

  void Init() { buildTowerModel.Init(); }
  bool IsViewShown() const;

  void BuildTowerRequest(RequestState requestState);
  void BuildSelfTowerRequest() const;
  void HelpFriendRequest(int32_t id) const;
  void OnBuildFailed();

  // The income has changed by so many percent. The server has sent the new factor before.
  void DoRatio(int64_t ratio) const;
  void GetRewards() const;  // of a help

  int32_t CountRows(QuenmarkConfig::TowerType towerType) const;
  // `id` counts for floors and backgrounds only. Throws std::out_of_range for a type that doesn't exist.
  std::shared_ptr<const engine::Sprite> GetBuildSpriteByType(QuenmarkConfig::TowerType towerType, int32_t id = 0) const;
};
