#pragma once

#include <optional>

#include "client/Scripts/UIScript/Building/BuilingModel/BuildingModel.h"
#include "engine/base/Object.h"
#include "tables/TokenNum.h"

namespace QuenmarkConfig {
struct ProductBuildingDefine;
struct ProductBuildingLevelDefine;
}  // namespace QuenmarkConfig

// A building that earns gold. It grows star by star, and after the last star of a stage into the next stage.
class ProductBuildingModel : public BuildingModel, public engine::Object {
 public:
  int32_t updateCount = 0;               // stars of the present stage
  int32_t supervisorId = 0;              // 0: nobody works here
  TokenNum CoinRate;                     // gold per second
  std::optional<TokenNum> LastCoinRate;  // before the latest stage change; none in this run: nothing
  float coinRateSpeed = 0;               // what the production bar's speed is multiplied by
  int32_t TrainingLevel = 0;             // of its pet
  const QuenmarkConfig::ProductBuildingDefine* CacheProductConfig = nullptr;  // the row of `buildid`

  // `buildingId` is the row of the stage `level`.
  ProductBuildingModel(int32_t buildingId, int32_t level, int32_t updateCount, uint32_t coinRate, int32_t supervisorId,
                       int32_t trainingLevel);

  // What the server says after a step.
  void UpdateBuildingData(int32_t buildingId, int32_t level, uint32_t coinRate, int32_t totalUpdateCount);
  void BuildingUpdate() override;
  void BuildingUpgrade(int32_t buildId);

  bool GoldIsViewUpgradeBtn(bool isMessagePush) override;
  bool WhetherToSwitchPictures() const;  // the next step is a stage change
  float GetCurStarPrgress() const;       // 0 to less than 1
  void RefreshProductBuildingTransferBtnImage() const;
  const QuenmarkConfig::ProductBuildingLevelDefine* GetBuildingLevelDefine() const;

  void SetSupervisor(int32_t supervisor);
  void RemoveSupervisor();
  void SpvrUpgrade(int32_t spvrId);
  void SupervisorSkinChanged(int32_t superID);
  void AllIncomeChange();

  // The speed of the production bar, in fills per second.
  void ChangeImpactFactor();
  float InitProgressSpeed();
  float GetProgressSpeed() const;
  void RefreshGoldUi() const;

 private:
  void AddListener();
  void BuildingTransformation(int32_t buildId);
};
