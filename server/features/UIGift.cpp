#include <set>

#include "protocol/timeGift.pb.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/player/Daily.h"
#include "tables/GeneralTables.h"
#include "tables/ServiceTables.h"
#include "tables/TableConfig.h"

namespace server {

namespace {

// A window is told by the number of its row in General.
struct TimeGifts {
  static constexpr const char* saveName = "timeGift";
  Daily<uint32_t> offered;             // the window last offered; 0 for none
  Daily<std::set<uint32_t>> received;  // bought or given up
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(TimeGifts, offered, received)
};

}  // namespace

static const QuenmarkConfig::GeneralDefine* OpenGiftWindow(const Context& context) {
  using enum QuenmarkConfig::GeneralType;
  for (const auto window : {MorningGift, NoonGift, EveningGift}) {
    const auto* row = context.tables.GetGeneralByGeneral_Type(window);
    if (row && context.Hour() >= row->Int_Arg0 && context.Hour() < row->Int_Arg1) return row;
  }
  return nullptr;
}

static void GetTimeGift(Context& context, const protoDef::getTimeGift&) {
  TimeGifts& gifts = context.player.Get<TimeGifts>();
  protoDef::resGetTimeGift answer;
  if (const auto* window = OpenGiftWindow(context)) {
    answer.set_index(static_cast<uint32_t>(window->General_Type));
    answer.set_remainingtime(window->Int_Arg1 * 3600 - context.SecondOfDay());
    answer.set_received(gifts.received.Today(context).contains(answer.index()));
  }
  gifts.offered.Today(context) = answer.index();
  context.Send(answer);
}

static void ReceiveTimeGift(Context& context, const protoDef::receiveTimeGift&) {
  TimeGifts& gifts = context.player.Get<TimeGifts>();
  const uint32_t offered = gifts.offered.Today(context);
  if (!gifts.received.Today(context).insert(offered).second) return context.Refuse(protoDef::timeGiftReceived);
  const auto* window = OpenGiftWindow(context);
  if (!window || static_cast<uint32_t>(window->General_Type) != offered) {
    return context.Refuse(protoDef::timeGiftTimeErr);
  }
  if (!PayAction(context, QuenmarkConfig::AdsInfoType::GiftPack)) return;
  Give(context, window->RewardList_Arg0, RuneFactor(context, RuneType::TimeGift));
  CountTask(context, TaskType::ReceiveParcel);
  ReportToRune(context, RuneType::TimeGift);
  protoDef::resReceiveTimeGift answer;
  answer.set_success(true);
  answer.set_index(offered);
  context.Send(answer);
}

static void SkipTimeGift(Context& context, const protoDef::skipTimeGift&) {
  TimeGifts& gifts = context.player.Get<TimeGifts>();
  const uint32_t offered = gifts.offered.Today(context);
  if (offered) gifts.received.Today(context).insert(offered);
  protoDef::resSkipTimeGift answer;
  answer.set_index(offered);
  context.Send(answer);
}

static const Answers giftAnswers{GetTimeGift, ReceiveTimeGift, SkipTimeGift};

}  // namespace server
