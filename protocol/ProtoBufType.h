#pragma once

#include <cstdint>

// The ids of all messages, as MessageIds.inc lists them.
enum class ProtoBufType : std::uint16_t {
#define MESSAGE(number, name, type) name = number,
#include "protocol/MessageIds.inc"
#undef MESSAGE
};
