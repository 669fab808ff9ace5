/*
 * Gives a fresh Play object to each run but the same temporary folder to all, so that a run finds
 * what the one before it has saved.
 */
#include "tests/client/Restarts.h"

#include "tests/TempFolder.h"

namespace {

class OneRun : public Play {
 public:
  explicit OneRun(const std::filesystem::path& device) : Play(device) {}
  using Play::TearDown;
  void TestBody() override {}
};

}  // namespace

void PlayWithRestarts(const std::vector<std::function<void(Play& game)>>& runs) {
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
    // Later runs build on what this one left behind.
    if (testing::Test::HasFailure()) break;
  }
}
