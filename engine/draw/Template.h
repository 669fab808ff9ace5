#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Asset.h"
#include "engine/scene/Node.h"

namespace engine {

// A stored tree of nodes and components, of which any number of copies can be made.
//
// Its text is JSON, an object a node:
//
//   {"name": "Sure", "anchor": "bottom", "pos": [0, 40], "size": [240, 80], "active": true,
//    "Image": {"sprite": "Assets/…/Common.atlas:button"}, "MyButton": {}, "children": [ … ]}
//
// Members that begin with a capital are components with their fields. The rest is optional:
//   anchor   "center" (the default), "top", "bottom", "left", "right", "topLeft", "topRight", "bottomLeft",
//            "bottomRight", "stretch", "stretchTop", "stretchBottom", "stretchLeft", "stretchRight",
//            or [minX, minY, maxX, maxY]; the pivot follows a named one
//   pivot, pos, size, scale (a number or [x, y]), rotation, z, opacity, active
//   offsets  [left, bottom, right, top]: distances from the anchors' edges inwards, in place of pos and size
// A reference is a name or a path from the component's node, or from the template's root when it begins with "/".
// A picture out of a set is "path of the set:name of the picture".
class Template : public Asset {
 public:
  // Throws TemplateError, which names template, node and field.
  static std::shared_ptr<Template> Parse(const std::string& name, std::string_view json);

  // A copy below `parent`, or at the top of the scene; named like the template's root.
  Node* Instantiate(Node* parent) const { return root->Clone(parent); }
  // The stored tree itself: never active, never woken, not to be changed.
  const Node& Root() const { return *root; }

 private:
  std::unique_ptr<Node> root;
};

}  // namespace engine
