#include <set>

#include "protocol/building.pb.h"
#include "protocol/dailyTask.pb.h"
#include "protocol/hideTask.pb.h"
#include "protocol/rune.pb.h"
#include "server/features/Building.h"
#include "server/features/HideTask.h"
#include "server/features/Tasks.h"
#include "server/features/UIPVE.h"
#include "server/features/UISupervisor.h"
#include "tables/BattleTables.h"
#include "tables/SupervisorTables.h"
#include "tests/server/Rules.h"

using QuenmarkConfig::RuneType;
using QuenmarkConfig::TaskType;

namespace {

class TaskRules : public Rules {
 protected:
  protoDef::resDailyTask List() { return Ask<protoDef::resDailyTask>(protoDef::getDailyTask()); }
  protoDef::runeInfo Rune(RuneType type) {
    return Ask<protoDef::resGetRuneInfo>(protoDef::getRuneInfo()).info(static_cast<int>(type));
  }
  uint64_t Diamonds() const { return player.Count(Player::Diamond); }

  std::optional<protoDef::errCode> ClaimTask(TaskType type) {
    protoDef::completeDailyTask request;
    request.set_tasktype(static_cast<uint32_t>(type));
    return Refusal(request);
  }
  std::optional<protoDef::errCode> ClaimRune(RuneType type) {
    protoDef::runeComplete request;
    request.set_order(static_cast<uint32_t>(type));
    return Refusal(request);
  }
  std::optional<protoDef::errCode> ClaimStage(uint32_t stage) {
    protoDef::completeHideTask request;
    request.set_taskid(stage);
    return Refusal(request);
  }
  std::optional<protoDef::errCode> Upgrade(uint32_t building) {
    protoDef::upgradeBuilding request;
    request.set_buildingid(building);
    return Refusal(request);
  }
  std::optional<protoDef::errCode> AddStars(uint32_t building, uint32_t stars) {
    protoDef::updateBuilding request;
    request.set_buildingid(building);
    request.set_updatecount(stars);
    return Refusal(request);
  }
  void SetCommittee(uint32_t level) { player.Get<server::City>().buildings[server::City::committee].level = level; }
};

}  // namespace

TEST_F(TaskRules, ATaskIsAnnouncedOnceAndPaidOnce) {
  constexpr TaskType type = TaskType::BuildUpgradeCount;
  const auto announces = [&](int times) {
    CountTask(context(), type, times);
    return Sent().Find<protoDef::dailyTaskCompleted>() != nullptr;
  };
  const uint64_t before = Diamonds();
  const int32_t goal = tables.TaskConfig.front().CompleteNumber;
  EXPECT_FALSE(announces(goal - 1));
  EXPECT_EQ(ClaimTask(type), protoDef::dailyTaskUnDone);
  EXPECT_TRUE(announces(5));
  EXPECT_FALSE(announces(1));
  EXPECT_EQ(List().tasks(0).completetimes(), static_cast<uint32_t>(goal));

  EXPECT_EQ(ClaimTask(type), Granted);
  Restart();
  EXPECT_EQ(ClaimTask(type), protoDef::dailyTaskRewardReceived);
  EXPECT_EQ(ClaimTask(TaskType::PVPCount), protoDef::dailyTaskNotExist);
  EXPECT_EQ(Diamonds(), before + 10);
  EXPECT_EQ(Rune(RuneType::DailyTask).schedule(), 1u);
}

TEST_F(TaskRules, TheChestNeedsAllTasksClaimedAndOpensOnceADay) {
  const protoDef::completeAllDailyTask chest;
  for (int day = 0; day < 2; ++day, NextDay()) {
    const protoDef::resDailyTask list = List();
    EXPECT_FALSE(list.reward());
    for (const auto& task : list.tasks()) {
      EXPECT_EQ(task.completetimes(), 0u);
      CountTask(context(), static_cast<TaskType>(task.tasktype()), task.requiretimes());
      EXPECT_EQ(Refusal(chest), protoDef::dailyTaskUnDone);
      EXPECT_EQ(ClaimTask(static_cast<TaskType>(task.tasktype())), Granted);
    }
    const uint64_t diamonds = Diamonds();
    const uint64_t tickets = player.Count(7001);
    EXPECT_EQ(Refusal(chest), Granted);
    EXPECT_EQ(Refusal(chest), protoDef::dailyTaskRewardReceived);
    EXPECT_EQ(Diamonds(), diamonds + 30);
    EXPECT_EQ(player.Count(7001), tickets + 1);
    EXPECT_TRUE(List().reward());
  }
}

TEST_F(TaskRules, ATaskThatAnUpdateTookAwayDoesNotLockTheChest) {
  const protoDef::resDailyTask before = List();
  const auto taken = static_cast<TaskType>(before.tasks(0).tasktype());
  std::erase_if(tables.TaskConfig, [&](const auto& row) { return row.TypeID == taken; });
  const protoDef::resDailyTask list = List();
  EXPECT_EQ(list.tasks_size(), before.tasks_size() - 1);
  for (const auto& task : list.tasks()) {
    CountTask(context(), static_cast<TaskType>(task.tasktype()), task.requiretimes());
    EXPECT_EQ(ClaimTask(static_cast<TaskType>(task.tasktype())), Granted);
  }
  EXPECT_EQ(Refusal(protoDef::completeAllDailyTask()), Granted);
}

TEST_F(TaskRules, TheDaysGoRoundTheTableAndEachHasTheBuildingTaskAndNoTypeTwice) {
  Begin(Village::Middle);
  for (const uint32_t day : {1, 2, 3, 4, 5, 6, 7, 1}) {
    const protoDef::resDailyTask list = List();
    EXPECT_EQ(list.days(), day);
    std::multiset<uint32_t> types;
    for (const auto& task : list.tasks()) types.insert(task.tasktype());
    EXPECT_TRUE(types.contains(1));
    for (const uint32_t type : types) EXPECT_EQ(types.count(type), 1u) << "day " << day;
    NextDay();
  }
}

TEST_F(TaskRules, TasksOfLockedFeaturesJoinTheListOnlyWithTheNextDay) {
  const auto has = [&](TaskType type) {
    const protoDef::resDailyTask list = List();
    return std::ranges::count(list.tasks(), static_cast<uint32_t>(type), &protoDef::dailyTask::tasktype) > 0;
  };
  EXPECT_FALSE(has(TaskType::PVECount));
  EXPECT_FALSE(has(TaskType::LiveCommerceCount));
  player.items[Player::GDP] = 60000;
  player.Get<server::City>().buildings[18000].level = 1;
  EXPECT_FALSE(has(TaskType::PVECount));
  NextDay();
  EXPECT_TRUE(has(TaskType::PVECount));
  EXPECT_TRUE(has(TaskType::LiveCommerceCount));
  EXPECT_FALSE(has(TaskType::MerchantCount));
  EXPECT_FALSE(has(TaskType::PVPCount));
}

TEST_F(TaskRules, NoTaskAsksForMoreThanIsLeft) {
  Begin(Village::Late);
  std::ranges::find(tables.TaskConfig, TaskType::BeautyContestCount, &QuenmarkConfig::TaskConfigDefine::TypeID)
      ->TypeID = TaskType::SpvsrLevelUpCount;
  for (const auto& row : tables.Supervisor) server::SetSupervisorLevel(context(), row.Id, 100);
  SetLastClearedOrder(context(), static_cast<int32_t>(tables.PVE.size()) - 1);
  std::set<uint32_t> types;
  for (int day = 0; day < 7; ++day, NextDay()) {
    const protoDef::resDailyTask list = List();
    for (const auto& task : list.tasks()) types.insert(task.tasktype());
  }
  for (const auto type : {TaskType::BuildUpgradeCount, TaskType::SpvsrLevelUpCount, TaskType::PVECount}) {
    EXPECT_FALSE(types.contains(static_cast<uint32_t>(type))) << static_cast<int>(type);
  }
  EXPECT_TRUE(types.contains(static_cast<uint32_t>(TaskType::BeautyContestCount)));
}

TEST_F(TaskRules, BuildingsCountOnlyWhatWasGranted) {
  for (auto& row : tables.TaskConfig) row.CompleteNumber = 10;
  player.items[Player::Gold] = player.items[Player::GDP] = 1000000;
  const auto counts = [&] { return std::pair(List().tasks(0).completetimes(), Rune(RuneType::Building).schedule()); };
  EXPECT_EQ(Upgrade(11000), Granted);
  EXPECT_EQ(counts(), std::pair(1u, 0u)) << "a new building";
  EXPECT_EQ(AddStars(11000, 9), Granted);
  EXPECT_EQ(counts(), std::pair(5u, 1u)) << "the four stars that the stage has left";
  EXPECT_NE(AddStars(11000, 1), Granted);
  EXPECT_NE(Upgrade(server::City::committee), Granted);
  EXPECT_EQ(Upgrade(11000), Granted);
  EXPECT_EQ(counts(), std::pair(6u, 1u)) << "a change of stage";
  for (const uint32_t building : {12000, 13000, 14000}) player.Get<server::City>().buildings[building].level = 1;
  EXPECT_EQ(Upgrade(server::City::committee), Granted);
  EXPECT_EQ(counts(), std::pair(7u, 2u));
}

TEST_F(TaskRules, ARuneAddsOrTakesItsReportsUntilTheTarget) {
  const struct {
    RuneType type;
    int report;
    uint32_t progress;
  } steps[] = {{RuneType::TimeGift, 7, 7}, {RuneType::TimeGift, 2, 9}, {RuneType::TimeGift, 3, 10},
               {RuneType::Friend, 7, 7},   {RuneType::Friend, 4, 4},   {RuneType::Friend, 12, 10},
               {RuneType::Friend, 3, 10}};
  for (const auto& step : steps) {
    ReportToRune(context(), step.type, step.report);
    EXPECT_EQ(Rune(step.type).schedule(), step.progress) << "after a report of " << step.report;
  }
}

TEST_F(TaskRules, AClaimedRunePaysOnceAndRaisesTheRewardsOfItsFeature) {
  EXPECT_EQ(ClaimRune(static_cast<RuneType>(9)), protoDef::paramError);
  EXPECT_EQ(ClaimRune(RuneType::DailyTask), protoDef::runeChallengeNotCompleted);
  ReportToRune(context(), RuneType::DailyTask, 30);
  EXPECT_EQ(RuneFactor(context(), RuneType::DailyTask), 1);
  const uint64_t before = Diamonds();
  EXPECT_EQ(ClaimRune(RuneType::DailyTask), Granted);
  EXPECT_EQ(ClaimRune(RuneType::DailyTask), protoDef::runeChallengeRewardReceived);
  EXPECT_EQ(ClaimRune(RuneType::All), protoDef::runeChallengeNotCompleted);
  EXPECT_EQ(Diamonds(), before + 60);

  CountTask(context(), TaskType::LuckyDrawCount);
  EXPECT_EQ(ClaimTask(TaskType::LuckyDrawCount), Granted);
  EXPECT_EQ(Diamonds(), before + 60 + 7) << "5 times 1.5";
}

TEST_F(TaskRules, TheBuildingRuneRaisesTheRatesAtOnce) {
  Begin(Village::Early);
  const uint32_t rate = player.coinRate;
  ReportToRune(context(), RuneType::Building, 80);
  EXPECT_EQ(ClaimRune(RuneType::Building), Granted);
  EXPECT_EQ(player.totalIncome, 200u);
  EXPECT_NEAR(player.coinRate, 2 * rate, 4);
}

TEST_F(TaskRules, TheHiddenTaskFollowsTheCommittee) {
  using enum protoDef::errCode;
  const struct {
    const char* what;
    uint32_t committee;
    server::HideTask chain;
    std::optional<protoDef::errCode> claim;
    std::optional<protoDef::errCode> find;
  } cases[] = {
      {"one find is missing", 2, {1, 9}, hideTaskUnDone, Granted},
      {"the next stage is open", 2, {1, 10}, Granted, Granted},
      {"the next stage waits", 1, {1, 10}, Granted, hideTaskIDErr},
      {"stage 1 has failed", 3, {1, 10}, hideTaskIDErr, hideTaskIDErr},
      {"stage 3 has failed", 5, {3, 4}, hideTaskIDErr, hideTaskIDErr},
      {"stage 4 never fails", 7, {4, 4}, hideTaskUnDone, Granted},
      {"the last claim", 7, {4, 10}, Granted, hideTaskReceived},
      {"after the end", 4, {4, 10, true}, hideTaskReceived, hideTaskReceived},
  };
  for (const auto& row : cases) {
    SCOPED_TRACE(row.what);
    Begin(Village::New);
    SetCommittee(row.committee);
    player.Get<server::HideTask>() = row.chain;
    const uint64_t before = Diamonds();
    EXPECT_EQ(ClaimStage(row.chain.stage), row.claim);
    EXPECT_EQ(Diamonds(), before + (row.claim ? 0 : 30));
    EXPECT_EQ(Refusal(protoDef::progressHideTask()), row.find);
  }
}

TEST_F(TaskRules, AStageHasTenFindsAndTheLoginTellsThem) {
  EXPECT_EQ(Restart().hidetask().taskid(), 1u);
  for (int find = 0; find < 10; ++find) EXPECT_EQ(Refusal(protoDef::progressHideTask()), Granted);
  EXPECT_EQ(Refusal(protoDef::progressHideTask()), protoDef::hideTaskReceived);
  EXPECT_EQ(ClaimStage(2), protoDef::hideTaskIDErr);
  EXPECT_EQ(Restart().hidetask().ShortDebugString(), "taskID: 1 find: 10");

  Begin(Village::Late);
  EXPECT_EQ(Restart().hidetask().ShortDebugString(), "taskID: 4 find: 10 finish: true");
}
