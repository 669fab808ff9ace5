#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace QuenmarkConfig {
enum class FucntionModuleType : int32_t;
struct RewardItem;
}  // namespace QuenmarkConfig

// Where features report what the player does, for statistics. Nothing leaves the device: the steps of the guide are
// logged, all else is dropped.
class SDKTool {
 public:
  using RewardItems = std::vector<QuenmarkConfig::RewardItem>;

  static void OnNewUserGuideEvent(int32_t eventTargetId, const std::string& eventTargetName);

  static void OnRoleLevelUp(int32_t /*buildingID*/, int32_t /*buildingLevel*/, int32_t /*supervisorID*/,
                            int32_t /*supervisorLevel*/, int32_t /*isLandID*/, int32_t /*isLandLevel*/) {}
  static void OnAdsModuleActived(QuenmarkConfig::FucntionModuleType /*moduleType*/) {}
  static void OnAdsClickedEvent(int32_t /*targetID*/) {}
  static void OnPropOutPutEvent(const std::string& /*itemType*/, const RewardItems& /*rewards*/) {}
  static void OnPropConsumeEvent(int32_t /*eventTargetID*/, const std::string& /*sourceType*/) {}
  static void OnCurrencyOutPutEvent(const std::string& /*sourceType*/, const std::string& /*sourceSubType*/,
                                    const RewardItems& /*rewards*/) {}
  static void OnCurrencyOutPutEvent(const std::string& /*number*/, const std::string& /*sourceType*/,
                                    const std::string& /*sourceSubType*/, int32_t /*virtualCurrencyType*/) {}
  static void OnCurrencyConsumeEvent(const std::string& /*number*/, const std::string& /*sourceType*/,
                                     const std::string& /*sourceSubType*/, const std::string& /*itemType*/,
                                     int32_t /*itemNumber*/, const std::string& /*itemPrice*/,
                                     const std::string& /*virtualCurrencyType*/) {}
};
