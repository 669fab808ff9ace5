#pragma once

#include <string>

#include "tools/builder/Json.h"

namespace builder {

// A sound as a WAV file, one channel, 22050 samples a second, from its description: a member of a "sounds.json",
// whose name is the path. content/Common/README.md tells how it is written. Throws ContentError for what it can't read.
std::string MakeSound(const Json& description);

}  // namespace builder
