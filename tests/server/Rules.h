#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <optional>
#include <stdexcept>
#include <vector>

#include "server/player/Feature.h"
#include "server/player/Village.h"
#include "tables/TableConfig.h"

using server::Player;
using server::Village;

// All that the server sent for one request, in its order.
struct Reply {
  std::vector<std::shared_ptr<const google::protobuf::Message>> messages;

  // The first message of this type; null when there is none.
  template <class Message>
  const Message* Find() const {
    for (const auto& message : messages) {
      if (const auto* found = dynamic_cast<const Message*>(message.get())) return found;
    }
    return nullptr;
  }
  std::string ToString() const;
};

// What `Rules::Refusal` returns for a request that wasn't refused.
constexpr std::optional<protoDef::errCode> Granted;

// The server's rules with the game's real tables, without client and connection: the place for limits, days and
// refusals. A test begins with a new player who has logged in, at ten in the morning, and with seeded chance.
//
//   TEST_F(Rules, TheStatuePaysOnceADay) {
//     Begin(Village::Late);
//     Ask<protoDef::resHideTaskReward>(protoDef::hideTaskReward());
//     EXPECT_EQ(Refusal(protoDef::hideTaskReward()), protoDef::hideTaskDailyReceived);
//     NextDay();
//     EXPECT_EQ(Refusal(protoDef::hideTaskReward()), Granted);
//   }
class Rules : public testing::Test {
 protected:
  Rules();

  // Replaces the player with a prepared one, who has logged in. A table of cases calls it for each row.
  void Begin(Village village);
  // Saves the player, loads it again and logs in, as after a restart of the server.
  protoDef::resLogin Restart();

  Reply Send(const google::protobuf::Message& request);
  std::optional<protoDef::errCode> Refusal(const google::protobuf::Message& request);
  // The answer of this type. Ends the test when there is none, and says what came instead.
  template <class Answer>
  Answer Ask(const google::protobuf::Message& request) {
    const Reply reply = Send(request);
    if (const Answer* answer = reply.Find<Answer>()) return *answer;
    throw std::runtime_error(request.GetTypeName() + " was answered with: " + reply.ToString());
  }

  // For calling the server's functions directly: `Give(context(), rewards)`. Each call begins a new request.
  server::Context& context();
  Reply Sent() const;  // in the last request

  // The player stays online meanwhile.
  void Wait(double seconds);
  void NextDay(int days = 1);  // at the same hour
  void SetHour(double hour);   // waits until the local clock shows it next

  QuenmarkConfig::TableConfig tables;  // a test may change rows; after adding some, call BuildIndexes
  Player player;
  double now;  // Unix time

 private:
  protoDef::resLogin LogIn();
  std::optional<server::Context> current;
};
