#include "server/player/Player.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace server {

namespace {

struct RecordType {
  const std::type_info* type;
  void (*read)(Player&);
};

std::map<std::string, RecordType>& RecordTypes() {
  static auto& types = *new std::map<std::string, RecordType>;
  return types;
}

}  // namespace

uint64_t Player::Count(uint32_t item) const {
  const auto found = items.find(item);
  return found == items.end() ? 0 : found->second;
}

void Player::Add(uint32_t item, uint64_t number) {
  uint64_t& count = items[item];
  count += std::min(number, std::numeric_limits<uint64_t>::max() - count);
}

bool Player::Take(uint32_t item, uint64_t number) {
  if (Count(item) < number) return false;
  if (number) items[item] -= number;
  return true;
}

bool Player::RegisterRecord(const std::string& saveName, const std::type_info& type, void (*read)(Player&)) {
  const bool isOwnField = Player().Save().contains(saveName);
  if (isOwnField || *RecordTypes().emplace(saveName, RecordType{&type, read}).first->second.type != type) {
    throw std::logic_error("two records are saved as \"" + saveName + "\"");
  }
  return true;
}

Player::Records& Player::Records::operator=(const Records& other) {
  std::erase_if(*this, [&](const auto& entry) { return !other.contains(entry.first); });
  for (const auto& [name, record] : other) {
    std::unique_ptr<AnyRecord>& own = (*this)[name];
    if (!own) {
      own = record->Clone();
    } else if (own->Save() != record->Save()) {
      own->Assign(*record);
    }
  }
  return *this;
}

void Player::Load(const nlohmann::json& json) {
  *this = Player();
  saved = json;
  id = json.at("id");
  name = json.at("name");
  coinRate = json.at("coinRate");
  totalIncome = json.at("totalIncome");
  lastSeen = json.at("lastSeen");
  day = json.value("day", int64_t{0});
  earnedAway = json.value("earnedAway", uint64_t{0});
  for (const auto& [item, count] : json.at("items").items()) items[std::stoul(item)] = count;
  adReward = json.value("adReward", adReward);
  for (const auto& [saveName, record] : RecordTypes()) {
    if (json.contains(saveName)) record.read(*this);
  }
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
  json["adReward"] = adReward;
  nlohmann::json& counts = json["items"] = nlohmann::json::object();
  for (const auto& [item, count] : items) counts[std::to_string(item)] = count;
  for (const auto& [key, record] : records) json[key] = record->Save();
  return json;
}

}  // namespace server
