#include "server/features/UIBeautyContest.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "protocol/beautyContest.pb.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/features/UISupervisor.h"
#include "server/player/Daily.h"
#include "server/player/Random.h"
#include "server/player/Village.h"
#include "tables/ContestTables.h"
#include "tables/GeneralTables.h"
#include "tables/ItemTables.h"
#include "tables/ServiceTables.h"
#include "tables/StoreTables.h"
#include "tables/SupervisorTables.h"
#include "tables/TableConfig.h"

namespace server {
namespace {

using namespace QuenmarkConfig;

constexpr uint32_t noPiece = 99;

struct Settlement {
  uint32_t stage = 0;  // 0: there is none
  uint32_t rank = 0;
  uint32_t piecesIndex = 0;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Settlement, stage, rank, piecesIndex)
};

// The match itself runs on the client, so its place can't be checked; the entries bound what it pays.
struct Contest {
  static constexpr const char* saveName = "contest";
  Daily<int32_t> used;
  Daily<int32_t> bought;
  uint32_t openStage = 0;  // 0: no match is open
  int32_t boosts = 0;      // paid in the open match
  Settlement last;
  uint32_t wins = 0;
  bool hiddenTaken = false;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Contest, used, bought, openStage, boosts, last, wins, hiddenTaken)
};

uint32_t EntriesLeft(Context& context) {
  Contest& contest = context.player.Get<Contest>();
  const int32_t free = context.General(GeneralType::BeautyContest).Int_Arg0;
  return std::max(free + contest.bought.Today(context) - contest.used.Today(context), 0);
}

uint32_t PurchasesLeft(Context& context) {
  const int32_t allowed = context.General(GeneralType::BeautyContest).Int_Arg1;
  return std::max(allowed - context.player.Get<Contest>().bought.Today(context), 0);
}

void GetBeautyContestTimes(Context& context, const protoDef::getBeautyContestTimes&) {
  protoDef::ResGetBeautyContestTimes answer;
  answer.set_times(EntriesLeft(context));
  context.Send(answer);
}

void GetBeautyAd(Context& context, const protoDef::getBeautyAd&) {
  protoDef::resGetBeautyAd answer;
  answer.set_adtimes(PurchasesLeft(context));
  context.Send(answer);
}

void BeautyAd(Context& context, const protoDef::beautyAd&) {
  if (EntriesLeft(context) > 0) return context.Refuse(protoDef::paramError, "an entry is left");
  if (PurchasesLeft(context) == 0) return context.Refuse(protoDef::beautyAdLimit);
  if (!PayAction(context, AdsInfoType::BeautyContestCount)) return;
  ++context.player.Get<Contest>().bought.Today(context);
  protoDef::resBeautyAd answer;
  answer.set_times(EntriesLeft(context));
  answer.set_adtimes(PurchasesLeft(context));
  context.Send(answer);
}

void StartBeautyContest(Context& context, const protoDef::startBeautyContest& request) {
  const BeautyStageDefine* stage = context.tables.GetBeautyStageBystage(static_cast<int32_t>(request.stage()));
  const auto isOwned = [&](const SupervisorDefine& row) { return OwnsSupervisor(context, row.Id); };
  if (!stage) return context.Refuse(protoDef::paramError, "no such stage");
  if (context.player.Count(Player::GDP) < static_cast<uint64_t>(stage->GDPLimit)) {
    return context.Refuse(protoDef::GDPNotEnough);
  }
  if (std::ranges::none_of(context.tables.Supervisor, isOwned)) return context.Refuse(protoDef::supervisorNotExist);
  if (EntriesLeft(context) == 0) return context.Refuse(protoDef::beautyContestLimit);

  Contest& contest = context.player.Get<Contest>();
  ++contest.used.Today(context);
  contest.openStage = request.stage();
  contest.boosts = 0;
  contest.last = {};
  protoDef::resStartBeautyContest answer;
  answer.set_stage(request.stage());
  context.Send(answer);
}

void BeautySendGift(Context& context, const protoDef::beautySendGift& request) {
  if (context.player.Get<Contest>().openStage == 0) return context.Refuse(protoDef::paramError, "no match is open");
  if (!context.tables.GetPresentByid(static_cast<int32_t>(request.itemid()))) {
    return context.Refuse(protoDef::paramError, "not a gift");
  }
  if (!Pay(context, request.itemid(), 1)) return;
  protoDef::resBeautySendGift answer;
  answer.set_itemid(request.itemid());
  answer.set_number(context.player.Count(request.itemid()));
  context.Send(answer);
}

void BeautyIncreasePopularity(Context& context, const protoDef::beautyIncreasePopularity&) {
  Contest& contest = context.player.Get<Contest>();
  if (contest.openStage == 0) return context.Refuse(protoDef::paramError, "no match is open");
  if (contest.boosts >= context.tables.BeautyContest.at(0).adsCount) {
    return context.Refuse(protoDef::paramError, "no boost is left");
  }
  if (!PayAction(context, AdsInfoType::BeautyContest)) return;
  ++contest.boosts;
  context.Send(protoDef::resBeautyIncreasePopularity());
}

// Gives the place's rewards and one kind of piece that is still of use, and returns that piece's position in the row.
uint32_t GivePrize(Context& context, const ContestRewardDefine& row) {
  std::vector<uint32_t> useful;
  for (uint32_t index = 0; index < row.BeautyPiecesId.size(); ++index) {
    const ItemDefine* piece = context.tables.GetItemById(static_cast<int32_t>(row.BeautyPiecesId[index]));
    if (piece && !IsSupervisorAtTop(context, piece->MapID)) useful.push_back(index);
  }
  if (useful.empty()) {
    Give(context, context.General(GeneralType::BeautyContest).RewardList_Arg0.at(0));
    return noPiece;
  }
  const uint32_t index = Random::Pick(useful);
  Give(context, row.Rewards);
  Give(context, row.BeautyPiecesId[index], row.BeautyPiecesNum);
  return index;
}

void SendSettlement(Context& context, const Settlement& settlement) {
  protoDef::resSettleBeautyContest answer;
  answer.set_stage(settlement.stage);
  answer.set_rank(settlement.rank);
  answer.set_piecesindex(settlement.piecesIndex);
  context.Send(answer);
}

void SettleBeautyContest(Context& context, const protoDef::settleBeautyContest& request) {
  const auto row = std::ranges::find_if(context.tables.ContestReward, [&](const ContestRewardDefine& reward) {
    return std::cmp_equal(reward.Stage, request.stage()) && std::cmp_equal(reward.Rank, request.rank());
  });
  if (row == context.tables.ContestReward.end()) return context.Refuse(protoDef::paramError, "no such place");
  Contest& contest = context.player.Get<Contest>();
  const bool isRepeat = contest.last.stage == request.stage() && contest.last.rank == request.rank();
  if (isRepeat) return SendSettlement(context, contest.last);
  if (contest.openStage != request.stage()) return context.Refuse(protoDef::paramError, "not the open match");

  contest.openStage = 0;
  contest.last = {request.stage(), request.rank(), GivePrize(context, *row)};
  if (request.rank() == 1) ++contest.wins;
  SendSettlement(context, contest.last);
  CountTask(context, TaskType::BeautyContestCount);
}

void GetBeautyHide(Context& context, const protoDef::getBeautyHide&) {
  const Contest& contest = context.player.Get<Contest>();
  protoDef::resGetBeautyHide answer;
  answer.set_wintimes(contest.wins);
  answer.set_reward(contest.hiddenTaken);
  context.Send(answer);
}

void BeautyHideReward(Context& context, const protoDef::beautyHideReward&) {
  Contest& contest = context.player.Get<Contest>();
  if (contest.hiddenTaken) return context.Refuse(protoDef::beautyHideRewarded);
  if (std::cmp_less(contest.wins, context.General(GeneralType::HiddenSupervisor).Int_Arg0)) {
    return context.Refuse(protoDef::beautyWinNotEnough);
  }
  contest.hiddenTaken = true;
  context.Send(protoDef::resBeautyHideReward());
  const auto hidden = std::ranges::find_if(context.tables.Supervisor, &SupervisorDefine::hiddenMission);
  if (hidden != context.tables.Supervisor.end()) GiveSupervisor(context, hidden->Id);
}

void PrepareContest(Context& context, Village village) {
  const bool isLate = village == Village::Late;
  SetContestWins(context, isLate ? 120 : 3);
  context.player.Get<Contest>().hiddenTaken = isLate;
  for (const PresentDefine& gift : context.tables.Present) Give(context, gift.id, isLate ? 9999 : 30 / gift.value);
}

}  // namespace

void SetContestWins(Context& context, uint32_t wins) { context.player.Get<Contest>().wins = wins; }

static const Answers contestAnswers{GetBeautyContestTimes, GetBeautyAd,    BeautyAd,
                                    StartBeautyContest,    BeautySendGift, BeautyIncreasePopularity,
                                    SettleBeautyContest,   GetBeautyHide,  BeautyHideReward};
static const VillageShare contestShare(Village::Middle, PrepareContest);

}  // namespace server
