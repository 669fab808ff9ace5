#include "client/Scripts/Network/NetWorkRespond.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <unordered_map>

#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "engine/base/Log.h"
#include "protocol/public.pb.h"

namespace NetWorkRespond {

namespace {

using Handler = std::function<void(const google::protobuf::Message&)>;

std::unordered_map<std::type_index, Handler>& HandlerTable() {
  static auto& table = *new std::unordered_map<std::type_index, Handler>;
  return table;
}

struct FailureReaction {
  std::vector<ProtoBufType> requests;
  std::function<void()> run;
  bool isForRefusals;
};

std::vector<FailureReaction>& FailureReactions() {
  static auto& reactions = *new std::vector<FailureReaction>;
  return reactions;
}

void RunFailures(const std::vector<ProtoBufType>& requests, bool areRefused) {
  for (const FailureReaction& reaction : FailureReactions()) {
    if (areRefused && !reaction.isForRefusals) continue;
    const bool isConcerned = std::ranges::find_first_of(requests, reaction.requests) != requests.end();
    if (isConcerned) engine::Guard("failure", reaction.run);
  }
}

}  // namespace

Failure::Failure(ProtoBufType request, std::function<void()> reaction)
    : Failure(std::vector{request}, std::move(reaction)) {}

Failure::Failure(std::vector<ProtoBufType> requests, std::function<void()> reaction) {
  FailureReactions().push_back({std::move(requests), std::move(reaction), true});
}

Loss::Loss(ProtoBufType request, std::function<void()> reaction) : Loss(std::vector{request}, std::move(reaction)) {}

Loss::Loss(std::vector<ProtoBufType> requests, std::function<void()> reaction) {
  FailureReactions().push_back({std::move(requests), std::move(reaction), false});
}

void DispatchRefusal(ProtoBufType request) { RunFailures({request}, true); }
void DispatchLosses(const std::vector<ProtoBufType>& requests) { RunFailures(requests, false); }

void Handlers::Add(std::type_index type, Handler handler) {
  if (!HandlerTable().emplace(type, std::move(handler)).second) {
    throw std::logic_error(std::string("two handlers for ") + type.name());
  }
}

void Dispatch(const google::protobuf::Message& message) {
  const std::type_index type = typeid(message);
  const auto found = HandlerTable().find(type);
  if (found == HandlerTable().end()) {
    engine::LogError("no feature handles " + message.GetTypeName());
  } else if (!CachePlayerData() && type != typeid(protoDef::resLogin) && type != typeid(protoDef::error)) {
    engine::LogError("came before the login's answer: " + message.GetTypeName());
  } else {
    engine::Guard(message.GetTypeName(), [&] { found->second(message); });
  }
}

void ReceiveMsg() {
  if (NetWorkMgr* network = NetWorkMgr::Instance()) network->ReceiveMsg();
}

LoginData& LastLogin() {
  static auto& data = *new LoginData;
  return data;
}

}  // namespace NetWorkRespond
