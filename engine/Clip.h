#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Asset.h"
#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Math.h"

namespace engine {

class Node;
class Reader;

// Keys on the properties of named nodes, with named moments in it. In a template:
//
//   {"name": "Enter", "length": 0.3, "loop": false, "ease": "OutBack",
//    "keys": {"Panel.scale": [[0, 0.8], [0.3, 1]], ".opacity": [[0, 0], [0.2, 1]]},
//    "moments": [[0.1, "start"]]}
//
// Properties are x, y (anchored position), scale, scaleX, scaleY, rotation, opacity, alpha (the graphic's own),
// fill and active. A path that is missing is skipped.
struct Clip {
  struct Key {
    float time;
    float value;
  };
  struct Track {
    std::string path;
    std::string property;
    std::vector<Key> keys;
  };
  struct Moment {
    float time;
    std::string name;
  };
  std::string name;
  float length = 0;
  bool loop = false;
  std::string ease = "InOutSine";
  std::vector<Track> tracks;
  std::vector<Moment> moments;

  void Sample(Node& root, float time) const;
};
void Read(Reader& reader, Clip& clip);

// Plays the clips of its template, by itself when it is shown.
class ClipPlayer : public Component {
 public:
  std::vector<Clip> clips;
  std::string defaultClip;  // the first one unless the template says
  bool playsByItself = true;
  Event<const std::string&> onMoment;

  const Clip* Find(const std::string& name) const;  // null when there is none
  float Length(const std::string& name = {}) const;  // of the default clip without a name; 0 when there is none
  bool Play(const std::string& name = {});           // from the start, stopping what played; false without such a clip
  void Play(const std::string& name, bool loop);
  void Stop();
  bool Playing() const { return current != nullptr; }
  void SetTime(float seconds);  // shows that pose at once
  float speed = 1;

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  const Clip* current = nullptr;
  bool looping = false;
  float time = 0;
};

// States that play clips, and triggers that lead from one to another. Hidden, it forgets triggers and begins anew.
class Animator : public Component {
 public:
  struct State {
    std::string name;
    std::string clip;   // empty: stays as it is
    std::string next;   // the state that follows at its end; empty: none
  };
  struct Transition {
    std::string trigger;
    std::string state;  // to where, from any state
  };
  std::vector<Clip> clips;
  std::vector<State> states;            // begins with the first; none: a state for each trigger of the same clip name
  std::vector<Transition> transitions;

  // Does nothing on an inactive animator or for an unknown trigger.
  void SetTrigger(const std::string& name);
  void Play(const std::string& state);
  const std::string& Current() const { return state; }
  float CurrentLength() const;  // known right after the object was activated
  const Clip* FindClip(const std::string& name) const;
  float speed = 1;

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  std::string state;
  const Clip* playing = nullptr;
  float time = 0;
};

}  // namespace engine
