#include "client/Tessaly/Update/NetworkMonitor.h"

#include <ifaddrs.h>
#include <net/if.h>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "engine/base/Time.h"
#include "engine/scene/Type.h"

using quor::NetworkMonitor;
COMPONENT(NetworkMonitor, engine::Component, OPTIONAL_FIELD(sampleTime))

namespace quor {
namespace {

ReachabilityState AskSystem() {
  if (Deployment::Current().host == "localhost") return ReachabilityState::LocalNetwork;
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return ReachabilityState::LocalNetwork;
  const auto leadsOut = [](const ifaddrs& one) {
    const bool works = (one.ifa_flags & IFF_UP) && (one.ifa_flags & IFF_RUNNING) && !(one.ifa_flags & IFF_LOOPBACK);
    return works && one.ifa_addr && (one.ifa_addr->sa_family == AF_INET || one.ifa_addr->sa_family == AF_INET6);
  };
  const ifaddrs* found = all;
  while (found && !leadsOut(*found)) found = found->ifa_next;
  const auto state = found ? ReachabilityState::LocalNetwork : ReachabilityState::Offline;
  freeifaddrs(all);
  return state;
}

}  // namespace

std::function<ReachabilityState()> NetworkMonitor::Reachability = AskSystem;

void NetworkMonitor::Start() {
  _reachability = Reachability();
  Restart();
}

void NetworkMonitor::Restart() {
  _time = engine::Time::Now();
  _started = true;
}

void NetworkMonitor::Update() {
  if (!_started || engine::Time::Now() - _time < sampleTime) return;
  _time = engine::Time::Now();
  const ReachabilityState state = Reachability();
  const bool changed = state != _reachability;
  _reachability = state;
  if (changed && listener) listener(state);
}

}  // namespace quor
