#pragma once

#include <cstdint>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Clip.h"
#include "engine/scene/Component.h"
#include "tables/BattleTables.h"

// A milestone of a stage, with its reward.
class PVPIntegralItem : public engine::Component {
 public:
  engine::Ref<MyButton> btnProgressReward;
  engine::Ref<engine::Image> imgIntegralReward;
  engine::Ref<engine::Label> txtItemNumber;
  engine::Ref<engine::Label> txtIntegral;
  engine::Ref<engine::Image> imgPoint;     // on the bar; its first child takes the state's colour
  engine::Ref<engine::Node> imgCheck;      // ready to claim
  engine::Ref<engine::Node> getRewardGo;   // claimed
  engine::Ref<engine::Node> boxEffectObj;  // until it is claimed

  void SetData(int32_t integral, int32_t integralID, const QuenmarkConfig::RewardItem& rewardItem);
};

// A row of the ladder: one stage with its season rewards and milestones.
class PVPStageItem : public engine::Component {
 public:
  engine::Ref<engine::Label> txtStageTitle;
  engine::Ref<engine::Label> txtStageTitleName;
  engine::Ref<engine::Label> txtStageNumber;
  engine::Ref<engine::ClipPlayer> trophyAnim;
  engine::Ref<engine::Node> lightGo;
  engine::Ref<MyButton> btnChallage;
  std::vector<engine::Ref<engine::Image>> imgStageRewardLst;
  std::vector<engine::Ref<engine::Label>> txtStageRewardLst;
  std::vector<engine::Ref<PVPIntegralItem>> milestones;  // the lowest first
  engine::Ref<engine::Image> imgProgress;

  void Awake() override;
  void Init(const QuenmarkConfig::CharmCityStageDataDefine& stage, int64_t integral);

 private:
  void ShowSeasonRewards(const std::vector<QuenmarkConfig::RewardItem>& rewards);
  void ShowAsCurrent(bool isCurrent);
};
