#include "server/player/Village.h"

#include <vector>

#include "server/player/Feature.h"

namespace server {

namespace {

struct RegisteredShare {
  Village from;
  VillageShare::Function prepare;
};

std::vector<RegisteredShare>& Shares() {
  static auto& shares = *new std::vector<RegisteredShare>;
  return shares;
}

}  // namespace

std::optional<Village> VillageNamed(std::string_view name) {
  if (name == "new") return Village::New;
  if (name == "early") return Village::Early;
  if (name == "middle") return Village::Middle;
  if (name == "late") return Village::Late;
  return std::nullopt;
}

VillageShare::VillageShare(Village from, Function prepare, Turn turn) {
  Shares().insert(turn == BeforeOthers ? Shares().begin() : Shares().end(), {from, prepare});
}

void PrepareVillage(Context& context, Village village) {
  Context unheard(context.player, context.tables, context.now);
  for (const RegisteredShare& share : Shares()) {
    if (village >= share.from) share.prepare(unheard, village);
  }
  if (village > Village::New) context.player.lastSeen = context.now;  // so the login brings no welcome gift
}

}  // namespace server
