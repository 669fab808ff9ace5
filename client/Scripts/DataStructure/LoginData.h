#pragma once

#include <cstdint>
#include <memory>

#include "protocol/player.pb.h"

namespace quor {
class MessageBox;
}

// What the last login answer listed, for the models that start after it. Their features keep it up to date.
struct LoginData {
  google::protobuf::RepeatedPtrField<protoDef::resItem> Items;
  google::protobuf::RepeatedPtrField<protoDef::building> Buildings;  // renewed by each list of buildings
  google::protobuf::RepeatedPtrField<protoDef::supervisor> Supervisors;
  protoDef::resGetHideTask HideTask;
  uint32_t MainTaskID = 0;
  std::shared_ptr<quor::MessageBox> refusal;  // the box that shows why the server refused a login
  bool isDailyTaskFirst = false;              // until the first list of daily tasks of a run, or of a new day, has come
};
