/*
 * Models of the committee, the ECom building and the merchants' building. An upgrade takes two
 * steps: BuildingUpdate checks the rules and sends a request, and the kind's own upgrade method
 * takes the granted row and level. Each of those starts with TakeLevel, which stores the level,
 * books the gold and updates the view, and then tells the other features that depend on it. Models
 * must be owned by a shared_ptr before SetModelToControl hands them to the controller.
 */
#include "client/Scripts/UIScript/Building/BuilingModel/FunctionBuildingModels.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UIHideTask/HideTaskController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "tables/BuildingTables.h"
#include "tables/TableConfig.h"

namespace {

// Logs a failed lookup and passes the null on, so callers still have to check.
template <class Row>
const Row* Found(const Row* row, const char* lookup, int32_t id) {
  if (!row) MyLog::LogError("{0} failed, Id: {1}", lookup, id);
  return row;
}

}  // namespace

FunctionBuildingModel::FunctionBuildingModel(int32_t id, int32_t buildLevel) {
  buildid = id;
  level = buildLevel;
}

bool FunctionBuildingModel::GoldIsViewUpgradeBtn(bool isMessagePush) {
  const auto* row = GetCurBuildDefine();
  // The rules are asked about the next row but with the present level. At the last level
  // `nextBuildID` is below 1 and the answer is no. The 0 says that these buildings have no stages.
  return row && Buildings().NewOrUpgradeBuild(row->nextBuildID, level, isMessagePush, 0);
}

void FunctionBuildingModel::BuildingUpdate() {
  // Nothing changes here yet, neither level nor gold. The check runs with messages on, so the
  // player can learn why a tap did nothing.
  if (GoldIsViewUpgradeBtn(true)) NetWorkRequest::UpgradeBuilding(buildTypeId());
}

void FunctionBuildingModel::TakeLevel(int32_t buildId, int32_t buildLevel) {
  // Has to be set first: the price below is read from the row that `buildid` names, and that is
  // the level just reached. Going from row 2 to row 3 costs the GoldConsume of row 3.
  buildid = buildId;
  level = buildLevel;
  if (const auto* reached = GetNextBuildingDefine()) Ledger().ConsumeGold(reached->GoldConsume);
  if (auto* view = Buildings().GetBuildingViewById(buildid)) view->BuildTransfomistion(buildid);
}

void CommitteeModel::SetModelToControl() {
  // shared_from_this works only on a model that a shared_ptr already owns, so this can't be called
  // from a constructor.
  Buildings().committeeModel = std::static_pointer_cast<CommitteeModel>(shared_from_this());
}

const QuenmarkConfig::CommitteeDefine* CommitteeModel::GetCurCommitteeDefine() const {
  return Found(ConfigHelper::tableConfig->GetCommitteeById(buildid), "GetCommitteeById", buildid);
}

const QuenmarkConfig::TyphonDefine* CommitteeModel::GetTyphonDefine() const {
  const auto* row = ConfigHelper::tableConfig->GetTyphonByID(buildid);
  if (!row) MyLog::LogError("未找到大喇叭该等级的配置，ID为：" + std::to_string(buildid));
  return row;
}

void CommitteeModel::CommitteeBuildingUpgrade(int32_t buildId, int32_t buildLevel) {
  // Comes first, because the icon, the background and the listeners below need the new row and
  // level.
  TakeLevel(buildId, buildLevel);
  UITopInfoView* topInfo = TopInfoController::Instance().UITopInfoView;
  if (topInfo) topInfo->SetCommitteeIcon(buildid);
  EventCenter::Broadcast<EventMsgType::BuildingTransition>(buildid);
  EventCenter::Broadcast<EventMsgType::CommitteeUpgrade>();
  BackGroundController::Instance().UpdateBackGroundSprite();
  SDKTool::OnRoleLevelUp(buildid, level, 0, 0, 0, 0);
  HideTaskController::Instance().RefreshHideTask();
  // The city may not be on screen, and then there is no statue to change.
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) city->UpdateStatueImage();
}

EComBuildingModel::EComBuildingModel(int32_t id, int32_t buildLevel) : FunctionBuildingModel(id, buildLevel) {
  // Creating the model is what starts the ECom feature, so it happens for a loaded building as
  // well as a new one.
  EComController::Instance().Init();
}

void EComBuildingModel::SetModelToControl() {
  Buildings().eComBuildingModel = std::static_pointer_cast<EComBuildingModel>(shared_from_this());
}

const QuenmarkConfig::EComBuildingDefine* EComBuildingModel::GetCurEComDefine() const {
  return Found(ConfigHelper::tableConfig->GetEComBuildingById(buildid), "GetEComBuildingById", buildid);
}

void EComBuildingModel::EcomBuildingUpgrade(int32_t buildId, int32_t buildLevel) {
  // The level is in place before either event goes out, so listeners that ask the controller's
  // model find the new one.
  TakeLevel(buildId, buildLevel);
  EventCenter::Broadcast<EventMsgType::BuildingTransition>(buildid);
  SDKTool::OnRoleLevelUp(buildid, level, 0, 0, 0, 0);
  EventCenter::Broadcast<EventMsgType::FunctionBuidlingUpgrade>();
}

void MerchantBuildingModel::SetModelToControl() {
  Buildings().merchantBuildingModel = std::static_pointer_cast<MerchantBuildingModel>(shared_from_this());
}

const QuenmarkConfig::MerchantsBuildingDefine* MerchantBuildingModel::GetCurMerDefine() const {
  return Found(ConfigHelper::tableConfig->GetMerchantsBuildingByid(buildid), "GetMerchantsBuildingByid", buildid);
}

// Sends FunctionBuidlingUpgrade only; there is no BuildingTransition for this kind.
void MerchantBuildingModel::MerchantBuildingUpgrade(int32_t buildId, int32_t buildLevel) {
  TakeLevel(buildId, buildLevel);
  EventCenter::Broadcast<EventMsgType::FunctionBuidlingUpgrade>();
}
