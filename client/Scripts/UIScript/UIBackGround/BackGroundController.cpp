/*
 * Puts the city's buildings in their places and adds new ones the server has granted.
 * BackgroundInit must come first, because nearly everything here reads the model it creates; the
 * Load methods and NewBuild also need uiBackGround to be set. Loading shows a view for each
 * building already owned, while NewBuild also creates the model, pays the cost and plays the
 * building effect. Beside this, a job plays animal calls at random intervals while the city is
 * heard.
 */
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/UIBuilding/FunctionBuildings.h"
#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "tables/BuildingTables.h"
#include "tables/GeneralTables.h"

using QuenmarkConfig::BuildingType;

void BackGroundController::BackgroundInit() {
  uiBackGroundModel = std::make_unique<UIBackGroundModel>();
  randomTime = ConfigHelper::General(QuenmarkConfig::GeneralType::RandomTime).RangeInt_Arg0;
}

void BackGroundController::LoadCommitteeObj() {
  const auto& committee = Buildings().committeeModel;
  // The committee's place then stays empty, and the other buildings can still load.
  if (!committee) return MyLog::LogError("the server's list of buildings lacks the committee");
  UIManager::Instance().ShowUIPrefabs<UICommittee>(uiBackGround->committeeNode, committee->buildid);
}

void BackGroundController::LoadProductBuildingObj() {
  for (const auto& model : uiBackGroundModel->dicOwnPB) {
    engine::Node* place = uiBackGround->GetBuildParentNodeById(model->buildid);
    // A building without a place in the city view is skipped, and the rest still load.
    if (!place) continue;
    // The place is taken, so its button goes before the building appears.
    uiBackGround->SetPbBuildingBtnActive(model->buildid, false);
    auto* view = UIManager::Instance().ShowUIPrefabs<UIProductBuilding>(place, model->buildid);
    // Only a view that was really created is registered with the building controller.
    if (view) Buildings().AddProductBuildingView(model->buildTypeId(), view);
  }
}

void BackGroundController::LoadFunctionBuildingObj() {
  const auto load = [this](int32_t buildId, const char* view) {
    // An id of 0 or less counts as no such building, and nothing is looked up for it.
    engine::Node* place = buildId > 0 ? uiBackGround->GetBuildParentNodeById(buildId) : nullptr;
    if (!place) return;
    uiBackGround->SetPbBuildingBtnActive(buildId, false);
    UIManager::Instance().ShowUIPrefabs(view, place, buildId);
  };
  load(uiBackGroundModel->eComId, "UIEComBuilding");
  load(uiBackGroundModel->merchantId, "UIMerchantBuilding");
}

int32_t BackGroundController::GetPbTypeIdByLoadOrder(int32_t index) const {
  const auto& order = uiBackGroundModel->PbloadOrderCfgList();
  // With 5 rows the indexes 0 to 4 are valid; -1 and 5 both give 0.
  if (index < 0 || index >= static_cast<int32_t>(order.size())) return 0;
  return Buildings().GetBuildTypeIdById(order[index].ID);
}

void BackGroundController::UpdateBackGroundSprite() {
  if (uiBackGround) uiBackGround->ChangedBgSprite();
  // Runs without a city view too, so the list of calls is renewed even when there is no sprite to
  // change.
  uiBackGroundModel->UpdateAnimalCall();
}

engine::Node* BackGroundController::GetEcomPos() const {
  if (!uiBackGround) return nullptr;
  // Searches the configured list rather than the owned buildings, so the place is found before the
  // trading building stands.
  for (const auto& row : uiBackGroundModel->PbloadOrderCfgList()) {
    const auto* building = ConfigHelper::tableConfig->GetBuildingById(row.ID);
    if (building && building->Type == BuildingType::ECom) return uiBackGround->GetBuildParentNodeById(row.ID);
  }
  return nullptr;
}

engine::Job BackGroundController::RandomTimeAnimalCalls() {
  // Never ends by itself. The first call comes at once, and each later one after a newly drawn
  // pause; a turn on which the city isn't heard stays silent but still waits its full pause.
  while (true) {
    AnimalCall();
    co_await engine::Seconds(RandomUtil::RandomInt(randomTime.Min, randomTime.Max));
  }
}

bool BackGroundController::IsHeard() const {
  const AudioManager* audio = AudioManager::Instance();
  return IsMain && audio && audio->GetCurClip() == audio->GetMainAudioClip();
}

void BackGroundController::AnimalCall() const {
  const std::vector<std::string>& calls = uiBackGroundModel->animalCall;
  // An empty list is caught here, before a call is picked from it.
  if (IsHeard() && !calls.empty()) PlayShortSound(RandomUtil::Pick(calls));
}

// All checks come before the first change, so a false result leaves models, views and gold as they
// were. After them the order is model and view, then payment, then the effect.
bool BackGroundController::NewBuild(int32_t buildingId, uint32_t coinRate) {
  BuildingController& city = Buildings();
  const auto* row = city.GetBuildingDefine(buildingId);
  engine::Node* place = row ? uiBackGround->GetBuildParentNodeById(buildingId) : nullptr;
  if (!place) return false;

  // A product building is looked up by its type, so each type can stand only once; the trading
  // building and the merchant have a single model each. Types other than Product and ECom fall to
  // the merchant's test, which is why the committee is refused separately below.
  const bool stands = row->Type == BuildingType::Product ? city.FindPbModel(row->typeID) != nullptr
                      : row->Type == BuildingType::ECom  ? city.eComBuildingModel != nullptr
                                                         : city.merchantBuildingModel != nullptr;
  if (stands || row->Type == BuildingType::Committee) {
    MyLog::LogError("新建建筑类型不匹配,检查ID{0}", buildingId);
    return false;
  }

  // Set only for a product building whose view could be created; it stays null for the other two
  // kinds, whose views are visible at once.
  engine::Node* hidden = nullptr;  // until the smoke has gone
  if (row->Type == BuildingType::Product) {
    hidden = NewBuildpb(buildingId, coinRate, place);
  } else if (row->Type == BuildingType::ECom) {
    NewEcomBuilding(buildingId, place);
  } else {
    NewMerchantBuilding(buildingId, place);
  }

  // The price of level 1, kept as text for both the ledger and the report.
  const std::string cost = city.GetBuildCost(buildingId, 1);
  Ledger().ConsumeGold(cost);
  SDKTool::OnCurrencyConsumeEvent(cost, "新建建筑花费金币", "", std::to_string(row->typeID), 1, cost, "1001");
  uiBackGround->PlayNewBuilding(hidden, place->AnchoredPosition());
  return true;
}

engine::Node* BackGroundController::NewBuildpb(int32_t buildingId, uint32_t coinRate, engine::Node* place) {
  BuildingController& city = Buildings();
  const int32_t typeId = city.GetBuildTypeIdById(buildingId);
  city.AddProductBuildingModel(std::make_shared<ProductBuildingModel>(buildingId, 1, 0, coinRate, 0, 0));
  auto* view = UIManager::Instance().ShowUIPrefabs<UIProductBuilding>(place, buildingId);
  if (view) {
    // Hidden before it is handed back, and NewBuild passes it on to PlayNewBuilding.
    view->node->SetActive(false);
    city.AddProductBuildingView(typeId, view);
  }
  // A new building starts at level 1 and brings that level's GDP; without a row for the level the
  // GDP stays as it is.
  const auto* level = city.GetPbLevelDefineByTypeId(typeId, 1);
  if (level) Ledger().AddGDP(level->GDPAddition);
  EventCenter::Broadcast<EventMsgType::ProductBuildingUnlock>();
  SDKTool::OnRoleLevelUp(buildingId, 1, 0, 0, 0, 0);
  // Null when no view could be made, though the model is registered and the events are sent all
  // the same.
  return view ? view->node : nullptr;
}

void BackGroundController::NewEcomBuilding(int32_t buildId, engine::Node* place) {
  // No pointer to the model is kept here, so it lives on only through what SetModelToControl
  // stores.
  std::make_shared<EComBuildingModel>(buildId, 1)->SetModelToControl();
  SDKTool::OnRoleLevelUp(buildId, 1, 0, 0, 0, 0);
  UIManager::Instance().ShowUIPrefabs<UIEComBuilding>(place, buildId);
  // Sent last, when the model is set and the view has been requested, so listeners find the
  // building in place.
  EventCenter::Broadcast<EventMsgType::EcomBuilding>();
}

void BackGroundController::NewMerchantBuilding(int32_t buildId, engine::Node* place) {
  std::make_shared<MerchantBuildingModel>(buildId, 1)->SetModelToControl();
  UIManager::Instance().ShowUIPrefabs<UIMerchantBuilding>(place, buildId);
  // Checked after the model is set, so that the check can take the new merchant into account.
  ExploreController::Instance().CheckDot();
}
