#include "server/Feature.h"

#include <algorithm>
#include <ctime>
#include <limits>
#include <stdexcept>

#include "protocol/Frames.h"
#include "tables/Values.h"

namespace server {

uint64_t Player::Count(uint32_t item) const {
  const auto found = items.find(item);
  return found == items.end() ? 0 : found->second;
}

void Player::Give(uint32_t item, uint64_t number) {
  uint64_t& count = items[item];
  count += std::min(number, std::numeric_limits<uint64_t>::max() - count);
}

void Player::Give(const std::vector<QuenmarkConfig::RewardItem>& rewards) {
  for (const QuenmarkConfig::RewardItem& item : rewards) {
    Give(static_cast<uint32_t>(item.ItemID), static_cast<uint64_t>(std::max(item.ItemNumber, 0)));
  }
}

bool Player::Take(uint32_t item, uint64_t number) {
  if (Count(item) < number) return false;
  if (number) items[item] -= number;
  return true;
}

void Player::Load(const nlohmann::json& json) {
  saved = json;
  id = json.at("id");
  name = json.at("name");
  coinRate = json.at("coinRate");
  totalIncome = json.at("totalIncome");
  lastSeen = json.at("lastSeen");
  day = json.value("day", int64_t{0});
  earnedAway = json.value("earnedAway", uint64_t{0});
  for (const auto& [item, count] : json.at("items").items()) items[std::stoul(item)] = count;
}

nlohmann::json Player::Save() const {
  nlohmann::json json = saved;
  json["id"] = id;
  json["name"] = name;
  json["coinRate"] = coinRate;
  json["totalIncome"] = totalIncome;
  json["lastSeen"] = lastSeen;
  json["day"] = day;
  json["earnedAway"] = earnedAway;
  nlohmann::json& counts = json["items"] = nlohmann::json::object();
  for (const auto& [item, count] : items) counts[std::to_string(item)] = count;
  for (const auto& [key, record] : records) json[key] = record->Save();
  return json;
}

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
