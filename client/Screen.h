#pragma once

#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Job.h"

namespace engine {
class Node;
}

// What a player has before him, for who plays without eyes: the command line and tests.
namespace Screen {

// The active node of this name, or at the end of this path of names, that lies in front; null when there is none.
engine::Node* Find(const std::string& name);
// The same, but one that a finger could press now.
engine::Node* FindPressable(const std::string& name);
// The controls that a finger could press now, each by a path that finds it, with commas between them.
std::string ListPressable();
// The button, toggle or input field that a touch on this node reaches; null when there is none.
const engine::Node* ControlOf(const engine::Node& touched);

// Gestures that begin in the node's middle and take some frames. A drag's `way` is in canvas units, y upwards; the
// finger is lifted while it still moves.
engine::JobHandle Hold(const engine::Node& node, double seconds);
engine::JobHandle Drag(const engine::Node& node, engine::Vector2 way);

// A window's size, written "360x640". Throws std::invalid_argument.
engine::Vector2 ReadSize(const std::string& text);

}  // namespace Screen
