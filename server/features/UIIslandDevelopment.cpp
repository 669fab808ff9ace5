#include <cmath>
#include <map>
#include <utility>

#include "protocol/island.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/UIPVE.h"
#include "server/player/Daily.h"
#include "server/player/Village.h"
#include "tables/GeneralTables.h"
#include "tables/IslandTables.h"
#include "tables/TableConfig.h"

// The island: gold bars raise its buildings, and all that was spent decides its level.
namespace server {

namespace {

constexpr uint32_t goldBar = 8001;
constexpr uint32_t skinFragment = 8002;

struct IslandBuilding {
  uint32_t level = 0;
  bool isRewarded = false;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(IslandBuilding, level, isRewarded)

  void WriteTo(protoDef::islandBuilding& message, uint32_t type) const {
    message.set_buildingid(type);
    message.set_buildinglevel(level);
    message.set_reward(isRewarded);
  }
};

struct Island {
  static constexpr const char* saveName = "island";
  std::map<uint32_t, IslandBuilding> buildings;  // by type; only those that are built
  uint32_t spent = 0;
  Daily<bool> hasBars;
  Daily<bool> hasFragments;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Island, buildings, spent, hasBars, hasFragments)
};

}  // namespace

static const QuenmarkConfig::IslandLevelDefine& IslandLevelOf(Context& context) {
  const auto* reached = &context.tables.IslandLevel.front();
  for (const auto& row : context.tables.IslandLevel) {
    if (std::cmp_greater_equal(context.player.Get<Island>().spent, row.Cost)) reached = &row;
  }
  return *reached;
}

// Refuses the request while the island is locked.
static bool RequireIsland(Context& context) {
  const auto& unlock = context.General(QuenmarkConfig::GeneralType::IslandUnlock);
  const uint32_t committeeRow = City::committee + context.player.Get<City>().CommitteeLevel();
  const bool isOpen = std::cmp_greater_equal(committeeRow, unlock.intList_Arg0[0]) &&
                      LastClearedOrder(context) >= unlock.intList_Arg0[1] &&
                      context.player.Count(Player::GDP) >= WholeNumber(unlock.String_Arg0);
  if (!isOpen) context.Refuse(protoDef::islandNotUnlocked);
  return isOpen;
}

// Only the difference is added, because other features raise the income factor too.
static void SpendOnIsland(Context& context, int32_t bars) {
  const auto bonus = [&context] {
    return static_cast<uint32_t>(std::lround(IslandLevelOf(context).AdditionalNum * 100));
  };
  const uint32_t before = bonus();
  context.player.Get<Island>().spent += bars;
  if (bonus() != before) RaiseIncome(context, bonus() - before);
}

static void GetIslandInfo(Context& context, const protoDef::getIslandInfo&) {
  Island& island = context.player.Get<Island>();
  protoDef::resGetIslandInfo answer;
  answer.set_level(IslandLevelOf(context).CurrentLevel);
  answer.set_islandgoldnum(context.player.Count(goldBar));
  for (const auto& [type, building] : island.buildings) building.WriteTo(*answer.add_islandbuildings(), type);
  answer.set_cumulativeconsumption(island.spent);
  answer.set_islandgoldflag(island.hasBars.Today(context));
  answer.set_skinfragments(island.hasFragments.Today(context));
  context.Send(answer);
}

template <class Answer>
static void GiveIslandGift(Context& context, Daily<bool>& isTaken, const Rewards& gift, uint32_t item) {
  if (!RequireIsland(context)) return;
  if (std::exchange(isTaken.Today(context), true)) return context.Refuse(protoDef::islandReceivedToday);
  const uint64_t before = context.player.Count(item);
  Give(context, gift);
  Answer answer;
  answer.set_num(static_cast<uint32_t>(context.player.Count(item) - before));
  answer.set_total(context.player.Count(item));
  context.Send(answer);
}

static void ReceiveIslandGold(Context& context, const protoDef::receiveIslandGold&) {
  GiveIslandGift<protoDef::resReceiveIslandGold>(context, context.player.Get<Island>().hasBars,
                                                 IslandLevelOf(context).RewardItem, goldBar);
}

static void ReceiveSkinFragments(Context& context, const protoDef::receiveSkinFragments&) {
  GiveIslandGift<protoDef::resReceiveSkinFragments>(context, context.player.Get<Island>().hasFragments,
                                                    IslandLevelOf(context).PiecesNum, skinFragment);
}

static void UpgradeIslandBuilding(Context& context, const protoDef::islandBuildingUpgrade& request) {
  if (!RequireIsland(context)) return;
  const uint32_t type = request.buildingid();
  if (!FindIslandBuildingRow(context.tables.IslandBuildingLevel, type, 1))
    return context.Refuse(protoDef::islandBuildingNotExist);
  Island& island = context.player.Get<Island>();
  IslandBuilding& building = island.buildings[type];
  const auto* next = FindIslandBuildingRow(context.tables.IslandBuildingLevel, type, building.level + 1);
  if (!next) return context.Refuse(protoDef::islandBuildingLevelLimit);
  if (!Pay(context, goldBar, next->Cost)) return;
  ++building.level;
  SpendOnIsland(context, next->Cost);

  protoDef::resIslandBuildingUpgrade answer;
  answer.set_level(IslandLevelOf(context).CurrentLevel);
  answer.set_islandgoldnum(context.player.Count(goldBar));
  building.WriteTo(*answer.mutable_islandbuilding(), type);
  answer.set_cumulativeconsumption(island.spent);
  context.Send(answer);
}

static void RewardIslandBuilding(Context& context, const protoDef::islandBuildingReward& request) {
  if (!RequireIsland(context)) return;
  auto& buildings = context.player.Get<Island>().buildings;
  const auto built = buildings.find(request.buildingid());
  const auto* row = FindIslandBuildingRow(context.tables.IslandBuildingLevel, request.buildingid(), 1);
  if (built == buildings.end() || !row) return context.Refuse(protoDef::islandBuildingNotExist);
  if (std::exchange(built->second.isRewarded, true)) return context.Refuse(protoDef::paramError, "taken already");
  Give(context, Player::Diamond, row->Diamond);
  protoDef::resIslandBuildingReward answer;
  answer.set_buildingid(request.buildingid());
  answer.set_diamondnum(row->Diamond);
  context.Send(answer);
}

static const Answers islandAnswers{GetIslandInfo, ReceiveIslandGold, ReceiveSkinFragments, UpgradeIslandBuilding,
                                   RewardIslandBuilding};

// The middle village finds the island open and empty.
static void PrepareIsland(Context& context, Village) {
  int32_t bars = 0;
  for (const auto& row : context.tables.IslandBuildingLevel) {
    context.player.Get<Island>().buildings[row.TypeID] = {static_cast<uint32_t>(row.CurrentLevel), true};
    bars += row.Cost;
  }
  SpendOnIsland(context, bars);
}
static const VillageShare islandShare(Village::Late, PrepareIsland);

}  // namespace server
