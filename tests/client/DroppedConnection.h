#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "protocol/ProtoBufType.h"
#include "tests/client/Play.h"

class DroppedConnection;

// A row of the table of requests that come to nothing. It is played twice: the connection ends before the server has
// seen the request, and after the server has granted it. With `refused` it is played once more, and the server refuses
// it. Each time the game must take taps, leave no reward pending and show the server's balances. A feature keeps its
// rows in its own folder:
//
//   static const DroppedRequest signInRequests[] = {
//       {.name = "Claim",
//        .request = ProtoBufType::SignIn,
//        .prepare = [](DroppedConnection& game) { game.EnterGame(); game.Press("signInBtn"); },
//        .send = [](DroppedConnection& game) { game.Press("TodayBtn"); },
//        .check = [](DroppedConnection& game, bool reachedServer) { EXPECT_EQ(IsSigned(), reachedServer); }},
//   };
//   DROPPED_CONNECTIONS(SignIn, signInRequests);
struct DroppedRequest {
  const char* name;
  ProtoBufType request;
  std::function<void(DroppedConnection& game)> prepare;  // none for a question at start-up: `send` enters the game
  std::function<void(DroppedConnection& game)> send;
  // Optional. Runs when the game has logged in again and has all its answers. A repeatable request has been sent again
  // by then, whatever `reachedServer` says.
  std::function<void(DroppedConnection& game, bool reachedServer)> check;
  // Optional. Sees what the refusal has left; the next such request is granted.
  std::function<void(DroppedConnection& game)> refused;
};

enum class Mishap { RequestLost, AnswerLost, Refused };

class DroppedConnection : public Play, public testing::WithParamInterface<std::pair<DroppedRequest, Mishap>> {
 public:
  static std::vector<ParamType> Plays(const std::vector<DroppedRequest>& rows);

  // Claims all rewards that are shown, queued or on their way. The test does so by itself after `check`.
  void ClaimRewards();

  static std::string NameOf(const testing::TestParamInfo<ParamType>& info);
};

#define DROPPED_CONNECTIONS(feature, rows)                                                                  \
  INSTANTIATE_TEST_SUITE_P(feature, DroppedConnection,                                                      \
                           testing::ValuesIn(DroppedConnection::Plays({std::begin(rows), std::end(rows)})), \
                           DroppedConnection::NameOf)
