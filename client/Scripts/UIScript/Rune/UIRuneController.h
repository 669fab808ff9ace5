#pragma once

#include <cstdint>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/Rune/UIRuneModel.h"
#include "engine/base/Object.h"

class UIRuneView;

// The runes: a long goal for each of eight features, and a ninth for claiming them all. A feature reports what the
// player has achieved, and multiplies its rewards by its rune's factor:
//
//   UIRuneController::Instance().SetRuneData(RuneType::DailyTask, 1);
//   ledger.AddItem(UIRuneController::Instance().Raised(row.RewardList, RuneType::DailyTask));
class UIRuneController : public BaseController<UIRuneController> {
 public:
  using RuneType = QuenmarkConfig::RuneType;

  UIRuneModel model;
  engine::Ref<UIRuneView> view;

  void Init() { model.Init(); }

  // Does nothing before the server's first list.
  void SetRuneData(RuneType runeType, int32_t num) { model.SetRuneData(runeType, num); }
  // The row's Reward once the rune is claimed; 1 until then.
  float RewardFactor(RuneType runeType) const;
  // What the player gets and sees for these rewards.
  std::vector<QuenmarkConfig::RewardItem> Raised(std::vector<QuenmarkConfig::RewardItem> rewards,
                                                 RuneType runeType) const;

  // The server has granted a claim: gives the rewards and shows them.
  void ResRuneComplete(uint32_t order);
  // The rune counts as claimed when this pop-up is closed.
  void ShowReward(const RuneInfo& rune);
  void RefreshView() const;
};
