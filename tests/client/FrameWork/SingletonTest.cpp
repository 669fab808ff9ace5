/*
 * Checks when the two kinds of singleton are made, kept and refused, with `Shy` for the plain kind
 * and `Speaker` for the kind that lives on a scene node.
 */
#include <gtest/gtest.h>

#include <thread>

#include "client/FrameWork/FrameTools/Singleton/MonoSingleton.h"
#include "client/FrameWork/FrameTools/Singleton/Singleton.h"
#include "tests/client/FrameWork/Game.h"

namespace {

struct Shy : Singleton<Shy> {
  Shy() {
    // Fails the first time, to show that a failed construction isn't remembered as done.
    if (++attempts == 1) throw std::runtime_error("not yet");
  }
  static inline int attempts = 0;
};

}  // namespace

class Speaker : public MonoSingleton<Speaker> {};
COMPONENT(Speaker, engine::Component)

TEST(Singleton, IsMadeOnceAndTriedAgainWhenItFailed) {
  EXPECT_THROW(Shy::Instance(), std::runtime_error);
  std::vector<std::thread> threads;
  for (int i = 0; i < 4; ++i) threads.emplace_back([] { Shy::Instance(); });
  for (auto& thread : threads) thread.join();
  // One failed attempt and one that succeeded: the four threads together made a single object.
  EXPECT_EQ(Shy::attempts, 2);
}

TEST(MonoSingleton, IsMadeOnANodeThatOutlivesTheScene) {
  const Game game;
  Speaker* const speaker = Speaker::Instance();
  EXPECT_EQ(speaker->node->name, "Speaker");
  engine::Scene::Clear();
  engine::App::Step();
  EXPECT_EQ(Speaker::Instance(), speaker);
  EXPECT_EQ(engine::Scene::Root().ChildCount(), 1);
}

TEST(MonoSingleton, IsTheOneOfTheSceneAndStaysItWhenASecondOneComes) {
  const Game game;
  engine::Node* const node = engine::Node::Make("Placed", &engine::Scene::Root());
  Speaker* const placed = node->Add<Speaker>();
  EXPECT_EQ(Speaker::Instance(), placed);
  engine::Node* const second = engine::Node::Make("Second", &engine::Scene::Root());
  second->Add<Speaker>();
  // The second component takes its whole node down at once, before a frame has passed.
  EXPECT_FALSE(second->Alive());
  engine::App::Step();
  EXPECT_EQ(Speaker::Instance(), placed);

  // Once the placed one is gone, `Instance` gives null instead of making a new one.
  node->Destroy();
  EXPECT_EQ(Speaker::Instance(), nullptr) << "none is made while the game comes down";
}
