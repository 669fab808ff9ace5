#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/app/Audio.h"
#include "engine/base/Archive.h"
#include "engine/scene/Node.h"
#include "tests/TempFolder.h"

using namespace engine;

namespace {

// Two channels of 8 bits, 11025 samples a second.
std::string Wav(int frames) {
  std::string bytes = "RIFF";
  const auto put = [&](uint32_t value, int count) {
    for (int i = 0; i < count; ++i) bytes += static_cast<char>(value >> (8 * i));
  };
  put(36 + frames * 2, 4);
  bytes += "WAVEfmt ";
  put(16, 4);
  put(1, 2);
  put(2, 2);
  put(11025, 4);
  put(22050, 4);
  put(2, 2);
  put(8, 2);
  bytes += "data";
  put(frames * 2, 4);
  bytes.append(frames * 2, static_cast<char>(255));
  return bytes;
}

class AudioTest : public testing::Test {
 protected:
  void SetUp() override {
    App::Start({.headless = true, .fast = true});
    WriteArchive(file, {{"Tone.wav", Wav(11025)}, {"Broken.wav", "RIFF nothing"}});
    archive = Archive::Open(file);
    source = Node::Make("Sound", nullptr)->Add<AudioSource>();
    source->clip = archive->Load<AudioClip>("Tone.wav");
  }
  void Steps(int count) {
    for (int i = 0; i < count; ++i) App::Step(0.1f);
  }
  const TempFolder folder{"sounds"};
  const std::filesystem::path file = folder / "archive";
  std::shared_ptr<Archive> archive;
  Ref<AudioSource> source;
};

}  // namespace

TEST_F(AudioTest, ReadsAnyWav) {
  EXPECT_NEAR(source->clip->length, 1, 0.01f);
  EXPECT_GT(source->clip->samples[11000], 30000);
  EXPECT_EQ(source->clip, archive->Load<AudioClip>("Tone.wav"));
  EXPECT_THROW(archive->Load("Broken.wav"), std::runtime_error);
}

TEST_F(AudioTest, PlaysInGameTime) {
  source->Play();
  Steps(9);
  EXPECT_TRUE(source->Playing());
  source->Pause();
  Steps(5);
  EXPECT_FALSE(source->Playing());
  source->Resume();
  EXPECT_TRUE(source->Playing());
  Steps(2);
  EXPECT_FALSE(source->Playing());

  source->loop = true;
  source->Play();
  Steps(30);
  EXPECT_TRUE(source->Playing());
  source->Stop();
  source->Resume();
  EXPECT_FALSE(source->Playing());
}

TEST_F(AudioTest, VolumeIsHeldAndApartFromMute) {
  source->SetVolume(1.7f);
  EXPECT_EQ(source->Volume(), 1);
  source->SetVolume(-1);
  EXPECT_EQ(source->Volume(), 0);
  source->SetVolume(0.4f);
  source->SetMuted(true);
  EXPECT_EQ(source->Volume(), 0.4f);
}

TEST_F(AudioTest, HiddenItIsSilent) {
  source->Play();
  source->node->SetActive(false);
  EXPECT_FALSE(source->Playing());
  source->Play();
  source->PlayOneShot(source->clip);
  EXPECT_FALSE(source->Playing());
  source->node->SetActive(true);
  source->clip = nullptr;
  source->Play();
  source->PlayOneShot(nullptr);
  EXPECT_FALSE(source->Playing());
}
