#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"

struct PKPetData;

// One fighter.
struct BuildInfo {
  int32_t BuildID = 0;  // the building row whose pet it is
  int32_t BuildLevel = 0;
  bool IsPlayer = false;
  std::string SpinePath;  // of its figure; empty when the row is missing
  int32_t Attack = 0;     // its power, which is also its full hit points
  int32_t HP = 0;

  BuildInfo(int32_t buildType, int32_t attackValue);  // an enemy of a random stage
  explicit BuildInfo(const PKPetData& petData);
};

// The two sides of a fight, each with one fighter for every production building. Beaten fighters leave the lists; the
// two powers stay.
class UIPKModel : public BaseModel {
 public:
  using Side = std::vector<std::shared_ptr<BuildInfo>>;

  Side PlayerList;
  Side OtherList;
  int32_t SelfPower = 0;
  int32_t OtherPower = 0;

  void SetSelfData(float addition);
  void SetOtherData(uint32_t power);

  // `count` random shares that add up to `sum`. Each is at least `min`, as far as the sum allows.
  static std::vector<int32_t> RandomSplitInteger(int32_t sum, int32_t count, int32_t min = 0);
};
