#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace engine {

class Node;
class Reader;

// Keys on the properties of named nodes, with named moments in it. In a template:
//
//   {"name": "Enter", "length": 0.3, "loop": false, "ease": "OutBack",
//    "keys": {"Panel.scale": [[0, 0.8], [0.3, 1]], ".opacity": [[0, 0], [0.2, 1]]},
//    "moments": [[0.1, "start"]], "next": "Idle"}
//
// A path leads from the node that plays the clip; one that is missing is skipped. The length is that of the last
// key unless it is given, and the ease holds from each key to the next.
struct Clip {
  // `x` and `y` are the anchored position, `alpha` is the graphic's own, `fill` an image's.
  enum class Property { x, y, scale, scaleX, scaleY, rotation, opacity, alpha, fill, active };
  struct Key {
    float time;
    float value;
  };
  struct Track {
    std::string path;
    Property property;
    std::vector<Key> keys;
    float At(float time, Ease ease) const;
  };
  struct Moment {
    float time;
    std::string name;
  };
  std::string name;
  float length = 0;
  bool loop = false;
  Ease ease = Ease::InOutSine;
  std::string next;  // plays after its end; empty: none, and the last pose stays
  std::vector<Track> tracks;
  std::vector<Moment> moments;

  void Sample(Node& root, float time) const;

  // A looped play counts its time on without end: which time of the clip that is, and which moments it passes
  // from one time up to another.
  float TimeAt(double played, bool looped) const;
  std::vector<std::string> MomentsBetween(double from, double to, bool looped) const;
};
const char* const* EnumNames(Clip::Property);
void Read(Reader& reader, Clip& clip);

// Never changes once it is read, so that copies of a template share it.
using ClipList = std::shared_ptr<const std::vector<Clip>>;
void Read(Reader& reader, ClipList& clips);

// What plays one clip after another on its node and those below, on game time.
class ClipComponent : public Component {
 public:
  ClipList clips;  // may be missing
  float speed = 1;
  Event<const std::string&> onMoment;

  const Clip* FindClip(const std::string& name) const;  // the last of this name; null when there is none
  float Length(const std::string& name) const;          // 0 when there is none

  void OnDisable() override;
  void Update() override;

 protected:
  void Begin(const Clip* clip, bool looped);  // shows its first pose at once; null: nothing plays
  const Clip* current = nullptr;
  double played = 0;
  bool looping = false;
  bool ended = true;  // and the pose stays

 private:
  ClipList source;  // of the current clip
};

// Plays the clips of its template, by itself whenever it is shown.
class ClipPlayer : public ClipComponent {
 public:
  std::string defaultClip;  // the first one unless the template says
  bool playsByItself = true;

  // From the start, in place of what played. Without a name the default clip; false when there is none.
  bool Play(const std::string& name = {});
  bool Play(const std::string& name, bool looped);
  void Stop();  // the pose stays
  bool Playing() const { return !ended; }
  void SetTime(float seconds);  // of what plays, or of the default clip; shows that pose at once
  float DefaultLength() const;

  void OnEnable() override;

 private:
  const Clip* Choose(const std::string& name) const;
};

}  // namespace engine
