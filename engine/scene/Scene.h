#pragma once

#include <memory>

#include "engine/scene/Node.h"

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

  // Something that is drawn has changed, so the next frame is drawn.
  static void MarkDirty() { dirty.picture = dirty.clips = true; }
  // The same, and other things may be visible now, or in another order or opacity.
  static void MarkTreeChanged() { dirty = {true, true, true}; }

 private:
  // What the renderer has to work out again; it clears each flag when it has.
  struct Dirty {
    bool picture;
    bool clips;    // where the clip areas lie
    bool visible;  // the list of what is drawn
  };
  static inline Dirty dirty{true, true, true};
  friend class Renderer;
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
