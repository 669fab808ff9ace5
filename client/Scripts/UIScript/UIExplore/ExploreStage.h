#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "engine/draw/Label.h"

class CountdownLabel;
class ExplorerCell;
struct ExploreTeam;

// One stage of the exploration page: locked, free, being explored, or finished and waiting for its claim.
class ExploreStage : public engine::Component {
 public:
  engine::Ref<engine::Image> StageBG;
  engine::Ref<engine::Label> Name;
  engine::Ref<engine::Node> maskGo;   // shown while it is locked
  engine::Ref<engine::Node> stageGo;  // shown while it isn't
  std::vector<engine::Ref<ExplorerCell>> TeamMemberLst;
  engine::Ref<MyButton> exploreBtn;
  engine::Ref<MyButton> rewardBtn;
  engine::Ref<MyButton> diamondBtn;
  engine::Ref<engine::Node> TimeGo;
  engine::Ref<engine::Label> maskMsgTxt;
  engine::Ref<CountdownLabel> timeTxt;
  engine::Ref<engine::Label> diamondTxt;

  void Awake() override;
  void OnDisable() override;

  void InitStageData(uint32_t id);  // locked or free
  void SetStageTeamData(std::shared_ptr<const ::ExploreTeam> team);

 private:
  void SetExploreTimer(float seconds);
  void ClearExploreData();
  void ShowOnly(const MyButton* button);
  void SetExploreBtnStage() { ShowOnly(exploreBtn); }
  void SetAdsBtnStage();
  void SetRewardBtnStage() { ShowOnly(rewardBtn); }

  void ClickDiamondBtn();
  void OnDiamondCountIsDone() { diamondBtn->PauseClick(); }
  void GetRewards(bool diamond);
  void ShowRewards(bool ticket) const;
  void GetRewardsCallBack();

  int32_t consumeDiamond = 0;  // the price of a speed-up
  uint32_t teamID = 0;
  std::shared_ptr<const ::ExploreTeam>
      ExploreTeam;  // the last one here; its rewards are shown after the model drops it
};
