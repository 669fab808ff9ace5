#include <gtest/gtest.h>

#include <cmath>
#include <cstring>

#include "tools/builder/Sounds.h"

namespace builder {
namespace {

std::vector<int16_t> Samples(const std::string& wav) {
  std::vector<int16_t> samples((wav.size() - 44) / 2);
  std::memcpy(samples.data(), wav.data() + 44, samples.size() * 2);
  return samples;
}

float Loudness(const std::vector<int16_t>& samples, double from, double to) {
  double sum = 0;
  for (size_t i = size_t(from * 22050); i < size_t(to * 22050); ++i) sum += std::abs(samples.at(i));
  return static_cast<float>(sum / ((to - from) * 22050));
}

TEST(Sounds, NoteHasItsPitchAndFades) {
  const std::string wav = MakeSound({{"notes", "A4:5"}, {"wave", "soft"}, {"beat", 0.1}, {"volume", 0.5}});
  uint32_t rate = 0, length = 0;
  std::memcpy(&rate, &wav[24], 4);
  std::memcpy(&length, &wav[40], 4);
  EXPECT_EQ(rate, 22050u);
  EXPECT_EQ(length, wav.size() - 44);
  const auto samples = Samples(wav);
  int waves = 0;
  for (size_t i = 1; i < 11025; ++i) waves += samples[i - 1] < 0 && samples[i] >= 0;
  EXPECT_NEAR(waves, 220, 2);
  EXPECT_GT(Loudness(samples, 0, 0.1), 4 * Loudness(samples, 0.35, 0.45));
  int16_t peak = 0;
  for (const int16_t sample : samples) peak = std::max(peak, sample);
  EXPECT_NEAR(peak, 16000, 800);
}

TEST(Sounds, LoopHasNoGapAtItsEnd) {
  const Json loop = {{"notes", "C4 - - C4:1"}, {"wave", "pad"}, {"attack", 0.01}, {"beat", 0.5}, {"loop", true}};
  const auto samples = Samples(MakeSound(loop));
  EXPECT_EQ(samples.size(), 44100u);
  // The last note rings on below the first one, so the seam is no louder step than any other.
  EXPECT_GT(std::abs(samples[0]) + std::abs(samples[40]), 100);
  EXPECT_LT(std::abs(samples.front() - samples.back()), 2000);
}

TEST(Sounds, FaultsSayWhatIsWrong) {
  const std::pair<Json, const char*> cases[] = {
      {{{"notes", "H4"}}, "\"H4\" is no note"},      {{{"notes", "C"}}, "\"C\" is no note"},
      {{{"notes", "C4:0"}}, "has no length"},        {{{"notes", ""}}, "no notes"},
      {{{"notes", "C4"}, {"wave", "harp"}}, "harp"}, {{{"notes", "C4"}, {"speed", 1}}, "\"speed\""},
      {{{"tracks", {{{"wave", "soft"}}}}}, "notes"},
  };
  for (const auto& [description, why] : cases) {
    try {
      MakeSound(description);
      ADD_FAILURE() << description;
    } catch (const ContentError& fault) {
      EXPECT_NE(std::string(fault.what()).find(why), std::string::npos) << fault.what();
    }
  }
}

}  // namespace
}  // namespace builder
