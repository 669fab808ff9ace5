/*
 * Runs a real content build into a temporary folder and brings up the form manager on its result,
 * so that a test gets working forms from template text. A test calls `Start` with its templates
 * first, then drives the game frame by frame with `Steps`.
 */
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <string>

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/base/Files.h"
#include "engine/widgets/Pointer.h"
#include "tests/client/FrameWork/Game.h"
#include "tools/builder/Build.h"

// The game with its form manager, the common building blocks and a test's own templates, by name.
class FormsTest : public testing::Test {
 protected:
  void Start(const std::map<std::string, std::string>& templates) {
    const std::filesystem::path content = game.folder / "content";
    std::filesystem::create_directories(content / "Common");
    for (const char* part : {"pictures.json", "templates", "figures"}) {
      std::filesystem::copy(std::filesystem::path("content/Common") / part, content / "Common" / part,
                            std::filesystem::copy_options::recursive);
    }
    for (const auto& [name, text] : templates) engine::WriteFile(content / "Test/templates" / (name + ".json"), text);
    builder::Build(content, game.folder);
    // Loading the manifest takes frames, and `Init` waits until it is done.
    const auto manifest = quor::Assets::Initialize();
    while (!manifest->IsDone()) engine::App::Step();
    UIManager::Instance().Init();
    engine::App::Step();
  }
  // Ends the application while `game` still exists, since members are destroyed after this body.
  ~FormsTest() override { engine::App::End(); }

  static void Steps(int frames) {
    while (frames-- > 0) engine::App::Step();
  }

  Game game;
};
