#pragma once

#include <memory>
#include <vector>

#include "engine/base/Asset.h"
#include "engine/scene/Component.h"

namespace engine {

class AudioClip : public Asset {
 public:
  static constexpr int rate = 22050;  // samples a second
  std::vector<int16_t> samples;       // one channel
  float length = 0;                   // in seconds
};

// Plays one clip, and any number of short sounds beside it. Volume and mute act on what already sounds.
class AudioSource : public Component {
 public:
  std::shared_ptr<const AudioClip> clip;
  bool loop = false;  // has effect at the next Play

  float Volume() const { return volume; }
  void SetVolume(float value);  // held to 0..1
  void SetMuted(bool value);

  void Play();  // from the start
  void Stop();  // one-shots too
  void Pause();
  void Resume();
  bool Playing() const;  // the clip, by game time
  void PlayOneShot(const std::shared_ptr<const AudioClip>& clip, float scale = 1);

  AudioSource();
  ~AudioSource() override;
  void OnDisable() override;
  void OnApplicationPause(bool paused) override;

 private:
  template <class>
  friend struct Fields;
  class Voice;
  void ApplyVolume();

  float volume = 1;
  bool muted = false;
  std::unique_ptr<Voice> voice;
  std::vector<std::unique_ptr<Voice>> oneShots;
  double endsAt = 0;     // in game time
  double remaining = 0;  // while it is paused
};

}  // namespace engine
