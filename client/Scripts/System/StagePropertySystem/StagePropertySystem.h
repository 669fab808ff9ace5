#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <vector>

#include "tables/ItemTables.h"
#include "tables/TokenNum.h"

struct PlayerData;

// An amount of gold or GDP in whatever form the caller has it: `AddGold("1.5W")`, `ConsumeGold(row->Price)`.
struct WrittenAmount {
  TokenNum value;
  std::string written;  // as the caller had it; nothing for a big number

  WrittenAmount(const TokenNum& value) : value(value) {}
  WrittenAmount(std::integral auto number) : value(number), written(std::to_string(number)) {}
  WrittenAmount(const std::string& text) : value(text), written(text) {}
  WrittenAmount(const char* text) : WrittenAmount(std::string(text)) {}

  std::string Text() const { return written.empty() ? value.TokenCountText() : written; }
};

// The ledger of what the player owns. Each change is told through EventCenter when the record has its new value;
// nothing goes to the server.
//
// Whatever spends returns whether the player could pay; a holding that is too small stays as it is.
class StagePropertySystem {
 public:
  StagePropertySystem();

  void AddGold(const WrittenAmount& amount);
  bool ConsumeGold(const WrittenAmount& amount);
  void AddGDP(const WrittenAmount& amount);
  void UpdateGDP(int32_t total);

  // Without `isConsume` only asks. Who has too few is told so and sent to the store, in both cases.
  bool ConsumeDiamond(int32_t value, bool isConsume);

  // Items of any kind, gold (1001), diamonds (1002) and GDP (1003) among them.
  void AddItem(int32_t itemID, int32_t number);
  void AddItem(int32_t itemID, uint64_t number);  // gold, diamonds and GDP; any other item is left out
  void AddItem(const QuenmarkConfig::RewardItem& item);
  void AddItem(const std::vector<QuenmarkConfig::RewardItem>& items);
  void AddItemMultiple(int32_t itemID, int32_t number, float ratio);
  void AddItemMultiple(const QuenmarkConfig::RewardItem& item, float ratio);
  void AddItemMultiple(const std::vector<QuenmarkConfig::RewardItem>& items, float ratio);
  void UpdateItem(int32_t itemID, int32_t number);  // sets the count to what the server says
  bool ConsumeItem(int32_t itemID, int32_t number);
  bool ConsumeItem(const QuenmarkConfig::RewardItem& item);

  // How many things of this price the player can pay for.
  int32_t CalculateAvailableNum(QuenmarkConfig::PropertyDefine type, const TokenNum& price) const;
  int32_t CalculateAvailableNum(QuenmarkConfig::PropertyDefine type, int32_t price) const;

  // What all production is multiplied by.
  void AddBaseIncomeRatio(int32_t hundredths);
  void AddBaseIncomeRatio(float ratio);
  void UpdateBaseIncomeRatio(int32_t hundredths);

  void AddLiveProps(int32_t id, int32_t number);
  void AddIslandPropItem(int32_t number);
  void AddIncomeItem(int32_t id, int32_t number);  // the production of as many minutes, or diamonds

 private:
  struct Stock;

  void UpdatedGold(int32_t total);
  void AddDiamond(int32_t value);
  void UpdateDiamond(int32_t total);
  void AddProperty(int32_t itemID, int32_t number);
  void UpdateProperty(int32_t itemID, int32_t number);
  bool ConsumeProperty(int32_t itemID, int32_t number);
  void UnlockSkin(int32_t itemID);

  int32_t* FindCount(const Stock& stock, int32_t itemID);
  void SetCount(const Stock& stock, int32_t itemID, int32_t count);
  void AddToStock(const Stock& stock, int32_t itemID, int32_t number);
  bool ConsumeStock(const Stock& stock, int32_t itemID, int32_t number);

  PlayerData& _cachePlayer;
};

// The game's ledger: `Ledger().AddItem(row->RewardList)`. Throws before the systems are made, which is before any
// controller starts.
StagePropertySystem& Ledger();
