#pragma once

#include <cstdint>

namespace server {

class Context;

// For prepared villages and tests: the first places that count towards the hidden supervisor.
void SetContestWins(Context& context, uint32_t wins);

}  // namespace server
