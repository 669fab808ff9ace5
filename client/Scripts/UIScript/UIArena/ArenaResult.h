#pragma once

#include <cstdint>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "tables/TokenNum.h"

struct ArenaResultData {
  uint64_t CurRewardsCoin = 0;  // the prize so far
  TokenNum CurCoin;             // the same
  TokenNum NextCoin;            // after one more win
  float Bonus = 0;
};

// After each win in the arena: fight on, or leave with the prize. Opened with an ArenaResultData.
class ArenaResult : public UIBase {
 public:
  engine::Ref<engine::Label> curTimes;
  engine::Ref<engine::Label> curRewardCoin;
  engine::Ref<engine::Label> nextRewardCoin;
  engine::Ref<engine::Label> getRewardCoin;
  engine::Ref<engine::Label> Bonus;
  engine::Ref<MyButton> ContinueBtn;
  engine::Ref<MyButton> ExitBtn;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

 private:
  void ClickContinueBtn();
  void ClickExitBtn();

  ArenaResultData resultData;
};
