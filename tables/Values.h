#pragma once

#include "tables/Record.h"

namespace QuenmarkConfig {

struct RewardItem {
  int32_t ItemID = 0;
  int32_t ItemNumber = 0;
  RECORD_MEMBERS(ItemID, ItemNumber);
};

struct AtlasStructure {
  std::string AtlasPath;
  std::string SpriteName;
  RECORD_MEMBERS(AtlasPath, SpriteName);
};

struct RangeIntValue {
  int32_t Min = 0;
  int32_t Max = 0;
  RECORD_MEMBERS(Min, Max);
};

struct RangeFloatValue {
  float Min = 0;
  float Max = 0;
  RECORD_MEMBERS(Min, Max);
};

struct GlobalsVector3 {
  float x = 0;
  float y = 0;
  float z = 0;
  RECORD_MEMBERS(x, y, z);
};

struct KeyInt_ValueInt {
  int32_t Int_Key = 0;
  int32_t Int_Value = 0;
  RECORD_MEMBERS(Int_Key, Int_Value);
};

struct KeyInt_ValueString {
  int32_t Int_Key = 0;
  std::string String_Value;
  RECORD_MEMBERS(Int_Key, String_Value);
};

}  // namespace QuenmarkConfig
