#pragma once

#include <algorithm>
#include <ctime>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "protocol/Frames.h"
#include "protocol/ProtoBufConfigUtil.h"
#include "server/features/Building.h"
#include "server/player/Feature.h"
#include "tables/TableConfig.h"

// A simulated player without a client: it sends requests to the server's rules, lets time pass for each that is
// granted, and keeps the accounts of what its activities bring and cost.
class Mayor {
 public:
  using Player = server::Player;
  using Request = google::protobuf::Message;
  using Amounts = std::map<std::string, double>;  // by activity, earned less spent

  struct Day {
    Amounts gold;
    Amounts diamonds;
    uint64_t gdp = 0;  // both at its end
    uint32_t coinRate = 0;
    int chests = 0;  // of the daily tasks
  };
  struct Visit {
    double begins = 0;
    int claims = 0;  // of gold or diamonds, without the city's own production
    int purchases = 0;
    int upgrades = 0;  // of buildings
  };
  struct Event {
    std::string name;
    double time = 0;  // seconds since the first login
  };

  static constexpr double minute = 60;
  static constexpr double hour = 60 * minute;
  static constexpr double day = 24 * hour;
  static constexpr double firstHour = 10;  // on the local clock
  static constexpr const char* production = "city";
  static constexpr const char* productionAway = "away";

  explicit Mayor(const QuenmarkConfig::TableConfig& tables) : tables(tables) { player.id = 10001; }

  const QuenmarkConfig::TableConfig& tables;
  Player player;
  double time = 0;       // seconds since the first login
  double visitEnds = 0;  // likewise
  std::string activity;  // what requests are booked to
  bool isHasty = false;  // spends its diamonds on production instead of on what lasts
  bool isClockStopped = false;

  std::vector<Day> days;
  std::vector<Visit> visits;
  std::vector<double> actions;    // the time of each granted one, without collecting gold
  std::vector<double> purchases;  // the time of each on the street
  std::vector<double> goals;      // the time of each claim
  std::vector<Event> firstUses;
  std::vector<Event> talks;
  std::vector<Event> milestones;

  server::Context Now() { return {player, tables, start + time}; }
  server::City& City() { return player.Get<server::City>(); }
  uint32_t LevelOf(uint32_t type) { return City().TotalLevel(tables, type); }
  uint64_t Gold() const { return player.Count(Player::Gold); }
  uint64_t Diamonds() const { return player.Count(Player::Diamond); }
  uint64_t Gdp() const { return player.Count(Player::GDP); }
  bool HasTime() const { return time < visitEnds; }

  void BeginVisit(double begins, double length) {
    time = begins;
    visitEnds = begins + length;
    days.resize(static_cast<size_t>((time + firstHour * hour) / day) + 1);
    visits.push_back({.begins = begins});
    activity = "start";
    Send(protoDef::login());
  }

  void Wait(double seconds) {
    if (!isClockStopped) time += seconds;
    player.lastSeen = start + time;
  }

  // Returns whether the request was granted. Only then it takes the player so many seconds.
  bool Do(const Request& request, double seconds = 3) {
    if (!Send(request)) return false;
    if (activity != production) actions.push_back(time);
    if (!std::ranges::count(firstUses, activity, &Event::name)) firstUses.push_back({activity, time});
    Wait(seconds);
    return true;
  }

  // Until the server refuses. Throws when it never does.
  void Repeat(const Request& request, double seconds = 3) {
    constexpr int bound = 100;
    for (int count = 0; Do(request, seconds); ++count) {
      if (count == bound) throw std::runtime_error(request.GetTypeName() + " can be repeated without a bound");
    }
  }

  // Takes no time. Nothing when the request is refused.
  template <class Answer>
  std::optional<Answer> Ask(const Request& request) {
    Send(request);
    return LastAnswer<Answer>();
  }

  template <class Answer>
  std::optional<Answer> LastAnswer() const {
    const auto wanted = ProtoBufConfigUtil::GetTypeByProtoBuf(Answer::default_instance());
    std::optional<Answer> answer;
    Frames::Take(frames, [&](uint16_t id, std::string_view payload) {
      if (id == wanted) answer.emplace().ParseFromString(std::string(payload));
    });
    return answer;
  }

 private:
  static double Start() {
    std::tm local{.tm_hour = static_cast<int>(firstHour), .tm_mday = 7, .tm_year = 2030 - 1900, .tm_isdst = -1};
    return static_cast<double>(std::mktime(&local));
  }

  bool Send(const Request& request) {
    const auto gold = static_cast<double>(Gold());
    const auto diamonds = static_cast<double>(Diamonds());
    server::Context context = Now();
    context.Answer(request);
    frames = std::move(context.frames);
    Book(static_cast<double>(Gold()) - gold, static_cast<double>(Diamonds()) - diamonds);
    return !LastAnswer<protoDef::error>();
  }

  void Book(double gold, double diamonds) {
    Day& today = days.back();
    today.gold[activity] += gold;
    today.diamonds[activity] += diamonds;
    today.gdp = Gdp();
    today.coinRate = player.coinRate;
    if (activity == production || activity == productionAway) return;
    visits.back().claims += gold > 0 || diamonds > 0;
    visits.back().purchases += gold < 0 || diamonds < 0;
  }

  const double start = Start();
  std::string frames;  // of the last request
};

// A request with its fields in the order of their declaration: `Make<protoDef::storeBuy>(row.ID, 1)`.
template <class Message, class... Values>
Message Make(Values... values) {
  Message message;
  int index = 0;
  const auto set = [&](int64_t value) {
    using Field = google::protobuf::FieldDescriptor;
    const Field* field = Message::descriptor()->field(index++);
    const auto* reflection = Message::GetReflection();
    switch (field->cpp_type()) {
      case Field::CPPTYPE_BOOL: return reflection->SetBool(&message, field, value != 0);
      case Field::CPPTYPE_INT32: return reflection->SetInt32(&message, field, static_cast<int32_t>(value));
      case Field::CPPTYPE_UINT64: return reflection->SetUInt64(&message, field, static_cast<uint64_t>(value));
      default: return reflection->SetUInt32(&message, field, static_cast<uint32_t>(value));
    }
  };
  (set(static_cast<int64_t>(values)), ...);
  return message;
}
