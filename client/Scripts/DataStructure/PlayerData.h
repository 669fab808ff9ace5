#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "tables/TokenNum.h"

class Supervisor;

// The player's own record. Whoever changes it tells the views through EventCenter.
//
// The first login answer makes it, and it stays the same object for the whole run: keeping a pointer to it, or to one
// of its maps, is fine.
struct PlayerData {
  std::map<int32_t, std::shared_ptr<Supervisor>> spvsrDic;
  std::map<int32_t, int32_t> PopularityItemDic;  // item id, count
  std::map<int32_t, int32_t> LivePropDic;
  int32_t RaffleNum = 0;
  int32_t HireNum = 0;
  int32_t ArenaNum = 0;
  int32_t FragmentNum = 0;
  int32_t IslandProp = 0;
  int32_t PlayerID = 0;
  float towerAddition = 0;
  TokenNum goldNum;
  TokenNum gdpNum;
  int32_t diamond = 0;
  float baseIncome = 0;  // what all production is multiplied by
  std::string PlayerName;
  int32_t GDPRank = 0;
};
