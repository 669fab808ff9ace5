#pragma once

#include <cstdint>

namespace server {

class Context;

// For prepared villages and tests: the points of the running season. Pays and sends nothing.
void SetLadderPoints(Context& context, int32_t points);

}  // namespace server
