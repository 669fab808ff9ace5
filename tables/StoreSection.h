#pragma once

#include <cstdint>

#include "tables/StoreTables.h"

namespace QuenmarkConfig {

// The values of a store row's TitleID. A row with any other is not for sale.
enum class StoreSection : int32_t { Vip, Diamonds, Immediate, Props };

inline StoreSection SectionOf(const StoreDefine& row) { return static_cast<StoreSection>(row.TitleID); }

}  // namespace QuenmarkConfig
