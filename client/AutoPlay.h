#pragma once

#include <string>
#include <vector>

namespace engine {
class Node;
}

// Plays by itself what the command line or a test asks for.
namespace AutoPlay {

// The active node of this name, or at the end of this path of names, that lies in front; null when there is none.
engine::Node* Find(const std::string& name);
// The same, but one that a finger could press now.
engine::Node* FindPressable(const std::string& name);

// Presses one after the other, each as soon as it can be. One that can't be pressed within a minute of game time ends
// the game with status 1.
void Tap(std::vector<std::string> names);

}  // namespace AutoPlay
