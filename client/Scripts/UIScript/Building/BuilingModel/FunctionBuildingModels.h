#pragma once

#include <memory>

#include "client/Scripts/UIScript/Building/BuilingModel/BuildingModel.h"

namespace QuenmarkConfig {
struct CommitteeDefine;
struct EComBuildingDefine;
struct MerchantsBuildingDefine;
struct TyphonDefine;
}  // namespace QuenmarkConfig

// A building that the city has one of. SetModelToControl makes a shared model the one that the controller holds.
class FunctionBuildingModel : public BuildingModel, public std::enable_shared_from_this<FunctionBuildingModel> {
 public:
  FunctionBuildingModel(int32_t id, int32_t buildLevel);
  void BuildingUpdate() override;
  bool GoldIsViewUpgradeBtn(bool isMessagePush) override;

 protected:
  // What all kinds do with a level that the server has granted: take it, pay for it, show it.
  void TakeLevel(int32_t buildId, int32_t buildLevel);
};

// Its level gates all others and decides how the city looks.
class CommitteeModel : public FunctionBuildingModel {
 public:
  using FunctionBuildingModel::FunctionBuildingModel;
  void SetModelToControl() override;
  const QuenmarkConfig::CommitteeDefine* GetCurCommitteeDefine() const;
  const QuenmarkConfig::TyphonDefine* GetTyphonDefine() const;  // the loudspeakers
  void CommitteeBuildingUpgrade(int32_t buildId, int32_t buildLevel);
};

class EComBuildingModel : public FunctionBuildingModel {
 public:
  EComBuildingModel(int32_t id, int32_t buildLevel);
  void SetModelToControl() override;
  const QuenmarkConfig::EComBuildingDefine* GetCurEComDefine() const;
  void EcomBuildingUpgrade(int32_t buildId, int32_t buildLevel);
};

class MerchantBuildingModel : public FunctionBuildingModel {
 public:
  using FunctionBuildingModel::FunctionBuildingModel;
  void SetModelToControl() override;
  const QuenmarkConfig::MerchantsBuildingDefine* GetCurMerDefine() const;
  void MerchantBuildingUpgrade(int32_t buildId, int32_t buildLevel);
};
