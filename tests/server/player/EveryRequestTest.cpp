#include <algorithm>

#include "protocol/ProtoBufConfigUtil.h"
#include "server/player/Random.h"
#include "tests/server/Rules.h"

namespace {

constexpr uint16_t requestBit = 0x8000;

constexpr uint16_t messageIds[] = {
#define MESSAGE(number, name, type) number,
#include "protocol/MessageIds.inc"
#undef MESSAGE
};

uint16_t AnswerId(uint16_t request) {
  if (ProtoBufType{request} == ProtoBufType::GetGuide) return static_cast<uint16_t>(ProtoBufType::ResGetGuide);
  return request & ~requestBit;
}

// Its answer, or a refusal by a rule of the game. A function that is missing or throws gives neither.
bool IsReplyTo(uint16_t request, const google::protobuf::Message& message) {
  const auto* error = dynamic_cast<const protoDef::error*>(&message);
  if (!error) return ProtoBufConfigUtil::GetTypeByProtoBuf(message) == AnswerId(request);
  return error->code() != protoDef::unknownError && !error->msg().starts_with("nothing answers");
}

// Also those that the client never sends. All fields are 0, which is an id of nothing.
TEST_F(Rules, EveryRequestIsAnsweredOrRefusedByItsFeature) {
  for (const Village village : {Village::New, Village::Middle, Village::Late}) {
    Begin(village);
    for (const uint16_t id : messageIds) {
      if (!(id & requestBit)) continue;
      const auto request = ProtoBufConfigUtil::GetProtoBufByType(id, {});
      const Reply reply = Send(*request);
      EXPECT_TRUE(std::ranges::any_of(reply.messages, [id](const auto& sent) { return IsReplyTo(id, *sent); }))
          << request->GetTypeName() << " in village " << static_cast<int>(village) << ": " << reply.ToString();
    }
  }
}

// The first round takes whatever a day allows; a field that a save forgets shows in the third.
TEST_F(Rules, ARestartChangesNoAnswer) {
  Begin(Village::Late);
  const auto askAll = [this] {
    server::Random::Seed(1);
    std::vector<std::string> replies;
    for (const uint16_t id : messageIds) {
      if (id & requestBit) replies.push_back(Send(*ProtoBufConfigUtil::GetProtoBufByType(id, {})).ToString());
    }
    return replies;
  };
  askAll();
  const Player before = player;
  const auto replies = askAll();
  player = before;
  Restart();
  EXPECT_EQ(askAll(), replies);
}

}  // namespace
