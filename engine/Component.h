#pragma once

#include <functional>
#include <string>

#include "engine/Job.h"
#include "engine/Object.h"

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
// What a moment throws is logged, and the game goes on.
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
  friend class Node;
  friend class Scene;
  void Refresh();  // calls what `enabled` and the node's state ask for
  void End();      // OnDisable, OnDestroy, and all Refs read as null

  bool enabled = true;
  bool woken = false;
  bool started = false;
  bool active = false;
};

}  // namespace engine
