// The pace of the game, by the server's rules and the real tables. A simulated player stays two hours on the first day,
// then comes three times a day for ten minutes. The tables show one player; each measure is the worst of several, who
// differ in their luck. SEED=n shows another one, PLAYERS=n sets their number. As many more are plain: they only
// collect, build and claim goals. The last is hasty.
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <set>

#include "benchmarks/Activities.h"
#include "server/files/Files.h"
#include "tables/TableFile.h"

namespace {

constexpr int dayCount = 30;
constexpr double minute = Mayor::minute;
constexpr double hour = Mayor::hour;
constexpr double never = dayCount * Mayor::day;

void HearTalks(Mayor& mayor) {
  while (const auto* talk = activities::DueTalk(mayor)) {
    mayor.activity = "talks";
    activities::HearTalk(mayor, *talk);
  }
}

// The names of all that a player does; with none he does everything.
using Habits = std::set<std::string_view>;

void PlayVisit(Mayor& mayor, double begins, double length, const Habits& habits = {}) {
  mayor.BeginVisit(begins, length);
  std::map<std::string, double> due;
  while (mayor.HasTime()) {
    for (const activities::Activity& activity : activities::all) {
      if (!habits.empty() && !habits.contains(activity.name)) continue;
      HearTalks(mayor);
      if (!mayor.HasTime() || mayor.talks.size() < activity.talksBefore || mayor.time < due[activity.name]) continue;
      due[activity.name] = mayor.time + (habits.empty() ? activity.everyMinutes * minute : 0);
      mayor.activity = activity.name;
      activity.play(mayor);
    }
    mayor.Wait(5);
  }
}

void PlayMonth(Mayor& mayor) {
  PlayVisit(mayor, 0, 2 * hour);
  for (int day = 1; day < dayCount; ++day) {
    for (const double clock : {8, 13, 20}) {
      PlayVisit(mayor, day * Mayor::day + (clock - Mayor::firstHour) * hour, 10 * minute);
    }
  }
}

// The first is day 1.
int DayOf(double time) { return static_cast<int>((time + Mayor::firstHour * hour) / Mayor::day) + 1; }

void PrintEvents(const char* title, const std::vector<Mayor::Event>& events) {
  std::printf("| when | %s |\n", title);
  for (const auto& [name, time] : events) {
    if (DayOf(time) == 1) {
      std::printf("| minute %5.1f | %s |\n", time / minute, name.c_str());
    } else {
      const int clock = static_cast<int>(time / minute + Mayor::firstHour * 60) % (24 * 60);
      std::printf("| day %2d %02d:%02d | %s |\n", DayOf(time), clock / 60, clock % 60, name.c_str());
    }
  }
}

double Earned(const Mayor::Amounts& amounts) {
  double sum = 0;
  for (const auto& [name, amount] : amounts) sum += std::max(amount, 0.0);
  return sum;
}

// The largest first, down to a hundredth.
std::string Sources(const Mayor::Amounts& amounts) {
  std::vector<std::pair<std::string, double>> sorted(amounts.begin(), amounts.end());
  std::ranges::sort(sorted, std::greater(), &std::pair<std::string, double>::second);
  std::string text;
  for (const auto& [name, amount] : sorted) {
    const long percent = amount > 0 ? std::lround(100 * amount / Earned(amounts)) : 0;
    if (percent > 0) text += name + " " + std::to_string(percent) + "% ";
  }
  return text;
}

void PrintDays(const Mayor& mayor) {
  std::printf("| day | GDP | gold a second | gold | from | diamonds | from |\n");
  int number = 0;
  for (const Mayor::Day& day : mayor.days) {
    std::printf("| %2d | %.1e | %.1e | %.1e | %s| %.0f | %s|\n", ++number, static_cast<double>(day.gdp),
                static_cast<double>(day.coinRate), Earned(day.gold), Sources(day.gold).c_str(), Earned(day.diamonds),
                Sources(day.diamonds).c_str());
  }
}

double TimeOf(const std::vector<Mayor::Event>& events, const std::string& name) {
  const auto found = std::ranges::find(events, name, &Mayor::Event::name);
  return found == events.end() ? never : found->time;
}

double LongestEarlyPause(const Mayor& mayor) {
  double longest = 0;
  for (size_t i = 1; i < mayor.actions.size() && mayor.actions[i - 1] < 30 * minute; ++i) {
    longest = std::max(longest, mayor.actions[i] - mayor.actions[i - 1]);
  }
  return longest / minute;
}

// Minutes between two purchases on the street in the first two hours.
double LongestStreetWait(const Mayor& mayor) {
  double longest = 0, last = 0;
  for (const double time : mayor.purchases) {
    if (time > 2 * hour) break;
    longest = std::max(longest, time - std::exchange(last, time));
  }
  return std::max(longest, 2 * hour - last) / minute;
}

double ShortestTalkGap(const Mayor& mayor) {
  double shortest = never;
  for (size_t i = 1; i < mayor.talks.size(); ++i) {
    const double time = mayor.talks[i].time;
    if (time > 10 * minute) shortest = std::min(shortest, time - mayor.talks[i - 1].time);
  }
  return shortest / minute;
}

// When the last talk has been heard and each feature has let the player in.
double LastFeature(const Mayor& mayor) {
  double last = mayor.talks.size() < mayor.tables.SceneUnlockTalk.size() ? never : mayor.talks.back().time;
  for (const auto& activity : activities::all) {
    const bool opens = activity.talksBefore > 0 && !activity.comesLater;
    if (opens) last = std::max(last, TimeOf(mayor.firstUses, activity.name));
  }
  return last / hour;
}

double UnusedFeatures(const Mayor& mayor) {
  return static_cast<double>(std::ranges::count_if(
      activities::all, [&](const auto& activity) { return TimeOf(mayor.firstUses, activity.name) == never; }));
}

double HiddenStageLead(const Mayor& mayor) {
  return (TimeOf(mayor.milestones, "committee 3") - TimeOf(mayor.milestones, "hidden stage 1")) / minute;
}

double DayOfCompletion(const Mayor& mayor) { return DayOf(TimeOf(mayor.milestones, "city complete")); }

// Days without a claimed goal, up to the last day.
double LongestGoalGap(const Mayor& mayor) {
  double longest = 0, last = 0;
  for (const double time : mayor.goals) longest = std::max(longest, time - std::exchange(last, time));
  return std::max(longest, never - last) / Mayor::day;
}

double ChestDays(const Mayor& mayor) {
  return static_cast<double>(std::ranges::count_if(mayor.days, [](const Mayor::Day& day) { return day.chests > 0; }));
}

// While there was something to build.
double VisitsWithoutUpgrade(const Mayor& mayor) {
  const double end = TimeOf(mayor.milestones, "city complete");
  return static_cast<double>(std::ranges::count_if(
      mayor.visits, [&](const Mayor::Visit& visit) { return visit.begins < end && visit.upgrades == 0; }));
}

template <int Mayor::Visit::*count>
double VisitsWithout(const Mayor& mayor) {
  return static_cast<double>(std::ranges::count(mayor.visits, 0, count));
}

// The most gold that one activity has brought on one day, against that day's production.
double BestActivity(const Mayor& mayor) {
  double best = 0;
  for (Mayor::Day day : mayor.days) {
    const double city =
        std::exchange(day.gold[Mayor::production], 0) + std::exchange(day.gold[Mayor::productionAway], 0);
    for (const auto& [name, gold] : day.gold) best = std::max(best, gold / city);
  }
  return best;
}

// The messages and the client's cells hold a rate in 32 bits.
double GoldRateOfLimit(const Mayor& mayor) { return 100.0 * mayor.player.coinRate / double{INT32_MAX}; }

// The next morning the player does everything over and over while the clock stands still. Counts the activities that
// still change what it owns after many rounds.
double EndlessActivities(const Mayor& original) {
  constexpr int rounds = 200;
  Mayor mayor = original;
  mayor.BeginVisit(never, hour);
  mayor.isClockStopped = true;
  const auto owned = [&] { return std::pair(mayor.player.items, mayor.player.totalIncome); };
  std::set<std::string> endless;
  for (int round = 0; round < rounds; ++round) {
    for (const activities::Activity& activity : activities::all) {
      const auto before = owned();
      activity.play(mayor);
      if (round >= rounds / 2 && owned() != before) endless.insert(activity.name);
    }
  }
  return static_cast<double>(endless.size());
}

const Habits plainHabits{Mayor::production, "upgrades", "goals"};

// How long a plain player needs to get as far as one who also took all free diamonds of the first two hours and bought
// production with them.
double HeadStart(Mayor plain) {
  Mayor buyer(plain.tables);
  buyer.isHasty = true;
  Habits habits = plainHabits;
  habits.insert({"signin", "store", "vip", "policies"});
  PlayVisit(buyer, 0, 2 * hour, habits);
  const double begins = plain.time;
  while (plain.Gdp() < buyer.Gdp() && plain.time < Mayor::day) PlayVisit(plain, plain.time, 10 * minute, plainHabits);
  return (plain.time - begins) / hour;
}

struct Measure {
  const char* name;
  const char* unit;
  double (*of)(const Mayor&);
  enum { Least, Most } worst;
};

constexpr Measure measures[] = {
    {"first_half_hour.longest_pause", "minutes", LongestEarlyPause, Measure::Most},
    {"talks.shortest_gap", "minutes", ShortestTalkGap, Measure::Least},
    {"last_feature.earliest", "hours", LastFeature, Measure::Least},
    {"last_feature.latest", "hours", LastFeature, Measure::Most},
    {"features.unused", "features", UnusedFeatures, Measure::Most},
    {"hidden_stage.lead", "minutes", HiddenStageLead, Measure::Least},
    {"city_complete.earliest", "day", DayOfCompletion, Measure::Least},
    {"visits.without_claim", "visits", VisitsWithout<&Mayor::Visit::claims>, Measure::Most},
    {"visits.without_purchase", "visits", VisitsWithout<&Mayor::Visit::purchases>, Measure::Most},
    {"visits.without_upgrade", "visits", VisitsWithoutUpgrade, Measure::Most},
    {"goals.longest_gap", "days", LongestGoalGap, Measure::Most},
    {"chest.days", "days", ChestDays, Measure::Least},
    {"best_activity.of_city", "times", BestActivity, Measure::Most},
    {"activities.endless", "activities", EndlessActivities, Measure::Most},
    {"gold_rate.of_limit", "percent", GoldRateOfLimit, Measure::Most},
};

int Setting(const char* name, int usual) {
  const char* text = std::getenv(name);
  return text ? std::max(std::atoi(text), 1) : usual;
}

}  // namespace

int main() {
  const auto file = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content/Table.bytes";
  QuenmarkConfig::TableConfig tables;
  if (ReadTableFile(server::ReadFile(file), tables) != QuenmarkConfig::TableFileCheck::Accepted) return 1;

  std::vector<Mayor> mayors(static_cast<size_t>(Setting("PLAYERS", 3)), Mayor(tables));
  std::vector<Mayor> plainMayors = mayors;
  int seed = Setting("SEED", 1);
  for (Mayor& mayor : mayors) {
    server::Random::Seed(static_cast<uint64_t>(seed++));
    PlayMonth(mayor);
  }

  PrintEvents("talk", mayors.front().talks);
  PrintEvents("first use", mayors.front().firstUses);
  PrintEvents("milestone", mayors.front().milestones);
  PrintDays(mayors.front());
  for (const Measure& measure : measures) {
    std::vector<double> values;
    for (const Mayor& mayor : mayors) values.push_back(measure.of(mayor));
    const double worst = measure.worst == Measure::Least ? std::ranges::min(values) : std::ranges::max(values);
    std::printf("pace.%s %.2f %s\n", measure.name, worst, measure.unit);
  }

  double longestWait = 0;
  for (Mayor& mayor : plainMayors) {
    server::Random::Seed(static_cast<uint64_t>(seed++));
    PlayVisit(mayor, 0, 2 * hour, plainHabits);
    longestWait = std::max(longestWait, LongestStreetWait(mayor));
  }
  std::printf("pace.street.longest_wait %.2f minutes\n", longestWait);
  std::printf("pace.diamonds.head_start %.2f hours\n", HeadStart(plainMayors.front()));

  Mayor hasty(tables);
  hasty.isHasty = true;
  PlayMonth(hasty);
  std::printf("pace.city_complete.hasty %.2f day\n", DayOfCompletion(hasty));
}
