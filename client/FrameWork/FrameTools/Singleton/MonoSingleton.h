#pragma once

#include <atomic>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Type.h"

// The one component of a class: found in the scene, or else made there on a node of its own that outlives the scene.
// Instance() is null once the game is quitting:
//
//   if (AudioManager* audio = AudioManager::Instance()) audio->PlaySound(name);
//
// Other threads may ask only after the main thread has. The class is named by COMPONENT in its source file, and what
// it overrides of the three moments below calls the base first. A second component of the class destroys its node, and
// is no longer Alive() when the base's Awake returns.
template <class T>
class MonoSingleton : public engine::Component {
 public:
  static T* Instance() {
    if (quitting) return nullptr;
    if (T* known = instance) return known;
    if (T* found = engine::Scene::FindFirst<T>()) return instance = found;
    engine::Node* node = engine::Node::Make(engine::TypeOf<T>().name, &engine::Scene::Root());
    engine::Scene::KeepAlive(node);
    return instance = node->Add<T>();
  }

  void Awake() override {
    if (instance && instance != this) {
      node->Destroy();
    } else {
      instance = static_cast<T*>(this);
    }
  }
  void OnApplicationQuit() override {
    MyLog::LogStackInfo("MonoSingleton  OnApplicationQuit");
    Forget();
  }
  void OnDestroy() override { Forget(); }

 private:
  void Forget() {
    if (instance != this) return;
    quitting = true;
    instance = nullptr;
  }

  static inline std::atomic<T*> instance = nullptr;
  static inline std::atomic<bool> quitting = false;
};
