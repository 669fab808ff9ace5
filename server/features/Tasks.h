#pragma once

#include <cstdint>

#include "tables/TaskTables.h"

// What other features tell the daily tasks and the runes, once they have granted a request:
//
//   CountTask(context, TaskType::PVECount);
//   ReportToRune(context, RuneType::PVE, order);
namespace server {

class Context;
using QuenmarkConfig::RuneType;
using QuenmarkConfig::TaskType;

// Counts towards today's task of this type, if there is one, and tells the client when that completes it.
void CountTask(Context& context, TaskType type, int64_t times = 1);

// Adds to the rune's progress or replaces it, as its row says. Does nothing once the target is reached.
void ReportToRune(Context& context, RuneType type, int64_t amount = 1);

// The row's Reward once the rune is claimed; 1 until then.
float RuneFactor(Context& context, RuneType type);

}  // namespace server
