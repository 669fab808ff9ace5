#include "client/FrameWork/FrameTools/DataStore/DS_Identifier.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/System/CounterSystem/CounterSystem.h"
#include "client/Scripts/System/TimeSystem/TimeSystem.h"
#include "client/Scripts/System/TitleSystem/TitleSystem.h"
#include "engine/base/Files.h"
#include "protocol/public.pb.h"
#include "tests/client/Scripts/System/Systems.h"

using QuenmarkConfig::AdsInfoType;
using testing::ElementsAre;
using testing::Pair;

namespace {

// What the device keeps while the game is away.
struct Records : Systems {
  TitleSystem& titles = *SystemControl::Get<TitleSystem>();
  CounterSystem& counters = *SystemControl::Get<CounterSystem>();
  TimeSystem& times = *SystemControl::Get<TimeSystem>();
  int buffs = 0, supervisors = 0, explorations = 0, refills = 0;

  Records() {
    EventCenter::AddListener<EventMsgType::BuffTimeRefresh, &Records::OnBuff>(this);
    EventCenter::AddListener<EventMsgType::SpvsrTimerRenew, &Records::OnSupervisors>(this);
    EventCenter::AddListener<EventMsgType::ExploreInterval, &Records::OnExplorations>(this);
    EventCenter::AddListener<EventMsgType::CounterSystemRefresh, &Records::OnRefill>(this);
  }
  // As the owner of a countdown does it.
  void OnBuff() {
    ++buffs;
    times.BuffTime->AddBuffTimer(AdsInfoType::Explore, StartTimer(5));
  }
  void OnSupervisors() { ++supervisors; }
  void OnExplorations() { ++explorations; }
  void OnRefill() { ++refills; }

  static std::shared_ptr<Timer> StartTimer(float seconds) { return Timer::Register(nullptr, seconds, nullptr); }

  std::filesystem::path File(const std::string& key) const { return game.folder / "Saving" / (key + ".dat"); }
  void Cut(const std::string& key) const {
    const std::string text = engine::ReadFile(File(key)).value();
    engine::WriteFile(File(key), text.substr(0, text.size() / 2));
  }
  static void Leave() { engine::App::SendPause(true); }
  static void Return() { engine::App::SendPause(false); }
};

}  // namespace

TEST_F(Records, ATitleMovesTheIncomeByItsDifferenceAndIsKept) {
  EXPECT_EQ(titles.titleData.titleId, 7);
  EXPECT_FALSE(titles.GetCurVcDefine());

  player.baseIncome = 1;
  ledger.AddItem({{Sponsor, 3}, {Chief, 1}});
  EXPECT_FLOAT_EQ(player.baseIncome, 0.87f);
  ASSERT_TRUE(titles.GetCurVcDefine());
  EXPECT_EQ(titles.GetCurVcDefine()->id, 12);

  Leave();
  EXPECT_EQ(engine::ReadFile(File("TitleData")), R"({"titleId":8,"vCTitleId":12})");
  titles.titleData = {};
  titles.LoadData();
  EXPECT_EQ(titles.GetCurTitleDefine()->id, 8);
  EXPECT_FLOAT_EQ(player.baseIncome, 0.87f);

  titles.titleData.titleId = 99;  // a title that the tables have lost
  ledger.AddItem(Mayor, 1);
  EXPECT_FLOAT_EQ(player.baseIncome, 1.02f);

  titles.titleData.titleId = 99;
  titles.SaveData();
  titles.LoadData();
  EXPECT_EQ(titles.titleData.titleId, 7);
  EXPECT_EQ(titles.titleData.vCTitleId, 12);
}

TEST_F(Records, CountersAreKeptAndFilledAgainEachDay) {
  counters.RefreshCounterByType(CounterType::ECom, 2);
  Leave();
  Return();
  counters.RefreshCounterByType(CounterType::ECom, 1);
  counters.LoadData();
  EXPECT_EQ(counters.GetCounterByType(CounterType::ECom), 2);
  EXPECT_EQ(refills, 0);

  engine::WriteFile(File("CounterData"), R"({"0":1,"9":4})");
  counters.LoadData();
  EXPECT_EQ(counters.GetCounterByType(CounterType::ECom), -1);
  counters.RefreshCounterByType(CounterType::ECom, 1);
  EXPECT_EQ(counters.GetCounterByType(CounterType::ECom), -1);

  NetWorkRespond::Dispatch(protoDef::newDay());
  EXPECT_EQ(refills, 1);
  EXPECT_EQ(counters.GetCounterByType(CounterType::BeautyContest), 3);
  EXPECT_EQ(counters.GetCounterByType(CounterType::ECom), 5);
  Leave();
  EXPECT_EQ(engine::ReadFile(File("CounterData")), R"({"0":3,"1":5})");
}

TEST_F(Records, CountdownsComeBackWithTheSecondsThatTheyHadLeft) {
  times.BuffTime->AddBuffTimer(AdsInfoType::EComAdsLiveNum, StartTimer(13));
  times.BuffTime->AddBuffTimer(AdsInfoType::Explore, nullptr);
  times.CountDownTime->AddCountDownTimer(101, StartTimer(90));
  times.CountDownTime->AddCountDownTimer(102, StartTimer(0.25f));
  times.ExploreCountDownTime->AddCountDownTimer(7, StartTimer(5));
  game.Run(0.5);
  EXPECT_EQ(times.ExploreCountDownTime->GetTimerRemainingTimeByID(7), 5);

  const auto kept = times.CountDownTime;
  Leave();
  EXPECT_EQ(engine::ReadFile(File("BuffTimeData")), R"({"AdsBuffDic":{"EComAdsLiveNum":12}})");
  EXPECT_EQ(engine::ReadFile(File("SpvsrCountDownTime")), R"({"spvsrTimeDataDic":{"101":89,"102":0}})");
  EXPECT_EQ(engine::ReadFile(File("ExploreCountDownTime")), R"({"exploreTimeDataDic":{"7":4}})");
  Return();
  EXPECT_NE(times.CountDownTime, kept);
  EXPECT_THAT(times.CountDownTime->spvsrTimeDataDic, ElementsAre(Pair(101, 89), Pair(102, 0)));
  EXPECT_EQ(times.CountDownTime->GetTimeLeftByID(103), -1);
  EXPECT_EQ(times.BuffTime->GetTimeLeftByType(AdsInfoType::EComAdsLiveNum), 12);
  EXPECT_EQ(times.ExploreCountDownTime->GetTimeLeftByID(7), 4);
  EXPECT_EQ(times.ExploreCountDownTime->GetTimerRemainingTimeByID(7), -1);
  EXPECT_THAT((std::vector{buffs, supervisors, explorations}), ElementsAre(1, 1, 1));

  Leave();  // only the buff has a running timer by now
  EXPECT_EQ(engine::ReadFile(File("BuffTimeData")), R"({"AdsBuffDic":{"Explore":5}})");
  EXPECT_EQ(engine::ReadFile(File("SpvsrCountDownTime")), R"({"spvsrTimeDataDic":{}})");
}

TEST_F(Records, CountdownsNeverFallBelowZero) {
  times.CountDownTime->AddLeftTimeToDic(1, 100);
  times.CountDownTime->AddLeftTimeToDic(2, 30);
  times.CountDownTime->CalculatingTime(40);
  EXPECT_THAT(times.CountDownTime->spvsrTimeDataDic, ElementsAre(Pair(1, 60), Pair(2, 0)));
  times.CountDownTime->CalculatingTime(INT32_MIN);
  EXPECT_EQ(times.CountDownTime->GetTimeLeftByID(1), INT32_MAX);
}

TEST_F(Records, OnlyExplorationsEndATimerThatIsReplaced) {
  const auto first = StartTimer(5), second = StartTimer(5), supervisor = StartTimer(5);
  times.ExploreCountDownTime->AddCountDownTimer(7, first);
  times.ExploreCountDownTime->AddCountDownTimer(7, second);
  EXPECT_TRUE(first->isCancelled());
  EXPECT_FALSE(second->isCancelled());
  times.ExploreCountDownTime->RemoveCountDownTimer(7);
  EXPECT_TRUE(second->isCancelled());

  times.CountDownTime->AddCountDownTimer(7, supervisor);
  times.CountDownTime->AddCountDownTimer(7, nullptr);
  times.CountDownTime->RemoveCountDownTimer(7);
  EXPECT_FALSE(supervisor->isCancelled());
}

TEST_F(Records, AFileThatIsCutOffCountsAsNone) {
  times.BuffTime->AddBuffTimer(AdsInfoType::EComAdsLiveNum, StartTimer(13));
  titles.titleData = {8, 12};
  counters.RefreshCounterByType(CounterType::ECom, 1);
  Leave();
  for (const char* key : {DS_Identifier::TitleData, DS_Identifier::CounterData, DS_Identifier::BuffTimeData,
                          DS_Identifier::PlayerTimeData, DS_Identifier::SpvsrCountDownTime}) {
    Cut(key);
  }
  Return();
  titles.LoadData();
  counters.LoadData();
  EXPECT_EQ(titles.titleData.titleId, 7);
  EXPECT_EQ(counters.GetCounterByType(CounterType::ECom), 5);
  EXPECT_TRUE(times.BuffTime->AdsBuffDic.empty());
  EXPECT_LT(times.PlayerTime->IntervalFriendTime, 60);

  Leave();
  EXPECT_EQ(engine::ReadFile(File("SpvsrCountDownTime")), R"({"spvsrTimeDataDic":{}})");
}

TEST_F(Records, TheFirstStartIsRememberedToTheSecond) {
  engine::WriteFile(File("PlayerTimeData"),
                    R"({"TimeOnline":"2024-03-01 08:15:30","OfflineTime":"2024-02-20 19:02:11"})");
  times.LoadData();
  const PlayerTime& time = *times.PlayerTime;
  EXPECT_EQ(time.OfflineTime.ToString(), "2024-02-20 19:02:11");
  EXPECT_EQ(time.ApplyFriendTime.ToString(), "0001-01-01 00:00:00");
  EXPECT_EQ(time.IntervalDay.ticks, time.TimeOnline.ticks - time.OfflineTime.ticks);
  EXPECT_EQ(time.IntervalTime, 0);

  Leave();
  EXPECT_EQ(engine::ReadFile(File("PlayerTimeData")),
            R"({"TimeOnline":")" + time.TimeOnline.ToString() +
                R"(","OfflineTime":"2024-02-20 19:02:11","ApplyFriendTime":"0001-01-01 00:00:00"})");
}
