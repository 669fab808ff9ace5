/*
 * Plays clips on a jointed figure and draws it as textured quads. Update advances the entry of
 * each track, and ShowPose then computes the joint pose of the tracks and marks the graphic dirty
 * only if it differs from the one shown. Fill turns that stored pose into bone matrices and draws
 * the shown part of each slot. The skins worn are kept apart from the parts shown, so that single
 * slots can be emptied and restored. The shared figure data is never changed; most public calls
 * run Initialize(false) first, so they also work before Awake.
 */
#include "engine/motion/Figure.h"

#include <algorithm>
#include <numbers>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(engine::Figure, engine::Graphic, FIELD(data), FIELD(startSkin), FIELD(startClip), FIELD(startLoop),
          FIELD(timeScale), FIELD(flipped))

namespace engine {

void Figure::Initialize(bool overwrite) {
  if (!overwrite && (figure || !data)) return;
  if (overwrite) onMoment.Clear();
  // Has to be set before SetSkin and SetAnimation below: they call Initialize(false) themselves,
  // which returns at once when there is a figure.
  figure = data;
  tracks.clear();
  missing.clear();
  // With an empty pose to come from, the first clip appears without a cross-fade.
  pose.clear();
  places.clear();
  worn.clear();
  ResetSlots();
  if (!figure) return;
  for (const auto& bone : figure->bones) places.push_back(bone.position);
  if (!SetSkin(startSkin)) SetSkin("default");
  if (!startClip.empty()) SetAnimation(0, startClip, startLoop);
  ShowPose();
}

// A refused entry is put at the end of `missing`, and the callers recognize the refusal by finding
// it there. An empty clip name is accepted as long as there is a figure.
std::shared_ptr<TrackEntry> Figure::MakeEntry(const std::string& clip, bool loop) {
  Initialize(false);
  auto entry = std::make_shared<TrackEntry>();
  entry->clip = clip;
  entry->loop = loop;
  if (!figure || (!clip.empty() && !figure->FindClip(clip))) {
    LogWarning(node->Path() + ": the figure has no clip \"" + clip + "\"");
    missing.push_back(entry);
  }
  return entry;
}

std::shared_ptr<TrackEntry> Figure::SetAnimation(int track, const std::string& clip, bool loop) {
  auto entry = MakeEntry(clip, loop);
  if (!missing.empty() && missing.back() == entry) return entry;
  tracks[track].queue.clear();
  Begin(tracks[track], entry);
  ShowPose();
  return entry;
}

std::shared_ptr<TrackEntry> Figure::AddAnimation(int track, const std::string& clip, bool loop, float delay) {
  if (!Current(track)) return SetAnimation(track, clip, loop);
  auto entry = MakeEntry(clip, loop);
  if (missing.empty() || missing.back() != entry) tracks[track].queue.push_back({entry, delay});
  return entry;
}

// Takes the pose last shown, of all tracks together, as the start of the cross-fade, so that a
// change in the middle of a fade goes on from what is on the screen.
void Figure::Begin(Track& track, std::shared_ptr<TrackEntry> entry) {
  track.entry = std::move(entry);
  track.before = pose;
  track.since = 0;
}

TrackEntry* Figure::Current(int track) const {
  const auto found = tracks.find(track);
  return found == tracks.end() ? nullptr : found->second.entry.get();
}

void Figure::ClearTracks() {
  tracks.clear();
  ShowPose();
}

// The entry is dropped without its onComplete, and the pose jumps without a fade.
void Figure::ClearTrack(int track) {
  tracks.erase(track);
  ShowPose();
}

bool Figure::SetSkin(const std::string& name) {
  Initialize(false);
  const FigureData::Skin* skin = figure ? figure->FindSkin(name) : nullptr;
  if (!skin) return false;
  const FigureData::Skin* base = figure->FindSkin("default");
  // Begins with a copy of the default skin, so that nothing of the skin worn before remains in
  // slots the new one leaves out.
  worn = base ? *base : FigureData::Skin();
  AddSkin(name);
  return true;
}

void Figure::AddSkin(const std::string& name) {
  Initialize(false);
  const FigureData::Skin* skin = figure ? figure->FindSkin(name) : nullptr;
  if (!skin) return;
  for (const auto& [slot, part] : *skin) worn[slot] = part;
  ResetSlots();
}

void Figure::ResetSlots() {
  shown = worn;
  MarkDirty();
}

void Figure::ClearSlot(const std::string& slot) {
  Initialize(false);
  // `worn` keeps the part, so ResetSlots can bring it back.
  if (shown.erase(slot)) MarkDirty();
}

bool Figure::SetBonePosition(const std::string& bone, Vector2 position) {
  Initialize(false);
  const int index = figure ? figure->FindBone(bone) : -1;
  if (index < 0) return false;
  places[index] = position;
  MarkDirty();
  return true;
}

void Figure::SetFlip(bool mirrored) {
  if (flipped == mirrored) return;
  flipped = mirrored;
  MarkDirty();
}

void Figure::Awake() { Initialize(false); }

void Figure::OnEnable() {
  Graphic::OnEnable();
  ShowPose();
}

void Figure::Update() {
  // Refused entries get their onComplete even while the time scale is 0.
  if (timeScale == 0 && missing.empty()) return;
  // The callbacks are copied here and called after the loop, since one that plays or clears a
  // track changes the map being iterated.
  Calls calls;
  for (const auto& entry : std::exchange(missing, {})) calls.push_back(entry->onComplete);
  for (auto& [number, track] : tracks) Advance(track, Time::Delta() * timeScale, calls);
  ShowPose();
  // Last, because they may play something else, or destroy the figure.
  for (const auto& call : calls) {
    if (call && Alive()) Guard("figure", call);
  }
}

void Figure::Advance(Track& track, float seconds, Calls& calls) {
  TrackEntry& entry = *track.entry;
  const Clip* clip = figure->FindClip(entry.clip);
  const double length = clip ? clip->length : 0;
  const double from = entry.time;
  // At its first step `since` is still 0. Without that test a clip of length 0 would count as over
  // from the start and its onComplete would never come.
  const bool wasOver = !entry.loop && track.since > 0 && from >= length;
  entry.time += seconds;
  track.since += seconds;
  if (clip && !wasOver) {
    for (const std::string& moment : clip->MomentsBetween(from, entry.time, entry.loop)) {
      calls.push_back([this, moment] { onMoment(moment); });
    }
    // With length 1, a step from 0.95 to 1.05 completes it; the next step starts at 1.05, finds it
    // was over and stays silent.
    if (!entry.loop && entry.time >= length) calls.push_back(entry.onComplete);
  }
  if (track.queue.empty()) return;
  const float delay = track.queue.front().delay;
  // An entry without a clip has length 0 and lets the next one in at once; testing that first also
  // avoids dividing by 0.
  const bool turned =
      length <= 0 || std::floor(entry.time / length) > std::floor(from / length) || entry.time >= length;
  // A positive delay is measured on the entry's own time, so setting that back to 0 makes the wait
  // begin again.
  if (delay > 0 ? entry.time < delay : !turned) return;
  auto next = track.queue.front().entry;
  track.queue.erase(track.queue.begin());
  // `entry` refers to what the track held until now and must not be used after this.
  Begin(track, std::move(next));
}

void Figure::ShowPose() {
  if (!figure) return;
  Pose present = PresentPose();
  if (present == pose) return;
  pose = std::move(present);
  MarkDirty();
}

// Values are set, not added up, so for the same property the track applied last wins. Properties a
// bone doesn't have are ignored.
void Figure::Move(BonePose& bone, Clip::Property property, float value) {
  switch (property) {
    case Clip::Property::x: bone.shift.x = value; break;
    case Clip::Property::y: bone.shift.y = value; break;
    case Clip::Property::scale: bone.scale = {value, value}; break;
    case Clip::Property::scaleX: bone.scale.x = value; break;
    case Clip::Property::scaleY: bone.scale.y = value; break;
    case Clip::Property::rotation: bone.rotation = value; break;
    case Clip::Property::opacity: bone.opacity = value; break;
    default: break;
  }
}

Figure::BonePose Figure::Mix(const BonePose& from, const BonePose& to, float t) {
  return {Lerp(from.shift, to.shift, t), Lerp(from.scale, to.scale, t), Lerp(from.rotation, to.rotation, t),
          Lerp(from.opacity, to.opacity, t)};
}

// Begins with each bone at rest and goes through the tracks by ascending number, the order of the
// map. Keys for unknown bones are skipped.
Figure::Pose Figure::PresentPose() const {
  Pose present(figure->bones.size());
  for (const auto& [number, track] : tracks) {
    const TrackEntry& entry = *track.entry;
    if (const Clip* clip = figure->FindClip(entry.clip)) {
      const float time = clip->TimeAt(entry.time, entry.loop);
      for (const Clip::Track& keys : clip->tracks) {
        const int bone = figure->FindBone(keys.path);
        if (bone >= 0) Move(present[bone], keys.property, keys.At(time, clip->ease));
      }
    }
    // At time scale 0 `since` stands still and a fade would never end, so the new pose shows at
    // once. The second test also keeps a mix of 0 away from the division, and the third skips a
    // pose taken before there was one.
    if (timeScale == 0 || track.since >= entry.mix || track.before.size() != present.size()) continue;
    const float t = static_cast<float>(track.since / entry.mix);
    // This blends the result so far, lower tracks included: 0.05 seconds into a mix of 0.2 gives t
    // = 0.25, a quarter of the way to the new pose.
    for (size_t i = 0; i < present.size(); ++i) present[i] = Mix(track.before[i], present[i], t);
  }
  return present;
}

// Unless it is told otherwise, the figure's whole size fits into the rectangle.
Vector2 Figure::Scale() const {
  if (!fits || !figure) return fixedScale;
  const Rect place = node->LocalRect();
  // The smaller ratio wins: a size of 200 by 260 in a rectangle of 100 by 260 gives min(0.5, 1) =
  // 0.5.
  const float scale = std::min(place.width / figure->size.x, place.height / figure->size.y);
  return {scale, scale};
}

void Figure::SetScale(Vector2 value) {
  if (!fits && fixedScale == value) return;
  fits = false;
  fixedScale = value;
  MarkDirty();
}

// Centers the figure's size in the rectangle, with its origin at the middle of the lower edge; a
// flip mirrors it about that middle. Callers check first that there is a figure.
Matrix Figure::Frame() const {
  const Vector2 scale = Scale();
  const Vector2 middle = node->LocalRect().Center();
  return {flipped ? -scale.x : scale.x, 0, 0, scale.y, middle.x, middle.y - figure->size.y * scale.y / 2};
}

Vector2 Figure::FromWorld(Vector2 world) const {
  return figure ? (node->World() * Frame()).Inverse() * world : Vector2{};
}

void Figure::Fill(Mesh& mesh) {
  if (!figure) return;
  std::vector<Matrix> bones;
  for (size_t i = 0; i < figure->bones.size(); ++i) {
    const BonePose& moved = pose[i];
    const float angle = (figure->bones[i].rotation + moved.rotation) * std::numbers::pi_v<float> / 180;
    const float c = std::cos(angle);
    const float s = std::sin(angle);
    const Vector2 place = places[i] + moved.shift;
    // A parent comes before its children in the list, so its matrix is already there.
    const int parent = figure->bones[i].parent;
    bones.push_back((parent < 0 ? Frame() : bones[parent]) * Matrix{c * moved.scale.x, s * moved.scale.x,
                                                                    -s * moved.scale.y, c * moved.scale.y, place.x,
                                                                    place.y});
  }
  for (const auto& slot : figure->slots) {
    const auto part = shown.find(slot.name);
    if (part == shown.end() || !part->second.sprite) continue;
    const auto& [sprite, position, size] = part->second;
    engine::Color shade = color;
    // Opacity is that of the slot's own bone; unlike the matrix, it isn't inherited from the
    // parent.
    shade.a *= pose[slot.bone].opacity;
    mesh.Use(sprite);
    // The position is the middle of the lower edge: a part of 30 by 30 at {0, -15} spans -15 to 15
    // both ways, centered on its bone.
    mesh.AddQuad({position.x - size.x / 2, position.y, size.x, size.y}, shade, {0, 0, 1, 1}, bones[slot.bone]);
  }
}

}  // namespace engine
