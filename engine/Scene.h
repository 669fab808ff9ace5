#pragma once

#include <memory>

#include "engine/Node.h"

namespace engine {

// All that is active, below one root the size of the screen.
class Scene {
 public:
  static Node& Root();
  // Everything at the top but what KeepAlive named is destroyed.
  static void Clear();
  static void KeepAlive(Node* node);
  // The first active component of a class in the scene; null when there is none.
  template <class T>
  static T* FindFirst() {
    return Root().GetInChildren<T>();
  }

 private:
  friend class App;
  friend class Component;
  friend class Node;
  static void Watch(Component& component);    // it became active
  static void Unwatch(Component& component);  // it is no longer
  static void Bury(Node& node);               // given up: freed at the end of the frame
  static void Bury(std::unique_ptr<Node> node);
  static void Bury(Component& component);
  static void StartNew();
  static void UpdateAll();
  static void LateUpdateAll();
  static void FreeBuried();
};

}  // namespace engine
