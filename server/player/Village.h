#pragma once

#include <optional>
#include <string_view>

namespace server {

class Context;

// The prepared players that `./play --village` and tests begin with. The guide is done in all of them.
enum class Village {
  New,     // has built nothing yet
  Early,   // the city at committee 2
  Middle,  // every feature has just opened, and there is enough to try each
  Late,    // everything at its top, with the longest name and the largest numbers
};

// "new", "early", "middle" or "late".
std::optional<Village> VillageNamed(std::string_view name);

// What a feature adds to the prepared villages, from the given one on:
//
//   static void PrepareRoster(Context& context, Village village) { ... }
//   static const VillageShare rosterShare(Village::Middle, PrepareRoster);
//
// City and purse are prepared before the others, so a share can rely on them, but on no other share. What it sends
// reaches nobody.
class VillageShare {
 public:
  using Function = void (*)(Context& context, Village village);
  enum Turn { BeforeOthers, WithOthers };
  VillageShare(Village from, Function prepare, Turn turn = WithOthers);
};

// Turns a player who has never logged in into this village.
void PrepareVillage(Context& context, Village village);

}  // namespace server
