#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "client/Scripts/Manager/AtlasMgr.h"
#include "tables/TokenNum.h"

struct PlayerData;

// The pet of a production building, as it goes into battle.
struct PKPetData {
  int32_t BuildID = 0;
  int32_t BuildLevel = 0;
  int32_t Power = 0;  // with all additions
  AtlasMgr::Sprite Avater;
  int32_t TrainAddition = 0;
  float TrainingCoefficient = 0;
};

// What the player has. StagePropertySystem changes it.
class PlayerSystem {
 public:
  PlayerData* Player() const;  // null before the first login

  TokenNum GetGold() const;
  TokenNum GetGdp() const;
  uint64_t GetGdpNum() const;
  int32_t GetDiamond() const;
  int32_t GetHireNum() const;
  float GetCurrentBaseIncome() const;
  const std::map<int32_t, int32_t>& GetPopularityItems() const;  // item id, count
  // Of popularity items, live props and raffle tickets; any other kind raises std::out_of_range.
  int32_t GetItemNumById(int32_t itemId) const;

  // In the order of their buildings; the addition is a fraction of each pet's power.
  std::vector<PKPetData> GetPetList(float powerAddition) const;
  int32_t GetPower() const;  // of all pets, with the supervisor who is sent to fight

  // The height of the player's tower that was last taken into account.
  int32_t GetTowerNum() const;
  void SetTowerNum(int32_t towerNum);
};
