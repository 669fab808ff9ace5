#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <utility>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "engine/base/Object.h"

class UIShowRewardsDataBase;
class UIShowRewardsView;
namespace QuenmarkConfig {
struct AdvertiseDefine;
struct BuildingDefine;
}  // namespace QuenmarkConfig

// Shows what the player has got, one pop-up after the other.
class UIShowRewardsController : public BaseController<UIShowRewardsController> {
 public:
  engine::Ref<::UIShowRewardsView> UIShowRewardsView;
  bool IsShowing = false;
  std::deque<std::shared_ptr<UIShowRewardsDataBase>> CacheRewardsInfoQueue;

  void Init() { AddListener(); }
  void AddListener();
  void RemoveListener();

  // Makes a pop-up and puts it at the end of the queue.
  template <class Rewards, class... Arguments>
  std::shared_ptr<Rewards> AddForm(Arguments&&... arguments) {
    auto rewards = std::make_shared<Rewards>(std::forward<Arguments>(arguments)...);
    AddForm(rewards);
    return rewards;
  }
  void AddForm(std::shared_ptr<UIShowRewardsDataBase> formBase);

  // Shows the next one, unless there is one on the screen or a story talk runs.
  void ShowForm(bool isContestOver);  // with the sound of a contest's end
  void PopForm();                     // the one on the screen has closed

  // Queues the rewards of a building's new stage; what ends the stage's animation shows them.
  void BuildingTransitionAction(int32_t buildId);
  void BuildDataAction(const QuenmarkConfig::AdvertiseDefine* adsCfg, const QuenmarkConfig::BuildingDefine* cfg);

 private:
  void NewBuilding(int32_t buildId);
  void ShowTalk();
  void TalkEnd() { ShowForm(false); }
  void ShowNext();
};

// Queues a pop-up, which shows at once unless it has to wait for its turn:
//
//   ShowRewardPopUp<StoreShowRewards>(row->RewardItem);
template <class Rewards, class... Arguments>
void ShowRewardPopUp(Arguments&&... arguments) {
  UIShowRewardsController::Instance().AddForm<Rewards>(std::forward<Arguments>(arguments)...);
  UIShowRewardsController::Instance().ShowForm(false);
}
