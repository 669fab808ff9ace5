#include "server/features/UISupervisor.h"

#include <algorithm>
#include <utility>

#include "protocol/supervisor.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/player/Village.h"
#include "tables/SupervisorTables.h"
#include "tables/TableConfig.h"

namespace server {

using QuenmarkConfig::SupervisorDefine;
using QuenmarkConfig::SupervisorLevelDefine;
using QuenmarkConfig::SupervisorSkinDefine;

namespace {

struct OwnedSupervisor {
  int32_t level = 0;
  int32_t skinID = 0;  // the worn one
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(OwnedSupervisor, level, skinID)
};

struct Roster {
  static constexpr const char* saveName = "supervisors";
  std::map<int64_t, OwnedSupervisor> owned;  // by id
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Roster, owned)
};

}  // namespace

static OwnedSupervisor* FindOwned(const Context& context, int64_t id) {
  auto& owned = context.player.Get<Roster>().owned;
  const auto found = owned.find(id);
  return found == owned.end() ? nullptr : &found->second;
}

static const SupervisorDefine* SupervisorRow(const Context& context, int64_t id) {
  return std::in_range<int32_t>(id) ? context.tables.GetSupervisorById(static_cast<int32_t>(id)) : nullptr;
}

static const SupervisorLevelDefine* SupervisorLevelRow(const Context& context, int64_t id, int32_t level) {
  return QuenmarkConfig::FindSupervisorLevel(context.tables.SupervisorLevel, id, level);
}

static std::vector<const SupervisorSkinDefine*> SkinsOf(const Context& context, int64_t id) {
  return QuenmarkConfig::RowsOfSupervisor(context.tables.SupervisorSkin, id);
}

static const SupervisorSkinDefine* SkinRow(const Context& context, int64_t id, int64_t skinID) {
  const auto skins = SkinsOf(context, id);
  const auto found = std::ranges::find(skins, skinID, &SupervisorSkinDefine::SkinID);
  return found == skins.end() ? nullptr : *found;
}

// A supervisor comes with its first skin. The others are items, so any reward can bring them.
static bool OwnsSkin(const Context& context, const SupervisorSkinDefine& skin) {
  return &skin == SkinsOf(context, skin.Id).front() || context.player.Count(skin.SkinID_Item) > 0;
}

int32_t SupervisorLevel(const Context& context, int64_t id) {
  const OwnedSupervisor* owned = FindOwned(context, id);
  return owned ? owned->level : 0;
}

bool IsSupervisorAtTop(const Context& context, int64_t id) {
  const int32_t level = SupervisorLevel(context, id);
  return level > 0 && !SupervisorLevelRow(context, id, level + 1);
}

SupervisorBonuses BonusesOf(const Context& context, int64_t id) {
  const OwnedSupervisor* owned = FindOwned(context, id);
  const SupervisorLevelDefine* row = owned ? SupervisorLevelRow(context, id, owned->level) : nullptr;
  if (!row) return {};
  const SupervisorSkinDefine* skin = SkinRow(context, id, owned->skinID);
  const float factor = QuenmarkConfig::SkinFactor(skin ? skin->PropertyAdd : 0);
  return {.production = row->ProductAddition * factor,
          .risk = row->EComRisk * factor,
          .power = row->PveGDPAddition * factor,
          .popularity = static_cast<int32_t>(static_cast<float>(row->popularity) * factor)};
}

void SetSupervisorLevel(Context& context, int32_t id, int32_t level) {
  OwnedSupervisor& owned = context.player.Get<Roster>().owned[id];
  owned.level = level;
  if (owned.skinID == 0) owned.skinID = SkinsOf(context, id).at(0)->SkinID;
  RenewIncome(context);
}

// The answer counts the pieces without the rewards, because the client adds those when they are claimed.
static void ReachLevel(Context& context, const SupervisorDefine& supervisor, const SupervisorLevelDefine& reached) {
  SetSupervisorLevel(context, supervisor.Id, reached.Level);
  protoDef::resUpgradeSupervisor answer;
  answer.set_id(supervisor.Id);
  answer.set_level(reached.Level);
  answer.set_fragmentnum(context.player.Count(supervisor.PieceID));
  Give(context, reached.Rewards);
  context.Send(answer);
}

bool GiveSupervisor(Context& context, int64_t id) {
  const SupervisorDefine* supervisor = SupervisorRow(context, id);
  const SupervisorLevelDefine* first = SupervisorLevelRow(context, id, 1);
  if (!supervisor || !first || OwnsSupervisor(context, id)) return false;
  ReachLevel(context, *supervisor, *first);
  return true;
}

static protoDef::supervisor DescribeSupervisor(const Context& context, uint32_t id, const OwnedSupervisor& owned) {
  protoDef::supervisor told;
  told.set_id(id);
  told.set_level(owned.level);
  told.set_skinid(owned.skinID);
  for (const SupervisorSkinDefine* skin : SkinsOf(context, id)) {
    if (OwnsSkin(context, *skin)) told.add_skins(skin->SkinID);
  }
  for (const auto& [type, building] : context.player.Get<City>().buildings) {
    if (building.supervisorID == id) told.set_buildingid(type);
  }
  return told;
}

// Only the owned ones: the client reveals a hidden supervisor as soon as it is listed.
static protoDef::resGetSupervisor ListSupervisors(const Context& context) {
  protoDef::resGetSupervisor list;
  for (const auto& [id, owned] : context.player.Get<Roster>().owned) {
    *list.add_supervisorlist() = DescribeSupervisor(context, static_cast<uint32_t>(id), owned);
  }
  return list;
}

static void TellSupervisors(Context& context, protoDef::resLogin& answer) {
  *answer.mutable_supervisors() = ListSupervisors(context).supervisorlist();
}
static const AtLogin supervisorsAtLogin(TellSupervisors);

static void GetSupervisor(Context& context, const protoDef::getSupervisor&) { context.Send(ListSupervisors(context)); }

static void UpgradeSupervisor(Context& context, const protoDef::upgradeSupervisor& request) {
  const SupervisorDefine* supervisor = SupervisorRow(context, request.id());
  const int32_t level = SupervisorLevel(context, request.id());
  if (!supervisor || (supervisor->hidden && level == 0)) return context.Refuse(protoDef::supervisorNotExist);
  const SupervisorLevelDefine* next = SupervisorLevelRow(context, supervisor->Id, level + 1);
  if (!next) return context.Refuse(protoDef::supervisorMaxLevel);
  if (!Pay(context, supervisor->PieceID, next->UpgradeCost, protoDef::supervisorFragmentNotEnough)) return;
  ReachLevel(context, *supervisor, *next);
  CountTask(context, QuenmarkConfig::TaskType::SpvsrLevelUpCount);
}

static void GiftSupervisor(Context& context, const protoDef::GiftSupervisor&) {
  constexpr int32_t gift = QuenmarkConfig::giftSupervisorID;
  if (OwnsSupervisor(context, gift)) return context.Refuse(protoDef::supervisorGiftReceived);
  context.Send(protoDef::ResGiftSupervisor());
  GiveSupervisor(context, gift);
}

// A skin of an owned supervisor; otherwise it refuses the request and returns null.
static const SupervisorSkinDefine* RequestedSkin(Context& context, uint32_t id, uint32_t skinID) {
  const SupervisorSkinDefine* skin = SkinRow(context, id, skinID);
  if (!OwnsSupervisor(context, id)) {
    context.Refuse(protoDef::supervisorNotExist);
    return nullptr;
  }
  if (!skin) context.Refuse(protoDef::paramError, "not a skin of this supervisor");
  return skin;
}

// The answer names the bought skin, although the worn one stays.
static void UnlockSupervisorSkin(Context& context, const protoDef::unlockSupervisorSkin& request) {
  const SupervisorSkinDefine* skin = RequestedSkin(context, request.id(), request.skintypeid());
  if (!skin) return;
  if (OwnsSkin(context, *skin)) return context.Refuse(protoDef::supervisorSkinUnlocked);
  if (!Pay(context, skin->CostType.ItemID, skin->CostType.ItemNumber, protoDef::itemNotEnough)) return;
  Give(context, skin->SkinID_Item, 1);
  protoDef::resUnlockSupervisorSkin answer;
  *answer.mutable_supervisor() = DescribeSupervisor(context, request.id(), *FindOwned(context, request.id()));
  answer.mutable_supervisor()->set_skinid(skin->SkinID);
  context.Send(answer);
}

static void SetSupervisorSkin(Context& context, const protoDef::setSupervisorSkin& request) {
  const SupervisorSkinDefine* skin = RequestedSkin(context, request.id(), request.skintypeid());
  if (!skin) return;
  if (!OwnsSkin(context, *skin)) return context.Refuse(protoDef::supervisorSkinLocked);
  OwnedSupervisor& owned = *FindOwned(context, request.id());
  owned.skinID = skin->SkinID;
  RenewIncome(context);
  protoDef::resSetSupervisorSkin answer;
  *answer.mutable_supervisor() = DescribeSupervisor(context, request.id(), owned);
  context.Send(answer);
}

static const Answers supervisorAnswers{GetSupervisor, UpgradeSupervisor, GiftSupervisor, UnlockSupervisorSkin,
                                       SetSupervisorSkin};

// One for each production building, as far as they go.
static void PutToWork(Context& context, std::vector<uint32_t> ids) {
  for (auto& [type, building] : context.player.Get<City>().buildings) {
    if (ids.empty() || !context.tables.GetBuildTypeBytypeID(static_cast<int32_t>(type))) continue;
    building.supervisorID = ids.back();
    ids.pop_back();
  }
  RenewIncome(context);
}

// Everybody at the top level, with all skins and in the last of them.
static void PrepareFullRoster(Context& context) {
  for (const SupervisorLevelDefine& row : context.tables.SupervisorLevel) {
    context.player.Get<Roster>().owned[row.Id].level = row.Level;
  }
  for (const SupervisorSkinDefine& skin : context.tables.SupervisorSkin) {
    if (!OwnsSkin(context, skin)) Give(context, skin.SkinID_Item, 1);
    FindOwned(context, skin.Id)->skinID = skin.SkinID;
  }
  std::vector<uint32_t> ids;
  for (const SupervisorDefine& row : context.tables.Supervisor) ids.push_back(row.Id);
  PutToWork(context, ids);
}

static void PrepareRoster(Context& context, Village village) {
  if (village == Village::Late) return PrepareFullRoster(context);
  SetSupervisorLevel(context, QuenmarkConfig::giftSupervisorID, 1);
  PutToWork(context, {QuenmarkConfig::giftSupervisorID});
  if (village == Village::Early) return;
  for (const int32_t id : {3, 6}) SetSupervisorLevel(context, id, 2);
  // Enough to raise the gift and to unlock supervisor 9, and a start for two others.
  for (const auto& [id, pieces] : {std::pair{2, 7}, {9, 10}, {6, 3}, {5, 4}}) {
    if (const SupervisorDefine* row = SupervisorRow(context, id)) Give(context, row->PieceID, pieces);
  }
}
static const VillageShare rosterShare(Village::Early, PrepareRoster);

}  // namespace server
