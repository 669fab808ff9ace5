#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"

#include "tables/SupervisorTables.h"

bool Supervisor::OwnsSkin(int32_t skinID) const {
  const auto found = skins.find(skinID);
  return found != skins.end() && found->second;
}

float Supervisor::GetProperty() const { return QuenmarkConfig::SkinFactor(Property); }

int Supervisor::CompareTo(const Supervisor& other) const {
  return (RankSequence < other.RankSequence) - (RankSequence > other.RankSequence);
}
