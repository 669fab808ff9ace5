#include "protocol/signIn.pb.h"
#include "server/features/Rewards.h"
#include "server/features/UISupervisor.h"
#include "server/player/Village.h"
#include "tables/StoreTables.h"
#include "tables/TableConfig.h"

namespace server {

namespace {

struct SignInCalendar {
  static constexpr const char* saveName = "signIn";
  uint32_t claimed = 0;    // the place of the last claim in the calendar, from 1
  int64_t claimedOn = -1;  // its date, as Context::Today counts
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(SignInCalendar, claimed, claimedOn)

  bool IsSigned(const Context& context) const { return claimedOn == context.Today(); }
  // Missed days cost nothing, and the first day follows the last.
  uint32_t Day(const Context& context) const {
    if (IsSigned(context)) return claimed;
    return claimed < context.tables.SignInConfig.size() ? claimed + 1 : 1;
  }
};

}  // namespace

static void GetSignIn(Context& context, const protoDef::getSignIn&) {
  const SignInCalendar& calendar = context.player.Get<SignInCalendar>();
  protoDef::resGetSignIn answer;
  answer.set_signed_(calendar.IsSigned(context));
  answer.set_days(calendar.Day(context));
  context.Send(answer);
}

static void SignIn(Context& context, const protoDef::signIn&) {
  SignInCalendar& calendar = context.player.Get<SignInCalendar>();
  if (calendar.IsSigned(context)) return context.Refuse(protoDef::singedToday);
  const uint32_t day = calendar.Day(context);
  calendar = {day, context.Today()};

  // The supervisor comes in place of the day's list, and before the answer: the client then leaves the list out.
  constexpr uint32_t supervisorDay = 14, supervisor = 102;
  if (day != supervisorDay || !GiveSupervisor(context, supervisor)) {
    Give(context, context.tables.SignInConfig.at(day - 1).RewardList);
  }
  protoDef::resSignIn answer;
  answer.set_signed_(true);
  answer.set_days(day);
  context.Send(answer);
}

static const Answers signInAnswers{GetSignIn, SignIn};

static void PrepareCalendar(Context& context, Village village) {
  const std::map<Village, uint32_t> claimed = {{Village::Early, 1}, {Village::Middle, 4}, {Village::Late, 27}};
  context.player.Get<SignInCalendar>().claimed = claimed.at(village);
}
static const VillageShare calendarShare(Village::Early, PrepareCalendar);

}  // namespace server
