#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetRuneInfo();
void GetRuneComplete(uint32_t order);  // claims the rune

}  // namespace NetWorkRequest
