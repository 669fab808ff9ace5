/*
 * Keeps the explorers and teams in step with the server. A request method stores its callback and
 * sends; the matching Res method applies the answer to the dictionaries and lists and then runs
 * the callback, so callers see the new state. A full answer rebuilds everything, explorers before
 * teams, because a team finds its members by ID. CreatExploreTeam and RemoveExploreTeam move
 * explorers between the free and the working list and set their IsWorking and TeamID to match.
 */
#include "client/Scripts/UIScript/UIExplore/ExplorerModel.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/Request/UIExplore.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "protocol/explore.pb.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"

namespace {

// Null and an error line without a row.
const QuenmarkConfig::ExplorerQualityDefine* GetExplorerQualityDefine(uint32_t quality) {
  const auto* row =
      ConfigHelper::tableConfig->GetExplorerQualityByQuality(static_cast<QuenmarkConfig::ExplorerQuality>(quality));
  if (!row) MyLog::LogError("Unknown explorer quality {0}", quality);
  return row;
}

// An exchange sort, which isn't stable: the order that it leaves equals in decides whom the automatic choice takes.
template <class Key>
const ExplorerList& SortDescending(ExplorerList& list, Key QuenmarkConfig::ExplorerQualityDefine::*key) {
  // Equals can change places: for the keys 1 (a), 1 (b), 2, the first pass swaps a with the 2 and
  // leaves 2, b, a. A library sort could order them differently and so change the automatic
  // choice.
  for (size_t i = 0; i < list.size(); ++i) {
    for (size_t j = i + 1; j < list.size(); ++j) {
      if (list[i]->QualityDefine->*key < list[j]->QualityDefine->*key) std::swap(list[i], list[j]);
    }
  }
  return list;
}

}  // namespace

float SumAdditions(float start, const ExplorerList& explorers, QuenmarkConfig::ExplorerType type) {
  // With a start of 1, the result is a multiplier: two matching explorers of 0.25 and 0.5 give
  // 1.75, and those of the other type add nothing. Changing the order of the additions could
  // change the last digits.
  for (const auto& explorer : explorers) {
    if (explorer->ExplorerDefine->Type == type) start += explorer->Addition();
  }
  return start;
}

// A finished timer gives 0 whatever it reports as remaining, and a negative rest is cut to 0, so
// callers can take 0 as finished.
float ExploreTeam::SecondsLeft() const { return timer->isDone() ? 0 : std::max(timer->GetTimeRemaining(), 0.0f); }

void ExplorerModel::Init() {
  LoadData(nullptr);
  // The path has to be set before CheckHireDot uses it, both in the call below and when the event
  // arrives.
  dotExplorePath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::Explore);
  EventCenter::AddListener<EventMsgType::HireChange, &ExplorerModel::CheckHireDot>(this);
  CheckHireDot();
}

void ExplorerModel::CheckHireDot() {
  // Without a merchant building there is no hiring to announce, and the dot is left as it is until
  // the next HireChange.
  if (!Buildings().merchantBuildingModel) return;
  RedDotController::Instance().ChangeValue(dotExplorePath, SystemControl::Get<PlayerSystem>()->GetHireNum() > 0);
}

const ExplorerList& ExplorerModel::GetFreeExplorers() {
  // Sorts the member itself, so code that reads FreeExplorerList by index afterwards, such as the
  // rows of the dispatch form, sees this order.
  return SortDescending(FreeExplorerList, &QuenmarkConfig::ExplorerQualityDefine::Order);
}

const ExplorerList& ExplorerModel::GetIsWorkingExplorer() {
  return SortDescending(IsWorkingExplorerList, &QuenmarkConfig::ExplorerQualityDefine::DiamAddition);
}

void ExplorerModel::LoadData(std::function<void()> loadDataCallBack) {
  Clear();
  RenewData(std::move(loadDataCallBack));
}

void ExplorerModel::RenewData(std::function<void()> loadDataCallBack) {
  LoadDataCallBack = std::move(loadDataCallBack);
  NetWorkRequest::GetExploreInfo();
}

void ExplorerModel::ResLoadData(const protoDef::resGetExploreTeamMember& answer) {
  // The old dictionary is moved out before Clear empties it, so that explorers who are still on
  // the roster keep their objects and views holding them see the new values. For a new ID,
  // known[...] yields null and CreatExplorer makes a fresh object. After LoadData the dictionary
  // is already empty, and all are made anew.
  auto known = std::exchange(AllExplorerDic, {});
  Clear();
  for (const auto& member : answer.members()) {
    CreatExplorer(member.explorer(), member.memberid(), member.quality(), known[member.memberid()]);
  }
  // Has to follow the members: CreatExploreTeam leaves out those it can't find.
  for (const auto& team : answer.teams()) CreatExploreTeam(team);
  const int64_t allowed = ConfigHelper::General(QuenmarkConfig::GeneralType::Explore).Int_Arg0;
  const int64_t used = answer.adremaining();
  // Subtracted as signed 64-bit numbers and cut at 0: 3 allowed and 5 used gives 0, where an
  // unsigned difference would wrap to a huge count.
  ExploreController::Instance().DiamondCount = static_cast<uint32_t>(std::max<int64_t>(allowed - used, 0));
  if (LoadDataCallBack) LoadDataCallBack();
}

void ExplorerModel::HireExplorer(std::function<void(std::shared_ptr<Explorer>)> callBack) {
  HireExplorerCallBack = std::move(callBack);
  NetWorkRequest::HireExploreMember();
}

void ExplorerModel::ResHireExplorer(const protoDef::resHireExploreMember& answer) {
  Ledger().UpdateItem(ConstDefine::HireTicket, static_cast<int32_t>(answer.hireticketnumber()));
  Balances::Arrived();
  const protoDef::exploreMember& member = answer.newmember();
  const auto explorer = CreatExplorer(member.explorer(), member.memberid(), member.quality());
  // An explorer unknown to the tables comes back as null, and then the callback isn't run.
  if (explorer && HireExplorerCallBack) HireExplorerCallBack(explorer);
}

void ExplorerModel::UpgradeExplorer(const Explorer& explorer, std::function<void()> callBack) {
  UpgradeExplorerCallBack = std::move(callBack);
  NetWorkRequest::upgradeExploreMember(explorer.ID);
}

void ExplorerModel::ResUpgradeExplore(const protoDef::resUpgradeExploreMember& answer) {
  const auto explorer = FindExplorer(answer.member().memberid());
  const auto* quality = GetExplorerQualityDefine(answer.member().quality());
  // Written into the shared object, so cards and forms that hold this explorer have the new
  // quality at their next refresh.
  if (explorer && quality) explorer->QualityDefine = quality;
  // Called for its sorting: a new quality can bring another Order, and with it another place in
  // the free list.
  GetFreeExplorers();
  if (UpgradeExplorerCallBack) UpgradeExplorerCallBack();
}

void ExplorerModel::FireExplorer(uint32_t explorerID, std::function<void()> callBack) {
  FireCallBack = std::move(callBack);
  NetWorkRequest::FireExploreMember(explorerID);
}

void ExplorerModel::ResFireExplorer(const protoDef::resFireExploreMember& answer) {
  RemoveExplorer(answer.memberid());
  if (FireCallBack) FireCallBack();
}

void ExplorerModel::StartExplore(uint32_t teamID, const ExplorerList& explorers, std::function<void()> callBack) {
  StartExploreCallBack = std::move(callBack);
  std::vector<uint32_t> ids;
  // The IDs are copied out here, so the caller may change its list as soon as this returns.
  for (const auto& explorer : explorers) ids.push_back(explorer->ID);
  NetWorkRequest::StartExplore(teamID, ids);
}

void ExplorerModel::ResStartExplore(const protoDef::resStartExplore& answer) {
  CreatExploreTeam(answer.team());
  if (StartExploreCallBack) StartExploreCallBack();
}

void ExplorerModel::EndWorkExplorer(uint32_t teamID, bool diamond, std::function<void(bool)> callback) {
  EndWorkExplorerCallBack = std::move(callback);
  NetWorkRequest::SettleExplore(teamID, diamond);
}

void ExplorerModel::ResEndWorkExplorer(const protoDef::resSettleExplore& answer) {
  // The team goes before the callback runs, so a page refreshed from there finds the stage free
  // and the members available. The stage reads the multipliers from its own pointer to the team.
  RemoveExploreTeam(answer.teamid());
  if (EndWorkExplorerCallBack) EndWorkExplorerCallBack(answer.ticket());
}

void ExplorerModel::Clear() {
  // Dropping the map entries wouldn't be enough: a stage may still hold a team and, through it,
  // the timer, which would then announce a team that the model no longer has.
  for (const auto& [id, team] : AllTeamsDic) team->timer->Cancel();
  AllExplorerDic.clear();
  AllTeamsDic.clear();
  IsWorkingExplorerList.clear();
  FreeExplorerList.clear();
}

std::shared_ptr<Explorer> ExplorerModel::FindExplorer(uint32_t explorerID) const {
  const auto found = AllExplorerDic.find(explorerID);
  if (found != AllExplorerDic.end()) return found->second;
  MyLog::LogError("队员列表中不存在该队员，ID：{0}", explorerID);
  return nullptr;
}

// One that the tables don't know can't be shown, and is left out.
std::shared_ptr<Explorer> ExplorerModel::CreatExplorer(uint32_t typeID, uint32_t memberId, uint32_t qualityID,
                                                       std::shared_ptr<Explorer> known) {
  const auto* kind = ConfigHelper::tableConfig->GetExplorerByExplorerID(static_cast<int32_t>(typeID));
  if (!kind) MyLog::LogError("Unknown kind of explorer {0}", typeID);
  const auto* quality = GetExplorerQualityDefine(qualityID);
  // Tested after both lookups, so that each missing row gets its own error line.
  if (!kind || !quality) return nullptr;
  // A known object is overwritten as a whole, which also resets IsWorking and TeamID.
  // CreatExploreTeam sets them again for those who are in a team.
  const auto explorer = known ? std::move(known) : std::make_shared<Explorer>();
  *explorer = {memberId, kind, quality};
  if (!AllExplorerDic.insert_or_assign(memberId, explorer).second) {
    MyLog::Log("创建一个探索者，字典里怎么可能会有这个ID，你要是看见这句话了，说明已经出错了");
  }
  // Everyone starts out free, even those whom a team in the same answer will move to the working
  // list a moment later.
  return FreeExplorerList.emplace_back(explorer);
}

void ExplorerModel::CreatExploreTeam(const protoDef::exploreTeam& reported) {
  const uint32_t teamID = reported.teamid();
  // A team already stored under this number is dissolved first. Its members return to the free
  // list, so the loop below can take them from there and none ends up in the working list twice.
  RemoveExploreTeam(teamID);
  const auto team = AllTeamsDic[teamID] = std::make_shared<ExploreTeam>();
  team->TeamID = teamID;
  team->RemainderTime = reported.remainder();
  // The timer's callback captures the number and not the team: the team owns the timer, and a
  // pointer back would keep both alive for good.
  team->timer = Timer::Register(nullptr, static_cast<float>(team->RemainderTime),
                                [teamID] { EventCenter::Broadcast<EventMsgType::ExploreIsDone>(teamID); });
  for (const uint32_t id : reported.teammembers()) {
    const auto explorer = FindExplorer(id);
    if (!explorer) continue;
    explorer->IsWorking = true;
    explorer->TeamID = teamID;
    std::erase(FreeExplorerList, explorer);
    IsWorkingExplorerList.push_back(explorer);
    team->Explorers.push_back(explorer);
  }
  // Has to wait until the members are in. Two gold explorers of 0.25 each give a goldAddition of
  // 1.5 and leave diamondAddition at 1.
  team->goldAddition = SumAdditions(1, team->Explorers, QuenmarkConfig::ExplorerType::Gold);
  team->diamondAddition = SumAdditions(1, team->Explorers, QuenmarkConfig::ExplorerType::Diamonds);
  ExploreController::Instance().CheckDot();
}

void ExplorerModel::RemoveExplorer(uint32_t explorerID) {
  const auto explorer = FindExplorer(explorerID);
  // An explorer who is out stays, since his team and the working list still hold him.
  if (!explorer || explorer->IsWorking) return;
  std::erase(FreeExplorerList, explorer);
  AllExplorerDic.erase(explorerID);
}

void ExplorerModel::RemoveExploreTeam(uint32_t teamID) {
  // Takes the entry out of the map but keeps the team alive for the loop below. The result is
  // empty when there is no such team, which makes the call harmless for a stage that was free.
  const auto removed = AllTeamsDic.extract(teamID);
  if (!removed) return;
  for (const auto& explorer : removed.mapped()->Explorers) {
    explorer->IsWorking = false;
    explorer->TeamID = 0;
    std::erase(IsWorkingExplorerList, explorer);
    // Appended without sorting; the next GetFreeExplorers puts the list in order.
    FreeExplorerList.push_back(explorer);
  }
}
