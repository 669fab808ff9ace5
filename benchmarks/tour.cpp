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
#include "client/Screen.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Job.h"
#include "tests/client/Scripts/UIScript/UIBeautyContest/Contest.h"
#include "tests/client/Scripts/UIScript/UIECom/Trading.h"
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"
#include "tests/client/Scripts/UIScript/UIPVP/Ladder.h"
#include "tests/client/Scripts/UIScript/UITraining/Meadow.h"

namespace {

FILE* results;
std::vector<double> frames;  // in ms, since the last look

struct Stage {
  const char* name;
  const char* form;
};
constexpr Stage stages[] = {{"contest", "UIBeautyContestView"}, {"live", "UILive"}, {"fight", "UIPKView"}};

// In ms, of one stretch or of all.
struct Worst {
  double slowest = 0;                      // of the frames on the way to a screen
  double busiest = 0;                      // of the screens' usual frames
  double onStage[std::size(stages)] = {};  // the usual frame of its busiest second
};
Worst stretch;
Worst* whole;  // shared with the stretches' processes

double MedianOfLast(size_t count, const std::vector<double>& times) {
  std::vector<double> last(times.end() - static_cast<ptrdiff_t>(std::min(count, times.size())), times.end());
  std::ranges::sort(last);
  return last[last.size() / 2];
}

// Counts the frames in which a stage is the pop-up in front.
void TimeStages(double frame) {
  constexpr size_t second = 30;
  static std::vector<double> times[std::size(stages)];
  static const engine::Node* const popUps = Play::Find("popupRoot");
  std::string front;
  for (int i = 0; i < popUps->ChildCount(); ++i) {
    if (popUps->Child(i)->ActiveSelf()) front = popUps->Child(i)->name;
  }
  for (size_t i = 0; i < std::size(stages); ++i) {
    if (front != stages[i].form) continue;
    times[i].push_back(frame);
    if (times[i].size() >= second) whole->onStage[i] = std::max(whole->onStage[i], MedianOfLast(second, times[i]));
  }
}

engine::Job TimeFrames() {
  while (!engine::Scene::Root().Find("Main")) co_await engine::NextFrame();
  co_await engine::NextFrame();
  for (;;) {
    const double before = Game::ProcessorMilliseconds();
    co_await engine::NextFrame();
    frames.push_back(Game::ProcessorMilliseconds() - before);
    TimeStages(frames.back());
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
  const double usual = MedianOfLast(framesAtRest, frames);
  if (std::getenv("SCREENS")) std::fprintf(results, "  %s: slowest %.1f, usual %.1f\n", name.c_str(), slowest, usual);
  stretch = {std::max(stretch.slowest, slowest), std::max(stretch.busiest, usual)};
  frames.clear();
}

namespace {

void VisitWindows(Play& game) {
  for (const char* button : {"UITask_RuneBtn", "spvsrBtn", "buildTowerBtn", "policyBtn", "StoreBtn", "villageInfoBtn",
                             "SignBtn", "luckDrawBtn"}) {
    game.Press(button);
    game.Run(1);
    game.Press(Screen::FindPressable("CloseBtn") ? "CloseBtn" : "closeBtn");
    game.Run(0.5);
  }
}

void VisitHub(Play& game) {
  game.Press("ManoBtn");
  game.Press("merchantBtn");
  game.Press("MemberBtn");
  game.Press("UIExploreMember/Panel/CloseBtn");
  game.Press("econBtn");
  game.Run(1);
  if (game.Find("UIMarketDes")) trading::CloseNews(game);
  trading::FillWarehouse(game);
  trading::StartShow(game);
  trading::RunToResult(game);
  game.Press("failureReceiveBtn");
  game.Press("beautyBtn");
  contest::StartMatch(game);
  contest::Cheer(game, 20);
  contest::FillBar();
  contest::ClaimResult(game);
}

void VisitBattles(Play& game) {
  TestMeadow::Open(game);
  game.Press("ArenaBtn");
  game.Press("UIArena/CloseBtn");
  game.Press("UITrainingView/PVEBtn");
  game.Press("UIPVEView/CloseBtn");
  game.Press("UIMenu/PVPBtn");
  game.Run(1);
  if (game.Find("UIShowRewardsView")) battles::CloseReward(game);  // a season has ended
  ladder::SeeRivals(game);
  ladder::Fight(game, "Rival1/pkBtn");
  battles::CloseReward(game);
}

}  // namespace

// A stretch changes its village and can be walked only once. So this goes the round that can be gone each day: the
// city's windows, all pages, a live show, a contest and a fight.
TEST_F(Play, TenRounds) {
  engine::Renderer::SetOn(true);
  EnterGame(Village::Late);
  trading::FixChance(*this, 0);
  const auto walkRound = [this] {
    JumpToNextDay();
    VisitWindows(*this);
    VisitHub(*this);
    VisitBattles(*this);
    Press("IslandBtn");
    Run(10);  // the first visit has an introduction
    if (Find("sureBtn")) Press("sureBtn");
    Press("BuildingBtn");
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
  for (size_t i = 0; i < std::size(stages); ++i) {
    if (whole->onStage[i] > 0) std::fprintf(results, "%s.busiest.frame %.2f ms\n", stages[i].name, whole->onStage[i]);
  }
}
