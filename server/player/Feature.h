#pragma once

#include <google/protobuf/message.h>

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "protocol/player.pb.h"
#include "protocol/public.pb.h"
#include "server/player/Player.h"

namespace QuenmarkConfig {
class TableConfig;
struct GeneralDefine;
enum class GeneralType : int32_t;
}  // namespace QuenmarkConfig

// How a feature of the game answers the client. It has a file of its own, server/features/<Feature>.cpp, with a
// function for each request and their list at its end:
//
//   static void GetGuide(Context& context, const protoDef::getGuide&) {
//     protoDef::resGetGuide answer;
//     answer.set_guideid(context.player.Get<Guide>().step);
//     context.Send(answer);
//   }
//   static const Answers guideAnswers{GetGuide, SetGuide};
//
// Requests come in their order, one at a time; what they change of the player is on the disk before the answer leaves.
// A request that is refused or throws changes nothing: the player is rolled back. One that no feature answers is
// refused.
namespace server {

// A request on its way to its answer.
class Context {
 public:
  Context(Player& player, const QuenmarkConfig::TableConfig& tables, double now, uint16_t requestId = 0)
      : player(player), tables(tables), now(now), requestId(requestId) {}

  Player& player;
  const QuenmarkConfig::TableConfig& tables;
  const double now;  // Unix time in seconds

  // By the local clock. What begins anew each day is kept in a Daily.
  int64_t Today() const;  // a number that grows by one at midnight
  int32_t SecondOfDay() const;
  int32_t Hour() const { return SecondOfDay() / 3600; }
  // Until this Unix time; 0 when it is past. Rounded up, so that the client never comes too early.
  uint32_t SecondsUntil(double time) const;
  // Brings a saved end nearer that lies further away than it can: the clock was ahead when it was set.
  void Limit(double& end, double longest) const;

  // The settings that the table General has for something. Without a row all of them are 0 or empty.
  const QuenmarkConfig::GeneralDefine& General(QuenmarkConfig::GeneralType type) const;

  // Answers and pushes reach the client in the order of these calls.
  void Send(const google::protobuf::Message& message);
  // The error that comes instead of an answer and of all that was sent so far; `why` is for the client's log.
  void Refuse(protoDef::errCode code, std::string_view why = {});

  // Internal: runs the feature's function for the request, and leaves in `frames` what is to be sent.
  void Answer(const google::protobuf::Message& request);
  std::string frames;

 private:
  const uint16_t requestId;
  bool isRefused = false;
};

class Answers {
 public:
  template <class... Requests>
  explicit Answers(void (*... functions)(Context&, const Requests&)) {
    (Add(typeid(Requests),
         [functions](Context& context, const google::protobuf::Message& request) {
           functions(context, static_cast<const Requests&>(request));
         }),
     ...);
  }

 private:
  friend class Context;
  using Function = std::function<void(Context&, const google::protobuf::Message&)>;
  static std::map<std::type_index, Function>& All();
  static void Add(std::type_index type, Function function);
};

// What a feature adds to the answer of each login:
//
//   static const AtLogin buildingsAtLogin(TellBuildings);  // void TellBuildings(Context&, protoDef::resLogin&)
class AtLogin {
 public:
  using Function = void (*)(Context& context, protoDef::resLogin& answer);
  explicit AtLogin(Function tell) { All().push_back(tell); }
  static std::vector<Function>& All();
};

}  // namespace server
