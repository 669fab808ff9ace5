#include "server/player/Feature.h"

#include <ctime>
#include <stdexcept>

#include "protocol/Frames.h"

namespace server {

int64_t Context::Today() const {
  constexpr int64_t secondsPerDay = 86400;
  const auto seconds = static_cast<std::time_t>(now);
  std::tm local{};
  localtime_r(&seconds, &local);
  return (seconds + local.tm_gmtoff) / secondsPerDay;
}

void Context::Send(const google::protobuf::Message& message) { frames += Frames::Make(message); }

void Context::Refuse(protoDef::errCode code, std::string_view why) {
  protoDef::error error;
  error.set_code(code);
  error.set_msg(std::string(why));
  error.set_reqmsgid(requestId);
  Send(error);
}

std::map<std::type_index, Answers::Function>& Answers::All() {
  static auto& all = *new std::map<std::type_index, Function>;
  return all;
}

void Answers::Add(std::type_index type, Function function) {
  if (!All().emplace(type, std::move(function)).second) {
    throw std::logic_error(std::string("two answers to ") + type.name());
  }
}

std::vector<AtLogin::Function>& AtLogin::All() {
  static auto& all = *new std::vector<Function>;
  return all;
}

}  // namespace server
