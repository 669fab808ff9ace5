#include "server/features/UIPVE.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "protocol/pve.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/features/UISupervisor.h"
#include "server/player/Village.h"
#include "tables/BattleTables.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"
#include "tables/PetPower.h"
#include "tables/ServiceTables.h"
#include "tables/TableConfig.h"
#include "tables/TaskTables.h"

namespace server {

namespace {

struct MapProgress {
  static constexpr const char* saveName = "pve";
  int32_t cleared = 0;         // the order of the last stage
  std::set<uint32_t> claimed;  // rows of PVEReward
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(MapProgress, cleared, claimed)
};

}  // namespace

bool IsMeadowOpen(const Context& context) {
  return context.player.Count(Player::GDP) >=
         WholeNumber(context.General(QuenmarkConfig::GeneralType::UnlockPVE).String_Arg0);
}

int32_t LastClearedOrder(Context& context) { return context.player.Get<MapProgress>().cleared; }
void SetLastClearedOrder(Context& context, int32_t order) { context.player.Get<MapProgress>().cleared = order; }

int32_t TeamPower(Context& context, uint32_t supervisorID) {
  const City& city = context.player.Get<City>();
  const float addition = BonusesOf(context, supervisorID).power;
  double power = 0;
  for (const auto& [type, building] : city.buildings) {
    const QuenmarkConfig::PetBuilding pet{.typeID = static_cast<int32_t>(type),
                                          .stage = static_cast<int32_t>(building.level),
                                          .steps = static_cast<int32_t>(city.TotalLevel(context.tables, type)),
                                          .trainingLevel = static_cast<int32_t>(building.trainingLevel)};
    if (context.tables.GetBuildTypeBytypeID(pet.typeID)) power += GetPetPower(context.tables, pet, addition).total;
  }
  return FloatTools::ToInt32(power);
}

static void GetPveInfo(Context& context, const protoDef::getPveInfo&) {
  protoDef::resGetPveInfo answer;
  answer.set_order(static_cast<uint32_t>(LastClearedOrder(context)));
  context.Send(answer);
}

// The client never reports how a fight has ended, so the stage is decided and paid here. The rune's factor is read
// before the stage is reported to it, as in the client.
static void PveChallenge(Context& context, const protoDef::pveChallenge& request) {
  using QuenmarkConfig::RuneType;
  if (!IsMeadowOpen(context)) return context.Refuse(protoDef::GDPNotEnough);
  const auto* stage = context.tables.GetPVEByOrder(LastClearedOrder(context) + 1);
  if (!stage || request.order() != static_cast<uint32_t>(stage->Order)) return context.Refuse(protoDef::pveOrderError);
  if (int64_t{context.player.Get<City>().CommitteeLevel()} < stage->unlocklimt) {
    return context.Refuse(protoDef::mainBuildingLevelNotEnough);
  }
  protoDef::resPveChallenge answer;
  answer.set_victory(TeamPower(context, request.supervisorid()) >= stage->Power);
  if (answer.victory()) {
    SetLastClearedOrder(context, stage->Order);
    Give(context, stage->RewardItem, std::trunc(RuneFactor(context, RuneType::PVE)));
    ReportToRune(context, RuneType::PVE, stage->Order);
  }
  CountTask(context, QuenmarkConfig::TaskType::PVECount);
  answer.set_nextorder(static_cast<uint32_t>(LastClearedOrder(context) + 1));
  context.Send(answer);
}

static void GetPveRewards(Context& context, const protoDef::getPveRewards&) {
  protoDef::resGetPveRewards answer;
  for (const uint32_t id : context.player.Get<MapProgress>().claimed) answer.add_received(id);
  context.Send(answer);
}

// A reward's id is its chapter's TypeID plus the number of its cell.
static void PveReward(Context& context, const protoDef::pveReward& request) {
  if (!IsMeadowOpen(context)) return context.Refuse(protoDef::GDPNotEnough);
  constexpr int32_t cellsPerChapter = 10000;
  constexpr int32_t paidCell = 26;
  const auto* reward = context.tables.GetPVERewardByID(static_cast<int32_t>(request.pveid()));
  const int32_t cell = reward ? reward->ID % cellsPerChapter : 0;
  const bool isReached = reward && std::ranges::any_of(context.tables.PVE, [&](const auto& stage) {
                           return stage.TypeID == reward->ID - cell && stage.Order <= LastClearedOrder(context) + 1;
                         });
  if (!isReached) return context.Refuse(protoDef::paramError, "no reward of a chapter reached");
  std::set<uint32_t>& claimed = context.player.Get<MapProgress>().claimed;
  if (claimed.contains(request.pveid())) return context.Refuse(protoDef::pveRewardReceived);
  if (cell == paidCell && !PayAction(context, QuenmarkConfig::AdsInfoType::PVEMeatReward)) return;
  claimed.insert(request.pveid());
  Give(context, reward->SpecialRewards);
  context.Send(protoDef::resPveReward());
}

static const Answers pveAnswers{GetPveInfo, PveChallenge, GetPveRewards, PveReward};

// Island and secret shop open with the first chapter. The late village has the very last fight left.
static void PrepareMap(Context& context, Village village) {
  const auto& stages = context.tables.PVE;
  if (stages.empty()) return;
  const auto firstChapter = std::ranges::count(stages, stages.front().TypeID, &QuenmarkConfig::PVEDefine::TypeID);
  SetLastClearedOrder(context, static_cast<int32_t>(village == Village::Late ? std::ssize(stages) - 1 : firstChapter));
}
static const VillageShare mapShare(Village::Middle, PrepareMap);

}  // namespace server
