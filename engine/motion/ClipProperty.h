#pragma once

#include "engine/motion/Clip.h"

namespace engine {

// 0 where the node has nothing of the kind.
float GetProperty(const Node& node, Clip::Property property);
void SetProperty(Node& node, Clip::Property property, float value);

}  // namespace engine
