#pragma once

#include <cstdint>

#include "protocol/player.pb.h"

// What the last login answer listed, for the models that start after it. Their features keep it up to date.
struct LoginData {
  google::protobuf::RepeatedPtrField<protoDef::resItem> Items;
  google::protobuf::RepeatedPtrField<protoDef::building> Buildings;  // renewed by each list of buildings
  google::protobuf::RepeatedPtrField<protoDef::supervisor> Supervisors;
  protoDef::resGetHideTask HideTask;
  uint32_t MainTaskID = 0;
  bool isDailyTaskFirst = false;  // until the first list of daily tasks of a run, or of a new day, has come
};
