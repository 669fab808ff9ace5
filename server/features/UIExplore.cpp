#include "server/features/UIExplore.h"

#include <algorithm>
#include <set>
#include <stdexcept>
#include <utility>
#include <vector>

#include "protocol/explore.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/player/Random.h"
#include "server/player/Village.h"
#include "tables/BuildingTables.h"
#include "tables/ExploreTables.h"
#include "tables/GeneralTables.h"
#include "tables/ServiceTables.h"
#include "tables/TableConfig.h"

namespace server {

uint32_t Exploration::Add(const Member& member) {
  members[nextId] = member;
  return nextId++;
}

bool Exploration::IsWorking(uint32_t id) const {
  return std::ranges::any_of(teams, [id](const auto& team) { return std::ranges::count(team.second.members, id) > 0; });
}

namespace {

using QuenmarkConfig::AdsInfoType;
using QuenmarkConfig::ExplorerQualityDefine;
using QuenmarkConfig::ExplorerType;

constexpr uint32_t hireTicket = 7002;

const QuenmarkConfig::GeneralDefine& ExploreSettings(const Context& context) {
  return context.General(QuenmarkConfig::GeneralType::Explore);
}

const ExplorerQualityDefine& QualityOf(const Context& context, const Exploration::Member& member) {
  const auto* row =
      context.tables.GetExplorerQualityByQuality(static_cast<QuenmarkConfig::ExplorerQuality>(member.quality));
  if (!row) throw std::out_of_range("no explorer quality " + std::to_string(member.quality));
  return *row;
}

int64_t MerchantLevel(Context& context) {
  const auto& rows = context.tables.Building;
  const auto row =
      std::ranges::find(rows, QuenmarkConfig::BuildingType::Merchants, &QuenmarkConfig::BuildingDefine::Type);
  return row == rows.end() ? 0 : context.player.Get<City>().TotalLevel(context.tables, row->typeID);
}

// Refuses the request and returns null when the explorer is unknown or out with a team.
Exploration::Member* FreeMember(Context& context, uint32_t id) {
  Exploration& exploration = context.player.Get<Exploration>();
  const auto found = exploration.members.find(id);
  if (found != exploration.members.end() && !exploration.IsWorking(id)) return &found->second;
  context.Refuse(found == exploration.members.end() ? protoDef::exploreMemberNotExist : protoDef::exploreMemberIsBusy);
  return nullptr;
}

// Summed in single precision and in the members' order, as the client does.
float TeamMultiplier(Context& context, const Exploration::Team& team, ExplorerType type) {
  float sum = 1;
  for (const uint32_t id : team.members) {
    const Exploration::Member& member = context.player.Get<Exploration>().members.at(id);
    const auto* kind = context.tables.GetExplorerByExplorerID(member.kind);
    if (!kind || kind->Type != type) continue;
    const ExplorerQualityDefine& quality = QualityOf(context, member);
    sum += type == ExplorerType::Gold ? quality.GoldAddition : quality.DiamAddition;
  }
  return sum;
}

void Describe(uint32_t id, const Exploration::Member& member, protoDef::exploreMember& message) {
  message.set_memberid(id);
  message.set_explorer(static_cast<uint32_t>(member.kind));
  message.set_quality(static_cast<uint32_t>(member.quality));
}

void Describe(const Context& context, uint32_t stage, const Exploration::Team& team, protoDef::exploreTeam& message) {
  message.set_teamid(stage);
  message.mutable_teammembers()->Assign(team.members.begin(), team.members.end());
  message.set_remainder(context.SecondsUntil(team.endsAt));
}

void GetExploreInfo(Context& context, const protoDef::getExploreInfo&) {
  Exploration& exploration = context.player.Get<Exploration>();
  protoDef::resGetExploreTeamMember answer;
  for (const auto& [id, member] : exploration.members) Describe(id, member, *answer.add_members());
  for (const auto& [stage, team] : exploration.teams) Describe(context, stage, team, *answer.add_teams());
  answer.set_adremaining(static_cast<uint32_t>(exploration.speedUps.Today(context)));
  context.Send(answer);
}

void HireExplorer(Context& context, const protoDef::hireExploreMember&) {
  if (context.player.Get<Exploration>().members.size() >= QuenmarkConfig::explorerLimit) {
    return context.Refuse(protoDef::exploreMembersLengthError, "the roster is full");
  }
  if (!Pay(context, hireTicket, 1)) return;
  const auto& quality = Random::PickWeighted(context.tables.ExplorerQuality, &ExplorerQualityDefine::Probably);
  const Exploration::Member member{.kind = Random::Pick(context.tables.Explorer).ExplorerID,
                                   .quality = static_cast<int32_t>(quality.Quality)};
  protoDef::resHireExploreMember answer;
  Describe(context.player.Get<Exploration>().Add(member), member, *answer.mutable_newmember());
  answer.set_hireticketnumber(context.player.Count(hireTicket));
  context.Send(answer);
}

QuenmarkConfig::ExplorerQuality DrawUpgrade(const ExplorerQualityDefine& present) {
  std::vector<std::pair<QuenmarkConfig::ExplorerQuality, float>> chances;
  for (size_t i = 0; i < present.UpgradeQuality.size(); ++i) {
    chances.emplace_back(present.UpgradeQuality[i], present.UpgradeProbably.at(i));
  }
  return Random::PickWeighted(chances, &decltype(chances)::value_type::second).first;
}

void UpgradeExplorer(Context& context, const protoDef::upgradeExploreMember& request) {
  Exploration::Member* member = FreeMember(context, request.memberid());
  if (!member) return;
  if (member->isUpgraded) return context.Refuse(protoDef::exploreMemberUpgraded);
  if (!PayAction(context, AdsInfoType::ExplorerUpGrade)) return;

  member->quality = static_cast<int32_t>(DrawUpgrade(QualityOf(context, *member)));
  member->isUpgraded = true;
  protoDef::resUpgradeExploreMember answer;
  Describe(request.memberid(), *member, *answer.mutable_member());
  context.Send(answer);
}

void FireExplorer(Context& context, const protoDef::fireExploreMember& request) {
  const Exploration::Member* member = FreeMember(context, request.memberid());
  if (!member) return;
  Give(context, QualityOf(context, *member).Severance);
  context.player.Get<Exploration>().members.erase(request.memberid());
  protoDef::resFireExploreMember answer;
  answer.set_memberid(request.memberid());
  context.Send(answer);
}

void StartExplore(Context& context, const protoDef::startExplore& request) {
  const uint32_t stage = request.teamid();
  const auto* row = context.tables.GetExploreByTeam(static_cast<int32_t>(stage));
  if (!row || MerchantLevel(context) < row->Level) return context.Refuse(protoDef::paramError, "the stage isn't open");
  auto& teams = context.player.Get<Exploration>().teams;
  if (teams.contains(stage)) return context.Refuse(protoDef::exploreTeamUnSettle);
  const std::vector ids(request.teammembers().begin(), request.teammembers().end());
  const bool hasRepeats = std::set(ids.begin(), ids.end()).size() < ids.size();
  if (ids.empty() || std::ssize(ids) > ExploreSettings(context).Int_Arg0 || hasRepeats) {
    return context.Refuse(protoDef::exploreMembersLengthError);
  }
  for (const uint32_t id : ids) {
    if (!FreeMember(context, id)) return;
  }

  teams[stage] = {.members = ids, .endsAt = context.now + ExploreSettings(context).Int_Arg2};
  protoDef::resStartExplore answer;
  Describe(context, stage, teams[stage], *answer.mutable_team());
  context.Send(answer);
  CountTask(context, TaskType::MerchantCount);
}

bool PayForSpeedUp(Context& context) {
  int32_t& used = context.player.Get<Exploration>().speedUps.Today(context);
  if (used >= ExploreSettings(context).Int_Arg0) {
    context.Refuse(protoDef::exploreSettleAdLimit);
    return false;
  }
  if (!PayAction(context, AdsInfoType::Explore)) return false;
  ++used;
  return true;
}

void SettleExplore(Context& context, const protoDef::settleExplore& request) {
  auto& teams = context.player.Get<Exploration>().teams;
  const auto found = teams.find(request.teamid());
  if (found == teams.end()) return context.Refuse(protoDef::exploreTeamNotExist);
  const Exploration::Team& team = found->second;
  const bool isBack = context.now >= team.endsAt;
  if (!request.diamond() && !isBack) return context.Refuse(protoDef::exploreTeamUnDone);
  if (request.diamond() && isBack) return context.Refuse(protoDef::exploreTeamUnSettle, "the team is back");
  if (request.diamond() && !PayForSpeedUp(context)) return;

  const auto& settings = ExploreSettings(context);
  Give(context, settings.RewardList_Arg0.at(0), TeamMultiplier(context, team, ExplorerType::Gold));
  Give(context, settings.RewardList_Arg0.at(1), TeamMultiplier(context, team, ExplorerType::Diamonds));
  const bool ticket = Random::Chance(settings.Float_Arg0);
  if (ticket) Give(context, settings.RewardList_Arg1.at(0));
  teams.erase(found);
  protoDef::resSettleExplore answer;
  answer.set_teamid(request.teamid());
  answer.set_ticket(ticket);
  context.Send(answer);
  ReportToRune(context, RuneType::Explore);
}

// The middle village has four explorers at home. The late one has twenty, and teams on all stages but the first: the
// one on the second is back.
void PrepareExplorers(Context& context, Village village) {
  Exploration& exploration = context.player.Get<Exploration>();
  const auto& kinds = context.tables.Explorer;
  const bool isLate = village == Village::Late;
  for (int32_t index = 0; index < (isLate ? 20 : 4); ++index) {
    const int32_t quality = isLate ? 4 - index % 3 : index % 3;
    exploration.Add({.kind = kinds[static_cast<size_t>(index) % kinds.size()].ExplorerID, .quality = quality});
  }
  if (!isLate) return;
  for (uint32_t stage = 2; stage <= 5; ++stage) {
    exploration.teams[stage] = {.members = {stage, stage + 4, stage + 8}, .endsAt = context.now + (stage - 2) * 2000.0};
  }
}

}  // namespace

static const Answers exploreAnswers{GetExploreInfo, HireExplorer, UpgradeExplorer,
                                    FireExplorer,   StartExplore, SettleExplore};
static const VillageShare explorerShare(Village::Middle, PrepareExplorers);

}  // namespace server
