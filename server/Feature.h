#pragma once

#include <google/protobuf/message.h>

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "protocol/player.pb.h"
#include "protocol/public.pb.h"
#include "server/Player.h"

namespace QuenmarkConfig {
class TableConfig;
}

namespace server {

// A request on its way to its answer.
class Context {
 public:
  Player& player;
  const QuenmarkConfig::TableConfig& tables;
  const double now;  // Unix time in seconds

  // Answers and pushes reach the client in the order of these calls.
  void Send(const google::protobuf::Message& message);
  // The error that comes instead of an answer; `why` is for the client's log.
  void Refuse(protoDef::errCode code, std::string_view why = {});

 private:
  friend class Server;
  Context(Player& player, const QuenmarkConfig::TableConfig& tables, double now, uint16_t requestId)
      : player(player), tables(tables), now(now), requestId(requestId) {}
  const uint16_t requestId;
  std::string frames;
};

// The requests that a feature answers, one function each, listed at the end of its file server/<Feature>.cpp:
//
//   static void GetGDP(Context& context, const protoDef::getGDP&) {
//     protoDef::resGetGDP answer;
//     answer.set_gdp(context.player.items[Player::GDP]);
//     context.Send(answer);
//   }
//   static const Answers answers{GetGDP, SetNickName};
//
// Requests come in their order, one at a time; what they change of the player is on the disk before the answer leaves.
// A request that no feature answers is refused.
class Answers {
 public:
  template <class... Requests>
  explicit Answers(void (*... functions)(Context&, const Requests&)) {
    (Add(Requests::default_instance(),
         [functions](Context& context, const google::protobuf::Message& request) {
           functions(context, static_cast<const Requests&>(request));
         }),
     ...);
  }

 private:
  static void Add(const google::protobuf::Message& example,
                  std::function<void(Context&, const google::protobuf::Message&)> function);
};

// What a feature adds to the answer of each login:
//
//   static const AtLogin atLogin(TellBuildings);  // void TellBuildings(Context&, protoDef::resLogin&)
class AtLogin {
 public:
  explicit AtLogin(void (*tell)(Context& context, protoDef::resLogin& answer));
};

}  // namespace server
