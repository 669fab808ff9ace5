#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Pool.h"
#include "engine/widgets/Slider.h"
#include "tables/Values.h"

class BeautyAI;

// The match screen. It shows contestants, bars, clock and effects, and passes the three buttons on; the rules are the
// controller's.
class UIBeautyContestView : public UIBase {
 public:
  // The setting that is 1 once the player has fired a gun. Until then a hand points at what to press.
  static constexpr const char* HintSetting = "FristBeauty";

  // By rival slot.
  std::vector<engine::Ref<BeautyAI>> BeautyAIScripts;
  std::vector<engine::Ref<engine::Slider>> AISilders;
  std::vector<engine::Ref<engine::Label>> AIPops;
  std::vector<engine::Ref<engine::Node>> AIPopPos;

  engine::Ref<engine::Node> playerSpineRoot;
  engine::Ref<engine::Slider> playerSlider;
  engine::Ref<engine::Label> playerPop;
  engine::Ref<engine::Label> playerName;
  engine::Ref<engine::Node> playerPopPos;
  engine::Ref<engine::Label> dialogue;  // its parent is the player's bubble
  engine::Vector2 keepTime;             // shortest and longest time of a bubble

  engine::Ref<MyButton> supportBtn;
  engine::Ref<MyButton> presentBtn;
  engine::Ref<MyButton> adsBtn;
  engine::Ref<engine::Label> additionText;
  engine::Ref<engine::Label> timerText;
  engine::Ref<engine::Node> readyAni;
  engine::Ref<engine::Node> HandObj;

  engine::Ref<engine::Pool> popTintPool;
  engine::Ref<engine::Pool> supportPool;
  engine::Ref<engine::Node> heartRect;
  engine::Ref<engine::Node> mouthRect;
  std::vector<engine::Ref<engine::Node>> sceneries;  // by stage
  engine::Ref<engine::Node> gunLight;                // darkens the stage while a gun fires
  engine::Ref<engine::Node> crown;                   // floats above the leader
  std::vector<engine::Ref<engine::Node>> crownPos;   // the player's, then by rival slot

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosed() override;

  void ResetBG(int32_t stage);
  void ChangeStageBG(bool toBlue) { gunLight->SetActive(toBlue); }
  void SetReadyAniActive(bool state) { readyAni->SetActive(state); }
  void RefrehAdsBtn(bool state) { adsBtn->SetInteractable(state); }
  void RefreshTimeCountDown(int32_t seconds);

  void ShowDialogue(const std::string& content, std::function<void()> callBack);
  void InterruptDialogue() { Timer::Cancel(dialogueTimer); }
  void HideDialogue();

  void PopTextAni(int32_t amount, bool isPlayer, int32_t slot);
  void ShowAdsEffect();
  void ShowGiftEffect(const QuenmarkConfig::RewardItem& gift);
  void ShowRewardEffect(const std::vector<QuenmarkConfig::RewardItem>& rewards);

 private:
  void Support();
  void AdsReward();
  void ResetTimeCountDown();
  void OnPlayerDataChanged();
  void OnPlayerSliderChanged();
  void OnAIDataChanged();
  void OnAISliderChanged();
  void CrownLeader();

  int32_t _timeRemained = 0;
  std::shared_ptr<Timer> dialogueTimer;
  engine::Ref<engine::Node> crowned;  // the entry of `crownPos` that has the crown
};
