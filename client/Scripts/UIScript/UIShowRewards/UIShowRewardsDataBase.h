#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "client/Scripts/Network/Balances.h"
#include "engine/base/Object.h"
#include "tables/Values.h"

class UIShowRewardsView;

using RewardItemList = std::vector<QuenmarkConfig::RewardItem>;

// What one reward pop-up shows, and what its buttons do. UIShowRewardsController::AddForm makes and queues it.
class UIShowRewardsDataBase : public std::enable_shared_from_this<UIShowRewardsDataBase> {
 public:
  explicit UIShowRewardsDataBase(RewardItemList rewardItems, std::vector<float> multiples = {});
  virtual ~UIShowRewardsDataBase() = default;

  engine::Ref<UIShowRewardsView> View;
  RewardItemList RewardItems;
  std::vector<float> Multiples;    // one for each reward, or none
  bool IsChallenge = false;        // the result of a contest, whose feature goes on before the next pop-up
  std::function<void()> onClosed;  // when the pop-up has gone, before the next one comes

  virtual void Show() = 0;
  // The pop-up has gone. Unless one of its buttons was pressed, the player gets now what the plain one would have
  // given.
  void Closed();
  // The advert that a button asked for didn't come: the player may answer anew.
  void AskAgain() { isAnswered = false; }

 protected:
  virtual void ClaimUnanswered() = 0;
  // Switches the buttons off for good. False when the player had answered before.
  bool TakeAnswer();
  void OpenView();
  void CloseView() const;
  void SetButtonInteractableEnable(bool isInteractable) const;
  // What is shown and given: each count times the whole part of the ratio.
  RewardItemList DisplayCopy(float normalRatio) const;

  // For a button, which keeps its last binding: does nothing once the pop-up is over.
  template <class Rewards>
  std::function<void()> Handler(void (Rewards::*method)()) {
    return [weak = weak_from_this(), method] {
      if (const auto self = weak.lock()) (static_cast<Rewards&>(*self).*method)();
    };
  }

 private:
  bool isAnswered = false;
  std::optional<PendingReward> pending{std::in_place};  // until the pop-up has gone
};
