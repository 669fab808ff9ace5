#pragma once

#include <cstdint>
#include <optional>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/UIScript/UILuckDraw/LuckDrawModel.h"
#include "engine/base/Object.h"
#include "tables/ServiceTables.h"

class UILuckDraw;

// The wheel. The server draws the prize; the spin only stages it: two laps that speed up, and a third that slows down
// and stops on the prize's cell.
class LuckDrawController : public BaseController<LuckDrawController> {
 public:
  engine::Ref<UILuckDraw> uiLuckDraw;
  LuckDrawModel luckDrawModel;
  const QuenmarkConfig::AdvertiseDefine* adsCfg = nullptr;
  bool isStart = false;  // a spin is running
  int32_t curRound = 0;
  int32_t index = 0;  // the cell that the next step highlights

  void Init();
  void PrizeDrawn();     // the model knows the prize: begins the spin
  void StartLuckDraw();  // one frame of it
  void LuckDrawEnd();
  void GetRaffleRewards();  // shows the ticket that an advert has brought

 private:
  static constexpr float originTimer = 0.3f;
  static constexpr float timeInterval = 0.1f;  // the shortest step
  static constexpr int32_t allRound = 2;       // the lap that stops

  void GetRewards();
  void PrizeClaimed();

  float timer = originTimer;  // from one step to the next
  float runTime = 0;
  std::optional<PendingReward> prize;
};
