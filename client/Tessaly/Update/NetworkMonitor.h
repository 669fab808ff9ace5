#pragma once

#include <cstdint>
#include <functional>

#include "engine/scene/Component.h"

namespace quor {

enum class ReachabilityState : int32_t { Offline, CarrierData, LocalNetwork };

// Tells when the device loses its network, finds one or changes it.
class NetworkMonitor : public engine::Component {
 public:
  float sampleTime = 0.5f;  // seconds between two looks
  std::function<void(ReachabilityState)> listener;

  static std::function<ReachabilityState()> Reachability;  // asks the system

  void Start() override;
  void Update() override;

 private:
  ReachabilityState _reachability = ReachabilityState::Offline;
  double _time = 0;
};

}  // namespace quor
