#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"

namespace protoDef {
class resGetEggInfo;
}
namespace QuenmarkConfig {
struct EggDefine;
}

struct EggData {
  bool ishatch = false;     // incubated today
  int32_t hatchCount = 0;   // days incubated so far
  bool isTodayGet = false;  // today's reward is taken
};

// The egg's state for today, asked for at the start and on each new day.
class EggModel : public BaseModel {
 public:
  std::optional<EggData> eggData;  // none before the first answer
  const QuenmarkConfig::EggDefine* define = nullptr;

  void Init();

  // Both need `eggData`.
  bool IsHatched() const;
  bool IsDoneToday() const;  // incubated, or, once it has hatched, its reward taken

  void GetData();
  void ResGetData(const protoDef::resGetEggInfo& answer);
  // A failed request is never called back. Counting the incubated day is left to the callback.
  void GetEggIncubation(std::function<void()> callBack);
  void ResGetEggIncubation();
  void GetEggReward(std::function<void()> callBack);
  void ResGetEggReward();

 private:
  std::function<void()> GetEggIncubationCallBack;
  std::function<void()> GetEggRewardCallBack;
};
