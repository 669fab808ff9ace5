#include "engine/motion/Clip.h"

#include <algorithm>

#include "engine/base/Time.h"
#include "engine/motion/ClipProperty.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(engine::ClipComponent, engine::Component, OPTIONAL_FIELD(clips), OPTIONAL_FIELD(speed))
COMPONENT(engine::ClipPlayer, engine::ClipComponent, OPTIONAL_FIELD(defaultClip), OPTIONAL_FIELD(playsByItself))

namespace engine {

const char* const* EnumNames(Clip::Property) {
  static const char* const names[] = {"x",       "y",     "scale", "scaleX", "scaleY", "rotation",
                                      "opacity", "alpha", "fill",  "active", nullptr};
  return names;
}

float Clip::Track::At(float time, Ease ease) const {
  const auto after =
      std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
  if (after == keys.begin()) return keys.front().value;
  const Key& from = after[-1];
  if (after == keys.end() || property == Property::active) return from.value;
  return Lerp(from.value, after->value, Apply(ease, (time - from.time) / (after->time - from.time)));
}

void Clip::Sample(Node& root, float time) const {
  for (const Track& track : tracks) {
    if (Node* node = track.path.empty() ? &root : root.Find(track.path)) {
      SetProperty(*node, track.property, track.At(time, ease));
    }
  }
}

float Clip::TimeAt(double played, bool looped) const {
  if (looped && length > 0) return static_cast<float>(std::fmod(played, length));
  return static_cast<float>(std::min<double>(played, length));
}

std::vector<std::string> Clip::MomentsBetween(double from, double to, bool looped) const {
  std::vector<std::string> passed;
  if (moments.empty()) return passed;
  if (!looped || length <= 0) {
    for (const Moment& moment : moments) {
      if (moment.time >= from && (moment.time < to || to >= length)) passed.push_back(moment.name);
    }
    return passed;
  }
  // A moment at the very end of a turn falls together with the beginning of the next one.
  for (double turn = std::max(0.0, std::floor(from / length) - 1); turn * length < to; ++turn) {
    for (const Moment& moment : moments) {
      const double at = turn * length + moment.time;
      if (at >= from && at < to) passed.push_back(moment.name);
    }
  }
  return passed;
}

namespace {

void ReadTrack(Reader& reader, const std::string& target, Clip& clip) {
  const size_t dot = target.rfind('.');
  if (dot == std::string::npos) reader.Fail("a path, a dot and a property were expected");
  Clip::Track track{target.substr(0, dot), {}, {}};
  const char* const* const names = EnumNames(Clip::Property{});
  int property = 0;
  while (names[property] && target.substr(dot + 1) != names[property]) ++property;
  if (!names[property]) reader.Fail("unknown property");
  track.property = static_cast<Clip::Property>(property);

  for (int i = 0; i < reader.ElementCount(); ++i) {
    reader.Element(i, [&](Reader& pair) {
      Clip::Key key{};
      pair.Element(0, [&](Reader& time) { time.Read(key.time); });
      pair.Element(1, [&](Reader& value) { value.Read(key.value); });
      if (!track.keys.empty() && key.time <= track.keys.back().time) pair.Fail("keys come in the order of their times");
      track.keys.push_back(key);
    });
  }
  if (track.keys.empty()) reader.Fail("at least one key was expected");
  clip.tracks.push_back(std::move(track));
}

void ReadMoment(Reader& pair, Clip& clip) {
  Clip::Moment moment{};
  pair.Element(0, [&](Reader& time) { time.Read(moment.time); });
  pair.Element(1, [&](Reader& name) { name.Read(moment.name); });
  clip.moments.push_back(std::move(moment));
}

}  // namespace

void Read(Reader& reader, Clip& clip) {
  bool measured = false;
  for (const std::string& member : reader.MemberNames()) {
    reader.Member(member.c_str(), [&](Reader& value) {
      if (member == "name") {
        value.Read(clip.name);
      } else if (member == "length") {
        value.Read(clip.length);
        measured = true;
      } else if (member == "loop") {
        value.Read(clip.loop);
      } else if (member == "ease") {
        Read(value, clip.ease);
      } else if (member == "next") {
        value.Read(clip.next);
      } else if (member == "keys") {
        for (const std::string& target : value.MemberNames()) {
          value.Member(target.c_str(), [&](Reader& keys) { ReadTrack(keys, target, clip); });
        }
      } else if (member == "moments") {
        for (int i = 0; i < value.ElementCount(); ++i) value.Element(i, [&](Reader& pair) { ReadMoment(pair, clip); });
      } else {
        value.Fail("a clip has no such member");
      }
    });
  }
  if (measured) return;
  for (const Clip::Track& track : clip.tracks) clip.length = std::max(clip.length, track.keys.back().time);
}

void Read(Reader& reader, ClipList& clips) {
  auto list = std::make_shared<std::vector<Clip>>();
  Read(reader, *list);
  clips = std::move(list);
}

const Clip* ClipComponent::FindClip(const std::string& name) const {
  if (!clips) return nullptr;
  const auto found = std::find_if(clips->rbegin(), clips->rend(), [&](const Clip& clip) { return clip.name == name; });
  return found == clips->rend() ? nullptr : &*found;
}

float ClipComponent::Length(const std::string& name) const {
  const Clip* clip = FindClip(name);
  return clip ? clip->length : 0;
}

void ClipComponent::Begin(const Clip* clip, bool looped) {
  source = clips;
  current = clip;
  looping = looped;
  played = 0;
  ended = !clip;
  if (clip) clip->Sample(*node, 0);
}

void ClipComponent::OnDisable() { Begin(nullptr, false); }

void ClipComponent::Update() {
  if (ended) return;
  const double from = played;
  const auto playing = source;
  const Clip& clip = *current;
  played += Time::Delta() * speed;
  const auto moments = clip.MomentsBetween(from, played, looping);
  ended = !looping && played >= clip.length;
  clip.Sample(*node, clip.TimeAt(played, looping));
  // A listener may have another clip played, which is then not to be replaced.
  if (ended && current == &clip && !clip.next.empty()) {
    if (const Clip* next = FindClip(clip.next)) Begin(next, next->loop);
  }
  for (const std::string& moment : moments) onMoment(moment);
}

const Clip* ClipPlayer::Choose(const std::string& name) const {
  if (!name.empty() || !clips) return FindClip(name);
  if (!defaultClip.empty()) return FindClip(defaultClip);
  return clips->empty() ? nullptr : &clips->front();
}

bool ClipPlayer::Play(const std::string& name) {
  const Clip* clip = Choose(name);
  return clip && Play(name, clip->loop);
}

bool ClipPlayer::Play(const std::string& name, bool looped) {
  const Clip* clip = Choose(name);
  if (clip) Begin(clip, looped);
  return clip;
}

void ClipPlayer::Stop() { ended = true; }

void ClipPlayer::SetTime(float seconds) {
  if (!current) Begin(Choose({}), false);
  if (!current) return;
  played = seconds;
  current->Sample(*node, current->TimeAt(played, looping));
}

float ClipPlayer::DefaultLength() const {
  const Clip* clip = Choose({});
  return clip ? clip->length : 0;
}

void ClipPlayer::OnEnable() {
  if (playsByItself) Play();
}

}  // namespace engine
