/*
 * Starts the app together with a local server and plays the game by waiting, touching and stepping
 * frames. Gestures first wait until their node can be pressed, and waits poll a condition once per
 * frame in game time, throwing when patience runs out. Server and client share the clock of
 * LocalServer, which is also written to the folder so that a later process can go on from it. Log
 * messages are collected from construction until the end of the destructor, where unexpected
 * errors are reported.
 */
#include "tests/client/Play.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <stdexcept>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Screen.h"
#include "client/Scripts/GameEnter/GameEnterController.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/widgets/Pointer.h"
#include "tests/Clock.h"
#include "tests/TempFolder.h"
#include "tests/client/FrameWork/Game.h"

namespace {

constexpr double patience = 30;  // seconds of game time

// In all tests of this program.
[[maybe_unused]] const bool testsSyncFiles = server::syncsFiles = false;
// The assignment inside the initializer changes the global during static initialization, before
// any test runs.
[[maybe_unused]] const bool testsDescribeStacks = MyLog::describesStacks = false;

// The server and the main queue's pending work are waited for before the frame, so that what a
// frame sees depends less on the speed of other threads.
void Step() {
  LocalServer::Settle();
  engine::MainQueue::WaitForPending();
  engine::App::Step();
}

}  // namespace

// Members are initialized in the order of their declaration: ownFolder must come before folder,
// which reads it, and stopListening after the lists that its listener fills.
Play::Play(const std::filesystem::path& shared, engine::Vector2 window)
    : ownFolder(shared.empty() ? std::make_unique<TempFolder>("play") : nullptr),
      folder(ownFolder ? *ownFolder : shared),
      stopListening(engine::ListenToLog(
          [this](const engine::LogEntry& entry) {
            log.push_back(entry.message);
            if (entry.kind > engine::LogKind::Warning) errors.push_back(entry.message + "\n" + entry.stack);
          },
          false)) {
  // Only the variable's presence counts, so VERBOSE=0 turns the output on too.
  engine::SetVerboseConsole(std::getenv("VERBOSE") != nullptr);
  engine::AppOptions options;
  options.dataFolder = folder / "data";
  options.packageFolder = BuildFolder() / "content";
  options.headless = options.fast = true;
  options.seed = 1;
  options.window = window;
  engine::App::Start(options);
  engine::Renderer::SetOn(false);  // pictures are only made of failures
  // A shared folder may hold the time at which another process stopped. The clock is set before
  // the server is made.
  const auto clock = engine::ReadFile(folder / "clock");
  LocalServer::SetClock(clock ? std::stod(*clock) : TestClock::Start());
  engine::App::OnFrame(LocalServer::Settle);  // first, so that no request races with the server's clock
  local = std::make_unique<LocalServer>(folder / "server", options.packageFolder);
  // The default for new players; the other EnterGame and MeetGuide replace it, which has to happen
  // before the login.
  local->server->PrepareNewPlayers([](server::Context& context) { PrepareVillage(context, Village::New); });
}

Play::~Play() {
  // Comes first, so that an unexpected error counts as a failure and still gets its picture while
  // the app is running.
  ReportUnexpectedErrors();
  if (HasFailure()) {
    const auto picture = BuildFolder() / (std::string("failed-") +
                                          testing::UnitTest::GetInstance()->current_test_info()->name() + ".png");
    engine::App::SaveScreenshot(picture);
    std::cout << "The last picture: " << picture.string() << std::endl;
  }
  SaveClock();
  engine::SetVerboseConsole(false);  // or the lines of the quitting would bury the failure
  engine::App::End();
  local.reset();             // which saves its players
  ReportUnexpectedErrors();  // of the quitting
  // Last, because ending the app and the server can log errors as well.
  stopListening();
}

void Play::OpenLogo(bool isNew) {
  // Must be set before the logo opens, for it decides whether the player counts as new.
  if (!isNew) engine::Settings::SetInt("FirstGame", 1);
  GameScene::OpenBuiltIn(GameScene::Logo);
}

void Play::EnterGame() {
  OpenLogo(false);
  RunUntil("the game has opened", [] { return engine::Scene::Root().Find("Main"); });
}

void Play::EnterGame(Village village, const ServerCall& change) {
  // Copies are captured because the server keeps the function beyond this call. The change runs
  // after the village is prepared and so has the last word.
  local->server->PrepareNewPlayers([=](server::Context& context) {
    PrepareVillage(context, village);
    if (change) change(context);
  });
  if (village >= Village::Middle) engine::Settings::SetInt("PVEWeakTutorial", 1);  // the meadow was seen
  EnterGame();
}

void Play::MeetGuide() { local->server->PrepareNewPlayers({}); }

engine::Node& Play::WaitUntilPressable(const std::string& node) {
  try {
    RunUntil(node + " can be pressed", [&] { return Screen::FindPressable(node); });
  } catch (const std::runtime_error& error) {
    throw std::runtime_error(error.what() + ("; these can: " + Screen::ListPressable()));
  }
  // No frame has passed since the condition held, so the node is still found.
  return *Screen::FindPressable(node);
}

void Play::Press(const std::string& node) {
  engine::Pointer::Tap(WaitUntilPressable(node));
  Step();
}

void Play::Hold(const std::string& node, double seconds) {
  for (const auto gesture = Screen::Hold(WaitUntilPressable(node), seconds); gesture.Running();) Step();
}

void Play::Drag(const std::string& node, engine::Vector2 way) {
  for (const auto gesture = Screen::Drag(WaitUntilPressable(node), way); gesture.Running();) Step();
}

void Play::Drag(const std::string& node, const engine::Node& target) {
  // The start is read first, since waiting steps frames in which the target may move. From (100,
  // 200) to a target at (250, 180) the way is (150, -20).
  const engine::Vector2 start = WaitUntilPressable(node).WorldRect().Center();
  Drag(node, target.WorldRect().Center() - start);
}

void Play::JumpClock(double seconds) {
  LocalServer::SetClock(LocalServer::Now() + seconds);
  local->server->SkipTime(LocalServer::Now());
  SaveClock();
  // Without player data nobody is logged in, and there is no one to send a heartbeat for.
  if (!NetWorkRespond::CachePlayerData()) return;
  NetWorkRequest::ReqHeartBeat();
  Run(0.1);
}

void Play::JumpToHour(double hour) { JumpClock(TestClock::SecondsUntil(hour, LocalServer::Now())); }

void Play::LeaveFor(double seconds, Absence how) {
  ReturnAfter(seconds, how);
  Run(0.1);
  RunUntilAnswered();
}

void Play::ReturnAfter(double seconds, Absence how) {
  // A sleeping device gives no notice: the game gets no pause beforehand, only the return at the
  // end.
  if (how != Absence::Asleep) engine::App::SendPause(true);
  if (how == Absence::Disconnected) local->server->Drop();
  // What the pause or the drop set off is settled at the old time, before the clock moves.
  LocalServer::Settle();
  LocalServer::SetClock(LocalServer::Now() + seconds);
  // SetTime and not SkipTime as in JumpClock, because the game did not run meanwhile.
  local->server->SetTime(LocalServer::Now());
  SaveClock();
  engine::App::SendPause(false);
}

// For the process that goes on in a shared folder.
void Play::SaveClock() const { engine::WriteFile(folder / "clock", std::to_string(LocalServer::Now())); }

void Play::RunUntilShown(const std::string& node) {
  RunUntil(node + " is shown", [&] { return Find(node); });
}

void Play::RunUntilGone(const std::string& node) {
  RunUntil(node + " is gone", [&] { return !Find(node); });
}

// The condition is checked before the first step, so one that already holds costs no frame. Game
// time only passes with steps, so a slow machine doesn't use up the patience.
void Play::RunUntil(const std::string& what, const std::function<bool()>& isSo) {
  for (const double end = engine::Time::Now() + patience; engine::Time::Now() < end; Step()) {
    if (isSo()) return;
  }
  throw std::runtime_error("it never came about that " + what);
}

void Play::Run(double seconds) {
  for (const double end = engine::Time::Now() + seconds; engine::Time::Now() < end;) Step();
}

engine::Node* Play::Find(const std::string& node) { return Screen::Find(node); }

// An empty string can mean a missing node, a node without a label or an empty label.
std::string Play::TextOf(const std::string& node) {
  const engine::Node* const found = Find(node);
  const auto* const label = found ? found->GetInChildren<engine::Label>() : nullptr;
  return label ? label->Text() : "";
}

bool Play::HasLogged(const std::string& text) const {
  return std::ranges::any_of(log, [&](const std::string& line) { return line.find(text) != std::string::npos; });
}

// Forks, and the child's exit status is all that the parent learns of its failures. Failures
// recorded before the fork count in the child too, as it inherits them.
void InAnotherLife(const std::function<void()>& play) {
  const pid_t life = fork();
  if (life == 0) {
    try {
      play();
    } catch (const std::exception& error) {
      ADD_FAILURE() << error.what();
    }
    // _exit flushes no buffers, so the child's messages would be lost without this. It is used
    // because it also skips the exit handlers and static destructors inherited from the parent.
    std::cout.flush();
    fflush(stdout);
    _exit(testing::Test::HasFailure());
  }
  int status = 0;
  waitpid(life, &status, 0);
  // A child killed by a signal gives a status other than 0 as well, so crashes fail the test.
  EXPECT_EQ(status, 0);
}
