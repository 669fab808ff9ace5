#pragma once

#include <string>

namespace engine {
class Node;
class Template;
}  // namespace engine

// The scenes of the game. One takes the place of the other; what outlives them lies in front of them.
class GameScene {
 public:
  static constexpr const char* Logo = "Scenes/Logo";
  static constexpr const char* AssetsUpdate = "Scenes/AssetsUpdate";

  static void Open(const engine::Template& scene);
  static void OpenBuiltIn(const std::string& path);

  // Lets a node of a scene outlive it.
  static void KeepAlive(engine::Node* node);
};
