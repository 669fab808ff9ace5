/*
 * Swaps one scene for another by clearing the old one and then making the new root the first
 * sibling, so that nodes kept alive come after it.
 */
#include "client/Scripts/GameEnter/GameScene.h"

#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/App.h"

void GameScene::Open(const engine::Template& scene) {
  engine::Scene::Clear();
  scene.Instantiate(nullptr)->SetAsFirstSibling();
}

void GameScene::OpenBuiltIn(const std::string& path) {
  engine::Scene::Clear();
  if (engine::Node* scene = quor::Assets::InstantiateGameObjectByResources(path)) {
    scene->SetAsFirstSibling();
  } else {
    engine::App::Quit(1);  // the package is broken
  }
}

// Made a root first, so that it no longer hangs under the scene it has to outlive.
void GameScene::KeepAlive(engine::Node* node) {
  node->SetParent(nullptr);
  engine::Scene::KeepAlive(node);
}
