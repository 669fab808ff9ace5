#include "client/Scripts/UIScript/UIPolicy/UIPolicyModel.h"

#include <algorithm>

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "engine/app/Settings.h"

static constexpr char policySetting[] = "Policy";

const std::vector<UIPolicyModel::Row>& UIPolicyModel::PolicyCfgList() const {
  return ConfigHelper::tableConfig->Policy;
}

const UIPolicyModel::Row* UIPolicyModel::GetPolicyByID(int32_t id) const {
  return ConfigHelper::tableConfig->GetPolicyById(id);
}

int32_t UIPolicyModel::GetDiamondCostByID(int32_t id) const {
  const Row* row = GetPolicyByID(id);
  return row ? row->Cost : 0;
}

int32_t UIPolicyModel::GetRadioByID(int32_t id) const {
  const Row* row = GetPolicyByID(id);
  return row ? row->RewardList.at(0).ItemNumber : 0;
}

void UIPolicyModel::RecordPolicy(int32_t id) {
  constexpr size_t fullLength = 12;
  const std::string recorded = engine::Settings::GetString(policySetting);
  const std::string entry = std::to_string(id) + ",";
  if (recorded.size() >= fullLength || recorded.find(entry) != std::string::npos) return;
  engine::Settings::SetString(policySetting, recorded + entry);
}

std::vector<const UIPolicyModel::Row*> UIPolicyModel::BoughtPolicies() const {
  std::vector<const Row*> bought;
  for (const char digit : engine::Settings::GetString(policySetting)) {
    const auto row = std::ranges::find(PolicyCfgList(), digit - '0', &Row::Id);
    if (row != PolicyCfgList().end()) bought.push_back(&*row);
  }
  return bought;
}
