#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>

#include "engine/base/Object.h"
#include "engine/scene/Job.h"

namespace engine {

class Node;

// A piece of behaviour that sits on a node. The engine calls its moments in this order:
//
//   Awake      once, when the node is first active in the scene, inside the call that made it so
//   OnEnable   each time that component and node become active together, right after Awake the first time
//   Start      once, before the first Update; the next frame for what woke in this one
//   Update     every frame while enabled
//   LateUpdate every frame, after the Update of all others
//   OnDisable  each time that component or node stops being active, destruction included
//   OnDestroy  once, inside the call that destroys it, if it ever woke
//
// When a subtree becomes active, all of its nodes count as active before the first of its components wakes.
//
// What a moment throws is logged, and the game goes on. A class that overrides a moment leaves it public.
class Component : public Object {
 public:
  // The node that it sits on for its whole life; set before Awake, not yet in the constructor.
  Node* node = nullptr;

  virtual void Awake() {}
  virtual void OnEnable() {}
  virtual void Start() {}
  virtual void Update() {}
  virtual void LateUpdate() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}

  // The application left the screen or came back, got or lost the focus, or is about to end.
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationFocus(bool /*focused*/) {}
  virtual void OnApplicationQuit() {}

  bool Enabled() const { return enabled; }
  void SetEnabled(bool value);
  // Enabled, on a node that is active in the scene.
  bool ActiveAndEnabled() const { return active; }

  // The name of its class, as templates write it.
  const std::string& ClassName() const;

  // Runs a job that ends for good when this component's node is deactivated or destroyed. The first step
  // runs inside this call. On an inactive node nothing runs.
  JobHandle StartJob(Job job);

  // Calls back after so many seconds of game time, also when the node is hidden by then; not when it is destroyed.
  void Invoke(float seconds, std::function<void()> call);

  // Removes this component alone; the node stays.
  void Destroy();

 private:
  friend class App;
  friend class Node;
  friend class Scene;
  friend class TemplateLoader;
  template <class T>
  friend std::unique_ptr<T> MakeComponent();

  void Refresh();  // calls what `enabled` and the node's state ask for
  void End();      // the last calls; from then on all Refs read as null
  template <class Call>
  void Run(const char* moment, Call call) {
    try {
      call();
    } catch (const std::exception& error) {
      Report(moment, error);
    }
  }
  void Report(const char* moment, const std::exception& error);

  bool enabled = true;
  bool woken = false;
  bool started = false;
  bool active = false;
  bool ending = false;
  bool hasJobs = false;
  bool updates = false;
  bool lateUpdates = false;
  int updateSlot = -1;  // in the scene's lists
  int lateUpdateSlot = -1;
};

// Only classes that override Update or LateUpdate are called every frame.
template <class T>
std::unique_ptr<T> MakeComponent() {
  auto made = std::make_unique<T>();
  made->updates = !std::is_same_v<decltype(&T::Update), void (Component::*)()>;
  made->lateUpdates = !std::is_same_v<decltype(&T::LateUpdate), void (Component::*)()>;
  return made;
}

}  // namespace engine
