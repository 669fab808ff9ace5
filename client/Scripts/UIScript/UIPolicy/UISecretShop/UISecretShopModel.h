#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "tables/SecretShopCondition.h"
#include "tables/StoreTables.h"

// The secret shop's goods and the conditions that unlock it. The shop's red dot lights each time that a condition comes
// to hold which didn't at start-up.
class UISecretShopModel : public BaseModel {
 public:
  using Condition = QuenmarkConfig::SecretShopCondition;

  // In the order of Condition.
  std::vector<int32_t> UnlockConditions;
  std::vector<std::string> UnlockDescriptions;
  std::map<int32_t, int32_t> secretItemIDs;  // a piece's item id, the first row that sells it

  void Init();

  bool IsConditionMet(Condition condition) const;
  bool IsSecretShopUnlocked();  // once true, it stays so for the run

  const std::string& GetLockSceneWords() const;
  const std::string& GetUnlockSceneWords() const;
  const std::vector<QuenmarkConfig::RewardItem>& GetAllShopItems() const { return shopItems; }
  const QuenmarkConfig::SecretShopItemDefine* GetItemInfoByID(int32_t id) const;  // null without a row
  const std::string& GetFullPath() const { return _fullPath; }

 private:
  void InitData();
  void AddListener();
  void CheckCommitte() { Check(Condition::Committee); }
  void CheckChapter();
  void CheckGdp() { Check(Condition::Gdp); }
  void Check(Condition condition);

  std::vector<QuenmarkConfig::RewardItem> shopItems;
  std::string _fullPath;
  std::map<Condition, bool> wasMet;
  bool isChapterKnown = false;
  bool SecretShopUnlock = false;
};
