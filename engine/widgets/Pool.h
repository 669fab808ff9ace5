#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace engine {

// Hands out copies of its templates and takes them back. Copies are active, the last child of `parent`; given back
// they are hidden below the pool's own node.
class Pool : public Component {
 public:
  std::string poolName;              // under which Find knows it; may be empty
  std::vector<Ref<Node>> templates;  // hidden when the pool wakes
  Ref<Node> parent;                  // null: the pool's own node

  static Pool* Find(const std::string& poolName);

  Node* Spawn(Node* under = nullptr);                                   // of the first template
  Node* Spawn(const std::string& templateName, Node* under = nullptr);  // null when there is no such template
  Node* SpawnLike(Node& original, Node* under = nullptr);               // of any node, which may lie outside the pool
  // Harmless for a copy that is back already or destroyed.
  void Despawn(Node* copy);
  void Despawn(Node* copy, float seconds);  // later, unless it was handed out anew by then
  void DespawnAll();
  int SpawnedCount() const;

  void Awake() override;
  void OnDestroy() override;

 private:
  struct Copy {
    Ref<Node> node;
    Ref<Node> original;
    bool out;
    int uses;  // tells a late return of an earlier use from one of the present
  };
  Copy* FindCopy(const Node* node);
  std::vector<Copy> copies;
};

}  // namespace engine
