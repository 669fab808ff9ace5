#pragma once

#include <memory>
#include <vector>

#include "engine/Asset.h"
#include "engine/Component.h"

namespace engine {

class AudioClip : public Asset {
 public:
  float length = 0;  // in seconds
  std::vector<int16_t> samples;  // one channel, 22050 a second
};

// Plays one clip, and any number of short sounds beside it. Volume and mute act on what already sounds.
class AudioSource : public Component {
 public:
  std::shared_ptr<const AudioClip> clip;
  bool loop = false;

  float Volume() const { return volume; }
  void SetVolume(float value);  // held to 0..1
  bool Muted() const { return muted; }
  void SetMuted(bool value);

  void Play();  // from the start
  void Stop();  // one-shots too
  void Pause();
  void Resume();
  bool Playing() const;
  void PlayOneShot(const std::shared_ptr<const AudioClip>& clip, float scale = 1);

  void OnDisable() override;
  ~AudioSource() override;

 private:
  float volume = 1;
  bool muted = false;
  int voice = 0;  // of the mixer
};

}  // namespace engine
