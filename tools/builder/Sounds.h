#pragma once

#include <nlohmann/json.hpp>
#include <string>

namespace builder {

// A sound as a WAV file, one channel, 22050 samples a second, from its description in a "sounds.json";
// content/README.md tells how they are written. Throws std::runtime_error for what it can't read.
std::string MakeSound(const nlohmann::json& description);

}  // namespace builder
