/*
 * Sets up a small table of sounds and checks which clip and volume AudioManager arrives at as
 * forms open and switches are turned. AudioSource carries the music and AudioClipSource the short
 * sounds, each with a switch of its own. Init reads the switches from Settings, so a stored value
 * must be there before it is called.
 */
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "engine/app/Settings.h"
#include "tables/ServiceTables.h"
#include "tests/client/Forms.h"

using QuenmarkConfig::AudioType;

namespace {

class AudioManagerTest : public FormsTest {
 protected:
  void SetUp() override {
    engine::WriteFile(game.folder / "content/Test/sounds.json", R"({
      "Assets/GameAssets/Audio/city.wav": {"notes": "C4"}, "Assets/GameAssets/Audio/arena.wav": {"notes": "D4"}})");
    Start({});
    const std::string city = "Assets/GameAssets/Audio/city.wav";
    const std::string arena = "Assets/GameAssets/Audio/arena.wav";
    // The volumes 0, 1.7 and -0.5 lie at or beyond the ends of the range from 0 to 1.
    tables.AudioConfig = {{1, AudioType::MainMusic, "City", city, true, 0.7f},
                          {2, AudioType::LongMusic, "Arena", arena, false, 0.4f},
                          {3, AudioType::LongMusic, "Quiet", arena, false, 0},
                          {4, AudioType::LongMusic, "Loud", arena, false, 1.7f},
                          {5, AudioType::ShortSound, "horn", city, false, -0.5f}};
    ConfigHelper::tableConfig = &tables;
  }

  QuenmarkConfig::TableConfig tables;
  AudioManager& audio = *AudioManager::Instance();
};

}  // namespace

TEST_F(AudioManagerTest, MusicFollowsTheFormsAndTheSwitch) {
  // Asked for before Init, when the manager must already bear the call.
  audio.PlayShortSound("horn");
  audio.Init();
  // City has a MainMusic row and Shop has none, so neither changes the volume: both keep Arena's
  // 0.4, and the last City keeps Quiet's 0. Loud's 1.7 is held to 1.
  const struct {
    const char* form;
    float volume;
  } forms[] = {{"City", 1}, {"Arena", 0.4f}, {"Shop", 0.4f}, {"City", 0.4f}, {"Loud", 1}, {"Quiet", 0}, {"City", 0}};
  for (const auto& test : forms) {
    audio.LongMusicCheckTrigger(test.form);
    EXPECT_EQ(audio.AudioSource->Volume(), test.volume) << test.form;
    EXPECT_TRUE(audio.AudioSource->Playing()) << test.form;
  }
  audio.MuteMainMusic(false);
  audio.LongMusicCheckTrigger("Arena");
  audio.ChangeMainMusic();
  EXPECT_EQ(audio.AudioSource->Volume(), 1);

  audio.MuteMainMusic(true);
  audio.LongMusicCheckTrigger("Arena");
  // The clips still change while muted: ChangeLastMusic silently brings Arena back, and switching
  // on goes on with that clip at 1, not at its row's 0.4.
  audio.ChangeMainMusic();
  audio.ChangeLastMusic();
  EXPECT_EQ(audio.AudioSource->Volume(), 0);
  const auto arena = audio.GetCurClip();
  EXPECT_NE(arena, audio.GetMainAudioClip());
  audio.MuteMainMusic(false);
  EXPECT_EQ(audio.AudioSource->Volume(), 1);
  EXPECT_EQ(audio.AudioSource->clip, arena);
}

TEST_F(AudioManagerTest, SwitchesOutliveTheRun) {
  // A stored 2 means switched off and 1 switched on. Nothing is stored for Clip here, and Init
  // fills in 1.
  engine::Settings::SetInt("Main", 2);
  audio.Init();
  EXPECT_EQ(audio.AudioSource->Volume(), 0);
  EXPECT_EQ(audio.AudioClipSource->Volume(), 1);
  EXPECT_EQ(engine::Settings::GetInt("Clip"), 1);

  audio.PlayLoopShortSound("horn");
  EXPECT_EQ(audio.AudioClipSource->Volume(), 1);
  audio.MuteClipMusic(true);
  audio.PlayLoopShortSound("horn");
  EXPECT_EQ(audio.AudioClipSource->Volume(), 0) << "a sound that was switched off";
  // Ending MuteSound must not bring back what MuteClipMusic switched off.
  audio.MuteSound(true);
  audio.MuteSound(false);
  EXPECT_EQ(audio.AudioClipSource->Volume(), 0);
}
