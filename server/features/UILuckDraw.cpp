#include "protocol/luckyDraw.pb.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/player/Daily.h"
#include "server/player/Random.h"
#include "tables/ServiceTables.h"
#include "tables/StoreTables.h"
#include "tables/TableConfig.h"

namespace server {

namespace {

constexpr uint32_t wheelTicket = 7001;
constexpr uint32_t wheelAdvertsPerDay = 3;

struct Wheel {
  static constexpr const char* saveName = "wheel";
  Daily<uint32_t> adverts;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Wheel, adverts)
};

}  // namespace

static void GetLuckyDrawADTime(Context& context, const protoDef::getLuckyDrawADTime&) {
  protoDef::resGetLuckyDrawADTime answer;
  answer.set_times(wheelAdvertsPerDay - context.player.Get<Wheel>().adverts.Today(context));
  context.Send(answer);
}

static void LuckyDrawAD(Context& context, const protoDef::luckyDrawAD&) {
  uint32_t& watched = context.player.Get<Wheel>().adverts.Today(context);
  if (++watched > wheelAdvertsPerDay) return context.Refuse(protoDef::luckyDrawADTimesNotEnough);
  const auto* advert = context.tables.GetAdvertiseById(QuenmarkConfig::AdsInfoType::LuckDraw);
  Give(context, wheelTicket, static_cast<int64_t>(advert->Arg2));
  protoDef::resLuckyDrawAD answer;
  answer.set_ticketnum(context.player.Count(wheelTicket));
  answer.set_times(wheelAdvertsPerDay - watched);
  context.Send(answer);
}

static void LuckyDraw(Context& context, const protoDef::luckyDraw&) {
  if (!Pay(context, wheelTicket, 1, protoDef::luckyDrawTicketNotEnough)) return;
  const auto& row = Random::PickWeighted(context.tables.LuckDraw, &QuenmarkConfig::LuckDrawDefine::Probability);
  Give(context, row.Reward);
  CountTask(context, TaskType::LuckyDrawCount);
  protoDef::resLuckyDraw answer;
  answer.set_ticketnum(context.player.Count(wheelTicket));
  answer.set_index(row.ID);
  answer.mutable_reward()->set_id(row.Reward.ItemID);
  answer.mutable_reward()->set_number(row.Reward.ItemNumber);
  context.Send(answer);
}

static const Answers luckDrawAnswers{GetLuckyDrawADTime, LuckyDrawAD, LuckyDraw};

}  // namespace server
