#pragma once

#include <cstdint>

namespace server {

class Context;

// The meadow with its battle map opens at a GDP of its own.
bool IsMeadowOpen(const Context& context);

// The order of the last stage of the chapter map that the player has cleared; 0: none.
int32_t LastClearedOrder(Context& context);
void SetLastClearedOrder(Context& context, int32_t order);  // for prepared players; pays nothing

// The power of all pets, exactly as the client counts it. A supervisor who isn't owned, or 0, adds nothing.
int32_t TeamPower(Context& context, uint32_t supervisorID);

}  // namespace server
