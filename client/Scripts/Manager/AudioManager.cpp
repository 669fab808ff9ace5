/*
 * Plays music on one audio source and short sounds on another. Init reads the audio table into a
 * main clip and two dictionaries, whose entries without preloading get their clip at first use.
 * The methods that change the music go through ChangePlay, which remembers the piece before, so
 * that ChangeLastMusic can return to it. The player's switches are stored in the settings, while a
 * passing silence uses the sources' mute flags and leaves the switches as they are.
 */
#include "client/Scripts/Manager/AudioManager.h"

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/Settings.h"
#include "tables/ServiceTables.h"

using QuenmarkConfig::AudioConfigDefine;
using QuenmarkConfig::AudioType;

COMPONENT(AudioManager, engine::Component)

namespace {

// The request is never given back: what was loaded once stays for the whole run.
AudioManager::Clip LoadClip(const std::string& path) {
  std::shared_ptr<quor::AssetRequest> request;
  return quor::Assets::LoadAsset<engine::AudioClip>(path, request);
}

// A negative scale means full volume and a larger one is cut to 1: -1 gives 1, 0.4 stays 0.4, and
// 3 gives 1.
float LoopVolume(const AudioConfigDefine& row) { return row.volumeScale < 0 ? 1 : std::min(row.volumeScale, 1.0f); }

constexpr const char* musicSetting = "Main";
constexpr const char* soundSetting = "Clip";

// A setting that was never written counts as on; a stored value other than 1 mutes.
bool IsMuted(const char* setting) { return engine::Settings::Has(setting) && engine::Settings::GetInt(setting) != 1; }

}  // namespace

void AudioManager::Awake() {
  MonoSingleton::Awake();
  AudioSource = node->Add<engine::AudioSource>();
  AudioClipSource = node->Add<engine::AudioSource>();
}

// Needs the sources made in Awake. The switches are read and written straight back: with no "Main"
// stored, IsMuted is false, and MuteMainMusic stores 1 and sets the volume to 1.
void AudioManager::Init() {
  initialised = true;
  ReadTable();
  MuteMainMusic(IsMuted(musicSetting));
  MuteClipMusic(IsMuted(soundSetting));
  AudioSource->loop = true;
}

void AudioManager::ReadTable() {
  for (const AudioConfigDefine& row : ConfigHelper::tableConfig->AudioConfig) {
    switch (row.soundType) {
      case AudioType::MainMusic:
        if (!row.isPreLoad) break;
        mainFormName = row.formName;
        mainClip = LoadClip(row.audioClipPath);
        break;
      case AudioType::ShortSound:
      case AudioType::LongMusic: {
        auto& clips = row.soundType == AudioType::ShortSound ? Short_ClipDic : Long_ClipDic;
        // The first row of a name wins, as it does in RowOf. The entry is made even without
        // preloading, because a name without an entry counts as unknown when it is to be played.
        const auto [entry, added] = clips.emplace(row.formName, nullptr);
        if (added && row.isPreLoad) entry->second = LoadClip(row.audioClipPath);
        break;
      }
    }
  }
}

const AudioConfigDefine* AudioManager::RowOf(const std::string& name) const {
  // Before Init no name has a row, so playing by name does nothing.
  if (!initialised) return nullptr;
  for (const AudioConfigDefine& row : ConfigHelper::tableConfig->AudioConfig) {
    if (row.formName == name) return &row;
  }
  return nullptr;
}

void AudioManager::LongMusicCheckTrigger(const std::string& formName) {
  if (mainClip && formName == mainFormName) return ChangePlay(mainClip, AudioSource->Volume());
  const auto found = Long_ClipDic.find(formName);
  const AudioConfigDefine* row = RowOf(formName);
  if (found == Long_ClipDic.end() || !row) return;
  if (!found->second) found->second = LoadClip(row->audioClipPath);
  ChangePlay(found->second, LoopVolume(*row));
}

// Music that is off has the volume 0, and another piece doesn't turn it on.
void AudioManager::ChangePlay(const Clip& clip, float volume) {
  cacheLastClip = std::exchange(curClip, clip);
  AudioSource->Stop();
  AudioSource->clip = clip;
  if (!IsMusicMuted()) AudioSource->SetVolume(volume);
  AudioSource->Play();
}

void AudioManager::ChangeMainMusic() {
  if (mainClip) ChangePlay(mainClip, 1);
}

void AudioManager::ChangeMusicOf(const std::string& formName) {
  // Looks in the table alone, so a row of whatever type will do.
  if (const AudioConfigDefine* row = RowOf(formName)) ChangePlay(LoadClip(row->audioClipPath), 1);
}

void AudioManager::ChangeLastMusic() {
  // The copy is needed: ChangePlay takes a reference and overwrites cacheLastClip before it uses
  // the clip again. With A playing and B before it, B plays and A is remembered, so a second call
  // swaps them back.
  if (const Clip last = cacheLastClip) ChangePlay(last, 1);
}

AudioManager::Clip* AudioManager::ShortClip(const std::string& name) {
  const auto found = Short_ClipDic.find(name);
  const AudioConfigDefine* row = RowOf(name);
  if (found == Short_ClipDic.end() || !row) return nullptr;
  // An entry that is still null after a failed load is tried again at the next call. Callers
  // therefore check both the pointer and the clip behind it.
  if (!found->second) found->second = LoadClip(row->audioClipPath);
  return &found->second;
}

void AudioManager::PlayShortSound(const std::string& name) {
  const Clip* clip = ShortClip(name);
  // RowOf can't be null here, since ShortClip returned an entry and that requires a row.
  if (clip && *clip) AudioClipSource->PlayOneShot(*clip, std::clamp(RowOf(name)->volumeScale, 0.0f, 1.0f));
}

void AudioManager::PlayShortSound(const std::string& name, float& length) {
  const Clip* clip = ShortClip(name);
  length = clip && *clip ? (*clip)->length : 0;
  if (length == 0) return;
  MyLog::Log("短音效的长度{0}", length);
  PlayShortSound(name);
}

void AudioManager::PlayLoopShortSound(const std::string& name) {
  const Clip* clip = ShortClip(name);
  if (!clip) return;
  AudioClipSource->SetVolume(soundsOn ? LoopVolume(*RowOf(name)) : 0);
  AudioClipSource->clip = *clip;
  AudioClipSource->loop = true;
  AudioClipSource->Play();
}

void AudioManager::AudioPause() {
  AudioSource->Pause();
  AudioClipSource->Pause();
}

void AudioManager::AudioPlay() {
  AudioSource->Play();
  AudioClipSource->Play();
}

void AudioManager::AudioStop() {
  AudioSource->Stop();
  AudioClipSource->Stop();
}

void AudioManager::MuteMainMusic(bool isMute) {
  engine::Settings::SetInt(musicSetting, !isMute);
  AudioSource->SetVolume(isMute ? 0 : 1);
}

void AudioManager::MuteClipMusic(bool isMute) {
  // The switch has a flag of its own, because PlayLoopShortSound also changes this source's volume
  // to suit the row.
  soundsOn = !isMute;
  engine::Settings::SetInt(soundSetting, soundsOn);
  AudioClipSource->SetVolume(soundsOn ? 1 : 0);
}

void AudioManager::SetMainMusicMute(bool isMute) { AudioSource->SetMuted(isMute); }
void AudioManager::SetClipMusicMute(bool isMute) { AudioClipSource->SetMuted(isMute); }

void AudioManager::MuteSound(bool mute) {
  SetMainMusicMute(mute);
  SetClipMusicMute(mute);
}

void PlayShortSound(const std::string& name) {
  if (AudioManager* audio = AudioManager::Instance()) audio->PlayShortSound(name);
}
