#pragma once

#include <cstdint>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "tables/StoreTables.h"

// The table of policies, and the ones that were bought on this device.
class UIPolicyModel : public BaseModel {
 public:
  using Row = QuenmarkConfig::PolicyDefine;

  const std::vector<Row>& PolicyCfgList() const;
  // Null or 0 for an unknown id.
  const Row* GetPolicyByID(int32_t id) const;
  int32_t GetDiamondCostByID(int32_t id) const;
  int32_t GetRadioByID(int32_t id) const;  // the count of its first reward: percent or minutes

  // Both use the setting "Policy", such as "3,1,": at most six one-digit ids, in the order of their first purchase.
  void RecordPolicy(int32_t id);
  std::vector<const Row*> BoughtPolicies() const;  // without ids that the table doesn't have
};
