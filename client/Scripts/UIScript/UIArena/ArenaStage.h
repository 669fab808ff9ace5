#pragma once

#include <memory>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"

namespace QuenmarkConfig {
struct ArenaDefine;
}

// The card of one stage of the arena.
class ArenaStage : public engine::Component {
 public:
  engine::Ref<engine::Image> Emblem;
  std::vector<std::shared_ptr<const engine::Sprite>> emblemSprites;  // by stage, from 1
  engine::Ref<engine::Label> Name;
  engine::Ref<engine::Label> Consume;
  engine::Ref<engine::Label> CoinBonus;
  engine::Ref<engine::Node> MaskGo;  // lies over a locked stage
  engine::Ref<engine::Label> MaskMsg;
  engine::Ref<engine::Label> MaskCoinBonus;
  engine::Ref<MyButton> StartChallengeBtn;
  bool isUnlock = false;

  void InitStageData(const QuenmarkConfig::ArenaDefine& stage);
};
