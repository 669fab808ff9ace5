#pragma once

#include <functional>
#include <type_traits>
#include <vector>

#include "tests/TempFolder.h"
#include "tests/client/Play.h"

// Plays each function in a run of the game of its own, one after the other, on the same device and server. Each run
// ends with the checks of a played test.
//
//   TEST(Gift, StaysTakenAfterARestart) {
//     PlayWithRestarts({[](Play& game) { game.EnterGame(); game.Press("GiftBtn"); },
//                       [](Play& game) { game.EnterGame(); EXPECT_FALSE(game.Find("GiftBtn")); }});
//   }
//
// A fixture of the test's own takes the folder in its constructor and hands it to Play's.
template <class Fixture = Play>
void PlayWithRestarts(const std::vector<std::function<void(std::type_identity_t<Fixture>& game)>>& runs) {
  struct OneRun : Fixture {
    explicit OneRun(const std::filesystem::path& device) : Fixture(device) {}
    using Fixture::TearDown;
    void TestBody() override {}
  };
  const TempFolder device("restarts");
  int number = 0;
  for (const auto& run : runs) {
    SCOPED_TRACE("run " + std::to_string(++number));
    InAnotherLife([&] {
      OneRun game(device);
      try {
        run(game);
      } catch (const std::exception& error) {
        ADD_FAILURE() << error.what();  // while the game lives, so that its last picture is kept
      }
      game.TearDown();
    });
    if (testing::Test::HasFailure()) break;
  }
}
