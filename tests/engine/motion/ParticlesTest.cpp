/*
 * Follows a particle effect and another on a child node through showing, stopping, clearing and
 * looping, counting living particles by the quads they draw.
 */
#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Node.h"

using namespace engine;

namespace {

size_t Count(Particles& particles) {
  Mesh mesh;
  particles.Fill(mesh);
  return mesh.vertices.size() / 4;
}

}  // namespace

TEST(ParticlesTest, FlyAndEnd) {
  App::Start({.headless = true, .fast = true, .seed = 1});
  Node* node = Node::Make("Effect", nullptr);
  auto* effect = node->Add<Particles>();
  auto* below = Node::Make("Below", node)->Add<Particles>();
  for (Particles* one : {effect, below}) {
    one->burst = 5;
    one->rate = 10;
    one->duration = 0.5f;
    one->lifetime = 0.3f;
  }
  node->SetActive(false);
  node->SetActive(true);
  EXPECT_EQ(Count(*effect), 5u);
  App::Step(0.2f);
  EXPECT_EQ(Count(*effect), 7u);
  App::Step(0.2f);
  // The burst of 5 has outlived its 0.3 s; 0.4 s at 10 a second have added 4.
  EXPECT_EQ(Count(*effect), 4u);
  effect->Stop();
  App::Step(0.1f);
  // After Stop the particles still flying count as playing.
  EXPECT_TRUE(effect->Playing());
  App::Step(0.2f);
  EXPECT_FALSE(effect->Playing());
  EXPECT_FALSE(below->Playing());

  effect->Play();
  EXPECT_EQ(Count(*below), 5u);
  effect->Clear();
  EXPECT_EQ(Count(*below), 0u);
  EXPECT_FALSE(below->Playing());

  effect->loop = true;
  effect->Play();
  for (int i = 0; i < 20; ++i) App::Step(0.1f);
  EXPECT_TRUE(effect->Playing());
  // Play and Clear reach the child as well, but loop holds only for the effect it is set on.
  EXPECT_FALSE(below->Playing());
}
