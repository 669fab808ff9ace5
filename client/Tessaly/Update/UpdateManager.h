#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Job.h"

// Brings the player from the logo to the game.
class UpdateManager : public engine::Component {
 public:
  static constexpr const char* gameScene = "Assets/Scenes/Main.prefab";

  // What the game does when its content is there, and whether it is ready for its main scene.
  static inline std::vector<std::function<void()>> loadGameData;
  static inline std::function<bool()> loadGameSceneAsync;

  void Start() override;

  // Ends the game, and says why.
  static void QuitBecause(const std::string& reason);

 private:
  engine::Job LoadGameScene();
  engine::Job LoadGameSceneAsync();
};
