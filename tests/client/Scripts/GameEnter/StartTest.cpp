/*
 * Plays the game's start against a local server and judges it by the log, by the nodes on the
 * screen and by the files in the test's folder. A test opens the logo or enters the game, then
 * lets time run until a condition holds. Files, folders and server records are changed before the
 * start that is to meet them. One test with parameters puts folders in the way of saved records,
 * and the last one runs a list of loading steps by itself.
 */
#include <SDL.h>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/GameEnter/GameEnterController.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/CounterSystem/CounterSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/Tools/GetDeviceInfo.h"
#include "engine/app/Settings.h"
#include "engine/base/Files.h"
#include "engine/motion/Clip.h"
#include "server/player/Players.h"
#include "tests/client/Play.h"

namespace {

class StartTest : public Play {
 protected:
  // Each search begins behind the previous hit, so other lines may come between, but one that was
  // logged too early isn't found.
  void ExpectInOrder(const std::vector<std::string>& lines) const {
    auto from = log.begin();
    for (const std::string& line : lines) {
      const auto found = std::find_if(
          from, log.end(), [&](const std::string& logged) { return logged.find(line) != std::string::npos; });
      ASSERT_NE(found, log.end()) << line << " is missing, or comes too early";
      from = found + 1;
    }
  }
};

}  // namespace

TEST_F(StartTest, GoesFromTheLogoToTheGame) {
  OpenLogo(false);
  Run(3.9);
  EXPECT_FALSE(HasLogged("UpDateManager Show"));
  EXPECT_TRUE(Find("Logo"));
  RunUntil("the player reads what takes so long", [] { return TextOf("progressText") == "正在复制文件"; });
  RunUntil("sound may be heard", [&] { return HasLogged("AudioPlay开启音效"); });
  Run(1);
  EXPECT_TRUE(Find("Main"));
  EXPECT_FALSE(Find("AssetsUpdate"));
  // OpenLogo(false) leads straight to the game, and then the comic isn't even loaded.
  EXPECT_FALSE(HasLogged("四格漫加载完成"));
  ExpectInOrder({"UpDateManager Show", "LogSystem 初始化", "OpenGameScene 加载是否结束:False 是否播音效:False ",
                 "Assets初始化", "loadGameData（Action） 执行", "开始加载数据", "SystemControl 初始化",
                 "AudioManager 初始化", "AudioPause暂停音效", "AtlasMgr 初始化", "UIManagerInit 初始化",
                 "StartGame Start", "GameMgr GameInit", "加载游戏内容", "数据加载完成",
                 "OpenGameScene  yield return null 结束", "AudioPlay开启音效"});
}

TEST_F(StartTest, TellsNewPlayersHowItBegan) {
  OpenLogo(true);
  RunUntilShown("Opening");
  Run(1);
  EXPECT_TRUE(Find("Main")) << "the game lies ready behind it";
  EXPECT_FALSE(HasLogged("AudioPlay开启音效"));
  EXPECT_EQ(engine::Settings::GetInt("FirstGame"), 0) << "who leaves now sees it again";

  // All panels can be found from the start; the opacity tells which one is to be read, 1 for shown
  // and 0 for not yet.
  const auto shown = [](const char* panel) { return Find(panel)->Opacity(); };
  EXPECT_EQ(shown("Panel1"), 1);
  EXPECT_EQ(shown("Panel2"), 0);
  Press("Opening");
  Run(1);
  EXPECT_EQ(shown("Panel2"), 1);
  EXPECT_EQ(shown("Panel3"), 0);
  RunUntilGone("Opening");
  Run(0.1);
  EXPECT_TRUE(HasLogged("AudioPlay开启音效"));
  EXPECT_EQ(engine::Settings::GetInt("FirstGame"), 1);
}

TEST_F(StartTest, TheComicJumpsPausesOnceAndCanBeLeft) {
  OpenLogo(true);
  RunUntilShown("Opening");
  engine::ClipPlayer& timeline = *Find("Opening")->Get<engine::ClipPlayer>();
  engine::Clip loop = timeline.clips->front();
  // At 0.1 the clip jumps to 2 and so passes over the end at 1. It then meets the marker at 2.1,
  // the pause at 2.2 and the turn at 2.3, and at 2.4 goes back to the marker, which makes a lap of
  // 0.3 seconds.
  loop.moments = {{0.1f, "jumpToTime 2"}, {1, "end"},     {2.1f, "marker again"},
                  {2.2f, "pause 1"},      {2.3f, "turn"}, {2.4f, "jumpTo again"}};
  // The edited copy gets a list of its own, since clips is shared and a change in place would
  // reach whoever else holds it.
  timeline.clips = std::make_shared<std::vector<engine::Clip>>(1, loop);
  int turns = 0;
  timeline.onMoment.Add(nullptr, [&](const std::string& moment) { turns += moment == "turn"; });
  timeline.Play();
  // The pause lasts longer than these two seconds, so the turn behind it hasn't come until the
  // press ends the wait.
  Run(2);
  EXPECT_EQ(turns, 0);
  Press("Opening");
  Run(2);
  // Two seconds hold about 2 / 0.3 = 6 laps if the pause is passed over from the second lap on.
  EXPECT_GE(turns, 5) << "a second pause would have lasted three seconds";

  Press("skipBtn");
  EXPECT_FALSE(Find("Opening"));
  Run(0.1);
  EXPECT_TRUE(HasLogged("AudioPlay开启音效"));
}

TEST_F(StartTest, WaitsForALostServerAndGoesOn) {
  OpenLogo(false);
  RunUntil("the content is there", [&] { return HasLogged("开始加载数据"); });
  // The server stops after the loading of the data has begun and before it is done, so the start
  // can't finish until a server is back and the button is pressed.
  local.reset();
  RunUntilShown("UIReconnection");
  EXPECT_FALSE(HasLogged("数据加载完成"));
  local = std::make_unique<LocalServer>(folder / "server", engine::App::Options().packageFolder);
  Press("ReConnectBtn");
  RunUntilShown("Main");
  EXPECT_FALSE(Find("UIReconnection"));
}

// Folders are in the way of some records: of the files themselves, or of the new ones that are written beside them.
struct BlockedRecords {
  const char* name;
  const char* ending;
  std::vector<std::string> keys;
};

// Runs once for each row of blocked. A blocked identity must end the game, while the other records
// must not keep the player from playing.
class BlockedStart : public StartTest, public testing::WithParamInterface<BlockedRecords> {
 protected:
  std::filesystem::path File(const std::string& key) const { return folder / "data/Saving" / (key + ".dat"); }
};

TEST_P(BlockedStart, EndsTheGameForTheIdentityAlone) {
  const auto& [name, ending, keys] = GetParam();
  // The path becomes a folder that holds another one, such as StepData.dat.new/folder. No file can
  // be opened there, and it can't be removed as an empty folder could.
  for (const std::string& key : keys) std::filesystem::create_directories(File(key).string() + ending + "/folder");
  ExpectError("Saving/");
  OpenLogo(true);
  if (keys.front() == "UUID") {
    RunUntil("the game ends", engine::App::Quitting);
    EXPECT_TRUE(TextOf("Content/Text").starts_with("无法读写玩家身份"));
    return;
  }
  RunUntilShown("Opening");
  Press("skipBtn");
  RunUntil("play goes on", [&] { return HasLogged("AudioPlay开启音效"); });
  engine::App::SendPause(true);  // saves the records
  engine::App::SendPause(false);
  // With an empty ending the folder stands where the record itself belongs; with .new only the
  // writing is blocked.
  const bool wereUnreadable = ending[0] == 0;
  for (const std::string& key : keys) {
    // What couldn't be read is set aside as .unreadable and a new file is saved in its place. When
    // .new is blocked, neither of the two appears.
    EXPECT_EQ(std::filesystem::is_regular_file(File(key)), wereUnreadable) << key;
    EXPECT_EQ(std::filesystem::exists(File(key).string() + ".unreadable"), wereUnreadable) << key;
  }
  // Each unreadable record is complained of once, which makes 7 for the first row. A record that
  // is merely absent, as with .new, is no error.
  const auto errors =
      std::ranges::count_if(log, [](const std::string& line) { return line.find("can't read") != std::string::npos; });
  EXPECT_EQ(errors, wereUnreadable ? std::ssize(keys) : 0);
}

static const std::vector<std::string> records = {
    "StepData",     "CounterData",        "TitleData",           "PlayerTimeData",
    "BuffTimeData", "SpvsrCountDownTime", "ExploreCountDownTime"};
// The first member becomes part of the test's name, so it must be unique and without spaces.
static const BlockedRecords blocked[] = {{"UnreadableRecords", "", records},
                                         {"FullDisk", ".new", records},
                                         {"UnreadableIdentity", "", {"UUID"}},
                                         {"UnwritableIdentity", ".new", {"UUID"}}};
INSTANTIATE_TEST_SUITE_P(Start, BlockedStart, testing::ValuesIn(blocked),
                         [](const auto& test) { return std::string(test.param.name); });

TEST_F(StartTest, TheItemsOfTheLoginReachTheLedger) {
  ExpectError("there is no item 123456789");
  EnterGame();
  const PlayerData& player = *NetWorkRespond::CachePlayerData();
  // A copy taken before the broadcast, because player refers to the live data.
  const TokenNum gold = player.goldNum;
  auto& items = NetWorkRespond::LastLogin().Items;
  items.Clear();
  const auto add = [&](uint32_t id, uint64_t number) {
    auto* const item = items.Add();
    item->set_id(id);
    item->set_number(number);
  };
  // 5,000,000,000 doesn't fit into 32 bits: goldNum takes it whole as a TokenNum, while RaffleNum
  // stops at 2147483647.
  add(1001, 5'000'000'000);
  add(7001, 5'000'000'000);
  add(123456789, 1);
  add(7002, 3);
  // This event makes the client book the items of the login, so the list must be filled before it.
  EventCenter::Broadcast<EventMsgType::GameInitDone>();
  EXPECT_EQ(player.goldNum, gold + TokenNum(5'000'000'000));
  EXPECT_EQ(player.RaffleNum, 2147483647) << "held to what fits";
  EXPECT_EQ(player.HireNum, 3);
  // The items were added on the client alone, so the server's answer brings the gold down again.
  Balances::ReadAgain();
  Run(1);
  EXPECT_LT(player.goldNum, TokenNum(5'000'000'000)) << "the server's count holds";
}

TEST_F(StartTest, TheFirstVisitOfADayFillsTheCounters) {
  ExpectError("type类型未知");  // a counter that the table lacks is gone after the refill
  const auto saved = server::Players(folder / "server/players").Get(GetDeviceInfo::UUID());
  // Day 1 makes the last visit an old one, and the counters are stored as 0 below, so another
  // count can only come from the refill.
  saved->player.day = 1;
  saved->Save();
  engine::WriteFile(folder / "data/Saving/CounterData.dat", R"({"0":0,"1":0})");
  EnterGame();
  const CounterSystem& counters = *SystemControl::Get<CounterSystem>();
  RunUntil("none is used up", [&] { return counters.GetCounterByType(CounterType::ECom) != 0; });
}

TEST_F(StartTest, TheLogCanBeUnfoldedInTheGame) {
  EnterGame();
  const auto pressF12 = [] {
    SDL_Event event{.type = SDL_KEYDOWN};
    // SDL copies the event into its queue, so the local one may go out of scope; the short run
    // lets the engine fetch it.
    event.key.keysym.sym = SDLK_F12;
    SDL_PushEvent(&event);
    Run(0.1);
  };
  EXPECT_FALSE(Find("lines"));
  pressF12();
  MyLog::Log("a new line");
  RunUntil("the line is shown", [] { return TextOf("lines").ends_with("a new line\n"); });
  EXPECT_TRUE(Find("FrameRate"));
  pressF12();
  EXPECT_FALSE(Find("lines"));
}

TEST_F(StartTest, OneBrokenStepHoldsUpNoOther) {
  ExpectError("Broken: no row");
  std::vector<int> frames;
  const auto step = [&] { frames.push_back(static_cast<int>(engine::Time::Frame())); };
  const int now = static_cast<int>(engine::Time::Frame());
  // First runs in frame now, Broken throws in now + 1, Last follows in now + 2, and the second
  // argument is called in now + 3 when the list is through. The error is logged and costs no more
  // than its own frame.
  engine::Job::Start(GameEnterController::LoadActionList(
      {{"First", step}, {"Broken", [] { throw std::runtime_error("no row"); }}, {"Last", step}}, step));
  Run(1);
  EXPECT_EQ(frames, (std::vector<int>{now, now + 2, now + 3})) << "one a frame";
  EXPECT_TRUE(HasLogged("Broken"));
}
