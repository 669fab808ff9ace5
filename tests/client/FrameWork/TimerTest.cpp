/*
 * Runs timers in frames of a quarter of a second and writes down what is heard as a text, with one
 * blank per frame. The place of a letter thus tells the frame in which a callback ran: " x " means
 * the second of two frames. `Say` makes the callbacks, and `Run` starts a new text and returns it.
 */
#include <gmock/gmock.h>

#include <stdexcept>
#include <string>

#include "client/FrameWork/Timer/Timer.h"
#include "engine/base/Time.h"
#include "tests/client/FrameWork/Game.h"

namespace {

struct TimerTest : testing::Test {
  Game game;
  std::string heard;
  std::function<void()> Say(const std::string& what) {
    return [this, what] { heard += what; };
  }
  // What is heard in each quarter of a second, with a blank after it.
  std::string Run(double seconds) {
    heard.clear();
    for (; seconds > 0; seconds -= 0.25) {
      game.Run(0.25);
      heard += ' ';
    }
    return heard;
  }
};

}  // namespace

TEST_F(TimerTest, CompletesInTheFirstFrameThatReachesItsEnd) {
  const struct {
    float duration;
    bool isLooped;
    const char* heard;
  } cases[] = {
      {0, false, "x        "},      {0.25f, false, "x        "}, {0.5f, false, " x       "}, {0.6f, false, "  x      "},
      {0.5f, true, " x  x  x  x "}, {0.6f, true, "  x   x   "},  // a run starts where the last one was noticed to end
  };
  for (const auto& one : cases) {
    const auto timer = Timer::Register(nullptr, one.duration, Say("x"), {.isLooped = one.isLooped});
    EXPECT_EQ(Run(2), one.heard) << one.duration << (one.isLooped ? " looped" : "");
    EXPECT_EQ(timer->isDone(), !one.isLooped);
    // Without this a looped timer would be heard in the next case.
    timer->Cancel();
  }
}

TEST_F(TimerTest, TicksWheneverMoreThanTheIntervalHasPassedAndOnceMoreAtTheEnd) {
  Timer::RegisterInterval(nullptr, 2.5f, Say("end"), 1, Say("t"));
  // 1.25 is the first time beyond 1. The next tick needs more than 2.25 and comes at 2.5, where
  // the closing tick and the end follow in the same frame.
  EXPECT_EQ(Run(3), "    t     ttend   ");
  const auto endless = Timer::RegisterInterval(nullptr, Timer::Endless, nullptr, 0.25f, Say("t"));
  // An interval of exactly one frame isn't exceeded until the second, so every other frame ticks.
  EXPECT_EQ(Run(1.5), " t  t  t ");
  EXPECT_FALSE(endless->isDone());
}

TEST_F(TimerTest, StartsWhatACallbackRegistersInTheNextFrame) {
  Timer::Register(nullptr, 0, [this] {
    heard += "a";
    Timer::Register(nullptr, 0, Say("b"));
  });
  EXPECT_EQ(Run(0.75), "a b  ");
}

TEST_F(TimerTest, PausesCancelsAndStartsAnew) {
  const auto timer = Timer::Register(nullptr, 2, Say("x"));
  game.Run(0.5);
  timer->Pause();
  game.Run(5);
  EXPECT_EQ(timer->GetTimeRemaining(), 1.5f);
  timer->Resume();
  timer->Resume();
  game.Run(1);
  EXPECT_EQ(timer->GetTimeRemaining(), 0.5f);
  // Starts the full 2 seconds again: seven frames stay silent and the eighth completes.
  timer->ResetTimer();
  EXPECT_EQ(Run(1.75), "       ");
  EXPECT_EQ(Run(0.5), "x  ");
  EXPECT_TRUE(timer->isDone());

  const auto given_up = Timer::Register(nullptr, 2, Say("x"));
  game.Run(0.5);
  given_up->Pause();
  Timer::Cancel(given_up);
  Timer::Cancel(nullptr);
  EXPECT_FALSE(given_up->isPaused());
  game.Run(0.5);
  // The cancelled timer still reports what was left at its pause; after the further 1.5 seconds it
  // reports zero.
  EXPECT_EQ(given_up->GetTimeRemaining(), 1.5f);
  EXPECT_EQ(Run(1.5), "      ");
  EXPECT_EQ(given_up->GetTimeRemaining(), 0);
}

TEST_F(TimerTest, OneThatThrowsCompletesOnceAndHoldsUpNoOther) {
  Timer::RegisterInterval(
      nullptr, 0.5f,
      [this] {
        heard += "a";
        throw std::runtime_error("ouch");
      },
      0.1f, [] { throw std::runtime_error("tick"); });
  Timer::Register(nullptr, 0.5f, Say("b"));
  game.TakeLog();
  // The throwing ticks don't keep the timer from its end, and `b` completes in the same frame as
  // the one that throws.
  EXPECT_EQ(Run(1), " ab   ");
  EXPECT_THAT(game.TakeLog(), testing::Contains(testing::HasSubstr("ouch")).Times(1));
}

TEST_F(TimerTest, EndsWithItsOwner) {
  auto owner = std::make_unique<engine::Object>();
  // Tick and end both fall due at 0.5. The tick runs first and destroys the owner, so neither the
  // end nor another tick is heard.
  const auto timer = Timer::RegisterInterval(owner.get(), 0.5f, Say("dead"), 0.3f, [&] {
    heard += "t";
    owner.reset();
  });
  EXPECT_EQ(Run(1), " t   ");
  EXPECT_TRUE(timer->isDone());
}
