#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <typeinfo>

namespace server {

// What the server knows of a player: what all features share, and each feature's own record, which it gets by type.
// A record stands in an unnamed namespace unless others need it. Two with one `saveName` stop the program at its start.
//
//   struct Guide {
//     static constexpr const char* saveName = "guide";
//     uint32_t step = 0;
//     NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Guide, step)
//   };
//   context.player.Get<Guide>().step = 3;  // saved by itself
class Player {
 public:
  // The items that are money.
  static constexpr uint32_t Gold = 1001;
  static constexpr uint32_t Diamond = 1002;
  static constexpr uint32_t GDP = 1003;

  uint32_t id = 0;
  std::string name;
  std::map<uint32_t, uint64_t> items;     // how many of each, money included
  uint32_t coinRate = 0;                  // gold per second of all buildings; the city keeps it up
  uint32_t totalIncome = 100;             // income factor in hundredths
  double lastSeen = 0;                    // Unix time
  int64_t day = 0;                        // the last one whose beginning the client was told of
  double away = 0;                        // seconds before the last login for which offline income is paid
  uint64_t earnedAway = 0;                // gold of all times away that waits for being claimed
  std::map<uint32_t, uint64_t> adReward;  // what a watched advert gives once more; each claim that allows it sets this

  uint64_t Count(uint32_t item) const;
  // These two only count. Rewards and prices go through Give and Pay of features/Rewards.h, which know the kinds.
  void Add(uint32_t item, uint64_t number);
  bool Take(uint32_t item, uint64_t number);  // false when there isn't so much: nothing is taken then

  template <class T>
  T& Get() {
    static_cast<void>(isRegistered<T>);
    auto& record = records[T::saveName];
    if (!record) record = std::make_unique<Record<T>>(saved.value(T::saveName, T()));
    return static_cast<Record<T>&>(*record).value;
  }

  void Load(const nlohmann::json& json);
  nlohmann::json Save() const;

  // Internal: Get calls it for each type. Throws std::logic_error when the name is taken.
  static bool RegisterRecord(const std::string& saveName, const std::type_info& type);

 private:
  template <class T>
  static inline const bool isRegistered = RegisterRecord(T::saveName, typeid(T));

  struct AnyRecord {
    virtual ~AnyRecord() = default;
    virtual nlohmann::json Save() const = 0;
  };
  template <class T>
  struct Record : AnyRecord {
    explicit Record(T value) : value(std::move(value)) {}
    nlohmann::json Save() const override { return value; }
    T value;
  };
  std::map<std::string, std::unique_ptr<AnyRecord>> records;
  nlohmann::json saved = nlohmann::json::object();  // keeps the records that nobody has asked for yet
};

}  // namespace server
