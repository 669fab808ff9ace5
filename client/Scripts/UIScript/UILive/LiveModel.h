#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "tables/Values.h"

class Timer;
namespace QuenmarkConfig {
struct GeneralDefine;
struct LinesDefine;
}  // namespace QuenmarkConfig

// Stages a live show: its countdown, the host's lines, the viewers' chat and the visitors. The server decides the
// outcome. The timers are the model's, so a show is settled also when its window was closed.
class LiveModel : public BaseModel {
 public:
  using Lines = std::vector<const QuenmarkConfig::LinesDefine*>;
  static constexpr int32_t noRisk = -1;

  const QuenmarkConfig::GeneralDefine& LiveGeneralDefine;
  const int32_t liveTime;         // seconds of a show
  const float LiveLinesWaitTime;  // seconds that a line of the host stands
  const std::string successLines;
  const std::string failureLines;
  const Lines LiveSpecLines;  // what is said of the goods

  int32_t curRiskId = noRisk;
  float CurRiskValue = 0;  // the chance of success, 0 to 1, as the server last told it
  Lines superList;         // the host's lines of this show; the window opens with the first
  int32_t viewers = 0;

  // Of the last settlement.
  bool liveResult = false;
  std::vector<QuenmarkConfig::RewardItem> LiveEndRewards;

  LiveModel();

  void StartLive();
  bool IsLiving() const { return _startLiveTimer != nullptr; }  // from the start to the settlement
  void TimerPause();
  void TimerResume();

  // Shows the result; ignored when no show awaits it.
  void LiveEndCallBack(bool success, uint64_t coin, uint64_t gdp, uint32_t propIndex, uint32_t riskID);
  void AbandonShow();  // the server knows of none: it ends without a result

 private:
  void OnLiveInterComplete();
  void OnSupervisorLineInterComplete();
  void StartSendBarrage();
  void SendBarrage();
  void StartEnterLive();
  void CancelTimers();
  void EndShow();
  void RefreshTrading();

  const Lines _barrageLines;
  const Lines _supervisorLines;
  const Lines _usrNameLines;
  const Lines _colorLines;
  size_t _superListIndex = 0;
  std::shared_ptr<Timer> _startLiveTimer;
  std::shared_ptr<Timer> _liveLinesTimer;
  std::shared_ptr<Timer> _barrageTimer;
  std::shared_ptr<Timer> _enterLiveRoomTimer;
};
