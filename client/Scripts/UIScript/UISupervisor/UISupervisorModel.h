#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "tables/SupervisorTables.h"

namespace QuenmarkConfig {
struct GeneralDefine;
}
namespace protoDef {
class supervisor;
}

// The roster: a record for each row of the supervisor table, with what the login listed laid over it.
//
// Table lookups take the first row that matches. Without one, a row or asset is null, a number -1 and a list empty.
class UISupervisorModel : public BaseModel {
 public:
  using Row = QuenmarkConfig::SupervisorDefine;
  using LevelRow = QuenmarkConfig::SupervisorLevelDefine;
  using SkinRow = QuenmarkConfig::SupervisorSkinDefine;
  using Sprite = std::shared_ptr<const engine::Sprite>;

  UISupervisorModel();  // needs the tables, the login's answer, the red dots and the menu

  std::map<int32_t, std::shared_ptr<Supervisor>>& SupervisorDic;  // the player's own `spvsrDic`
  const std::vector<Row>& SpvsrCfgList;
  const std::vector<LevelRow>& SpvsrLvlCfgList;
  const std::vector<SkinRow>& SkinCfgs;
  const QuenmarkConfig::GeneralDefine& SpvsrUnlockDefine;  // of the contest's hidden supervisor

  Supervisor* GetSupervisorByID(int32_t id) const;  // null and a warning for an unknown id

  // Changes of a record.
  void ApplyServerRecord(const protoDef::supervisor& listed);  // level, skins and duty, but not the pieces
  void ApplyLevel(Supervisor& spvsr) const;                    // the values and the next price of its `Level`
  void SetSkin(Supervisor& spvsr, int32_t curSkinID) const;
  void UnlockSKin(Supervisor& spvsr, int32_t id) const;
  void SetWearSkinState(Supervisor& spvsr, int32_t skinID) const;

  // Red dots.
  void CheckDot() const;
  void SetSpvsrUpgradeDotState() const;
  void SetHiddenSpvsrDotState() const;
  const std::string& GetHiddenSpvsrDotPath() const { return _hiddenSpvsrDotFullPath; }

  // Piece countdowns, which the time system stores.
  void AddIntoSpvsrTimer(int32_t id, int32_t time);
  void OnSpvsrTimerComplete(int32_t id);

  // The supervisor table and its assets.
  const Row* GetSpvsrCfgByID(int32_t id) const;
  int32_t GetPieceIDByID(int32_t id) const;
  bool GetHiddenByID(int32_t id) const;
  int32_t GetHiddenMissionSpvsrID() const;
  Sprite GetPieceSpriteById(int32_t id) const { return LoadSprite(id, &Row::pieceSprite); }
  Sprite GetResultImgByID(int32_t id) const { return LoadSprite(id, &Row::resultImg); }
  Sprite GetRankImageByID(int32_t id) const { return LoadSprite(id, &Row::rankImage); }
  Sprite GetBuildingImgById(int32_t id) const { return LoadSprite(id, &Row::buildingPhoto); }
  std::shared_ptr<const engine::FigureData> GetSpineByID(int32_t id) const;
  std::shared_ptr<const engine::FigureData> GetBuildingSpineById(int32_t id) const;
  const engine::Node* GetAniPrefabByID(int32_t id) const;  // the record's `aniPrefab`

  // The level table.
  std::vector<const LevelRow*> GetAllTemplatesByID(int32_t id) const;
  const LevelRow* GetSpvsrLvlCfgByIDAndLevel(int32_t id, int32_t level) const;
  std::vector<int32_t> GetLevelsByID(int32_t id) const;
  std::vector<float> GetAdditionsByID(int32_t id) const;
  std::vector<float> GetRisksByID(int32_t id) const;
  std::vector<int32_t> GetUpgradeCostByID(int32_t id) const;
  // The prices of all levels above this one; nothing for a level above the top.
  std::optional<std::vector<int32_t>> GetBehindLevelsCostsByIDAndLevel(int32_t id, int32_t level) const;
  float GetAdditionByIDAndLevel(int32_t id, int32_t level) const;
  float GetEComRiskByIDAndLevel(int32_t id, int32_t level) const;
  float GetGdpAdditionByIDAndLevel(int32_t id, int32_t level) const;
  const std::vector<QuenmarkConfig::RewardItem>* GetRewardListByIDAndLevel(int32_t id, int32_t level) const;
  // These take the present level and read the row of the next.
  int32_t GetNextLevelUpgradeCostByIDAndLevel(int32_t id, int32_t level) const;
  int32_t GetPieceMaxByIDAndLevel(int32_t id, int32_t level) const;
  int32_t GetDiamondCostByIDAndLevel(int32_t id, int32_t level) const;
  int32_t GetPieceCountDownTimeByIDAndLevel(int32_t id, int32_t level) const;

  // The skin table.
  std::vector<const SkinRow*> GetSkinCfgBySpvsrID(int32_t id) const;
  std::vector<int32_t> GetSkinsIDBySpvsrID(int32_t id) const;
  const SkinRow* GetSkinCfgBySkinID(int32_t skinID) const;
  std::string GetSkinNameBySkinID(int32_t skinID) const;
  int32_t GetSpvsrIDBySkinID(int32_t skinID) const;
  QuenmarkConfig::SkinType GetSkinTypeBySkinID(int32_t skinID) const;  // `normal` for an unknown skin
  int32_t GetSkinIDBySpvsrIDAndSkinType(int32_t spvsrID, QuenmarkConfig::SkinType type) const;
  int32_t GetPieceCostByIDAndSkinName(int32_t id, const std::string& skinName) const;

 private:
  void LoadData();
  void InitSupervisors();
  void LoadAssets(Supervisor& spvsr, const Row& row, engine::Node* figures) const;
  bool GetHiddenSpvsrDotState() const;
  void StartSpvsrCountDownTimer();
  Sprite LoadSprite(int32_t id, QuenmarkConfig::AtlasStructure Row::*picture) const;

  std::string _spvsrLevelUpDotFullPath;
  std::string _hiddenSpvsrDotFullPath;
};
