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

  // A change while it is stopped is told with the first look afterwards.
  void Restart();
  void Stop() { _started = false; }

 private:
  ReachabilityState _reachability = ReachabilityState::Offline;
  double _time = 0;
  bool _started = false;
};

}  // namespace quor
