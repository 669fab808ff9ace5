/*
 * Reads a figure from JSON and answers lookups by name. Parse hands the text to a FigureReader,
 * which fills the new figure in the order of dependence: bones, the slots on them, the skins for
 * the slots, then clips. What the file leaves out is derived on the way, such as a bone for a
 * slot, slots from the skins, or the size from the largest part. References that can't be resolved
 * end the reading through Fail.
 */
#include "engine/motion/FigureData.h"

#include <algorithm>

#include "engine/base/Archive.h"
#include "engine/draw/Graphic.h"
#include "engine/scene/Type.h"

namespace engine {

namespace {

// The pointer goes into the map itself and holds only as long as the entry does.
template <class Map>
auto* FindIn(Map& map, const std::string& name) {
  const auto found = map.find(name);
  return found == map.end() ? nullptr : &found->second;
}

class FigureReader {
 public:
  explicit FigureReader(FigureData& figure) : figure(figure) {}

  void Read(Reader& file) {
    file.Member("size", [&](Reader& value) { engine::Read(value, figure.size); });
    file.Member("bones", [&](Reader& value) { ForEach(value, [&](Reader& bone) { ReadBone(bone); }); });
    file.Member("slots", [&](Reader& value) { ForEach(value, [&](Reader& slot) { ReadSlot(slot); }); });
    // Has to be taken before the skins are read, because these may add slots of their own. An
    // empty list counts as not given.
    const bool slotsGiven = !figure.slots.empty();
    file.Member("skins", [&](Reader& value) {
      for (const std::string& skin : value.MemberNames()) {
        value.Member(skin.c_str(), [&](Reader& parts) { ReadSkin(parts, figure.skins[skin], slotsGiven); });
      }
    });
    file.Member("clips", [&](Reader& value) { ReadClips(value); });
    // Comes after the skins, whose parts it measures.
    if (figure.size == Vector2{}) figure.size = LargestPart();
  }

 private:
  template <class Call>
  static void ForEach(Reader& list, Call call) {
    for (int i = 0; i < list.ElementCount(); ++i) list.Element(i, call);
  }

  int BoneNamed(Reader& reader) {
    std::string name;
    reader.Read(name);
    const int bone = figure.FindBone(name);
    // Only bones read so far are found, so a parent has a lower index than its child. Figure::Fill
    // relies on that when it builds the matrices in one pass.
    if (bone < 0) reader.Fail("there is no bone \"" + name + "\" before this");
    return bone;
  }

  void ReadBone(Reader& reader) {
    FigureData::Bone bone;
    reader.Member("name", [&](Reader& value) { value.Read(bone.name); });
    reader.Member("parent", [&](Reader& value) { bone.parent = BoneNamed(value); });
    reader.Member("x", [&](Reader& value) { value.Read(bone.position.x); });
    reader.Member("y", [&](Reader& value) { value.Read(bone.position.y); });
    reader.Member("rotation", [&](Reader& value) { value.Read(bone.rotation); });
    // Added only after its parent is looked up, so a bone can't find itself as its parent.
    figure.bones.push_back(std::move(bone));
  }

  // Without a bone of the slot's name it makes one, with no parent, at the origin and unturned.
  void AddSlot(const std::string& name) {
    int bone = figure.FindBone(name);
    if (bone < 0) {
      bone = static_cast<int>(figure.bones.size());
      figure.bones.push_back({name, -1, {}, 0});
    }
    figure.slots.push_back({name, bone});
  }

  void ReadSlot(Reader& reader) {
    std::string name;
    if (reader.IsText()) {
      reader.Read(name);
      return AddSlot(name);
    }
    int bone = -1;
    reader.Member("name", [&](Reader& value) { value.Read(name); });
    reader.Member("bone", [&](Reader& value) { bone = BoneNamed(value); });
    // No bone was given, so the slot takes the one of its own name.
    if (bone < 0) return AddSlot(name);
    figure.slots.push_back({name, bone});
  }

  void ReadSkin(Reader& parts, FigureData::Skin& skin, bool slotsGiven) {
    for (const std::string& slot : parts.MemberNames()) {
      const bool known =
          std::any_of(figure.slots.begin(), figure.slots.end(), [&](auto& one) { return one.name == slot; });
      // With a list of slots an unknown name is an error. Without one, the slot is added when its
      // name first turns up, and later skins find it as known.
      if (!known && slotsGiven) parts.Fail("there is no slot \"" + slot + "\"");
      if (!known) AddSlot(slot);
      parts.Member(slot.c_str(), [&](Reader& part) { ReadPart(part, skin[slot]); });
    }
  }

  static void ReadPart(Reader& part, FigureData::Attachment& attachment) {
    if (part.IsText()) {
      engine::Read(part, attachment.sprite);
    } else {
      part.Member("sprite", [&](Reader& value) { engine::Read(value, attachment.sprite); });
      part.Member("x", [&](Reader& value) { value.Read(attachment.position.x); });
      part.Member("y", [&](Reader& value) { value.Read(attachment.position.y); });
    }
    // The picture's size is set first, so that a size given in the file can replace it.
    if (attachment.sprite) attachment.size = attachment.sprite->area.Size();
    if (!part.IsText()) part.Member("size", [&](Reader& value) { engine::Read(value, attachment.size); });
  }

  // Width and height are taken separately: parts of 40 by 90 and 120 by 30 give 120 by 90.
  // Positions don't count, and the start of 1 by 1 keeps the size from being 0, which
  // Figure::Scale divides by.
  Vector2 LargestPart() const {
    Vector2 largest{1, 1};
    for (const auto& [name, skin] : figure.skins) {
      for (const auto& [slot, part] : skin) {
        largest = {std::max(largest.x, part.size.x), std::max(largest.y, part.size.y)};
      }
    }
    return largest;
  }

  void ReadClips(Reader& reader) {
    if (reader.IsText()) {
      // This copies the clips, so the figure doesn't need the other one afterwards.
      if (const auto other = ReadOther(reader)) figure.clips = other->clips;
      return;
    }
    for (const std::string& name : reader.MemberNames()) {
      reader.Member(name.c_str(), [&](Reader& value) { ReadClip(value, name); });
    }
  }

  void ReadClip(Reader& reader, const std::string& name) {
    Clip clip;
    if (reader.IsText()) {
      const auto other = ReadOther(reader);
      const Clip* found = other ? other->FindClip(name) : nullptr;
      // Fail has to leave by an exception here, since `found` is dereferenced next.
      if (!found) reader.Fail("that file has no clip \"" + name + "\"");
      clip = *found;
    } else {
      engine::Read(reader, clip);
      for (const Clip::Track& track : clip.tracks) {
        // Compares by the order of the enumerators: whatever Figure::Move can apply to a bone must
        // stand no later than opacity.
        if (track.property > Clip::Property::opacity) reader.Fail("a bone has no \"" + track.path + "\" of this kind");
      }
    }
    clip.name = name;
    figure.clips[name] = std::move(clip);
  }

  static std::shared_ptr<const FigureData> ReadOther(Reader& reader) {
    std::shared_ptr<const FigureData> other;
    engine::Read(reader, other);
    return other;
  }

  FigureData& figure;
};

}  // namespace

// When reading throws, the half-filled figure is freed and the caller gets none.
std::shared_ptr<FigureData> FigureData::Parse(const std::string& name, const std::string& json) {
  auto figure = std::make_shared<FigureData>();
  figure->name = name;
  ReadJson(name, json, [&](Reader& reader) { FigureReader(*figure).Read(reader); });
  return figure;
}

// Searches from the front, so of two bones with the same name the first is found.
// Figure::PresentPose calls this for each keyed track whenever it computes a pose.
int FigureData::FindBone(const std::string& bone) const {
  const auto found = std::find_if(bones.begin(), bones.end(), [&](const Bone& one) { return one.name == bone; });
  return found == bones.end() ? -1 : static_cast<int>(found - bones.begin());
}

const FigureData::Skin* FigureData::FindSkin(const std::string& skin) const { return FindIn(skins, skin); }
const Clip* FigureData::FindClip(const std::string& clip) const { return FindIn(clips, clip); }

float FigureData::Length(const std::string& clip) const {
  const Clip* found = FindClip(clip);
  return found ? found->length : 0;
}

bool FigureData::HasMoment(const std::string& moment) const {
  return std::any_of(clips.begin(), clips.end(), [&](const auto& clip) {
    const auto& moments = clip.second.moments;
    return std::any_of(moments.begin(), moments.end(), [&](const Clip::Moment& one) { return one.name == moment; });
  });
}

// The variable exists for its initializer, which registers Parse for the file ending during static
// initialization.
[[maybe_unused]] static const bool decodes = RegisterDecoder(".figure", FigureData::Parse);

}  // namespace engine
