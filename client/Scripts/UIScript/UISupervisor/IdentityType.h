#pragma once

#include <cstdint>

// What a supervisor is picked for; the roster is opened with it.
enum class IdentityType : int32_t { Anchor, Beauty, Building, PVE, None, Enterprise };
