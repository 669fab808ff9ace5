/*
 * Keeps the numbers of the beauty contest: table values loaded once, the entries left, the line-up
 * with its scores, and the rewards. GetRandomBeauties and GetPlayer set up a match by filling
 * scores and bar values together and then broadcasting events for the views. During the match
 * AddPlayerPop, AddAIPop and MinusAIPopularity change a score and its `preSlider` value, and leave
 * the shown `slider` value alone. At the end GetRank has to run before GetRewardListByRank,
 * because it stores the `rank` which that method reads.
 */
#include "client/Scripts/UIScript/UIBeautyContest/UIBeautyContestModel.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Network/Request/UIBeautyContest.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Stage/BeautyStageController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"
#include "tables/StoreTables.h"
#include "tables/StoryTables.h"

namespace {

// A stage without a row gets a shared default row, so callers can read its fields without a null
// check.
const QuenmarkConfig::BeautyContestDefine& ContestRow(int32_t stage) {
  static const QuenmarkConfig::BeautyContestDefine none;
  return *ConfigHelper::tableConfig->GetBeautyContestBystage(stage, &none);
}

// Searches for the first row that matches both stage and place. A miss is logged and gives null,
// which callers have to test.
const QuenmarkConfig::ContestRewardDefine* ContestRewardRow(int32_t stage, int32_t rank) {
  for (const auto& row : ConfigHelper::tableConfig->ContestReward) {
    if (row.Stage == stage && row.Rank == rank) return &row;
  }
  MyLog::LogError("no contest reward for place {0} on stage {1}", rank, stage);
  return nullptr;
}

}  // namespace

// The product is cut, not rounded: a popularity of 101 with a factor of 1.5 gives 151.5 and so
// 151.
int32_t StartingPopularity(const Supervisor& supervisor) {
  return static_cast<int32_t>(static_cast<float>(supervisor.Popularity) * supervisor.GetProperty());
}

UIBeautyContestModel::UIBeautyContestModel()
    : popularity(GetPopularity(1)),
      cheerAddition(GetCheerAddition(1)),
      adsAddition(BeautyContestController::GetAdsAddition()),
      leftTimeLimit(ConfigHelper::General(QuenmarkConfig::GeneralType::BeautyContest).Int_Arg2) {
  using QuenmarkConfig::LinesType;
  const ConfigTool& tool = ConfigTool::Instance();
  linesResult = tool.GetLinesByType(LinesType::BeautyResult);
  linesNormal = tool.GetLinesByType(LinesType::BeautyNormal);
  linesAds = tool.GetLinesByType(LinesType::BeautyAds);
  linesGift = tool.GetLinesByType(LinesType::BeautyGift);
  linesSupport = tool.GetLinesByType(LinesType::BeautySupport);

  _fullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::BeautyContest);
  // CheckDot does nothing until stage 1 is open, so it is run again on each GDP change and not
  // only when the entries change.
  EventCenter::AddListener<EventMsgType::GDPChange, &UIBeautyContestModel::CheckDot>(this);
}

int32_t UIBeautyContestModel::GetCheerAddition(int32_t stage) const { return ContestRow(stage).cheer; }

QuenmarkConfig::RangeIntValue UIBeautyContestModel::GetPopularity(int32_t stage) const {
  return ContestRow(stage).popularity;
}

int32_t UIBeautyContestModel::GetContestTime(int32_t stage) const { return ContestRow(stage).time; }

int32_t UIBeautyContestModel::GetAdsCount() const { return ContestRow(1).adsCount; }

int32_t UIBeautyContestModel::GetRandomPresentID() const {
  const auto& gifts = ConfigHelper::tableConfig->Present;
  return gifts.empty() ? 0 : RandomUtil::Pick(gifts).id;
}

// Builds one temperament for each pair of entries at the same index. The shorter of the two
// columns sets the count, so three weights with two action types give two temperaments and no read
// past the end.
std::vector<RivalTemperament> UIBeautyContestModel::GetTemperaments(int32_t stage) const {
  const QuenmarkConfig::BeautyContestDefine& row = ContestRow(stage);
  std::vector<RivalTemperament> temperaments;
  for (size_t i = 0; i < std::min(row.AIActionWeights.size(), row.AIActionType.size()); ++i) {
    const QuenmarkConfig::ActionType& type = row.AIActionType[i];
    temperaments.push_back({{{1, row.AIActionWeights[i].Do}, {0, row.AIActionWeights[i].NotDo}},
                            {{ConstDefine::DoAds, type.DoAds},
                             {ConstDefine::DoSupport, type.DoSupport},
                             {ConstDefine::DoGift, type.DoGift}}});
  }
  return temperaments;
}

// The pieces are taken from the row for first place; if that row is missing the list is empty.
std::vector<uint32_t> UIBeautyContestModel::GetPieceListByStage(int32_t stage) const {
  const auto* row = ContestRewardRow(stage, 1);
  return row ? row->BeautyPiecesId : std::vector<uint32_t>();
}

void UIBeautyContestModel::SetContestTime(int32_t times) {
  ContestTime = times;
  // With no entries left, the server is asked about the entries that can be bought.
  if (ContestTime == 0) NetWorkRequest::GetBeautyAd();
  CheckDot();
}

// The dot's value is the number of entries left, so it goes to 0 with the last one. While stage 1
// is closed the dot keeps the value it had.
void UIBeautyContestModel::CheckDot() {
  if (!BeautyStageController::Instance().StageModel.IsStageOpen(1)) return;
  RedDotController::Instance().ChangeValue(_fullPath, ContestTime);
}

// Owned or not; the contest's own hidden supervisor never takes part.
std::vector<int32_t> UIBeautyContestModel::GetAvailableKeys() const {
  const SupervisorController& roster = SupervisorController::Instance();
  std::vector<int32_t> ids;
  for (const Supervisor* supervisor : roster.GetAllAvailableSupervisors()) {
    if (!roster.GetSpvsrCfgByIDAndLevel(supervisor->ID)->hiddenMission) ids.push_back(supervisor->ID);
  }
  return ids;
}

// Makes a rival from the roster's name and figure, but with a random level of its own. Its
// popularity is the plain value of that level, without the skin factor that StartingPopularity
// applies to the player. If the level has no row, the popularity keeps the default of a new
// Supervisor.
Supervisor UIBeautyContestModel::GetAIBeautyByIndex(int32_t id) const {
  const SupervisorController& roster = SupervisorController::Instance();
  const Supervisor& original = *roster.GetSupervisor(id);
  Supervisor rival;
  rival.ID = id;
  rival.Name = original.Name;
  rival.aniPrefab = original.aniPrefab;
  rival.Level = RandomUtil::RandomInt(1, roster.MaxLevel + 1);
  if (const auto* level = roster.GetSpvsrLvlCfgByIDAndLevel(id, rival.Level)) rival.Popularity = level->popularity;
  return rival;
}

// Draws the rivals from the pool without the entered supervisor, so the player can't meet their
// own contestant. Clearing the list ends the life of the old rivals, and pointers to them go
// stale; AIDataChanged is what makes the view hand out new ones. All three lists are filled before
// the first broadcast, as listeners read them by slot.
void UIBeautyContestModel::GetRandomBeauties(int32_t enteredID, int32_t slots) {
  std::vector<int32_t> pool = GetAvailableKeys();
  std::erase(pool, enteredID);
  AIBeautyList.clear();
  AISliders.clear();
  for (const int32_t id : RandomUtil::GetListItems(pool, slots)) {
    AIBeautyList.push_back(GetAIBeautyByIndex(id));
    AISliders.push_back(AIBeautyList.back().Popularity);
  }
  // Both values start equal, so a bar has nothing to catch up with when the match begins.
  AIPreSliders = AISliders;
  EventCenter::Broadcast<EventMsgType::AIDataChanged>();
  EventCenter::Broadcast<EventMsgType::AISlider>();
  EventCenter::Broadcast<EventMsgType::AIPreSlider>();
}

// The clone's popularity is replaced by the starting score, and the roster's own record is left as
// it was. Score and both bar values start at the same number, set before the listeners are told.
void UIBeautyContestModel::GetPlayer(const Supervisor& entered) {
  player = entered.Clone();
  slider = preSlider = player.Popularity = StartingPopularity(entered);
  EventCenter::Broadcast<EventMsgType::PlayerDataChanged>();
  EventCenter::Broadcast<EventMsgType::PlayerSlider>();
  EventCenter::Broadcast<EventMsgType::PlayerPreLoadSlider>();
}

// Cheers and boosts have fixed gains from the tables, so `value` is ignored for them.
int32_t UIBeautyContestModel::GainOf(PopType type, int32_t value) const {
  switch (type) {
    case PopType::Call: return cheerAddition;
    case PopType::Ads: return adsAddition;
    case PopType::Present: return value;
  }
  return 0;
}

// Caps the score at the top of the range: with a maximum of 1000, a score of 990 and a gain of 25
// end at 1000. Only the target of the bar is moved here.
void UIBeautyContestModel::AddPlayerPop(PopType type, int32_t value) {
  preSlider = player.Popularity = std::min(player.Popularity + GainOf(type, value), popularity.Max);
  EventCenter::Broadcast<EventMsgType::PlayerPreLoadSlider>();
}

// Works like AddPlayerPop, but with the lower cap of GetAIPopularityMax, so gains alone can't
// bring a rival to the top of the range.
void UIBeautyContestModel::AddAIPop(Supervisor& rival, PopType type, int32_t value) {
  rival.Popularity = std::min(rival.Popularity + GainOf(type, value), GetAIPopularityMax());
  SetAIPreSlider(rival);
}

// A rival can't lose more than it has, which keeps its score from falling below 0. With a power of
// -30 and a score of 20, 20 is taken, the score becomes 0 and 20 is returned.
int32_t UIBeautyContestModel::MinusAIPopularity(Supervisor& rival, int32_t power) {
  const int32_t taken = std::min(-power, rival.Popularity);
  rival.Popularity -= taken;
  SetAIPreSlider(rival);
  return taken;
}

// Finds the slot by address, not by ID. The rival must therefore be the element of AIBeautyList
// itself; a copy would match no slot and leave its bar target unchanged.
void UIBeautyContestModel::SetAIPreSlider(const Supervisor& rival) {
  for (size_t slot = 0; slot < AIBeautyList.size(); ++slot) {
    if (&AIBeautyList[slot] == &rival) AIPreSliders[slot] = rival.Popularity;
  }
  EventCenter::Broadcast<EventMsgType::AIPreSlider>();
}

// Takes 85 percent of the range's maximum, so 1000 gives 850 and 999 gives 849. The product is
// made in 64 bits, since a large maximum times 85 could overflow 32 bits.
int32_t UIBeautyContestModel::GetAIPopularityMax() const {
  return static_cast<int32_t>(int64_t{popularity.Max} * 85 / 100);
}

// The place is one more than the number of rivals strictly ahead. A player with 500 against 600,
// 500 and 400 is second. The result is also kept in `rank`, for the rewards and the result screen.
int32_t UIBeautyContestModel::GetRank() {
  const auto isAhead = [this](const Supervisor& rival) { return rival.Popularity > player.Popularity; };
  return rank = 1 + static_cast<int32_t>(std::ranges::count_if(AIBeautyList, isAhead));
}

void UIBeautyContestModel::GetRewardListByRank(int32_t stage) {
  RewardList.clear();
  // With no piece left to win on the stage, the first reward of the general table stands in for
  // the whole row, whatever the rank.
  if (BeautyIndex == NoPiece) {
    const auto& instead = ConfigHelper::General(QuenmarkConfig::GeneralType::BeautyContest).RewardList_Arg0;
    if (!instead.empty()) RewardList.push_back(instead.front());
    return;
  }
  const auto* row = ContestRewardRow(stage, rank);
  if (!row) return;
  RewardList = row->Rewards;
  // A bad index costs only the piece: the rewards of the rank are already in the list and stay
  // there.
  if (BeautyIndex < 0 || BeautyIndex >= std::ssize(row->BeautyPiecesId)) {
    return MyLog::LogError("stage {0} has no piece at index {1}", stage, BeautyIndex);
  }
  // The column is unsigned, so an entry of -1 is stored as 4294967295 and is recognised only after
  // the cast. It adds no piece and shows a message in its place.
  const auto piece = static_cast<int32_t>(row->BeautyPiecesId[BeautyIndex]);
  if (piece == -1) return Message::PushKey("AllCollected");
  RewardList.push_back({piece, row->BeautyPiecesNum});
}
