#pragma once

#include <cstdint>
#include <map>

#include "client/Scripts/Manager/GameMgr.h"
#include "tables/Record.h"

namespace QuenmarkConfig {
struct CounterDefine;
}

RECORD_ENUM(CounterType, BeautyContest, ECom);

// How often the player may still do something today. Each new day fills the counters again.
class CounterSystem : public IDataSave {
 public:
  CounterSystem();

  int32_t GetCounterByType(CounterType type) const;  // -1 and an error line when there is no such counter
  void RefreshCounterByType(CounterType type, int32_t newValue);
  void RefreshCounterDic();
  const QuenmarkConfig::CounterDefine* GetCounterDefineByTye(CounterType type) const;  // null when there is none

  void LoadData() override;
  void SaveData() override;

 private:
  std::map<int32_t, int32_t> _counterDic;  // counter type, what is left
};
