#include "server/player/Feature.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <iostream>
#include <stdexcept>

#include "protocol/Frames.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"

namespace server {

constexpr int64_t secondsPerDay = 86400;

static int64_t LocalSeconds(double unixTime) {
  const auto seconds = static_cast<std::time_t>(unixTime);
  std::tm local{};
  localtime_r(&seconds, &local);
  return seconds + local.tm_gmtoff;
}

int64_t Context::Today() const { return LocalSeconds(now) / secondsPerDay; }

int32_t Context::SecondOfDay() const { return static_cast<int32_t>(LocalSeconds(now) % secondsPerDay); }

uint32_t Context::SecondsUntil(double time) const { return FloatTools::ToInt32(std::ceil(std::max(time - now, 0.0))); }

void Context::Limit(double& end, double longest) const { end = std::min(end, now + longest); }

const QuenmarkConfig::GeneralDefine& Context::General(QuenmarkConfig::GeneralType type) const {
  static const QuenmarkConfig::GeneralDefine nothing;
  return *tables.GetGeneralByGeneral_Type(type, &nothing);
}

// A mistake in one feature is one refused request.
void Context::Answer(const google::protobuf::Message& request) {
  const auto answer = Answers::All().find(typeid(request));
  if (answer == Answers::All().end()) return Refuse(protoDef::paramError, "nothing answers " + request.GetTypeName());
  const Player before = player;
  try {
    answer->second(*this, request);
  } catch (const std::exception& error) {
    std::clog << request.GetTypeName() << ": " << error.what() << std::endl;
    Refuse(protoDef::unknownError, error.what());
  }
  if (isRefused) player = before;
}

void Context::Send(const google::protobuf::Message& message) { frames += Frames::Make(message); }

void Context::Refuse(protoDef::errCode code, std::string_view why) {
  isRefused = true;
  frames.clear();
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
