/*
 * Checks the text log that the game leaves on disk, first through `FileLogOutput` alone and then
 * through `LogSystem` from its start until the game quits. A test writes, closes the output, and
 * then reads the one file in the Log folder. Since the time in front of a line varies, it is
 * replaced or skipped before the text is compared.
 */
#include <gmock/gmock.h>

#include <map>
#include <sstream>
#include <thread>

#include "client/FrameWork/FrameTools/Logger/FileLogOutput.h"
#include "client/FrameWork/FrameTools/Logger/LogSystem.h"
#include "engine/base/Files.h"
#include "tests/client/FrameWork/Game.h"

using engine::LogKind;
using testing::HasSubstr;
using testing::Not;

namespace {

// Logs while the game is quitting; this line must still get into the file.
struct Leaver : engine::Component {
  void OnApplicationQuit() override { MyLog::Log("can't save"); }
};

struct LogFileTest : testing::Test {
  Game game;

  std::string TheFile() {
    // Takes the first entry of the folder, which relies on a test making a single log file.
    const auto file = std::filesystem::directory_iterator(game.folder / "Log")->path();
    EXPECT_THAT(file.filename().string(), testing::MatchesRegex("20[0-9]+_[1-9][0-9]*(_[0-9]+)+\\.txt"));
    return engine::ReadFile(file).value();
  }

  // With "@" for the time at which a line was written.
  std::string TheFileWithoutTimes() {
    std::istringstream lines(TheFile());
    std::string text;
    for (std::string line; std::getline(lines, line); text += line + "\n") {
      // Stack lines and dashed rules have no " [" and stay as they are.
      const size_t level = line.find(" [");
      if (level != std::string::npos) line.replace(0, level, "@");
    }
    return text;
  }
};

}  // namespace

COMPONENT(Leaver, engine::Component)

TEST_F(LogFileTest, WritesEachKindInItsForm) {
  FileLogOutput output(game.folder);
  output.Log({"plain", "stack", LogKind::Info});
  output.Log({"assertion", "stack", LogKind::Assertion});
  output.Log({"warning", "", LogKind::Warning});
  output.Log({"error", "one\ntwo", LogKind::Error});
  output.Log({"exception", "", LogKind::Exception});
  output.Close();
  // What comes after `Close` is dropped without an error, so the expected text has no trace of it.
  output.Log({"too late", "", LogKind::Info});
  // The stack is written for errors and exceptions but not for plain messages and assertions,
  // whose "stack" is missing below.
  const std::string begin = std::string(38, '-') + "Error" + std::string(56, '-') + "\n";
  const std::string end = std::string(37, '-') + "Error End" + std::string(53, '-') + "\n";
  EXPECT_EQ(TheFileWithoutTimes(), "@ [I] plain\n@ [I] assertion\n@ [W] warning\n\n" +  //
                                       begin + "@ [E] error\n\none\ntwo\n" + end +      //
                                       begin + "@ [E] exception\n\n\n" + end);
}

TEST_F(LogFileTest, KeepsEveryLineOfEveryThreadInItsOrder) {
  constexpr int threadCount = 4;
  constexpr int lineCount = 500;
  {
    // The block ends the output's life before the file is read, so that its remaining lines are
    // written by then.
    FileLogOutput output(game.folder);
    std::vector<std::thread> threads;
    for (int id = 0; id < threadCount; ++id) {
      threads.emplace_back([&output, id] {
        for (int i = 0; i < lineCount; ++i) {
          output.Log({std::to_string(id) + " " + std::to_string(i), "", LogKind::Info});
        }
      });
    }
    for (auto& thread : threads) thread.join();
  }
  std::map<int, int> next;
  std::istringstream lines(TheFile());
  for (std::string line; std::getline(lines, line);) {
    // Skips the four characters of "[I] " to get at the thread's id and its own count.
    std::istringstream rest(line.substr(line.find("[I] ") + 4));
    int id = 0;
    int i = 0;
    rest >> id >> i;
    // Threads may interleave freely, but the numbers of one thread must come as 0, 1, 2 and so on;
    // a lost or swapped line breaks the row.
    EXPECT_EQ(i, next[id]++);
  }
  for (int id = 0; id < threadCount; ++id) EXPECT_EQ(next[id], lineCount);
}

TEST_F(LogFileTest, HoldsWhatIsLoggedFromAnyThreadUntilTheGameQuits) {
  MyLog::Log("before");
  LogSystem* const logSystem = LogSystem::Instance();
  logSystem->Init();
  // A second `Init` must change nothing: the line about the start is expected once.
  logSystem->Init();
  engine::Node::Make("Leaver", &engine::Scene::Root())->Add<Leaver>();
  std::thread([] { MyLog::Log("from aside"); }).join();
  MyLog::LogColor("pink", DebugColorType::Pink);
  // No colour has the value 7, so a complaint is logged in place of the text.
  MyLog::LogColor("lost", static_cast<DebugColorType>(7));
  engine::App::End();
  MyLog::Log("after");
  EXPECT_EQ(LogSystem::Instance(), nullptr);

  const std::string text = TheFile();
  EXPECT_THAT(text, testing::ContainsRegex("<color=#F5A9E1>[0-9:]+\\.[0-9]+ pink</color>\n"));
  for (const char* once : {"LogSystem  初始化", "from aside", "未知的Debug颜色~~~~~", "LogSystem OnApplicationQuit",
                           "MonoSingleton  OnApplicationQuit", "can't save", "关闭日志写入~~"}) {
    EXPECT_THAT(text, HasSubstr(once));
    // First and last occurrence are the same, so the text is there exactly once.
    EXPECT_EQ(text.find(once), text.rfind(once)) << once;
  }
  EXPECT_THAT(text, Not(testing::AnyOf(HasSubstr("before"), HasSubstr("after"), HasSubstr("lost"))));
}
