/*
 * Registers workers with GameMgr and compares the calls they get with the words they leave in
 * heard. A worker joins and leaves through its interfaces, separately for each kind of event.
 * App::Step then drives the updates, while SendFocus, SendPause and End bring the other events.
 * The workers share heard, so it is cleared before the part of a test that is judged.
 */
#include <gmock/gmock.h>

#include <functional>
#include <stdexcept>

#include "client/Scripts/Manager/GameMgr.h"
#include "tests/client/FrameWork/Game.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::string heard;

// Can listen to each of these events but is called only for those it was added to. It leaves its
// name and the event, such as Alate; a plain update leaves the name alone.
struct Worker : IOnUpdate,
                IOnFixedUpdate,
                IOnLateUpdate,
                IOnApplicationPause,
                IOnApplicationFocus,
                IOnApplicationQuit,
                IDataSave {
  explicit Worker(
      std::string name, std::function<void()> then = [] {})
      : name(std::move(name)), then(std::move(then)) {}
  std::string name;
  std::function<void()> then;

  void Say(const char* what) {
    // Written before then runs, so a worker whose function throws is still heard.
    heard += name + what + " ";
    then();
  }
  void MyUpdate() override { Say(""); }
  void MyFixedUpdate() override { Say("fixed"); }
  void MyLateUpdate() override { Say("late"); }
  void MyApplicationPause(bool isPause) override { Say(isPause ? "pause" : "resume"); }
  void MyApplicationFocus(bool hasFocus) override { Say(hasFocus ? "focus" : "blur"); }
  void MyApplicationQuit() override { Say("quit"); }
  void LoadData() override { Say("load"); }
  void SaveData() override { Say("save"); }
};

struct WorkingComponent : engine::Component, IOnUpdate {
  void MyUpdate() override { heard += "component "; }
};

struct GameMgrTest : testing::Test {
  Game game;
  GameMgrTest() {
    GameMgr::Instance();
    engine::App::Step();  // components start in the frame after they woke
  }
  static std::string Step(float seconds = 0.01f) {
    heard.clear();
    engine::App::Step(seconds);
    return heard;
  }
};

}  // namespace

TEST_F(GameMgrTest, WalksTheLivingList) {
  Worker late("D");
  // A leaves and D joins during A's own call. The list A B C becomes B C D, the walk goes on at
  // the second place, and B is passed over for this one frame.
  Worker a("A", [&] {
    a.RemoveUpdateEventListener();
    late.AddUpdateEventListener();
  });
  Worker b("B"), c("C");
  for (Worker* worker : {&a, &b, &c}) worker->AddUpdateEventListener();
  EXPECT_EQ(Step(), "A C D ") << "B moved into A's place";
  EXPECT_EQ(Step(), "B C D ");
}

TEST_F(GameMgrTest, RefusesWhatMakesNoSense) {
  Worker a("A"), b("B");
  game.TakeLog();
  // Nobody listens for updates yet, and then a removal passes silently. Once A is on the list,
  // removing B is logged.
  a.RemoveUpdateEventListener();
  EXPECT_THAT(game.TakeLog(), IsEmpty());
  a.AddUpdateEventListener();
  a.AddUpdateEventListener();
  b.RemoveUpdateEventListener();
  b.RemoveSaveEvent();
  a.AddLateUpdateListener();
  a.AddLateUpdateListener();
  EXPECT_THAT(game.TakeLog(), ElementsAre(HasSubstr("IOnUpdate 存在重复监听 请检查逻辑 "),
                                          HasSubstr("IOnUpdate 不存在监听 无法移除 请检查逻辑 "),
                                          HasSubstr("IDataSave 不存在监听 无法移除 请检查逻辑 "),
                                          HasSubstr("IOnLateUpdate 存在重复监听 请检查逻辑 ")));
  // The repeated registrations were refused, so A is called once for each event and not twice.
  EXPECT_EQ(Step(), "A Alate ");
}

TEST_F(GameMgrTest, LetsDestroyedComponentsGo) {
  auto* const node = engine::Node::Make("Node", &engine::Scene::Root());
  // The test doesn't take the component off the list, so GameMgr itself must stop calling it once
  // its node is destroyed.
  node->Add<WorkingComponent>()->AddUpdateEventListener();
  Worker a("A");
  a.AddUpdateEventListener();
  EXPECT_EQ(Step(), "component A ");
  node->Destroy();
  EXPECT_EQ(Step(), "A ");
  EXPECT_EQ(Step(), "A ");
}

TEST_F(GameMgrTest, CallsFixedStepsByGameTime) {
  Worker a("A");
  a.AddFixedUpdateListener();
  a.AddUpdateEventListener();
  Step(0.02f);
  // Two fixed steps fit into 0.0401 seconds, and both come before the frame's single update.
  EXPECT_EQ(Step(0.0401f), "Afixed Afixed A ");
}

TEST_F(GameMgrTest, SavesBeforeTheBackgroundAndTheEndWhateverOneThrows) {
  // Throws in each save, after leaving its word; the second worker must be saved all the same.
  Worker broken("1", [] { throw std::runtime_error("disk full"); });
  Worker second("2"), other("P");
  broken.AddSaveEvent();
  second.AddSaveEvent();
  other.AddApplicationPauseListener();
  other.AddApplicationFocusListener();
  other.AddApplicationQuitListener();
  heard.clear();
  engine::App::SendFocus(false);
  engine::App::SendPause(true);
  engine::App::SendPause(false);
  // Losing the focus saves nothing. The pause saves first and tells its listeners afterwards,
  // since the game may not get another chance in the background. Coming back saves nothing either.
  EXPECT_EQ(heard, "Pblur 1save 2save Ppause Presume ");

  heard.clear();
  game.TakeLog();
  engine::App::End();
  EXPECT_EQ(heard, "1save 2save Pquit ");
  // The error of the first worker is logged in the middle of the ending, which still runs to its
  // last line.
  EXPECT_THAT(game.TakeLog(),
              ElementsAre(HasSubstr("GameMgr  OnApplicationQuit"), HasSubstr("MonoSingleton  OnApplicationQuit"),
                          HasSubstr("disk full"), HasSubstr("GameMgr  for  OnApplicationQuit")));
  EXPECT_EQ(GameMgr::Instance(), nullptr);
  // The manager is gone by now, and a late removal must pass without it.
  second.RemoveSaveEvent();
}
