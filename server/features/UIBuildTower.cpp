#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "protocol/friend.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/player/Village.h"
#include "tables/CommonTables.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"
#include "tables/SupervisorTables.h"
#include "tables/TableConfig.h"

// The tower and the friends. A request sees one player only, so friends are simulated neighbours in the player's
// record.
namespace server {

namespace {

constexpr uint32_t firstNeighbour = 101;  // players' ids begin at 10001
constexpr uint32_t neighbourCount = 20;
constexpr size_t applicationLimit = 3;

struct Tower {
  uint32_t floors = 0;
  uint32_t progress = 0;  // builds on the next floor
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Tower, floors, progress)

  uint32_t BuildsNeeded() const { return 2 * floors + 1; }

  // Returns whether this build has finished a floor.
  bool Build() {
    if (++progress < BuildsNeeded()) return false;
    ++floors;
    progress = 0;
    return true;
  }

  void WriteTo(protoDef::friendBuilding& message) const {
    message.set_floor(floors);
    message.set_nextnow(progress);
    message.set_nextmax(BuildsNeeded());
  }
};

struct Neighbour {
  std::string name;
  uint32_t avatar = 0;
  Tower tower;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Neighbour, name, avatar, tower)
};

struct FriendApplication {
  uint32_t id = 0;
  std::string remark;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(FriendApplication, id, remark)
};

struct Neighbourhood {
  static constexpr const char* saveName = "tower";
  Tower tower;
  std::map<uint32_t, Neighbour> neighbours;  // empty until the first request
  std::vector<uint32_t> friends;             // oldest first
  std::vector<FriendApplication> applications;
  uint32_t strangerCursor = 0;  // goes round the neighbours, so that a rejected one doesn't apply again at once
  int64_t day = 0;              // the one that the next two belong to; no Daily, as the next day reads them
  bool hasBuilt = false;
  std::set<uint32_t> helped;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Neighbourhood, tower, neighbours, friends, applications, strangerCursor,
                                              day, hasBuilt, helped)

  bool IsFriend(uint32_t id) const { return std::ranges::count(friends, id) > 0; }
  bool IsFull() const { return friends.size() >= QuenmarkConfig::friendLimit; }
  bool HasApplied(uint32_t id) const { return std::ranges::count(applications, id, &FriendApplication::id) > 0; }
  bool RemoveApplication(uint32_t id) {
    return std::erase_if(applications, [id](const FriendApplication& one) { return one.id == id; }) > 0;
  }

  // Neither friend nor applicant. The limits leave seven of them at least.
  uint32_t NextStranger() {
    while (true) {
      const uint32_t id = firstNeighbour + strangerCursor++ % neighbourCount;
      if (!IsFriend(id) && !HasApplied(id)) return id;
    }
  }
};

}  // namespace

static const QuenmarkConfig::GeneralDefine& TowerSettings(const Context& context) {
  return context.General(QuenmarkConfig::GeneralType::BuildTower);
}

// The strides spread names, heads and heights without repeating soon.
static Neighbour MakeNeighbour(const Context& context, uint32_t index) {
  const auto& names = context.tables.RandomName;
  const auto& heads = context.tables.Supervisor;
  const size_t head = (index * 4 + 2) % (heads.size() + 1);
  const uint32_t floors = (index * 5 + 3) % 13;
  return {.name = names[(context.player.id + index * 7) % names.size()].FirstName +
                  names[index * 5 % names.size()].LastName,
          .avatar = head < heads.size() ? static_cast<uint32_t>(heads[head].Id) : 0,
          .tower = {.floors = floors, .progress = floors * (index % 3)}};
}

// The remark names another neighbour, which gives the player an id to apply to.
static void AddApplication(const Context& context, Neighbourhood& record) {
  const auto& remarks = TowerSettings(context).stringList_Arg0;
  const uint32_t id = record.NextStranger();
  std::string remark = remarks[id / 2 % remarks.size()];
  if (const size_t place = remark.find("{0}"); place != std::string::npos) {
    remark.replace(place, 3, std::to_string(record.NextStranger()));
  }
  record.applications.push_back({id, remark});
}

static void MeetNeighbours(const Context& context, Neighbourhood& record, size_t friendCount = 0) {
  for (uint32_t i = 0; i < neighbourCount; ++i) record.neighbours[firstNeighbour + i] = MakeNeighbour(context, i);
  while (record.friends.size() < friendCount) record.friends.push_back(record.NextStranger());
  while (record.applications.size() < applicationLimit) AddApplication(context, record);
  record.day = context.Today();
}

static void BuildOwnTower(Context& context, Tower& tower) {
  if (!tower.Build()) return;
  ReportToRune(context, RuneType::Friend, tower.floors);
  const int32_t factor = FloatTools::ToInt32(RuneFactor(context, RuneType::Building));
  RaiseIncome(context, static_cast<uint32_t>(TowerSettings(context).Int_Arg0 * factor));
}

static void BeginTowerDay(Context& context, Neighbourhood& record) {
  for (const uint32_t id : record.friends) {
    record.neighbours.at(id).tower.Build();
    if (record.helped.contains(id)) BuildOwnTower(context, record.tower);
  }
  record.day = context.Today();
  record.hasBuilt = false;
  record.helped.clear();
  if (record.applications.size() >= applicationLimit || record.IsFull()) return;
  AddApplication(context, record);
  context.Send(protoDef::onFriendApply());
}

// The record, brought up to today.
static Neighbourhood& NeighbourhoodOf(Context& context) {
  Neighbourhood& record = context.player.Get<Neighbourhood>();
  if (record.neighbours.empty()) MeetNeighbours(context, record);
  if (record.day != context.Today()) BeginTowerDay(context, record);
  return record;
}

template <class Answer>
static void AnswerWithFriendID(Context& context, uint32_t id) {
  Answer answer;
  answer.set_friendid(id);
  context.Send(answer);
}

static void GetSelfInfo(Context& context, const protoDef::getSelfInfo&) {
  const Neighbourhood& record = NeighbourhoodOf(context);
  protoDef::resGetSelfInfo answer;
  answer.set_count(static_cast<uint32_t>(record.helped.size()));
  answer.set_max(static_cast<uint32_t>(TowerSettings(context).Int_Arg1));
  answer.set_selfbuildflag(record.hasBuilt);
  record.tower.WriteTo(*answer.mutable_selfbuilding());
  context.Send(answer);
}

static void GetFriendInfo(Context& context, const protoDef::getFriendInfo&) {
  const Neighbourhood& record = NeighbourhoodOf(context);
  protoDef::resGetFriendInfo answer;
  for (const uint32_t id : record.friends) {
    const Neighbour& neighbour = record.neighbours.at(id);
    protoDef::friendInfo& info = *answer.add_friends();
    info.set_friendid(id);
    info.set_nickname(neighbour.name);
    info.set_avatar(neighbour.avatar);
    info.set_buildingflag(!record.helped.contains(id));
    neighbour.tower.WriteTo(*info.mutable_building());
  }
  context.Send(answer);
}

static void FriendBuild(Context& context, const protoDef::friendBuild& request) {
  const auto& settings = TowerSettings(context);
  if (std::cmp_less(context.player.Count(Player::GDP), settings.Int_Arg2))
    return context.Refuse(protoDef::GDPNotEnough);
  Neighbourhood& record = NeighbourhoodOf(context);
  const uint32_t id = request.friendid();
  protoDef::resFriendBuild answer;
  if (id == context.player.id) {
    if (std::exchange(record.hasBuilt, true)) return context.Refuse(protoDef::builtToday);
    BuildOwnTower(context, record.tower);
    record.tower.WriteTo(*answer.mutable_building());
  } else {
    if (!record.IsFriend(id)) return context.Refuse(protoDef::playerNotExist);
    if (!record.helped.insert(id).second) return context.Refuse(protoDef::builtToday);
    if (std::ssize(record.helped) > settings.Int_Arg1) return context.Refuse(protoDef::buildLimit);
    Tower& tower = record.neighbours.at(id).tower;
    tower.Build();
    tower.WriteTo(*answer.mutable_building());
    Give(context, settings.RewardList_Arg0, RuneFactor(context, RuneType::Building));
  }
  answer.set_friendid(id);
  context.Send(answer);
}

static void GetFriendApplies(Context& context, const protoDef::getFriendApplies&) {
  const Neighbourhood& record = NeighbourhoodOf(context);
  protoDef::resGetFriendApplies answer;
  for (const auto& [id, remark] : record.applications) {
    const Neighbour& neighbour = record.neighbours.at(id);
    protoDef::friendRequest& application = *answer.add_applies();
    application.set_friendid(id);
    application.set_nickname(neighbour.name);
    application.set_avatar(neighbour.avatar);
    application.set_remark(remark);
  }
  context.Send(answer);
}

// A neighbour accepts at once.
static void FriendApply(Context& context, const protoDef::friendApply& request) {
  Neighbourhood& record = NeighbourhoodOf(context);
  const uint32_t id = request.friendid();
  if (!record.neighbours.contains(id)) return context.Refuse(protoDef::playerNotExist);
  if (record.IsFriend(id)) return context.Refuse(protoDef::isYourFriend);
  if (record.IsFull()) return context.Refuse(protoDef::selfFriendLimit);
  record.RemoveApplication(id);
  record.friends.push_back(id);
  AnswerWithFriendID<protoDef::resFriendApply>(context, id);
}

static void ConfirmFriendApply(Context& context, const protoDef::confirmFriendApply& request) {
  Neighbourhood& record = NeighbourhoodOf(context);
  if (!record.RemoveApplication(request.friendid())) return context.Refuse(protoDef::playerNotExist);
  if (record.IsFull()) return context.Refuse(protoDef::selfFriendLimit);
  record.friends.push_back(request.friendid());
  AnswerWithFriendID<protoDef::resConfirmFriendApply>(context, request.friendid());
}

static void RejectFriendApply(Context& context, const protoDef::rejectFriendApply& request) {
  if (!NeighbourhoodOf(context).RemoveApplication(request.friendid())) return context.Refuse(protoDef::playerNotExist);
  AnswerWithFriendID<protoDef::resRejectFriendApply>(context, request.friendid());
}

static void FriendDelete(Context& context, const protoDef::friendDelete& request) {
  if (!std::erase(NeighbourhoodOf(context).friends, request.friendid()))
    return context.Refuse(protoDef::playerNotExist);
  AnswerWithFriendID<protoDef::resFriendDelete>(context, request.friendid());
}

static const Answers towerAnswers{GetSelfInfo, GetFriendInfo,      FriendBuild,       GetFriendApplies,
                                  FriendApply, ConfirmFriendApply, RejectFriendApply, FriendDelete};

static void PrepareTower(Context& context, Village village) {
  const bool isLate = village == Village::Late;
  Neighbourhood& record = context.player.Get<Neighbourhood>();
  MeetNeighbours(context, record, isLate ? QuenmarkConfig::friendLimit : 3);
  while (isLate && (record.tower.floors < 12 || record.tower.progress < 16)) BuildOwnTower(context, record.tower);
}
static const VillageShare towerShare(Village::Middle, PrepareTower);

}  // namespace server
