#pragma once

#include <string>

namespace QuenmarkConfig {

// Puts the replacement character in the place of each byte that belongs to no character.
void RepairUtf8(std::string& text);

}  // namespace QuenmarkConfig
