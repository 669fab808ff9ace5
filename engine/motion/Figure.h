#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/draw/Graphic.h"
#include "engine/motion/FigureData.h"

namespace engine {

// One play of a clip on a track. Setting its time to 0 plays it again, also when it is over.
struct TrackEntry {
  std::string clip;  // empty: nothing, the tracks below show
  bool loop = false;
  double time = 0;
  float mix = 0.2f;                  // seconds of the cross-fade from the pose before
  std::function<void()> onComplete;  // at its end, once; not when it is replaced
};

// Shows a figure in its node's rectangle and plays clips on numbered tracks; higher tracks lie over lower ones.
// It moves on game time, only while it is active. An unknown clip is one log line and changes nothing, and its
// entry is complete in the next frame, so that nobody waits for it in vain.
class Figure : public Graphic {
 public:
  std::shared_ptr<const FigureData> data;
  std::string startSkin = "default";
  std::string startClip;
  bool startLoop = true;
  float timeScale = 1;
  Event<const std::string&> onMoment;

  // Begins anew from the fields above, which have no effect before; earlier listeners are gone. Without `overwrite`
  // only the first call with data does anything.
  void Initialize(bool overwrite);

  std::shared_ptr<TrackEntry> SetAnimation(int track, const std::string& clip, bool loop);
  // After the present one: `delay` seconds after its start, or, with 0, when it ends or ends a turn.
  std::shared_ptr<TrackEntry> AddAnimation(int track, const std::string& clip, bool loop, float delay = 0);
  TrackEntry* Current(int track) const;  // null when it is empty
  void ClearTracks();
  void ClearTrack(int track);

  bool SetSkin(const std::string& name);  // over the default one; false when there is none
  void AddSkin(const std::string& name);  // over what it wears
  void ResetSlots();                      // every part as the skins have it
  void ClearSlot(const std::string& slot);
  // Where the bone rests; clips move it from there. False when there is none.
  bool SetBonePosition(const std::string& bone, Vector2 position);
  Vector2 FromWorld(Vector2 world) const;  // into the figure's own space
  void SetFlip(bool mirrored);
  Vector2 Scale() const;         // from its own space to the node's
  void SetScale(Vector2 value);  // from then on it doesn't follow the rectangle

  void Awake() override;
  void OnEnable() override;
  void Update() override;
  void Fill(Mesh& mesh) override;

 private:
  template <class>
  friend struct Fields;
  struct BonePose {
    Vector2 shift;
    Vector2 scale{1, 1};
    float rotation = 0;
    float opacity = 1;
    bool operator==(const BonePose&) const = default;
  };
  using Pose = std::vector<BonePose>;
  struct Queued {
    std::shared_ptr<TrackEntry> entry;
    float delay;
  };
  struct Track {
    std::shared_ptr<TrackEntry> entry;
    std::vector<Queued> queue;
    Pose before;  // what the cross-fade comes from
    double since = 0;
  };
  using Calls = std::vector<std::function<void()>>;

  std::shared_ptr<TrackEntry> MakeEntry(const std::string& clip, bool loop);
  void Begin(Track& track, std::shared_ptr<TrackEntry> entry);
  void Advance(Track& track, float seconds, Calls& calls);
  void ShowPose();
  Pose PresentPose() const;
  static void Move(BonePose& bone, Clip::Property property, float value);
  static BonePose Mix(const BonePose& from, const BonePose& to, float t);
  Matrix Frame() const;  // from the figure's space to the node's

  bool flipped = false;
  bool fits = true;
  Vector2 fixedScale{1, 1};
  std::shared_ptr<const FigureData> figure;  // the data since the last Initialize
  FigureData::Skin worn;
  FigureData::Skin shown;
  std::map<int, Track> tracks;
  std::vector<std::shared_ptr<TrackEntry>> missing;
  std::vector<Vector2> places;  // of the bones at rest
  Pose pose;
};

}  // namespace engine
