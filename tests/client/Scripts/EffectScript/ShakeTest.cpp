/*
 * Shakes a node twice and checks that its jolts shrink, that it returns to its place, and that
 * hiding it in the middle of a shake puts it back.
 */
#include <gtest/gtest.h>

#include "client/Scripts/EffectScript/Shake.h"
#include "tests/client/FrameWork/Game.h"

TEST(Shake, DiesDownAndGoesBackToItsPlace) {
  Game game;
  engine::Node* node = engine::Node::Make("Ground", nullptr);
  const engine::Vector2 rest{30, -40};
  node->SetAnchoredPosition(rest);
  auto* shake = node->Add<Shake>();
  engine::App::Step();
  EXPECT_EQ(node->AnchoredPosition(), rest);
  for (int again = 0; again < 2; ++again) {
    shake->attack = true;
    float range = 3.5f;
    // Each frame divides the bound by 1.1: 3.5 in the first, about 3.18 in the second, about 0.05
    // in the 45th.
    for (int frame = 1; frame <= 45; ++frame, range /= 1.1f) {
      EXPECT_TRUE(shake->attack) << frame;
      engine::App::Step();
      const engine::Vector2 jolt = node->AnchoredPosition() - rest;
      EXPECT_LE(std::max(std::abs(jolt.x), std::abs(jolt.y)), range + 0.001f) << frame;
    }
    EXPECT_FALSE(shake->attack);
    engine::App::Step();
  }
  shake->attack = true;
  engine::App::Step();
  EXPECT_NE(node->AnchoredPosition(), rest);
  // No step follows, so hiding must itself restore the place and clear attack.
  node->SetActive(false);
  EXPECT_EQ(node->AnchoredPosition(), rest);
  EXPECT_FALSE(shake->attack);
}
