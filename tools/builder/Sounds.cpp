/*
 * Turns a JSON description of notes into the bytes of a WAV file. MakeSound checks the members,
 * reads a voice and its notes for each track, and allocates the sample buffer once the longest
 * track and the longest fade are known. Play then adds every note into that one buffer, so tracks
 * mix by plain summing. Wave scales the sum by its peak, so the volumes of tracks only matter
 * against each other, and the description's own volume sets the loudness.
 */
#include "tools/builder/Sounds.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <numbers>
#include <sstream>
#include <vector>

namespace builder {
namespace {

constexpr int rate = 22050;

// What makes a tone sound like an instrument: its overtones, each with its strength and how much sooner it fades.
struct Overtone {
  // A multiple of the note's frequency; it need not be whole, as the bell's 2.76 shows.
  float pitch;
  float strength;
  // Divides the fade of the voice: 2 dies away twice as fast.
  float fade;
};
struct Instrument {
  const char* name;
  float attack;  // seconds
  // Seconds until the level has sunk to about 5%, see Drop.
  float fade;
  std::vector<Overtone> overtones;
};
const std::vector<Instrument> instruments = {
    {"soft", 0.008f, 0.35f, {{1, 1, 1}, {2, 0.25f, 1.6f}, {3, 0.08f, 2.5f}}},
    {"bell", 0.002f, 0.9f, {{1, 1, 1}, {2, 0.2f, 1.5f}, {2.76f, 0.12f, 2.5f}, {5.4f, 0.03f, 4}}},
    {"wood", 0.003f, 0.22f, {{1, 1, 1}, {3.93f, 0.3f, 3.5f}, {9.2f, 0.06f, 6}}},
    {"pluck", 0.004f, 0.5f, {{1, 1, 1}, {2, 0.5f, 1.5f}, {3, 0.3f, 2.2f}, {4, 0.15f, 3}, {5, 0.08f, 4}}},
    {"pad", 0.25f, 2.5f, {{0.998f, 0.5f, 1}, {1.002f, 0.5f, 1}, {2, 0.15f, 1.2f}, {3, 0.05f, 1.5f}}},
    {"horn", 0.05f, 1.2f, {{1, 1, 1}, {2, 0.7f, 1}, {3, 0.45f, 1.1f}, {4, 0.2f, 1.3f}, {5, 0.1f, 1.5f}}},
    {"noise", 0.003f, 0.12f, {}},
};

struct Note {
  double from;   // Hertz
  double to;     // where it glides; usually the same
  double start;  // seconds
  double length;
};

// The place of a letter in `letters` is its distance from C in semitones; the blanks stand for the
// sharps. "A4" gives 9 + 12 * 5 = 69 and so 440 Hertz, "C#4" gives 0 + 1 + 60 = 61.
double Pitch(const std::string& name) {
  static const std::string letters = "C D EF G A B";
  const size_t step = name.empty() ? std::string::npos : letters.find(name[0]);
  const size_t digit = name.size() > 1 && name[1] == '#' ? 2 : 1;
  // A blank would be found in `letters` too, so it is refused by itself. The length is tested
  // before the digit is read, and leaves room for one digit only.
  if (step == std::string::npos || name[0] == ' ' || name.size() != digit + 1 || !std::isdigit(name[digit])) {
    throw ContentError("\"" + name + "\" is no note");
  }
  const int key = static_cast<int>(step) + (digit == 2) + 12 * (name[digit] - '0' + 1);
  return 440 * std::exp2((key - 69) / 12.0);
}

// "C4 E4+G4 - A4>C5 C5:2": one after another, together, a rest, a glide, two beats long. "|" only helps the eye.
std::vector<Note> ReadNotes(const std::string& text, double beat, double& end) {
  // `end` is the running clock: each word starts there and moves it on. With a beat of 0.12, "C4
  // E4:2 -" starts notes at 0 and 0.12 and leaves `end` at 0.48.
  std::vector<Note> notes;
  std::istringstream words(text);
  for (std::string word; words >> word;) {
    if (word == "|") continue;
    double length = beat;
    // The length is cut off before the word is split at "+", so "C4+E4:2" holds both notes for two
    // beats. std::atof gives 0 for what is no number, which is then refused.
    if (const size_t colon = word.find(':'); colon != std::string::npos) {
      length *= std::atof(word.c_str() + colon + 1);
      word.resize(colon);
      if (length <= 0) throw ContentError("\"" + word + "\" has no length");
    }
    if (word != "-") {
      std::istringstream together(word);
      for (std::string note; std::getline(together, note, '+');) {
        const size_t glide = note.find('>');
        const double from = Pitch(note.substr(0, glide));
        notes.push_back({from, glide == std::string::npos ? from : Pitch(note.substr(glide + 1)), end, length});
      }
    }
    end += length;
  }
  return notes;
}

struct Voice {
  const Instrument* instrument;
  float attack;
  float fade;
  float strength;
};

// A sine that fades, turned on from sample to sample.
struct Tone {
  // A point on the unit circle; y is the sine, and starts at 0 so that a tone sets in without a
  // click.
  double x = 1, y = 0;
  double turnX = 1, turnY = 0;
  double level = 1, drop = 1;

  // Changes only the step, not the point, so a glide runs on without a jump in the wave.
  void SetPitch(double pitch) {
    const double angle = 2 * std::numbers::pi * pitch / rate;
    turnX = std::cos(angle);
    turnY = std::sin(angle);
  }
  double Next() {
    // The new y needs the old x.
    const double before = x;
    x = x * turnX - y * turnY;
    y = before * turnY + y * turnX;
    return y * (level *= drop);
  }
};

// The factor for one sample: after `fade` seconds the level is e^-3, about 0.05.
double Drop(double fade) { return std::exp(-3 / (fade * rate)); }

// Adds a note; what rings on past the end of a loop is heard at its beginning.
void Play(std::vector<float>& samples, const Note& note, const Voice& voice, bool loop) {
  const size_t start = static_cast<size_t>(note.start * rate);
  // A short note rings on for twice its fade, when about 0.25% is left; a long one lasts its full
  // length.
  const size_t count = static_cast<size_t>(std::max<double>(voice.fade * 2, note.length) * rate);
  const bool glides = note.from != note.to;
  const auto& overtones = voice.instrument->overtones;
  std::vector<Tone> tones(overtones.size());
  for (size_t k = 0; k < tones.size(); ++k) {
    tones[k].SetPitch(note.from * overtones[k].pitch);
    tones[k].drop = Drop(voice.fade / overtones[k].fade);
    // A sine above half the rate would fold back as a wrong, lower pitch. For a glide the higher
    // end decides. The limit is 9922.5 Hertz.
    const bool audible = std::max(note.from, note.to) * overtones[k].pitch < rate * 0.45;
    tones[k].level = audible ? overtones[k].strength : 0;
  }
  // The same start for each note keeps the result the same from run to run.
  uint32_t chance = 12345;
  double noise = 0, noiseLevel = 1;
  for (size_t i = 0; i < count; ++i) {
    size_t at = start + i;
    if (at >= samples.size()) {
      if (!loop) break;
      // A ring longer than the whole loop goes round several times.
      at %= samples.size();
    }
    const double time = static_cast<double>(i) / rate;
    // Equal times give equal intervals: from 220 to 880 Hertz, the middle is 440. After the note's
    // length the pitch stays at `to` while it rings.
    const double pitch =
        glides ? note.from * std::pow(note.to / note.from, std::min(1.0, time / note.length)) : note.from;
    double sum = 0;
    for (size_t k = 0; k < tones.size(); ++k) {
      if (glides) tones[k].SetPitch(pitch * overtones[k].pitch);
      sum += tones[k].Next();
    }
    if (tones.empty()) {
      chance = chance * 1664525 + 1013904223;
      // Each sample moves only part of the way to the new random value, which dulls low notes
      // more: the share is about 0.07 at C4 and reaches 1 from 3675 Hertz.
      noise += (static_cast<int32_t>(chance) / 2147483648.0 - noise) * std::min(1.0, 6 * pitch / rate);
      sum = noise * (noiseLevel *= Drop(voice.fade));
    }
    // Rises over the attack and falls over the last 441 samples, so neither end clicks.
    const double edges = std::min({1.0, time / voice.attack, (count - i) / (0.02 * rate)});
    samples[at] += static_cast<float>(sum * edges * voice.strength);
  }
}

Voice ReadVoice(const Json& track) {
  const std::string name = track.value("wave", "soft");
  const auto found =
      std::find_if(instruments.begin(), instruments.end(), [&](const auto& one) { return name == one.name; });
  if (found == instruments.end()) throw ContentError("no wave is called \"" + name + "\"");
  // Both are divided by later, so zero must not get through.
  return {&*found, std::max(track.value("attack", found->attack), 0.001f),
          std::max(track.value("fade", found->fade), 0.01f), track.value("volume", 1.0f)};
}

std::string Wave(const std::vector<float>& samples, float volume) {
  // Keeps silence from being divided by zero.
  float peak = 0.0001f;
  for (const float sample : samples) peak = std::max(peak, std::abs(sample));
  const uint32_t bytes = static_cast<uint32_t>(samples.size() * 2);
  // The dots hold the place of the size, which is known only at the end.
  std::string file = "RIFF....WAVEfmt ";
  const auto put = [&](uint32_t value, int count) {
    // Lowest byte first, as WAV wants it.
    for (int i = 0; i < count; ++i) file += static_cast<char>(value >> (8 * i) & 255);
  };
  put(16, 4);
  put(1, 2);  // plain samples
  put(1, 2);  // one channel
  put(rate, 4);
  put(rate * 2, 4);
  put(2, 2);
  put(16, 2);
  file += "data";
  put(bytes, 4);
  // The loudest sample lands at `volume` * 32000, which is 16000 for 0.5.
  for (const float sample : samples) put(static_cast<uint16_t>(std::lround(sample / peak * volume * 32000)), 2);
  const uint32_t rest = static_cast<uint32_t>(file.size() - 8);
  for (int i = 0; i < 4; ++i) file[4 + i] = static_cast<char>(rest >> (8 * i) & 255);
  return file;
}

// Without this a misspelt member would quietly leave the default in force.
void CheckMembers(const Json& object, const std::vector<std::string>& known) {
  for (const auto& [member, value] : object.items()) {
    if (std::find(known.begin(), known.end(), member) == known.end()) {
      throw ContentError("\"" + member + "\" means nothing in a sound");
    }
  }
}

}  // namespace

std::string MakeSound(const Json& description) {
  try {
    const std::vector<std::string> ownMembers{"notes", "wave", "attack", "fade"};
    std::vector<std::string> members{"beat", "volume", "loop", "tracks"};
    if (!description.contains("tracks")) members.insert(members.end(), ownMembers.begin(), ownMembers.end());
    CheckMembers(description, members);
    // Without "tracks" the description is its own single track.
    Json tracks = description.value("tracks", Json::array({description}));
    const double beat = description.value("beat", 0.12);
    const bool loop = description.value("loop", false);

    std::vector<std::pair<Voice, std::vector<Note>>> parts;
    double length = 0, tail = 0;
    for (Json& track : tracks) {
      if (description.contains("tracks")) {
        CheckMembers(track, {"notes", "wave", "attack", "fade", "volume"});
      } else {
        // This volume belongs to the whole sound and is applied by Wave.
        track.erase("volume");
      }
      const Voice voice = ReadVoice(track);
      double end = 0;
      parts.emplace_back(voice, ReadNotes(track.at("notes"), beat, end));
      length = std::max(length, end);
      tail = std::max<double>(tail, voice.fade);
    }
    if (length <= 0) throw ContentError("there are no notes");
    // A loop gets exactly its notes' length, so that it repeats in time; any other sound gets room
    // for the longest fade.
    std::vector<float> samples(static_cast<size_t>((length + (loop ? 0 : tail)) * rate));
    for (const auto& [voice, notes] : parts) {
      for (const Note& note : notes) Play(samples, note, voice, loop);
    }
    if (!loop) {
      // Play may ring for two fades but the buffer holds one, so the last twentieth of a second is
      // drawn down to zero.
      const size_t fade = std::min<size_t>(samples.size(), rate / 20);
      for (size_t i = 0; i < fade; ++i) samples[samples.size() - 1 - i] *= static_cast<float>(i) / fade;
    }
    return Wave(samples, description.value("volume", 0.5f));
  } catch (const Json::exception& error) {
    throw ContentError(error.what());
  }
}

}  // namespace builder
