// Walks the tests' tour with everything drawn, and times the frames in place of saving pictures. An argument picks
// the stretches whose names begin so; SCREENS=1 adds a line for each screen.
#include "tests/client/Tour.h"

#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <vector>

#include "benchmarks/Game.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Job.h"

namespace {

FILE* results;
std::vector<double> frames;  // in ms, since the last look

// In ms, of one stretch or of all.
struct Worst {
  double slowest = 0;  // of the frames on the way to a screen
  double busiest = 0;  // of the screens' usual frames
};
Worst stretch;
Worst* whole;  // shared with the stretches' processes

engine::Job TimeFrames() {
  while (!engine::Scene::Root().Find("Main")) co_await engine::NextFrame();
  co_await engine::NextFrame();
  for (;;) {
    const double before = Game::ProcessorMilliseconds();
    co_await engine::NextFrame();
    frames.push_back(Game::ProcessorMilliseconds() - before);
  }
}

double ResidentMegabytes() {
  double pages = 0;
  std::ifstream("/proc/self/statm") >> pages >> pages;
  return pages * getpagesize() / (1024 * 1024);
}

}  // namespace

Tour::Tour() {
  engine::Renderer::SetOn(true);
  engine::Job::Start(TimeFrames());
}

Tour::~Tour() {
  const char* name = testing::UnitTest::GetInstance()->current_test_info()->name();
  std::fprintf(results, "tour.%s.slowest %.1f ms\n", name, stretch.slowest);
  std::fprintf(results, "tour.%s.busiest %.1f ms\n", name, stretch.busiest);
  whole->slowest = std::max(whole->slowest, stretch.slowest);
  whole->busiest = std::max(whole->busiest, stretch.busiest);
}

void Tour::Look(const std::string& name, const std::vector<std::string>&) {
  constexpr int framesAtRest = 21;
  Run(framesAtRest / 30.0);
  const double slowest = std::ranges::max(frames);
  const auto rest = frames.end() - std::min<ptrdiff_t>(framesAtRest, std::ssize(frames));
  std::sort(rest, frames.end());
  const double usual = rest[(frames.end() - rest) / 2];
  if (std::getenv("SCREENS")) std::fprintf(results, "  %s: slowest %.1f, usual %.1f\n", name.c_str(), slowest, usual);
  stretch = {std::max(stretch.slowest, slowest), std::max(stretch.busiest, usual)};
  frames.clear();
}

// A stretch can be walked only once, so this opens and closes what the city's buttons lead to.
TEST_F(Play, TenRounds) {
  engine::Renderer::SetOn(true);
  EnterGame(Village::Middle);
  const auto walkRound = [this] {
    for (const char* button :
         {"UITask_RuneBtn", "spvsrBtn", "buildTowerBtn", "policyBtn", "StoreBtn", "villageInfoBtn"}) {
      Press(button);
      Run(1);
      Press(Find("CloseBtn") ? "CloseBtn" : "closeBtn");
    }
    for (const char* tab : {"PVEBtn", "BuildingBtn"}) {
      Press(tab);
      Run(1);
    }
    log.clear();
    return ResidentMegabytes();
  };
  const double first = walkRound();
  double last = 0;
  for (int round = 2; round <= 10; ++round) last = walkRound();
  std::fprintf(results, "forms.memory %.1f MB\nforms.memory.ten_rounds %.3f times\n", first, last / first);
}

int main(int count, char** arguments) {
  results = fdopen(dup(STDOUT_FILENO), "w");
  dup2(STDERR_FILENO, STDOUT_FILENO);
  setlinebuf(results);
  whole = new (mmap(nullptr, sizeof(Worst), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Worst;
  testing::InitGoogleTest();
  const std::string wanted = count > 1 ? arguments[1] : "";
  const testing::UnitTest& all = *testing::UnitTest::GetInstance();
  for (int suite = 0; suite < all.total_test_suite_count(); ++suite) {
    for (int i = 0; i < all.GetTestSuite(suite)->total_test_count(); ++i) {
      const testing::TestInfo& test = *all.GetTestSuite(suite)->GetTestInfo(i);
      if (!std::string_view(test.name()).starts_with(wanted)) continue;
      GTEST_FLAG_SET(filter, std::string(test.test_suite_name()) + "." + test.name());
      InAnotherLife([&] {
        if (RUN_ALL_TESTS() != 0) std::fprintf(results, "tour.%s.failed 1 times\n", test.name());
      });
    }
  }
  std::fprintf(results, "forms.open.slowest %.1f ms\nforms.busiest.frame %.1f ms\n", whole->slowest, whole->busiest);
}
