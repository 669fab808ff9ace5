#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace QuenmarkConfig {
struct TaskConfigDefine;
}
namespace protoDef {
class resDailyTask;
}

enum class MyButtonFlag { CanClick, NotClick, NotClick_Done };

// One task of the day, as the server's last list had it.
struct UITaskItemData {
  int32_t taskType = 0;
  const QuenmarkConfig::TaskConfigDefine* define = nullptr;  // icon, text and rewards
  uint32_t CurrentProgress = 0;                              // at most TotalProgress
  uint32_t TotalProgress = 0;
  bool IsSuccess = false;    // claimed
  bool BeGetStatus = false;  // counts towards the red dot: done and not claimed, also by a push since the list

  MyButtonFlag Flag() const;
};

// The day's tasks, the chest for claiming them all, and the red dot of each.
class UITaskModel {
 public:
  std::vector<UITaskItemData> ItemData;
  bool IsGetChest = false;
  int32_t CurrentDay = 0;

  void Init();
  // Replaces all records. A task without a row for that day is an error line and is left out.
  void CreateItemData(const protoDef::resDailyTask& list);
  // The row of `CurrentDay`; null, with an error line, when there is none.
  const QuenmarkConfig::TaskConfigDefine* GetDayTaskConfigDataByTaskType(int32_t taskType) const;
  void MarkCompleted(int32_t taskType);
  // Tasks to claim first, then those in progress, then the claimed ones.
  void SortMission();

  float TaskProgress() const;  // the share of the tasks that are claimed; 0 without any
  bool IsChestAvailable() const { return TaskProgress() >= 1 && !IsGetChest; }
  void CheckDot() const;
  const std::string& GetDailyTaskRedPointPath() const { return _dailyTaskFullPath; }

 private:
  std::string _dailyTaskFullPath;
  std::string _chestTaskFullPath;
};
