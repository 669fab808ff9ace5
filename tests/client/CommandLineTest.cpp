#include <gmock/gmock.h>
#include <sys/wait.h>

#include <cstdlib>

#include "engine/base/Files.h"
#include "tests/TempFolder.h"
#include "tests/client/FrameWork/Game.h"

namespace {

// The program itself, in a folder of its own.
class CommandLine : public testing::Test {
 protected:
  CommandLine() { std::filesystem::create_directory_symlink(BuildFolder() / "content", folder / "content"); }

  int Run(const std::string& options) {
    const std::string command = "cd '" + folder.string() + "' && '" + (BuildFolder() / "village").string() +
                                "' --folder . --headless --fast " + options + " >output 2>&1";
    const int status = std::system(command.c_str());
    output = engine::ReadFile(folder / "output").value_or("");
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }

  const TempFolder folder{"line"};
  std::string output;
};

TEST_F(CommandLine, PlaysItsStepsInAPreparedVillageWithoutAWord) {
  EXPECT_EQ(Run("--village middle --size 180x320 --hold villageInfoBtn:0.2 --wait 1 --save form.png "
                "--tap playerChangeNameBtn"),
            0);
  EXPECT_EQ(output, "");
  EXPECT_EQ(engine::ReadFile(folder / "form.png").value_or("").substr(16, 8), std::string("\0\0\0\xB4\0\0\x01\x40", 8))
      << "width and height in the PNG's header";
  EXPECT_FALSE(std::filesystem::exists(folder / "data")) << "the real village's place";
}

TEST_F(CommandLine, SaysWhatWasWrong) {
  EXPECT_EQ(Run("--village new --frames 600 --tap nothing"), 1);
  EXPECT_THAT(output, testing::HasSubstr("villageInfoBtn"));
  for (const char* options : {"--village huge", "--size 360", "--hold button", "--drag button:1", "--wait -1"}) {
    EXPECT_EQ(Run(options), 2) << options;
  }
  EXPECT_EQ(Run("--help"), 0);
  EXPECT_THAT(output, testing::HasSubstr("--village"));
}

}  // namespace
