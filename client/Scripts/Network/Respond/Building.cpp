#include <string>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UISupervisor/UIRemoveSupervisor/UIRemoveSupervisor.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "protocol/building.pb.h"
#include "tables/BuildingRow.h"
#include "tables/BuildingTables.h"

using QuenmarkConfig::BuildingType;

namespace NetWorkRespond {

static const QuenmarkConfig::BuildingDefine* RowOf(uint32_t type, uint32_t level) {
  const auto* row = FindBuildingRow(*ConfigHelper::tableConfig, type, level);
  if (!row) MyLog::LogError("no row for building {0} at level {1}", type, level);
  return row;
}

static void ShowTotalIncome() {
  UITopInfoView* topInfo = TopInfoController::Instance().UITopInfoView;
  if (topInfo) topInfo->UpdateTotalIncome();
}

static void CountForRune() { UIRuneController::Instance().SetRuneData(QuenmarkConfig::RuneType::Building, 1); }

static void TakeCoinRates() {
  for (const protoDef::building& building : LastLogin().Buildings) {
    ProductBuildingModel* const model = Buildings().FindPbModel(static_cast<int32_t>(building.buildingid()));
    if (!model) continue;
    model->CoinRate = building.coinrate();
    model->RefreshGoldUi();
  }
  ShowTotalIncome();
}

static void RspGetBuildings(const protoDef::resGetBuildings& answer) {
  LastLogin().Buildings = answer.building();
  TakeCoinRates();
}

static void RspUpdateBuilding(const protoDef::resUpdateBuilding& answer) {
  const auto type = static_cast<int32_t>(answer.buildingid());
  const auto level = static_cast<int32_t>(answer.level());
  const auto stars = static_cast<int32_t>(answer.totalupdatecount());
  const auto* row = RowOf(answer.buildingid(), answer.level());
  ProductBuildingModel* model = Buildings().GetPbModelByTypeId(type);
  if (!row || !model || !Buildings().GetPbDefineById(row->Id)) return;
  model->UpdateBuildingData(row->Id, level, answer.coinrate(), stars);
  MyLog::Log("建筑ID为:{0},升级后次数为:{1},当前等级为:{2},转职需要等级:{3}", row->Id, stars, level,
             model->CacheProductConfig->NeedStars - 1);
  auto& ledger = Ledger();
  ledger.ConsumeGold(answer.cost());
  ledger.AddGDP(answer.gdp());
  CountForRune();
  EventCenter::Broadcast<EventMsgType::ProductBuildingUpdate>();
  UIProductBuilding* view = Buildings().GetUiPbViewByTypeId(type);
  if (!view) return;
  view->UpdateBuildingView();
  view->PowerTextAni(answer.power());
  view->ProfitGdpTextAni(std::to_string(answer.gdp()));
  view->UpdateBuildResetTimer();
}

struct Upgrade {
  const QuenmarkConfig::BuildingDefine& row;
  int32_t level;
  uint32_t coinRate;
  TokenNum lastRate;
  uint32_t power;  // gained
};

static void ChangeStage(const Upgrade& upgrade) {
  const int32_t id = upgrade.row.Id;
  ProductBuildingModel& model = *Buildings().GetPbModelByTypeId(upgrade.row.typeID);
  model.UpdateBuildingData(id, upgrade.level, upgrade.coinRate, 0);
  model.LastCoinRate = upgrade.lastRate;
  model.TrainingLevel = 0;
  if (auto* view = Buildings().GetUiPbViewByTypeId(upgrade.row.typeID)) {
    view->UpdateBuildResetTimer();
    if (upgrade.power) view->PowerTextAni(upgrade.power);
  }
  model.BuildingUpgrade(id);
  EventCenter::Broadcast<EventMsgType::ProductBuildingUpdate>();
  ShowTotalIncome();
}

static void Apply(const Upgrade& upgrade) {
  const int32_t id = upgrade.row.Id;
  if (!Buildings().GetBuildingModelById(id)) return;
  // The end of its reward lets guide and talks go on; merchants bring none.
  if (upgrade.row.Type != BuildingType::Merchants) TutorialController::Instance().isBuildingTransfer = true;
  switch (upgrade.row.Type) {
    case BuildingType::Product: return ChangeStage(upgrade);
    case BuildingType::ECom: return Buildings().eComBuildingModel->EcomBuildingUpgrade(id, upgrade.level);
    case BuildingType::Committee: return Buildings().committeeModel->CommitteeBuildingUpgrade(id, upgrade.level);
    case BuildingType::Merchants: return Buildings().merchantBuildingModel->MerchantBuildingUpgrade(id, upgrade.level);
  }
}

static void RspUpgradeBuilding(const protoDef::resUpgradeBuilding& answer) {
  ReceiveMsg();
  const auto type = static_cast<int32_t>(answer.buildingid());
  const auto level = static_cast<int32_t>(answer.level());
  UIBackGround* city = BackGroundController::Instance().uiBackGround;
  const auto* row = RowOf(answer.buildingid(), answer.level());
  if (row && level > 1) {
    if (!Buildings().FindPbModel(type)) CountForRune();  // a production building counts its stars instead
    Apply({*row, level, answer.coinrate(), answer.lastrate(), answer.power()});
  } else if (row && city) {
    city->NewBuilding(type, level, answer.coinrate());
  }
  if (city) city->CheckPendingSign();
  TopInfoController::Instance().JudgePlot();  // the main task may have waited for it
}

static void RspBuildingOnDuty(const protoDef::resBuildingOnDuty& answer) {
  ReceiveMsg();
  const auto type = static_cast<int32_t>(answer.buildingid());
  if (answer.supervisorid() == 0) return RemoveSupervisorController::Instance().RemoveBuildingSupervisor(type);
  UISpvsrDetailController::Instance().SetSpvsrToProductBuilding(type, static_cast<int32_t>(answer.supervisorid()));
}

static void RspCollectCoins(const protoDef::resCollectCoins& answer) {
  ReceiveMsg();
  Balances::Arrived();
  auto* const view = Buildings().GetUiPbViewByTypeId(static_cast<int32_t>(answer.buildingid()));
  if (view) view->CollectCoins(answer.collectcoins(), answer.allcoins());
}

static const Loss collectionLoss(ProtoBufType::CollectCoins, UIProductBuilding::OnCollectionLost);

// The server may have granted a step whose answer was lost. The client would ask for it again and again, in vain.
static void CatchUp() {
  if (!BackGroundController::Instance().uiBackGround) return;  // nobody could ask for a step yet
  const auto buildings = LastLogin().Buildings;                // each new list takes its place
  for (const protoDef::building& told : buildings) {
    const auto type = static_cast<int32_t>(told.buildingid());
    const auto level = static_cast<int32_t>(told.level());
    const auto* row = level ? RowOf(told.buildingid(), told.level()) : nullptr;
    if (!row) continue;
    const BuildingModel* model = Buildings().FindModel(*row);
    ProductBuildingModel* product = Buildings().FindPbModel(type);
    if (model && model->buildid < row->Id) {
      Apply({*row, level, told.coinrate(), product ? product->CoinRate : TokenNum(), 0});
    } else if (product && product->updateCount != static_cast<int32_t>(told.updatecount())) {
      product->UpdateBuildingData(row->Id, level, told.coinrate(), static_cast<int32_t>(told.updatecount()));
      if (auto* view = Buildings().GetUiPbViewByTypeId(type)) view->UpdateBuildingView();
    }
  }
  TakeCoinRates();  // a lost answer may have raised the income
  TopInfoController::Instance().JudgePlot();
}
static const Reconnection buildingReconnection(CatchUp);

static const Handlers buildingHandlers{RspGetBuildings, RspUpdateBuilding, RspUpgradeBuilding, RspBuildingOnDuty,
                                       RspCollectCoins};

}  // namespace NetWorkRespond
