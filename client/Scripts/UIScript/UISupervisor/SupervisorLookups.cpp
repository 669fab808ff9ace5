// The roster model's lookups in the three supervisor tables.

#include <algorithm>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Tools/Tools.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorModel.h"
#include "engine/motion/FigureData.h"
#include "engine/scene/Node.h"

namespace {

// The result points into `rows`, so it is valid only while that vector stays unchanged. With
// several matches the first in table order wins.
template <class Row, class Predicate>
const Row* FirstRow(const std::vector<Row>& rows, Predicate matches) {
  const auto found = std::ranges::find_if(rows, matches);
  return found == rows.end() ? nullptr : &*found;
}

// Gives one value per row in the order of the rows, so the columns of the same supervisor match
// index by index.
template <class Row, class Value>
std::vector<Value> Column(const std::vector<const Row*>& rows, Value Row::*field) {
  std::vector<Value> values;
  for (const Row* row : rows) values.push_back(row->*field);
  return values;
}

// A missing row gives -1, in float columns too. Callers must test for it before they calculate
// with the number.
template <class Row, class Number>
Number NumberOf(const Row* row, Number Row::*field) {
  return row ? row->*field : -1;
}

}  // namespace

const UISupervisorModel::Row* UISupervisorModel::GetSpvsrCfgByID(int32_t id) const {
  return ConfigHelper::tableConfig->GetSupervisorById(id);
}

int32_t UISupervisorModel::GetPieceIDByID(int32_t id) const { return NumberOf(GetSpvsrCfgByID(id), &Row::PieceID); }

// An unknown id counts as not hidden.
bool UISupervisorModel::GetHiddenByID(int32_t id) const {
  const Row* row = GetSpvsrCfgByID(id);
  return row && row->hidden;
}

// Both flags must be set; a row that is only hidden doesn't count. Without such a row the result
// is -1.
int32_t UISupervisorModel::GetHiddenMissionSpvsrID() const {
  return NumberOf(FirstRow(SpvsrCfgList, [](const Row& row) { return row.hidden && row.hiddenMission; }), &Row::Id);
}

// `picture` selects which atlas column of the row is loaded, so one function serves all the
// pictures. An unknown id gives null without asking the atlas.
UISupervisorModel::Sprite UISupervisorModel::LoadSprite(int32_t id,
                                                        QuenmarkConfig::AtlasStructure Row::*picture) const {
  const Row* row = GetSpvsrCfgByID(id);
  return row ? AtlasMgr::Instance().LoadSpriteByAtlas(row->*picture) : nullptr;
}

std::shared_ptr<const engine::FigureData> UISupervisorModel::GetSpineByID(int32_t id) const {
  const Row* row = GetSpvsrCfgByID(id);
  return row ? Tools::CreatSkeletonDataAsset(row->SupervisorSpine) : nullptr;
}

std::shared_ptr<const engine::FigureData> UISupervisorModel::GetBuildingSpineById(int32_t id) const {
  const Row* row = GetSpvsrCfgByID(id);
  return row ? Tools::CreatSkeletonDataAsset(row->buildingSpine) : nullptr;
}

// The prefab comes from the roster's supervisor and not from a table, so the roster must be
// filled. The supervisor keeps ownership; callers must not hold the pointer longer than it lives.
const engine::Node* UISupervisorModel::GetAniPrefabByID(int32_t id) const {
  const Supervisor* spvsr = GetSupervisorByID(id);
  return spvsr ? spvsr->aniPrefab.get() : nullptr;
}

std::vector<const UISupervisorModel::LevelRow*> UISupervisorModel::GetAllTemplatesByID(int32_t id) const {
  return QuenmarkConfig::RowsOfSupervisor(SpvsrLvlCfgList, id);
}

// MaxLevel is one limit for all supervisors and is 0 until it has been set, so before that every
// level from 1 up is refused. The number lookups below turn the null into -1.
const UISupervisorModel::LevelRow* UISupervisorModel::GetSpvsrLvlCfgByIDAndLevel(int32_t id, int32_t level) const {
  if (level > SupervisorController::Instance().MaxLevel) {
    MyLog::Log("祭司已是满级！");
    return nullptr;
  }
  return QuenmarkConfig::FindSupervisorLevel(SpvsrLvlCfgList, id, level);
}

std::vector<int32_t> UISupervisorModel::GetLevelsByID(int32_t id) const {
  return Column(GetAllTemplatesByID(id), &LevelRow::Level);
}

std::vector<float> UISupervisorModel::GetAdditionsByID(int32_t id) const {
  return Column(GetAllTemplatesByID(id), &LevelRow::ProductAddition);
}

std::vector<float> UISupervisorModel::GetRisksByID(int32_t id) const {
  return Column(GetAllTemplatesByID(id), &LevelRow::EComRisk);
}

std::vector<int32_t> UISupervisorModel::GetUpgradeCostByID(int32_t id) const {
  return Column(GetAllTemplatesByID(id), &LevelRow::UpgradeCost);
}

// The costs of the levels after `level`. With five rows and level 2 the first two costs are
// erased, and those of levels 3, 4 and 5 remain. This relies on the rows being sorted by level
// from 1 on.
std::optional<std::vector<int32_t>> UISupervisorModel::GetBehindLevelsCostsByIDAndLevel(int32_t id,
                                                                                        int32_t level) const {
  // Only a level above the maximum gives no value. The maximum itself passes, and gives an empty
  // list when the supervisor has that many rows.
  if (level > SupervisorController::Instance().MaxLevel) {
    MyLog::Log("已经最高等级，不需要获取升级花费!");
    return std::nullopt;
  }
  std::vector<int32_t> costs = GetUpgradeCostByID(id);
  // The clamp keeps the erased range inside the vector: a negative level erases nothing, and one
  // beyond the rows erases them all.
  costs.erase(costs.begin(), costs.begin() + std::clamp(level, 0, static_cast<int32_t>(costs.size())));
  return costs;
}

float UISupervisorModel::GetAdditionByIDAndLevel(int32_t id, int32_t level) const {
  return NumberOf(GetSpvsrLvlCfgByIDAndLevel(id, level), &LevelRow::ProductAddition);
}

float UISupervisorModel::GetEComRiskByIDAndLevel(int32_t id, int32_t level) const {
  return NumberOf(GetSpvsrLvlCfgByIDAndLevel(id, level), &LevelRow::EComRisk);
}

float UISupervisorModel::GetGdpAdditionByIDAndLevel(int32_t id, int32_t level) const {
  return NumberOf(GetSpvsrLvlCfgByIDAndLevel(id, level), &LevelRow::PveGDPAddition);
}

// Points at the list inside the table row, without a copy. Null means that there is no row, which
// differs from a row with an empty list.
const std::vector<QuenmarkConfig::RewardItem>* UISupervisorModel::GetRewardListByIDAndLevel(int32_t id,
                                                                                            int32_t level) const {
  const LevelRow* row = GetSpvsrLvlCfgByIDAndLevel(id, level);
  return row ? &row->Rewards : nullptr;
}

// A row holds the price of reaching its own level, so the step from level 3 to 4 is read from row
// 4. At MaxLevel the lookup asks for one level more, is refused and gives -1.
int32_t UISupervisorModel::GetNextLevelUpgradeCostByIDAndLevel(int32_t id, int32_t level) const {
  return NumberOf(GetSpvsrLvlCfgByIDAndLevel(id, level + 1), &LevelRow::UpgradeCost);
}

// The piece bar is full when the next level can be paid for, so its maximum is the same number,
// including the -1 at the top level.
int32_t UISupervisorModel::GetPieceMaxByIDAndLevel(int32_t id, int32_t level) const {
  return GetNextLevelUpgradeCostByIDAndLevel(id, level);
}

// Read from the next level's row, like the cost in pieces, so it is -1 at the top level too.
int32_t UISupervisorModel::GetDiamondCostByIDAndLevel(int32_t id, int32_t level) const {
  return NumberOf(GetSpvsrLvlCfgByIDAndLevel(id, level + 1), &LevelRow::DiamondCost);
}

// Also a value of the next level's row: at level 1 it comes from row 2.
int32_t UISupervisorModel::GetPieceCountDownTimeByIDAndLevel(int32_t id, int32_t level) const {
  return NumberOf(GetSpvsrLvlCfgByIDAndLevel(id, level + 1), &LevelRow::PieceInterval);
}

std::vector<const UISupervisorModel::SkinRow*> UISupervisorModel::GetSkinCfgBySpvsrID(int32_t id) const {
  return QuenmarkConfig::RowsOfSupervisor(SkinCfgs, id);
}

std::vector<int32_t> UISupervisorModel::GetSkinsIDBySpvsrID(int32_t id) const {
  return Column(GetSkinCfgBySpvsrID(id), &SkinRow::SkinID);
}

const UISupervisorModel::SkinRow* UISupervisorModel::GetSkinCfgBySkinID(int32_t skinID) const {
  return ConfigHelper::tableConfig->GetSupervisorSkinBySkinID(skinID);
}

std::string UISupervisorModel::GetSkinNameBySkinID(int32_t skinID) const {
  const SkinRow* row = GetSkinCfgBySkinID(skinID);
  return row ? row->skinName : "";
}

// In a skin row `Id` is the supervisor's id, while the skin's own is `SkinID`.
int32_t UISupervisorModel::GetSpvsrIDBySkinID(int32_t skinID) const {
  return NumberOf(GetSkinCfgBySkinID(skinID), &SkinRow::Id);
}

// An unknown skin passes for a normal one, so callers that look for a special type skip it.
QuenmarkConfig::SkinType UISupervisorModel::GetSkinTypeBySkinID(int32_t skinID) const {
  const SkinRow* row = GetSkinCfgBySkinID(skinID);
  return row ? row->SkinType : QuenmarkConfig::SkinType::normal;
}

// If a supervisor has two skins of one type, the first in the table is returned.
int32_t UISupervisorModel::GetSkinIDBySpvsrIDAndSkinType(int32_t spvsrID, QuenmarkConfig::SkinType type) const {
  const auto matches = [=](const SkinRow& row) { return row.Id == spvsrID && row.SkinType == type; };
  return NumberOf(FirstRow(SkinCfgs, matches), &SkinRow::SkinID);
}

// Returns only the amount, not the item it is paid in. The name must match exactly, and -1 means
// that the supervisor has no skin of that name.
int32_t UISupervisorModel::GetPieceCostByIDAndSkinName(int32_t id, const std::string& skinName) const {
  const SkinRow* row = FirstRow(SkinCfgs, [&](const SkinRow& one) { return one.Id == id && one.skinName == skinName; });
  return row ? row->CostType.ItemNumber : -1;
}
