#pragma once

#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/draw/Image.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Pointer.h"

// A scene without a window, and fingers for it.
class TouchingTest : public testing::Test {
 protected:
  void SetUp() override { engine::App::Start({.headless = true, .fast = true}); }

  // Something that takes touches, around a place in its parent.
  static engine::Node* Box(const char* name, engine::Node* parent, engine::Vector2 place, engine::Vector2 size) {
    engine::Node* node = engine::Node::Make(name, parent);
    node->SetSizeDelta(size);
    node->SetAnchoredPosition(place);
    node->Add<engine::Image>();
    return node;
  }

  static engine::Vector2 Middle(const engine::Node* node) {
    return engine::Pointer::WorldToScreen(node->WorldRect().Center());
  }

  static void Steps(int frames) {
    while (frames-- > 0) engine::App::Step();
  }

  // Presses and moves the finger in equal steps, one a frame; it stays down.
  static engine::Vector2 Pull(engine::Vector2 from, engine::Vector2 way, int frames) {
    engine::Pointer::Press(from);
    for (int i = 1; i <= frames; ++i) {
      engine::Pointer::Move(from + way * (static_cast<float>(i) / static_cast<float>(frames)));
      engine::App::Step();
    }
    return from + way;
  }
  static void Swipe(engine::Vector2 from, engine::Vector2 way, int frames) {
    engine::Pointer::Release(Pull(from, way, frames));
  }
};
