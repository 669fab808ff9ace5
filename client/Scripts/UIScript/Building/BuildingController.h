#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/UIScript/Building/BuilingModel/FunctionBuildingModels.h"
#include "client/Scripts/UIScript/Building/BuilingModel/ProductBuildingModel.h"
#include "client/Scripts/UIScript/Building/UIBaseBuilding.h"
#include "tables/TokenNum.h"

class UICommittee;
class UIEComBuilding;
class UIMerchantBuilding;
class Supervisor;
class UIProductBuilding;
class UIBuildingDetails;

namespace QuenmarkConfig {
enum class BuildingType : int32_t;
}
namespace quor {
class AssetRequest;
}

// Which buildings stand in the city, and the rules for building on.
//
// "type id" names a building, "building id" the row of one of its levels. A lookup that finds nothing is an error line
// and gives null, 0 or an empty text.
class BuildingController : public BaseController<BuildingController> {
 public:
  std::shared_ptr<CommitteeModel> committeeModel;
  std::shared_ptr<EComBuildingModel> eComBuildingModel;          // null until it is built
  std::shared_ptr<MerchantBuildingModel> merchantBuildingModel;  // null until it is built
  engine::Ref<UICommittee> uiCommittee;
  engine::Ref<UIEComBuilding> uieComBuilding;
  engine::Ref<UIMerchantBuilding> uiMerchantBuilding;
  engine::Ref<UIBuildingDetails> uiBuildingDetails;
  bool isHaveUpgrade = false;  // a stage change is being shown

  void Init();

  // The production buildings, in the order in which they were added.
  const std::vector<std::shared_ptr<ProductBuildingModel>>& DicPbModels() const { return pbModels; }
  ProductBuildingModel* FindPbModel(int32_t buildingTypeId) const;  // without an error line
  ProductBuildingModel* GetPbModelByTypeId(int32_t buildingTypeId) const;
  ProductBuildingModel* GetPbModelById(int32_t buildId) const;
  void AddProductBuildingModel(std::shared_ptr<ProductBuildingModel> model);
  void ClearProductBuildingModel(int32_t buildingTypeId);
  UIProductBuilding* FindPbView(int32_t buildingTypeId) const;  // without an error line
  UIProductBuilding* GetUiPbViewByTypeId(int32_t buildingTypeId) const;
  void AddProductBuildingView(int32_t buildingTypeId, UIProductBuilding* view);
  void ClearProductBuildingView(int32_t buildingTypeId);
  int32_t GetCurUnlockPbNum() const { return static_cast<int32_t>(pbModels.size()); }

  BuildingModel* FindModel(const QuenmarkConfig::BuildingDefine& row) const;  // without an error line
  BuildingModel* GetBuildingModelById(int32_t buildId) const;
  UIBaseBuilding* GetBuildingViewById(int32_t buildId) const;

  const QuenmarkConfig::BuildingDefine* GetBuildingDefine(int32_t id) const;
  int32_t GetBuildTypeIdById(int32_t buildingId) const;
  std::string GetPbNameByTypeId(int32_t buildingTypeId) const;
  const QuenmarkConfig::ProductBuildingDefine* GetPbDefineById(int32_t id) const;
  const QuenmarkConfig::ProductBuildingLevelDefine* GetPbLevelDefineByTypeId(int32_t buildTypeId, int32_t level) const;
  const QuenmarkConfig::ProductBuildingLevelDefine* GetPbLevelDefineById(int32_t buildingId, int32_t level) const;
  const QuenmarkConfig::CommitteeDefine* GetCurCommitteeDefine() const;
  const QuenmarkConfig::EComBuildingDefine* GetEcomBuildDefine() const;
  const QuenmarkConfig::MerchantsBuildingDefine* GetMerchantsBuildDefine() const;
  int32_t GetBuildLeveMax(QuenmarkConfig::BuildingType buildingType) const;

  // Whether a building may be built, or take its next step, now. `level` and `curLevel` are those of its model, 0 for a
  // new building; `isMessagePush` tells the player why not.
  bool NewOrUpgradeBuild(int32_t buildId, int32_t level, bool isMessagePush, int32_t curLevel) const;
  std::string GetBuildCost(int32_t buildId, int32_t level) const;
  std::string GetBuildLimitGdp(int32_t buildId, int32_t level) const;
  int32_t GetBuildUpgradeLimit(int32_t buildId, int32_t level) const;
  bool BuildIsMaxLevel(int32_t buildId, int32_t level) const;
  std::string GetCommitteeNameLvByLv(int32_t level) const;

  bool IsPlotTarget(int32_t buildTypeId, int32_t level) const;
  int32_t GetPbCount() const;  // how many places for production buildings the city has
  int32_t GetSpecialtyIdByBuildingId(int32_t buildingId) const;
  AtlasMgr::Sprite GetSpecSpriteByBuildId(int32_t buildingId) const;
  void DoFlySpecialty(const QuenmarkConfig::BuildingDefine& cfg) const;
  std::string GetPbModelCreateGoldDes(int32_t buildingId) const;

  TokenNum GetCurPBGold(int32_t second) const;  // what all production buildings earn in this time
  std::string GetCoinRateByBuildTypeID(int32_t typeID) const;
  int32_t GetPowerByBuildTypeID(int32_t typeID, int32_t BuildLevel) const;
  void BuildUpdate(int32_t buildId) const;

  void ShowUISupervisor(int32_t buildingTypeId) const;
  void ShowUIRemoveSupervisor(int32_t buildingTypeId) const;
  void SetSuperVisor(int32_t buildingTypeId, const Supervisor& supervisor) const;
  void RemoveSupervisor(int32_t buildingTypeId) const;
  void SyncSupervisors() const;  // each building takes the supervisor that the roster has on duty there
  Supervisor* GetPbModelSpvrById(int32_t buildId) const;
  Supervisor* GetPbModelSpvrByTypeId(int32_t buildingTypeId) const;
  Supervisor* GetSupervisorbySprvsrID(int32_t supervisorId) const;

  // How the city looks at the committee's level. The requests are the caller's to release.
  AtlasMgr::Sprite GetCommitteeImage() const;
  engine::Node* GetTyphonPrefab(std::shared_ptr<quor::AssetRequest>& assetRequest) const;
  AtlasMgr::Sprite GetBackGroundFrontSprite(std::shared_ptr<quor::AssetRequest>& assetRequest) const;
  AtlasMgr::Sprite GetBackGroundLastSprite(std::shared_ptr<quor::AssetRequest>& assetRequest) const;

 private:
  void LoadConfig();

  int32_t pbLvMax = 0;
  int32_t eComLvMax = 0;
  int32_t committeeLvMax = 0;
  int32_t merchantsLvMax = 0;
  std::vector<std::shared_ptr<ProductBuildingModel>> pbModels;
  std::map<int32_t, engine::Ref<UIProductBuilding>> pbViews;
};

inline BuildingController& Buildings() { return BuildingController::Instance(); }
