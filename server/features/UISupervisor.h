#pragma once

#include <cstdint>

// The player's supervisors, for the features that put them to work or give them away. Pieces and bought skins are
// items, and duty is kept by the city.
namespace server {

class Context;

// Fractions, multiplied by the worn skin's factor exactly as the client does it.
struct SupervisorBonuses {
  float production = 0;
  float risk = 0;          // added to a live show's chance
  float power = 0;         // added to each pet's power
  int32_t popularity = 0;  // with the skin too, cut to a whole number
};

// 0, false and no bonuses for a supervisor that isn't owned or doesn't exist.
int32_t SupervisorLevel(const Context& context, int64_t id);
inline bool OwnsSupervisor(const Context& context, int64_t id) { return SupervisorLevel(context, id) > 0; }
bool IsSupervisorAtTop(const Context& context, int64_t id);
SupervisorBonuses BonusesOf(const Context& context, int64_t id);

// Raises a supervisor to level 1 for free, gives that level's rewards and sends `resUpgradeSupervisor`, on which the
// client shows its pop-up. For one that is owned or doesn't exist it does nothing and returns false.
bool GiveSupervisor(Context& context, int64_t id);

// For prepared villages and tests: takes, gives and sends nothing.
void SetSupervisorLevel(Context& context, int32_t id, int32_t level);

}  // namespace server
