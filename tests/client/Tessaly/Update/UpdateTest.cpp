#include <gmock/gmock.h>
#include <sys/resource.h>

#include <algorithm>
#include <csignal>
#include <functional>

#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Tessaly/Runtime/Core/Versions.h"
#include "tests/client/Tessaly/Update/Update.h"

using testing::Contains;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

constexpr char updateFound[] = "发现内容更新，总计需要下载 293.00KB 内容";

void LimitFiles(rlim_t bytes) {
  std::signal(SIGXFSZ, SIG_IGN);
  const rlimit limit{bytes, RLIM_INFINITY};
  setrlimit(RLIMIT_FSIZE, &limit);
}

}  // namespace

TEST_F(UpdateTest, FetchesWhatIsNewAndPlaysIt) {
  Open();
  EXPECT_EQ(Question(), updateFound);
  EXPECT_TRUE(Saved("res") == *engine::ReadFile(package / "Bundles/res"));
  const int64_t before = content->BytesSent();
  Press("Ok");
  EXPECT_TRUE(Until([] { return HasScene("New"); }));
  int64_t fetched = 0;
  for (const char* name : {"art.pack", "scene.pack", "manifest.pack"}) {
    EXPECT_TRUE(Saved(name) == Offered(name)) << name;
    fetched += static_cast<int64_t>(Saved(name).size());
  }
  EXPECT_EQ(Saved("same.pack"), "") << "the package has it";
  EXPECT_EQ(content->BytesSent() - before, fetched);
  EXPECT_THAT(messages, Contains("更新完成"));
  EXPECT_TRUE(Boxes().empty());
}

TEST_F(UpdateTest, PassesAtOnceWhenNothingIsNewAndNeedsNoRoomOnTheDisk) {
  std::filesystem::remove_all(offered);
  std::filesystem::copy(package, offered, std::filesystem::copy_options::recursive);
  for (const std::string list : {"ver", "ver.tmp"}) {
    engine::WriteFile(folder / "data/Bundles" / list, Offered("ver"));
    std::filesystem::create_directories(folder / "data/Bundles" / (list + ".new") / "no room for another");
  }
  const double start = engine::Time::Now();
  Open();
  EXPECT_TRUE(Until([] { return HasScene("Old"); }));
  EXPECT_LT(engine::Time::Now() - start, 5);
  EXPECT_TRUE(Boxes().empty());
}

TEST_F(UpdateTest, PlaysThePackageWhereNoServerHasContent) {
  engine::WriteFile(folder / "data/Bundles/scene.pack", "of an update that was never finished");
  Deployment::Current().contentAddress.clear();
  Open();
  EXPECT_TRUE(Until([] { return HasScene("Old"); }));
}

TEST_F(UpdateTest, CopiesTheArchivesOfAPackageWithoutADisk) {
  const auto list = package / "Bundles/ver";
  const std::vector<quor::VFile> files = quor::Versions::LoadVersions(list.string());
  quor::Versions::SaveVersions(list, 0, {files.begin() + 1, files.end()});
  engine::WriteFile(package / "Bundles/same.pack", "damaged");
  engine::WriteFile(folder / "data/Bundles/same.pack", "old");
  Open();
  ASSERT_EQ(Question(), updateFound);
  EXPECT_THAT(messages, Contains("正在复制文件：3/4"));
  EXPECT_THAT(progress, Contains(0.75f));
  EXPECT_EQ(Saved("art.pack"), "") << "copied, and then removed for a newer one";
  EXPECT_EQ(Saved("same.pack"), "") << "no copy is better than a damaged one";
}

TEST_F(UpdateTest, JoinsDownloadsInTheVirtualDisk) {
  Open();
  scene->Get<quor::UpdateManager>()->enableVFS = true;
  ASSERT_EQ(Question(), updateFound);
  Press("Ok");
  EXPECT_TRUE(Until([this] { return std::ranges::count(messages, "更新完成") > 0; }));
  quor::VDisk disk;
  ASSERT_TRUE(disk.Load(folder / "data/Bundles/res"));
  for (const char* name : {"art.pack", "scene.pack", "manifest.pack", "same.pack"}) {
    const quor::VFile* const file = disk.GetFile(name);
    ASSERT_TRUE(file) << name;
    EXPECT_EQ(file->hash, Listed(name).hash) << name;
    EXPECT_TRUE(Saved("res").substr(file->offset, file->len) == Offered(name)) << name;
  }
}

TEST_F(UpdateTest, EndsTheGameWhenThePlayerWantsNoUpdate) {
  Open();
  EXPECT_EQ(Question(), updateFound);
  EXPECT_FALSE(engine::App::Quitting());
  Press("No");
  EXPECT_TRUE(engine::App::Quitting());
}

// What goes wrong before the update begins, or when the player has agreed to it; what the player is told; and how it
// becomes well again. Where nothing is told, the update has to get over it by itself.
struct Fault {
  using Change = std::function<void(UpdateTest&)>;
  std::string name;
  Change before;
  Change within;
  Change heal;
  std::string told;
  bool takesLong = false;

  friend void PrintTo(const Fault& fault, std::ostream* to) { *to << fault.name; }
};

class Survives : public UpdateTest, public testing::WithParamInterface<Fault> {
 public:
  bool isHealed = false;
  void Hurry() { step = GetParam().takesLong && !isHealed ? 0.25f : pace; }
  void OnMessage(const std::string& msg) override {
    UpdateTest::OnMessage(msg);
    if (msg == "正在获取版本信息...") Hurry();
  }
};

TEST_P(Survives, AndPlaysTheNewContent) {
  const Fault& fault = GetParam();
  if (fault.before) fault.before(*this);
  Open();
  if (fault.within) {
    ASSERT_EQ(Question(), updateFound);
    Press("Ok");
    fault.within(*this);
  }
  if (!fault.told.empty()) {
    ASSERT_THAT(Question(), StartsWith(fault.told));
    EXPECT_FALSE(HasScene("New") || HasScene("Old"));
    isHealed = true;
    Hurry();
    fault.heal(*this);
    Press("Ok");
  }
  if (!fault.within) {
    ASSERT_THAT(Question(), StartsWith("发现内容更新"));
    Press("Ok");
  }
  EXPECT_TRUE(Until([] { return HasScene("New"); })) << Asked();
  EXPECT_TRUE(Saved("art.pack") == Offered("art.pack"));
}

std::vector<Fault> Faults() {
  using quor::NetworkMonitor;
  using quor::ReachabilityState;
  const auto suffer = [](const server::Fault& fault) {
    return [fault](UpdateTest& test) { test.content->InjectFault(fault); };
  };
  const auto reach = [](ReachabilityState state) {
    return [state](UpdateTest&) { NetworkMonitor::Reachability = [state] { return state; }; };
  };
  const auto offer = [](const std::string& name, const std::function<std::string(std::string)>& change) {
    return [name, change](UpdateTest& test) {
      engine::WriteFile(test.folder / "kept", test.Offered(name));
      test.Offer(name, change(test.Offered(name)));
    };
  };
  const auto restore = [](const std::string& name) {
    return [name](UpdateTest& test) { test.Offer(name, *engine::ReadFile(test.folder / "kept")); };
  };
  const auto leave = [](size_t length, char change, const server::Fault& fault = {}) {
    return [=](UpdateTest& test) {
      std::string part = test.Offered("art.pack").substr(0, length);
      part[0] = static_cast<char>(part[0] ^ change);
      test.Leave("art.pack", part);
      test.content->InjectFault(fault);
    };
  };
  const auto listOutside = [](UpdateTest& test) {
    engine::WriteFile(test.folder / "kept", test.Offered("ver"));
    quor::Versions::SaveVersions(test.offered / "Bundles/ver", 9,
                                 {test.Listed("res"), {"../../outside/art.pack", 3, "00000000"}});
  };
  return {
      {"NoNetwork", reach(ReachabilityState::Offline), {}, reach(ReachabilityState::CarrierData), "请检查网络连接状态"},
      {"NoGameServer",
       [](UpdateTest& test) { test.server.reset(); },
       {},
       [](UpdateTest& test) { test.StartServer(); },
       "连接失败，请检查网络状态！"},
      {"GameServerComesLater",
       [](UpdateTest& test) {
         test.server.reset();
         Timer::Register(nullptr, 3, [&test] { test.StartServer(); });
       },
       {},
       {},
       ""},
      {"SlowGameServer",  // a new attempt would be as slow
       [](UpdateTest& test) {
         test.server->SetTime(0);
         test.server->Delay(60);
       },
       {},
       [](UpdateTest& test) { test.server->SetTime(60); },
       "连接失败，请检查网络状态！"},
      {"NoContentServer",
       [](UpdateTest& test) { test.content.reset(); },
       {},
       [](UpdateTest& test) { test.StartContent(); },
       "获取服务器版本失败："},
      {"SilentServer", suffer({.silent = true}), {}, suffer({}), "获取服务器版本失败：", true},
      {"ErrorPageForAList",
       offer("ver", [](const std::string&) { return "<html>Not here</html>"; }),
       {},
       restore("ver"),
       "版本文件加载失败"},
      {"ListWithPathsOutside", listOutside, {}, restore("ver"), "版本文件加载失败"},
      {"SlowServer", {}, suffer({.bytesPerSecond = 1000000}), {}, ""},
      {"CutTransfers", {}, suffer({.cutAfter = 70000}), {}, ""},
      {"ServerSilentInTheMiddle", {}, suffer({.silent = true}), suffer({}), "下载失败：", true},
      {"ServerGoneInTheMiddle",
       {},
       [](UpdateTest& test) { test.content.reset(); },
       [](UpdateTest& test) { test.StartContent(); },
       "下载失败：",
       true},
      {"WholeFileInPlaceOfTheRest", leave(100000, 0, {.wholeFiles = true}), {}, {}, ""},
      {"DamagedRestOfAnEarlierRun", leave(100000, 1), {}, {}, ""},
      {"ArrivedButNotInItsPlace", leave(1000000, 0), {}, {}, ""},
      {"WrongHash",
       {},
       offer("art.pack", [](std::string bytes) { return bytes.replace(5, 1, "!"); }),
       restore("art.pack"),
       "下载失败：下载文件哈希异常:"},
      {"LongerFile",
       {},
       offer("art.pack", [](const std::string& bytes) { return bytes + "!"; }),
       restore("art.pack"),
       "下载失败：下载文件长度异常:"},
      {"ShorterFile",
       {},
       offer("art.pack", [](const std::string& bytes) { return bytes.substr(9); }),
       restore("art.pack"),
       "下载失败："},
      {"NewerContentMeanwhile",
       {},
       [](UpdateTest& test) { test.Pack(test.offered, "New", 3); },
       [](UpdateTest&) {},
       "下载失败："},
      {"FullDisk",
       {},
       [](UpdateTest&) { LimitFiles(100000); },
       [](UpdateTest&) { LimitFiles(RLIM_INFINITY); },
       "下载失败："},
  };
}

INSTANTIATE_TEST_SUITE_P(Update, Survives, testing::ValuesIn(Faults()),
                         [](const auto& test) { return test.param.name; });

TEST_F(UpdateTest, GoesOnWhereATransferWasCut) {
  Open();
  ASSERT_EQ(Question(), updateFound);
  const int64_t before = content->BytesSent();
  content->InjectFault({.cutAfter = 70000});
  Press("Ok");
  EXPECT_TRUE(Until([] { return HasScene("New"); })) << Asked();
  EXPECT_LT(content->BytesSent() - before, 320000) << "no byte twice";
}

TEST_F(UpdateTest, StandsItsEndAtAnyMoment) {
  // The game is ended after ever more frames, and begun again with what lies on the disk.
  int frames = 0;
  const auto isOver = [this] { return std::ranges::count(messages, "更新完成") > 0; };
  while (!isOver() && frames < 500) {
    Open();
    for (int i = 0; i < frames && !isOver(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      engine::App::Step(pace);
      if (!Boxes().empty()) Press("Ok");
    }
    if (!isOver()) Close();
    frames += 5;
  }
  EXPECT_TRUE(Until([] { return HasScene("New"); }));
  for (const char* name : {"art.pack", "scene.pack", "manifest.pack"})
    EXPECT_TRUE(Saved(name) == Offered(name)) << name;
}

TEST_F(UpdateTest, StandsTheBackgroundAndAskedQuestions) {
  Open();
  ASSERT_EQ(Question(), updateFound);
  engine::App::SendPause(true);
  engine::App::SendPause(false);
  EXPECT_EQ(Asked(), updateFound);
  EXPECT_EQ(Boxes().size(), 1u) << "the old question is closed";
  for (int i = 0; i < 20; ++i) engine::App::Step();
  EXPECT_EQ(Stored("art.pack"), 0u) << "nothing is downloaded without an answer";
  content->InjectFault({.bytesPerSecond = 1000000});
  Press("Ok");
  EXPECT_TRUE(Until([this] { return Stored("art.pack") > 50000; }));
  engine::App::SendPause(true);
  const auto stored = Stored("art.pack");
  Until([end = engine::Time::Now() + 1] { return engine::Time::Now() > end; });
  EXPECT_EQ(Stored("art.pack"), stored);
  engine::App::SendPause(false);
  EXPECT_TRUE(Until([] { return HasScene("New"); })) << Asked();
}

TEST_F(UpdateTest, TellsOfALostNetworkAndGoesOnWithANewOne) {
  using quor::ReachabilityState;
  static ReachabilityState state = ReachabilityState::LocalNetwork;
  quor::NetworkMonitor::Reachability = [] { return state; };
  Open();
  ASSERT_EQ(Question(), updateFound);
  state = ReachabilityState::Offline;
  EXPECT_TRUE(Until([] { return Asked() == "找不到网络，请确保手机已经联网"; }));
  state = ReachabilityState::CarrierData;
  EXPECT_TRUE(Until([] { return Asked() == updateFound && Boxes().size() == 1; })) << "no download without consent";
  content->InjectFault({.bytesPerSecond = 10000});
  Press("Ok");
  EXPECT_TRUE(Until([this] { return Stored("art.pack") > 0; }));
  state = ReachabilityState::Offline;
  EXPECT_TRUE(Until([] { return Asked() == "找不到网络，请确保手机已经联网"; }));
  content->InjectFault({});
  Press("Ok");
  EXPECT_TRUE(Until([] { return HasScene("New"); })) << Asked();
}

// With a hidden window, as a refusal ends a headless game at once: nobody could press the button of its box.
class RefusedLogin : public UpdateTest {
 protected:
  RefusedLogin() : UpdateTest(false) {}
  static void SetUpTestSuite() {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_RENDER_DRIVER", "software", 1);
    setenv("SDL_FRAMEBUFFER_ACCELERATION", "0", 1);
  }
};

TEST_F(RefusedLogin, IsTriedAgainAndForgottenWithTheNextAnswer) {
  NetWorkMgr::Instance()->IsFirstFocus = true;
  server->Refuse(ProtoBufType::Login, protoDef::unknownError);
  Open();
  ASSERT_THAT(Question(), StartsWith("无法登录，请稍后再试。"));
  engine::App::SendPause(true);
  engine::App::SendPause(false);
  EXPECT_TRUE(Boxes().empty());
  EXPECT_THAT(Question(), StartsWith("无法登录，请稍后再试。")) << "the reason could have gone";
  server->AnswerAgain(ProtoBufType::Login);
  server->Drop();
  EXPECT_TRUE(Until([] { return Asked() == updateFound && Boxes().size() == 1; })) << Asked();
}
