/*
 * Model of a production building, which grows in stages of several steps each. UpdateBuildingData
 * fills it from plain numbers, BuildingUpdate shows a step, and BuildingUpgrade moves it to the
 * next stage's row with an animation. Separately it keeps `coinRateSpeed`, the factor behind the
 * gold progress bar, and recomputes it when the supervisor or the player's income changes. Views
 * are looked up by type or row id at each use and may be missing, so the model's numbers are set
 * without relying on them.
 */
#include "client/Scripts/UIScript/Building/BuilingModel/ProductBuildingModel.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "tables/BuildingTables.h"

namespace {

// The steps of all stages before this one. The stage comes from the server, so it ends at the first one without a row.
int32_t CompletedSteps(int32_t buildingId, int32_t stage) {
  int32_t steps = 0;
  for (int32_t i = 1; i < stage; ++i) {
    // The rows of one type have consecutive ids, so earlier stages lie just below. For row 103 at
    // stage 3 it adds the NeedStars of 102 and 101, for example 10 + 5 = 15.
    const auto* row = Buildings().GetPbDefineById(buildingId - i);
    if (!row) break;
    steps += row->NeedStars;
  }
  return steps;
}

}  // namespace

ProductBuildingModel::ProductBuildingModel(int32_t buildingId, int32_t level, int32_t updateCount, uint32_t coinRate,
                                           int32_t supervisorId, int32_t trainingLevel)
    : supervisorId(supervisorId), TrainingLevel(trainingLevel) {
  // Takes the coin rate before the step count, the other way round from this constructor.
  UpdateBuildingData(buildingId, level, coinRate, updateCount);
  MyLog::Log("当前建筑id:{0},等级:{1}", buildingId, level);
  // Last, so that no event reaches a model that isn't filled yet.
  AddListener();
}

// The two supervisor events carry an id and matter only to the building where that supervisor
// works; IncomeChange concerns them all.
void ProductBuildingModel::AddListener() {
  EventCenter::AddListener<EventMsgType::SpvrUpRefreshPbGold, &ProductBuildingModel::SpvrUpgrade>(this);
  EventCenter::AddListener<EventMsgType::IncomeChange, &ProductBuildingModel::AllIncomeChange>(this);
  EventCenter::AddListener<EventMsgType::SpvsrSkinChanged, &ProductBuildingModel::SupervisorSkinChanged>(this);
}

void ProductBuildingModel::UpdateBuildingData(int32_t buildingId, int32_t stage, uint32_t coinRate,
                                              int32_t totalUpdateCount) {
  buildid = buildingId;
  curLevel = stage;
  updateCount = totalUpdateCount;
  // Steps of earlier stages plus those of this one: 15 before and 2 now give level 17.
  level = CompletedSteps(buildingId, stage) + updateCount;
  CoinRate = coinRate;
  CacheProductConfig = Buildings().GetPbDefineById(buildid);
}

// Sends no request, unlike the other kinds of building; it only brings the view, the button, the
// SDK and the gold display up to date.
void ProductBuildingModel::BuildingUpdate() {
  if (auto* view = Buildings().GetUiPbViewByTypeId(buildTypeId())) {
    view->SetBuildingUpgradeProgress(GetCurStarPrgress());
  }
  RefreshProductBuildingTransferBtnImage();
  SDKTool::OnRoleLevelUp(buildid, level, 0, 0, 0, 0);
  RefreshGoldUi();
}

void ProductBuildingModel::BuildingUpgrade(int32_t buildId) {
  UIBaseBuilding::SetUpgradeAnimationState(true);
  // Set before the transformation, which clears it again when there is no view to play the
  // animation.
  Buildings().isHaveUpgrade = true;
  BuildingTransformation(buildId);
}

void ProductBuildingModel::BuildingTransformation(int32_t buildId) {
  // The type id and the cached row below both depend on the new id, so it is set first.
  buildid = buildId;
  CacheProductConfig = Buildings().GetPbDefineById(buildid);
  // A new stage starts with no steps done. `curLevel` and `level` aren't touched here but in
  // UpdateBuildingData.
  updateCount = 0;
  UIProductBuilding* view = Buildings().GetUiPbViewByTypeId(buildTypeId());
  if (view) {
    view->BuildTransfomistion(buildid);
  } else {
    Buildings().isHaveUpgrade = false;  // nothing plays that would end it
  }
  // Goes out even without a view, since listeners care about the new row and not about the
  // animation.
  EventCenter::Broadcast<EventMsgType::BuildingTransition>(buildid);
  if (!view) return;
  view->SetBuildingUpgradeProgress(GetCurStarPrgress());
  RefreshProductBuildingTransferBtnImage();
  view->SetProgressActive();
}

bool ProductBuildingModel::GoldIsViewUpgradeBtn(bool isMessagePush) {
  return Buildings().NewOrUpgradeBuild(buildid, level, isMessagePush, curLevel);
}

// True from the last step of a stage on: with NeedStars 5, once 4 steps are done. The transfer
// button is shown by this.
bool ProductBuildingModel::WhetherToSwitchPictures() const {
  return CacheProductConfig && updateCount >= CacheProductConfig->NeedStars - 1;
}

float ProductBuildingModel::GetCurStarPrgress() const {
  // Also keeps a row with no steps from dividing by zero. Otherwise 2 of 5 steps give 0.4.
  if (!CacheProductConfig || CacheProductConfig->NeedStars <= 0) return 0;
  return static_cast<float>(updateCount) / static_cast<float>(CacheProductConfig->NeedStars);
}

void ProductBuildingModel::RefreshProductBuildingTransferBtnImage() const {
  if (auto* view = Buildings().GetBuildingViewById(buildid)) view->TransferBtnSetActive(WhetherToSwitchPictures());
}

// The row the building stands at, one above its steps: 4 steps give row 5. The price of the next
// upgrade is in row 6, which NewOrUpgradeBuild reads.
const QuenmarkConfig::ProductBuildingLevelDefine* ProductBuildingModel::GetBuildingLevelDefine() const {
  return Buildings().GetPbLevelDefineByTypeId(buildTypeId(), level + 1);
}

// An id of 0 empties the post. The factor is recomputed at once, but the view gets it only when
// the speed is next read.
void ProductBuildingModel::SetSupervisor(int32_t supervisor) {
  supervisorId = supervisor;
  ChangeImpactFactor();
}

void ProductBuildingModel::RemoveSupervisor() { SetSupervisor(0); }

void ProductBuildingModel::SpvrUpgrade(int32_t spvrId) {
  if (spvrId == supervisorId) ChangeImpactFactor();
}

void ProductBuildingModel::SupervisorSkinChanged(int32_t superID) {
  if (superID == supervisorId) ChangeImpactFactor();
}

void ProductBuildingModel::AllIncomeChange() { ChangeImpactFactor(); }

void ProductBuildingModel::ChangeImpactFactor() {
  const auto* player = SystemControl::Get<PlayerSystem>();
  const auto* supervisor = Buildings().GetSupervisorbySprvsrID(supervisorId);
  // The two parts are added, and a missing one counts as 0: an income of 1.5 and an addition of
  // 0.25 give 1.75.
  coinRateSpeed = (player ? player->GetCurrentBaseIncome() : 0) + (supervisor ? supervisor->ProductAddition() : 0);
}

// Recomputes the factor first, because the constructor doesn't and no event may have come since.
float ProductBuildingModel::InitProgressSpeed() {
  ChangeImpactFactor();
  return GetProgressSpeed();
}

float ProductBuildingModel::GetProgressSpeed() const {
  // A CreateGoldTime of 2 with a factor of 1.75 gives 3.5; without a row it is 0.
  const float speed = CacheProductConfig ? CacheProductConfig->CreateGoldTime * coinRateSpeed : 0;
  MyLog::Log("当前金币进度条的时间 {0}", speed);
  return speed;
}

// A list of buildings may come before the city is shown; the view then draws itself from this model when it comes.
void ProductBuildingModel::RefreshGoldUi() const {
  UIProductBuilding* view = Buildings().FindPbView(buildTypeId());
  if (!view) return;
  view->SetProgressUpdateSpeed(GetProgressSpeed());
  view->GoldViewRefreh();
}
