/*
 * Describes eggs, the levels of pet training and the lines of talk that go with it.
 */
#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

constexpr int32_t eggUnlockGdp = 150000;

struct EggDefine {
  int32_t Interval = 0;
  std::string LimitGDP;
  int32_t IshatchCount = 0;
  std::vector<RewardItem> Rewards;
  std::vector<KeyInt_ValueString> topic_front;
  std::vector<AtlasStructure> heads_front;
  std::vector<int32_t> heads_front_ID;
  std::vector<std::string> names_front;
  std::vector<std::string> spinePath;
  RECORD_MEMBERS(Interval, LimitGDP, IshatchCount, Rewards, topic_front, heads_front, heads_front_ID, names_front,
                 spinePath);
};

// GetPetPower picks the row by Level and multiplies Addition by the coefficient of the building's
// stage; a level without a row adds nothing and is reported.
struct TrainingDefine {
  int32_t Level = 0;
  int32_t Time = 0;
  int32_t Addition = 0;
  int32_t AdditionLv = 0;
  RECORD_MEMBERS(Level, Time, Addition, AdditionLv);
};

struct TrainingTalkDefine {
  int32_t ID = 0;
  std::vector<std::string> Des;
  RECORD_MEMBERS(ID, Des);
};

}  // namespace QuenmarkConfig
