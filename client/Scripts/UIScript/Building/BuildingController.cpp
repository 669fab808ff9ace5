/*
 * Keeps the models and views of the city's buildings and finds them, and their table rows, by
 * building id or type id. A building id is first turned into its table row, whose type then
 * decides where to look: production buildings are many and are searched by type id, while each
 * other kind has a single model and view. The Find functions serve callers for whom a missing
 * building is normal, and the Get functions build on them and log the miss. Init must run before
 * the highest levels are asked for.
 */
#include "client/Scripts/UIScript/Building/BuildingController.h"

#include <algorithm>
#include <stdexcept>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/UIScript/Building/UIBuilding/FunctionBuildings.h"
#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "tables/BuildingTables.h"
#include "tables/TableConfig.h"

using QuenmarkConfig::BuildingType;

namespace {

// Gives an iterator and not the model, so that the same search serves both reading and erasing.
template <class Models>
auto FindIn(Models& models, int32_t buildingTypeId) {
  return std::ranges::find_if(models, [&](const auto& model) { return model->buildTypeId() == buildingTypeId; });
}

}  // namespace

// The tables must be loaded by now, as LoadConfig reads them at once. Both income events then lead
// to a request for fresh building data.
void BuildingController::Init() {
  LoadConfig();
  EventCenter::AddListener<EventMsgType::RefreshTotalIncome, NetWorkRequest::GetBuildingData>();
  EventCenter::AddListener<EventMsgType::IncomeChange, NetWorkRequest::GetBuildingData>();
}

// Levels run from 1 without a gap, so their rows count them; all production buildings have as many.
void BuildingController::LoadConfig() {
  const auto& steps = ConfigHelper::tableConfig->ProductBuildingLevel;
  // The first row's type stands for all production buildings: if 50 rows carry it, the highest
  // level is 50 for each of them. An empty table gives 0.
  const int32_t firstType = steps.empty() ? 0 : steps.front().TypeID;
  pbLvMax = static_cast<int32_t>(std::ranges::count(steps, firstType, [](const auto& row) { return row.TypeID; }));
  // Works only for kinds with a single building, whose rows in this table are its levels. For
  // Product it would add up the rows of several buildings, which is why that limit comes from the
  // level table.
  const auto count = [](BuildingType type) {
    return static_cast<int32_t>(
        std::ranges::count(ConfigHelper::tableConfig->Building, type, [](const auto& row) { return row.Type; }));
  };
  eComLvMax = count(BuildingType::ECom);
  committeeLvMax = count(BuildingType::Committee);
  merchantsLvMax = count(BuildingType::Merchants);
}

int32_t BuildingController::GetBuildLeveMax(BuildingType buildingType) const {
  switch (buildingType) {
    case BuildingType::Product: return pbLvMax;
    case BuildingType::ECom: return eComLvMax;
    case BuildingType::Committee: return committeeLvMax;
    case BuildingType::Merchants: return merchantsLvMax;
  }
  // Unlike the lookups, a type outside the enum throws here, since a level limit of 0 would look
  // like a real answer.
  throw std::out_of_range("buildingType " + std::to_string(static_cast<int32_t>(buildingType)));
}

ProductBuildingModel* BuildingController::FindPbModel(int32_t buildingTypeId) const {
  const auto found = FindIn(pbModels, buildingTypeId);
  return found == pbModels.end() ? nullptr : found->get();
}

ProductBuildingModel* BuildingController::GetPbModelByTypeId(int32_t buildingTypeId) const {
  ProductBuildingModel* model = FindPbModel(buildingTypeId);
  if (!model) MyLog::LogError("BuildSystem 中不存在该生产建筑的Model，Id为{0}", buildingTypeId);
  return model;
}

// An unknown building id becomes type id 0 and is looked up like any other, so a second error line
// can follow the first.
ProductBuildingModel* BuildingController::GetPbModelById(int32_t buildId) const {
  return GetPbModelByTypeId(GetBuildTypeIdById(buildId));
}

// The first model for a type id wins and a second is dropped with a warning, so fresh data has to
// go into the existing model or follow a ClearProductBuildingModel. The model must not be null, as
// its id is read at once.
void BuildingController::AddProductBuildingModel(std::shared_ptr<ProductBuildingModel> model) {
  const int32_t buildingTypeId = model->buildTypeId();
  if (FindPbModel(buildingTypeId)) {
    MyLog::LogWarning("BuildSystem 中已经存在该生产建筑的Model，Id为{0}", buildingTypeId);
  } else {
    pbModels.push_back(std::move(model));
  }
}

void BuildingController::ClearProductBuildingModel(int32_t buildingTypeId) {
  // The check logs a miss and also guards the erase, which must not be given the end iterator.
  // Plain pointers from the Find and Get functions may dangle after this, unless someone else
  // shares the model.
  if (GetPbModelByTypeId(buildingTypeId)) pbModels.erase(FindIn(pbModels, buildingTypeId));
}

UIProductBuilding* BuildingController::FindPbView(int32_t buildingTypeId) const {
  const auto found = pbViews.find(buildingTypeId);
  return found == pbViews.end() ? nullptr : found->second.get();
}

UIProductBuilding* BuildingController::GetUiPbViewByTypeId(int32_t buildingTypeId) const {
  UIProductBuilding* view = FindPbView(buildingTypeId);
  if (!view) MyLog::LogError("BuildSystem 中不存在该生产建筑的View，Id为{0}", buildingTypeId);
  return view;
}

void BuildingController::AddProductBuildingView(int32_t buildingTypeId, UIProductBuilding* view) {
  // emplace does not overwrite: the view entered first stays, so a new view for the same building
  // counts only after ClearProductBuildingView has removed the old one.
  if (!pbViews.emplace(buildingTypeId, view).second) {
    MyLog::LogWarning("BuildSystem 中已经存在该生产建筑的View，Id为{0}", buildingTypeId);
  }
}

void BuildingController::ClearProductBuildingView(int32_t buildingTypeId) {
  if (!pbViews.erase(buildingTypeId)) {
    MyLog::LogWarning("BuildSystem 中不存在该生产建筑的View，Id为{0}", buildingTypeId);
  }
}

// The type id matters only for production buildings; the other kinds have one model each. Null
// means that the building has no model yet, and only a type outside the enum writes an error line.
BuildingModel* BuildingController::FindModel(const QuenmarkConfig::BuildingDefine& row) const {
  switch (row.Type) {
    case BuildingType::Product: return FindPbModel(row.typeID);
    case BuildingType::ECom: return eComBuildingModel.get();
    case BuildingType::Committee: return committeeModel.get();
    case BuildingType::Merchants: return merchantBuildingModel.get();
  }
  MyLog::LogError("没有该类型建筑！");
  return nullptr;
}

BuildingModel* BuildingController::GetBuildingModelById(int32_t buildId) const {
  const auto* row = GetBuildingDefine(buildId);
  BuildingModel* model = nullptr;
  // A production building goes through the logging lookup, so when it is missing the log names its
  // type id here and its building id below. The other kinds get only the line below.
  if (row) model = row->Type == BuildingType::Product ? GetPbModelByTypeId(row->typeID) : FindModel(*row);
  if (!model) MyLog::LogError("当前建筑Model为空{0}", buildId);
  return model;
}

UIBaseBuilding* BuildingController::GetBuildingViewById(int32_t buildId) const {
  const auto* row = GetBuildingDefine(buildId);
  UIBaseBuilding* view = nullptr;
  if (row) {
    switch (row->Type) {
      case BuildingType::Product: view = GetUiPbViewByTypeId(row->typeID); break;
      case BuildingType::ECom: view = uieComBuilding; break;
      case BuildingType::Committee: view = uiCommittee; break;
      case BuildingType::Merchants: view = uiMerchantBuilding; break;
      // The view stays null here, so the general error line below follows this one.
      default: MyLog::LogError("没有该类型建筑！建筑ID为{0}", buildId);
    }
  }
  if (!view) MyLog::LogError("当前建筑View为空{0}", buildId);
  return view;
}

// Writes the error line for an unknown building id on behalf of the functions that build on it, so
// they need only pass on null, 0 or an empty text.
const QuenmarkConfig::BuildingDefine* BuildingController::GetBuildingDefine(int32_t id) const {
  const auto* row = ConfigHelper::tableConfig->GetBuildingById(id);
  if (!row) MyLog::LogError("GetBuildingById failed, Id: {0}", id);
  return row;
}

int32_t BuildingController::GetBuildTypeIdById(int32_t buildingId) const {
  const auto* row = GetBuildingDefine(buildingId);
  return row ? row->typeID : 0;
}

// The name belongs to the row of the current level, so it is read through the model and may change
// with an upgrade. A building without a model has an empty name.
std::string BuildingController::GetPbNameByTypeId(int32_t buildingTypeId) const {
  const auto* model = GetPbModelByTypeId(buildingTypeId);
  const auto* row = model ? model->GetCurBuildDefine() : nullptr;
  return row ? row->buildName : std::string();
}

const QuenmarkConfig::ProductBuildingDefine* BuildingController::GetPbDefineById(int32_t id) const {
  const auto* row = ConfigHelper::tableConfig->GetProductBuildingById(id);
  if (!row) MyLog::LogError("GetProductBuildingById failed, Id: {0}", id);
  return row;
}

// Searches the rows for the pair of type and level. As levels start at 1, level 0 of a new
// building finds nothing, and neither does the level after the last; both write an error line. The
// pointer leads into the table itself and is not the caller's to free.
const QuenmarkConfig::ProductBuildingLevelDefine* BuildingController::GetPbLevelDefineByTypeId(int32_t buildTypeId,
                                                                                               int32_t level) const {
  const auto& rows = ConfigHelper::tableConfig->ProductBuildingLevel;
  const auto found = std::ranges::find_if(
      rows, [&](const auto& row) { return row.TypeID == buildTypeId && row.CurrentLevel == level; });
  if (found != rows.end()) return &*found;
  MyLog::LogError("未找到类型ID为：{0}，等级为{1}的建筑配置", buildTypeId, level);
  return nullptr;
}

const QuenmarkConfig::ProductBuildingLevelDefine* BuildingController::GetPbLevelDefineById(int32_t buildingId,
                                                                                           int32_t level) const {
  // All level rows of a building share its type id, so any of its building ids will do; the level
  // comes from the argument and not from that row.
  return GetPbLevelDefineByTypeId(GetBuildTypeIdById(buildingId), level);
}

// Null without an error line while there is no model, as in the two functions below, so callers
// can ask before the building stands.
const QuenmarkConfig::CommitteeDefine* BuildingController::GetCurCommitteeDefine() const {
  return committeeModel ? committeeModel->GetCurCommitteeDefine() : nullptr;
}

const QuenmarkConfig::EComBuildingDefine* BuildingController::GetEcomBuildDefine() const {
  return eComBuildingModel ? eComBuildingModel->GetCurEComDefine() : nullptr;
}

const QuenmarkConfig::MerchantsBuildingDefine* BuildingController::GetMerchantsBuildDefine() const {
  return merchantBuildingModel ? merchantBuildingModel->GetCurMerDefine() : nullptr;
}
