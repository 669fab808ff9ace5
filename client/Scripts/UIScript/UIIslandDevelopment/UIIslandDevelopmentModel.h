#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "tables/IslandTables.h"

namespace protoDef {
class resGetIslandInfo;
class resIslandBuildingReward;
class resIslandBuildingUpgrade;
class resReceiveIslandGold;
}  // namespace protoDef

// The island as the server has told it, its three conditions and its red dots.
class UIIslandDevelopmentModel : public BaseModel {
 public:
  using LevelRow = QuenmarkConfig::IslandLevelDefine;
  using BuildingRow = QuenmarkConfig::IslandBuildingLevelDefine;
  struct Building {
    int32_t BuildingID = 0;
    int32_t BuildingLevel = 0;
    bool Reward = false;  // its diamonds are taken
  };

  uint32_t Level = 0;                  // 0 until the first information
  uint64_t GoldNum = 0;                // as last told; the ledger's count is the one that is shown and spent
  uint32_t cumulativeConsumption = 0;  // bars spent: the island's experience
  bool isGetGold = false;              // today's
  bool isGetSkinFragments = false;
  std::vector<Building> islandBuildings;  // only those that are built
  int32_t CurLevelMaxExp = 0;
  float CurProfit = 0;
  bool isUnlock = false;

  void Init();

  bool SceneIsUnlock() const { return IsCondition1Unlocked() && IsCondition2Unlocked() && IsCondition3Unlocked(); }
  bool IsCondition1Unlocked() const;  // committee
  bool IsCondition2Unlocked() const;  // chapter
  bool IsCondition3Unlocked() const;  // GDP
  const std::string& GetRedDotIslandUnlockPath() const;

  // Each callback runs once, when the server has granted its request.
  void GetIslandInfo();
  void SetIslandBuildingUpgrade(int32_t buildID, std::function<void()> callBack);
  void GetReceiveIslandGold(std::function<void()> callBack);
  void GetReceiveSkinFragments(std::function<void()> callBack);
  // Has no loading view, so it does nothing while an earlier one is unanswered.
  void IslandBuildingReward(int32_t buildingID, std::function<void(int32_t diamonds)> callBack);

  void ResGetIslandInfo(const protoDef::resGetIslandInfo& data);
  void ResIslandBuildingUpgrade(const protoDef::resIslandBuildingUpgrade& data);
  void ResReceiveIslandGold(const protoDef::resReceiveIslandGold& data);
  void ResReceiveSkinFragments();
  void ResIslandBuildingReward(const protoDef::resIslandBuildingReward& data);
  void OnBuildingRewardFailed();

  // Rows are null where there is none, and lists empty.
  const LevelRow* GetCurIslandLevelDefine() const;
  const LevelRow* GetNextIslandLevelDefine() const;
  std::vector<QuenmarkConfig::RewardItem> GetRrwards() const;
  std::vector<QuenmarkConfig::RewardItem> GetPiecesRrwards() const;
  static const BuildingRow* GetCurBuildingDefine(int32_t ID, int32_t level);
  static const BuildingRow* GetNextBuildingDefine(int32_t ID, int32_t level);

  int32_t GetBuildingLV(int32_t ID) const;  // 0: not built
  bool GetBuildingRewardState(int32_t typeID) const;
  static int32_t GoldBars();  // in the ledger
  bool IsBuildingUpgrade() const;

 private:
  void LoadUnlockData();
  void OnFirstProgress();
  void WatchConditions();
  void CheckCommitte();
  void CheckChapter();
  void CheckGdp();
  void OnConditionMet();

  void CheckGoldBarState() const;
  void CheckPieceState() const;
  void CheckBuildingUpgradState();

  void SetLevel(uint32_t level);

  int32_t conditionBuildID = 0;
  int32_t chapterID = 0;
  std::string chapterGDP;
  std::function<void()> upgradeCallBack;
  std::function<void()> goldCallBack;
  std::function<void()> fragmentsCallBack;
  std::function<void(int32_t)> IslandBuildingRewardCallBack;
};
