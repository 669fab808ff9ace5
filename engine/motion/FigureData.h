#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Asset.h"
#include "engine/base/Math.h"
#include "engine/motion/Clip.h"

namespace engine {

class Sprite;

// A jointed figure: parts on bones, skins that dress the parts, and clips that move the bones. One JSON file:
//
//   {"size": [200, 260],
//    "bones": [{"name": "body", "y": 80}, {"name": "arm", "parent": "body", "x": 30, "rotation": 10}, …],
//    "slots": ["shadow", {"name": "hand", "bone": "arm"}, …],
//    "skins": {"default": {"shadow": "…/People.atlas:shadow",
//                          "hand": {"sprite": "…/People.atlas:fist", "y": -15, "size": [30, 30]}}, …},
//    "clips": {"idle": {"length": 2, "keys": {"body.y": [[0, 0], [1, 4], [2, 0]]}}, "walk": "…/Other.figure"}}
//
// The space of a figure has its origin at the middle of the lower edge of its size, y grows upwards. Parts stand on
// their bones, and are drawn in the order of the slots. Only the skins are needed: a slot without a bone has one of
// its own name, without slots there is one for each part, and without a size the largest part gives it.
// A clip can be taken from another file, and all of them by a path in place of the object. Keys move a bone away
// from its rest: x, y and rotation are added, scale, scaleX, scaleY and opacity multiplied.
class FigureData : public Asset {
 public:
  struct Bone {
    std::string name;
    int parent = -1;  // always an earlier one
    Vector2 position;
    float rotation = 0;
  };
  struct Slot {
    std::string name;
    int bone = 0;
  };
  struct Attachment {
    std::shared_ptr<const Sprite> sprite;
    Vector2 position;  // of the middle of its lower edge
    Vector2 size;      // the picture's own unless given
  };
  using Skin = std::map<std::string, Attachment>;  // by slot

  // Throws TemplateError, which names the file and the place in it.
  static std::shared_ptr<FigureData> Parse(const std::string& name, const std::string& json);

  Vector2 size;
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::map<std::string, Skin> skins;
  std::map<std::string, Clip> clips;

  int FindBone(const std::string& bone) const;  // -1 when there is none
  const Skin* FindSkin(const std::string& skin) const;
  const Clip* FindClip(const std::string& clip) const;
  float Length(const std::string& clip) const;  // 0 when there is none
  bool HasMoment(const std::string& moment) const;
};

}  // namespace engine
