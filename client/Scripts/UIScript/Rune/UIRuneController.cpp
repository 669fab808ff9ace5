#include "client/Scripts/UIScript/Rune/UIRuneController.h"

#include "client/Scripts/UIScript/Rune/UIRuneView.h"
#include "client/Scripts/UIScript/UIShowRewards/OneCloseButtonShowRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "engine/base/Math.h"
#include "engine/scene/Node.h"

namespace {

class ShowRuneReward : public OneCloseButtonShowRewards {
 public:
  using OneCloseButtonShowRewards::OneCloseButtonShowRewards;
  std::function<void()> callBack;

 protected:
  void CloseCallback() override {
    if (callBack) callBack();
  }
};

}  // namespace

float UIRuneController::RewardFactor(RuneType runeType) const {
  const RuneInfo* rune = model.GetRuneData(runeType);
  // The server raises rewards from the claim on, and the next may come before the rune's pop-up is closed.
  return rune && rune->state >= RuneInfo::State::Granted ? rune->RuneDefine->Reward : 1;
}

std::vector<QuenmarkConfig::RewardItem> UIRuneController::Raised(std::vector<QuenmarkConfig::RewardItem> rewards,
                                                                 RuneType runeType) const {
  const float factor = RewardFactor(runeType);
  for (auto& reward : rewards) {
    reward.ItemNumber = engine::ToInteger<int32_t>(factor * static_cast<float>(reward.ItemNumber));
  }
  return rewards;
}

void UIRuneController::ResRuneComplete(uint32_t order) {
  const RuneInfo* rune = model.ResRuneComplete(order);
  if (!rune) return;
  if (rune->Order == RuneType::All && view && view->ActiveAndEnabled()) {
    view->ComposePanel->Play([this, rune] { ShowReward(*rune); });
  } else {
    ShowReward(*rune);
  }
}

void UIRuneController::ShowReward(const RuneInfo& rune) {
  UIShowRewardsController& rewards = UIShowRewardsController::Instance();
  rewards.AddForm<ShowRuneReward>(rune.RuneDefine->RewardItem)->callBack = [this, type = rune.Order] {
    if (type == RuneType::All && view) view->ComposePanel->node->SetActive(false);
    model.SetGetState(type);
    RefreshView();
  };
  rewards.ShowForm(false);
}

void UIRuneController::RefreshView() const {
  if (view) view->UpdateData();
}
