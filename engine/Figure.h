#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Clip.h"
#include "engine/Graphic.h"

namespace engine {

// A jointed figure: parts on bones, skins that dress the parts, and clips that move the bones. One JSON file:
//
//   {"size": [200, 260], "pictures": "Assets/…/People.atlas",
//    "bones":  [{"name": "body", "parent": "", "x": 0, "y": 80, "rotation": 0}, …],
//    "slots":  [{"name": "shadow", "bone": "body"}, …],                          (drawn in this order)
//    "skins":  {"default": {"shadow": {"picture": "shadow", "x": 0, "y": 0, "size": [90, 30]}}, …},
//    "clips":  {"idle": {"length": 2, "keys": {"body.y": [[0, 80], [1, 84], [2, 80]]}, "moments": […]}, …}}
//
// Keys of a bone: x, y, scale, scaleX, scaleY, rotation.
class FigureData : public Asset {
 public:
  struct Bone {
    std::string name;
    int parent;
    Vector2 position;
    float rotation;
  };
  struct Slot {
    std::string name;
    int bone;
  };
  struct Attachment {
    std::shared_ptr<const Sprite> picture;
    Vector2 position;
    Vector2 size;
  };
  using Skin = std::map<std::string, Attachment>;  // by slot

  static std::shared_ptr<FigureData> Parse(const std::string& name, const std::string& json);
  Vector2 size;
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::map<std::string, Skin> skins;
  std::map<std::string, Clip> clips;

  const Skin* FindSkin(const std::string& name) const;
  const Clip* FindClip(const std::string& name) const;
  float Length(const std::string& clip) const;  // 0 when there is none
  bool HasMoment(const std::string& name) const;
};

// One play of a clip on a track.
struct TrackEntry {
  std::string clip;
  bool loop = false;
  float time = 0;
  float mix = 0.2f;  // seconds of the cross-fade from what played before
  std::function<void()> onComplete;  // at its end, once; not when it is replaced
};

// Shows a figure in its node's rectangle and plays clips on numbered tracks; higher tracks lie over lower ones.
// It moves on game time, only while it is active. An unknown clip is one log line and changes nothing.
class Figure : public Graphic {
 public:
  std::shared_ptr<const FigureData> data;
  std::string startSkin = "default";
  std::string startClip;
  bool startLoop = true;
  float timeScale = 1;
  Event<const std::string&> onMoment;

  // Begins anew from the fields above; earlier listeners are gone. Without `overwrite` only the first call does.
  void Initialize(bool overwrite);

  std::shared_ptr<TrackEntry> SetAnimation(int track, const std::string& clip, bool loop);
  std::shared_ptr<TrackEntry> AddAnimation(int track, const std::string& clip, bool loop, float delay);  // after the present
  TrackEntry* Current(int track);  // null when it is empty
  void ClearTracks();
  void ClearTrack(int track);

  bool SetSkin(const std::string& name);  // false when there is none
  void AddSkin(const std::string& name);  // over what it wears
  void ResetSlots();                      // every part as the skin has it
  void ClearSlot(const std::string& slot);
  // Overrides the bone where no clip moves it; false when there is none.
  bool SetBonePosition(const std::string& bone, Vector2 position);
  void SetFlip(bool mirrored);

  void Awake() override;
  void Update() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Track {
    std::shared_ptr<TrackEntry> entry;
    std::vector<std::pair<float, std::shared_ptr<TrackEntry>>> queue;
  };
  bool initialized = false;
  bool mirrored = false;
  FigureData::Skin worn;
  std::map<int, Track> tracks;
  std::map<std::string, Vector2> placed;
};

}  // namespace engine
