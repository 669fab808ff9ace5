#pragma once

#include <string>

namespace engine {
class Node;
}

// What a player has before him, for who plays without eyes: the command line and tests.
namespace Screen {

// The active node of this name, or at the end of this path of names, that lies in front; null when there is none.
engine::Node* Find(const std::string& name);
// The same, but one that a finger could press now.
engine::Node* FindPressable(const std::string& name);

}  // namespace Screen
