#include "engine/app/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "engine/app/App.h"
#include "engine/base/Archive.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Type.h"

COMPONENT(engine::AudioSource, engine::Component, FIELD(clip), FIELD(loop), FIELD(volume), FIELD(muted))

namespace engine {

namespace {

constexpr double endless = std::numeric_limits<double>::infinity();

// The sound device, opened by the first sound. Where there is none the sounds go nowhere, at the same pace.
class Mixer {
 public:
  static bool Ready() {
    static const Mixer mixer;
    return mixer.open;
  }

 private:
  Mixer() {
    open = !App::Options().headless && Open();
    if (!open) {
      SDL_QuitSubSystem(SDL_INIT_AUDIO);
      SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
      open = Open();
    }
    if (open) {
      Mix_AllocateChannels(32);
    } else {
      LogWarning(std::string("no sound: ") + SDL_GetError());
    }
  }
  ~Mixer() {
    if (open) Mix_CloseAudio();
  }
  // In the clips' own format, as a chunk made of samples isn't converted; SDL converts for the device.
  static bool Open() { return Mix_OpenAudioDevice(AudioClip::rate, AUDIO_S16SYS, 1, 512, nullptr, 0) == 0; }
  bool open = false;
};

}  // namespace

// One sound in the mixer, silent as soon as this is gone.
class AudioSource::Voice {
 public:
  Voice(std::shared_ptr<const AudioClip> played, float scale, bool loop) : clip(std::move(played)), scale(scale) {
    if (!Mixer::Ready()) return;
    chunk.alen = static_cast<Uint32>(clip->samples.size() * sizeof(int16_t));
    chunk.abuf = reinterpret_cast<Uint8*>(const_cast<int16_t*>(clip->samples.data()));
    chunk.volume = 0;  // silent until the voice knows how loud it is
    channel = Mix_PlayChannel(-1, &chunk, loop ? -1 : 0);
  }
  ~Voice() {
    if (Sounds()) Mix_HaltChannel(channel);
  }
  // The mixer gives the channel of a finished sound to another.
  bool Sounds() const { return channel >= 0 && Mix_GetChunk(channel) == &chunk && Mix_Playing(channel); }
  void SetVolume(float volume) {
    if (!Sounds()) return;
    Mix_Volume(channel, ToInteger<int>(volume * scale * MIX_MAX_VOLUME));
    Mix_VolumeChunk(&chunk, MIX_MAX_VOLUME);
  }
  void SetPaused(bool paused) {
    if (Sounds()) paused ? Mix_Pause(channel) : Mix_Resume(channel);
  }

 private:
  const std::shared_ptr<const AudioClip> clip;
  const float scale;
  Mix_Chunk chunk{};
  int channel = -1;
};

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::SetVolume(float value) {
  volume = value > 0 ? std::min(value, 1.0f) : 0;
  ApplyVolume();
}

void AudioSource::SetMuted(bool value) {
  muted = value;
  ApplyVolume();
}

void AudioSource::ApplyVolume() {
  const float heard = muted ? 0 : volume;
  if (voice) voice->SetVolume(heard);
  for (const auto& shot : oneShots) shot->SetVolume(heard);
}

void AudioSource::Play() {
  voice.reset();
  endsAt = remaining = 0;
  if (!clip || !ActiveAndEnabled()) return;
  voice = std::make_unique<Voice>(clip, 1.0f, loop);
  endsAt = loop ? endless : Time::Now() + clip->length;
  ApplyVolume();
}

void AudioSource::Stop() {
  voice.reset();
  oneShots.clear();
  endsAt = remaining = 0;
}

void AudioSource::Pause() {
  if (!Playing()) return;
  remaining = endsAt - Time::Now();
  endsAt = 0;
  voice->SetPaused(true);
}

void AudioSource::Resume() {
  if (remaining <= 0) return;
  endsAt = Time::Now() + remaining;
  remaining = 0;
  voice->SetPaused(false);
}

bool AudioSource::Playing() const { return endsAt > Time::Now(); }

void AudioSource::PlayOneShot(const std::shared_ptr<const AudioClip>& played, float scale) {
  std::erase_if(oneShots, [](const auto& shot) { return !shot->Sounds(); });
  if (!played || !ActiveAndEnabled()) return;
  oneShots.push_back(std::make_unique<Voice>(played, std::clamp(scale, 0.0f, 1.0f), false));
  ApplyVolume();
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::OnApplicationPause(bool paused) {
  if (voice && remaining <= 0) voice->SetPaused(paused);
  for (const auto& shot : oneShots) shot->SetPaused(paused);
}

namespace {

struct FreeWav {
  void operator()(Uint8* bytes) const { SDL_FreeWAV(bytes); }
};

std::shared_ptr<AudioClip> DecodeWav(const std::string& name, const std::string& bytes) {
  SDL_AudioSpec spec{};
  Uint8* read = nullptr;
  Uint32 length = 0;
  SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  if (!SDL_LoadWAV_RW(file, 1, &spec, &read, &length)) throw std::runtime_error(name + ": " + SDL_GetError());
  const std::unique_ptr<Uint8, FreeWav> data(read);

  SDL_AudioCVT conversion{};
  if (SDL_BuildAudioCVT(&conversion, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, 1, AudioClip::rate) < 0) {
    throw std::runtime_error(name + ": " + SDL_GetError());
  }
  auto clip = std::make_shared<AudioClip>();
  clip->samples.resize((static_cast<size_t>(length) * std::max(conversion.len_mult, 1) + 1) / sizeof(int16_t));
  conversion.buf = reinterpret_cast<Uint8*>(clip->samples.data());
  std::copy_n(read, length, conversion.buf);
  conversion.len = static_cast<int>(length);
  conversion.len_cvt = conversion.len;
  if (conversion.needed) SDL_ConvertAudio(&conversion);
  clip->samples.resize(conversion.len_cvt / sizeof(int16_t));
  clip->samples.shrink_to_fit();
  clip->length = static_cast<float>(clip->samples.size()) / AudioClip::rate;
  return clip;
}

[[maybe_unused]] const bool decodes = RegisterDecoder(".wav", DecodeWav);

}  // namespace

}  // namespace engine
