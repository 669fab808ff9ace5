#pragma once

#include <cstdint>

namespace NetWorkRequest {

void ArenaStart(uint32_t stage);
void ArenaChallenge();  // with the supervisor of the map's fights
void ArenaSettle();
void ArenaMaxTimes();  // the best streak; the server also pays out a run that was left open

}  // namespace NetWorkRequest
