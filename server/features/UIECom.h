#pragma once

#include <cstdint>

#include "server/player/Feature.h"

// What live selling needs of the market and the warehouse.
namespace server {

// Refuses the request and returns false while the e-commerce building doesn't stand.
[[nodiscard]] bool RequireEComBuilding(Context& context);

// What the whole stock sells for on the market that the client was last told of; 0 when there is none.
uint64_t StockWorth(Context& context);
void EmptyWarehouse(Context& context);

}  // namespace server
