#pragma once

#include <cstdint>
#include <functional>
#include <typeindex>
#include <vector>

#include "protocol/ProtoBufType.h"

struct LoginData;
struct PlayerData;
namespace google::protobuf {
class Message;
}
namespace protoDef {
enum errCode : int;
}

// What the client does with the server's messages. Each feature adds its handlers in Respond/<Feature>.cpp; the message
// that a handler takes is named by its argument, and the list at the file's end makes them known:
//
//   static void RspSetNickName(const protoDef::resSetNickName& answer) {
//     ReceiveMsg();  // only where the request was sent with the loading view
//     CachePlayerData()->PlayerName = RepairUtf8(answer.nickname());
//   }
//   static const Handlers nameHandlers{RspSetNickName, RspGetNickName};
//
// A handler copies what it keeps: the message is gone afterwards. It applies what concerns models and the ledger, skips
// a view that isn't there and logs an id that it can't place. What it throws is logged and holds up no other message.
namespace NetWorkRespond {

// Null before the first login answer; no handler but that of the login runs before it.
PlayerData* CachePlayerData();
LoginData& LastLogin();

// Takes the loading view away, unless another request still needs it.
void ReceiveMsg();

class Handlers {
 public:
  template <class... Messages>
  explicit Handlers(void (*... handlers)(const Messages&)) {
    (Add(typeid(Messages),
         [handlers](const google::protobuf::Message& message) { handlers(static_cast<const Messages&>(message)); }),
     ...);
  }

 private:
  static void Add(std::type_index type, std::function<void(const google::protobuf::Message&)> handler);
};

// What a feature does when a request came to nothing: it frees the button and asks for its state, as the server may or
// may not have granted the request. Balances need no care, see Balances.h.
//
//   static const Failure bookFailure(ProtoBufType::AchievementBookReward, NetWorkRequest::RenewAchievementBook);
//   static const Failure eggFailure({ProtoBufType::EggIncubation, ProtoBufType::EggReward}, AskForTheEgg);
//
// For a refused request it runs at once, after the Refusals. For requests that were lost or never sent it runs after
// the next login's Reconnections, once for all of them; repeatable ones are sent again instead.
class Failure {
 public:
  Failure(ProtoBufType request, std::function<void()> reaction);
  Failure(std::vector<ProtoBufType> requests, std::function<void()> reaction);
};

// What a feature does only when the answer was lost, as the server may have granted the request: it closes the dialog
// that would send it again, say. A refusal has changed nothing, so the dialog stays.
class Loss {
 public:
  Loss(ProtoBufType request, std::function<void()> reaction);
  Loss(std::vector<ProtoBufType> requests, std::function<void()> reaction);
};

// What only a refusal does, such as a toast: for one code, whatever the request was, for one request, whatever the
// code, or for both together.
//
//   static const Refusal nameRefusal(protoDef::playerNicknameLimit, [] { Message::Push(...); });
class Refusal {
 public:
  Refusal(protoDef::errCode code, std::function<void()> reaction);
  Refusal(ProtoBufType request, std::function<void()> reaction);
  Refusal(ProtoBufType request, protoDef::errCode code, std::function<void()> reaction);
};

// What a feature takes from the login's answer, LastLogin(), when a lost connection is back.
class Reconnection {
 public:
  explicit Reconnection(std::function<void()> reaction);
};

// Calls the message's handler; main thread.
void Dispatch(const google::protobuf::Message& message);
// Run each Failure, and after losses each Loss, that names one of these requests, once.
void DispatchRefusal(ProtoBufType request);
void DispatchLosses(const std::vector<ProtoBufType>& requests);

}  // namespace NetWorkRespond
