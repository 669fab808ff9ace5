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
    auto record = records.find(T::saveName);
    if (record == records.end()) {
      record = records.emplace(T::saveName, std::make_unique<Record<T>>(saved.value(T::saveName, T()))).first;
    }
    return static_cast<Record<T>&>(*record->second).value;
  }

  // Throws when a field or a record has another shape.
  void Load(const nlohmann::json& json);
  nlohmann::json Save() const;

  // Internal: Get calls it for each type. Throws std::logic_error when the name is taken.
  static bool RegisterRecord(const std::string& saveName, const std::type_info& type, void (*read)(Player&) = nullptr);

 private:
  template <class T>
  static void Read(Player& player) {
    player.Get<T>();
  }
  template <class T>
  static inline const bool isRegistered = RegisterRecord(T::saveName, typeid(T), Read<T>);

  struct AnyRecord {
    virtual ~AnyRecord() = default;
    virtual nlohmann::json Save() const = 0;
    virtual std::unique_ptr<AnyRecord> Clone() const = 0;
    virtual void Assign(const AnyRecord& other) = 0;
  };
  template <class T>
  struct Record : AnyRecord {
    explicit Record(T value) : value(std::move(value)) {}
    nlohmann::json Save() const override { return value; }
    std::unique_ptr<AnyRecord> Clone() const override { return std::make_unique<Record>(value); }
    void Assign(const AnyRecord& other) override { value = static_cast<const Record&>(other).value; }
    T value;
  };
  // Copies are deep. An assignment leaves each record at its address, so references to it outlive a rollback.
  struct Records : std::map<std::string, std::unique_ptr<AnyRecord>> {
    Records() = default;
    Records(const Records& other) : map() { *this = other; }
    Records& operator=(const Records& other);
  };
  Records records;
  nlohmann::json saved = nlohmann::json::object();  // as it was loaded, with records that no feature knows
};

}  // namespace server
