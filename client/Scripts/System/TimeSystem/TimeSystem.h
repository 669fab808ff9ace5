#pragma once

#include <memory>

#include "client/Scripts/Manager/GameMgr.h"
#include "client/Scripts/System/TimeSystem/CountDowns.h"
#include "client/Scripts/System/TimeSystem/PlayerTime.h"

// The times and countdowns that the device keeps while the game is away. Each return from the background replaces all
// four records: ask for them anew rather than keep them.
class TimeSystem : public IDataSave, public IOnApplicationPause, public IOnApplicationQuit {
 public:
  std::shared_ptr<::PlayerTime> PlayerTime;
  std::shared_ptr<::BuffTime> BuffTime;
  std::shared_ptr<SpvsrCountDownTime> CountDownTime;
  std::shared_ptr<::ExploreCountDownTime> ExploreCountDownTime;

  TimeSystem();

  void LoadData() override;
  void SaveData() override;
  void MyApplicationPause(bool isPause) override;
  void MyApplicationQuit() override {}
};
