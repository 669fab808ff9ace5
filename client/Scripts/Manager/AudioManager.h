#pragma once

#include <map>
#include <memory>
#include <string>

#include "client/FrameWork/FrameTools/Singleton/MonoSingleton.h"
#include "engine/app/Audio.h"

namespace QuenmarkConfig {
struct AudioConfigDefine;
}

// The game's music and short sounds, by the names of the audio table. The player's two switches are kept in the
// settings "Main" and "Clip".
class AudioManager : public MonoSingleton<AudioManager> {
 public:
  using Clip = std::shared_ptr<const engine::AudioClip>;

  engine::Ref<engine::AudioSource> AudioSource;      // one music at a time, looped
  engine::Ref<engine::AudioSource> AudioClipSource;  // short sounds, one over the other

  void Awake() override;
  void Init();

  void LongMusicCheckTrigger(const std::string& formName);  // the music of a form that opens, if it has one
  void ChangeMainMusic();
  void ChangePVEMusic() { ChangeMusicOf("UIPVEView"); }
  void ChangeArenaMusic() { ChangeMusicOf("UIArena"); }
  void ChangeLastMusic();

  void PlayShortSound(const std::string& name);
  void PlayShortSound(const std::string& name, float& length);  // 0 when nothing plays
  void PlayLoopShortSound(const std::string& name);

  const Clip& GetCurClip() const { return curClip; }
  const Clip& GetMainAudioClip() const { return mainClip; }

  void AudioPause();
  void AudioPlay();
  void AudioStop();
  void MuteMainMusic(bool isMute);  // the player's switches, which are kept
  void MuteClipMusic(bool isMute);
  bool IsMusicMuted() const { return AudioSource->Volume() == 0; }
  bool AreSoundsMuted() const { return !soundsOn; }
  void SetMainMusicMute(bool isMute);  // silence for a while, whatever the switches say
  void SetClipMusicMute(bool isMute);
  void MuteSound(bool mute);

 private:
  const QuenmarkConfig::AudioConfigDefine* RowOf(const std::string& name) const;
  void ReadTable();
  Clip* ShortClip(const std::string& name);  // null when the table has no such short sound
  void ChangeMusicOf(const std::string& formName);
  void ChangePlay(const Clip& clip, float volume);

  std::map<std::string, Clip> Long_ClipDic;  // null until first played, unless loaded at the start
  std::map<std::string, Clip> Short_ClipDic;
  std::string mainFormName;
  Clip mainClip;
  Clip curClip;
  Clip cacheLastClip;
  bool initialised = false;
  bool soundsOn = true;
};

// A short sound from anywhere in the game; silence once it quits.
void PlayShortSound(const std::string& name);
