#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Particles.h"

class Timer;
class TokenNum;

// The bar above the city: what the player has, the present main task, and the buttons of many features.
class UITopInfoView : public UIBase {
 public:
  engine::Ref<MyButton> villageInfoBtn;
  engine::Ref<MyButton> plotsInfoBtn;
  engine::Ref<MyButton> luckDrawBtn;
  engine::Ref<MyButton> policyBtn;
  engine::Ref<MyButton> buildTowerBtn;
  engine::Ref<MyButton> spvsrBtn;
  engine::Ref<MyButton> UITask_RuneBtn;
  engine::Ref<MyButton> SignBtn;
  engine::Ref<MyButton> StoreBtn;
  engine::Ref<MyButton> StoreBtn2;
  engine::Ref<MyButton> dragonBtn;

  engine::Ref<engine::Image> CommitteeIcon;
  engine::Ref<engine::Image> VillageImage;
  engine::Ref<engine::Label> villageTipName;
  engine::Ref<engine::Node> tokenObj;  // holds the currencies
  // Rewards fly to the first child of these pictures.
  engine::Ref<engine::Image> gdpImage;
  engine::Ref<engine::Image> goldImage;
  engine::Ref<engine::Image> diamondImage;
  engine::Ref<engine::Label> gdpText;
  engine::Ref<engine::Label> goldText;
  engine::Ref<engine::Label> diamondText;
  engine::Ref<engine::Label> TotalIncome;  // its parent moves with each refresh

  engine::Ref<engine::Node> plotsInfoObj;
  engine::Ref<engine::Label> taskTipstext;  // its parent is the frame around it
  engine::Ref<engine::ClipPlayer> plotSuccessAni;
  engine::Ref<engine::Particles> effect;  // while the task can be settled
  engine::Ref<engine::Particles> boom;    // when something reaches the tip

  void Awake() override;
  void Start() override;
  void SetViewToControl() override;
  void Refresh() override;

  void SetCommitteeIcon(int32_t committeeID);
  void UpdateTotalIncome();
  void RefreshGoldText(const TokenNum& gold);
  void RefreshGdpText(const TokenNum& gdp);
  void RefreshDiamondText(int32_t diamond);
  void RefreshVillageName(const std::string& str);
  void RefreshVillageImage(std::shared_ptr<const engine::Sprite> sprite);
  void SetDragonIconDisplay(bool state);

  void ShowPlotInfoObj();                    // once the guide has come so far
  void ChangeText(const std::string& text);  // the tip turns over
  void UpdateText(const std::string& text);
  void PlotsInfoClick();
  // Something flies to the tip. Without an action the tip appears on its arrival.
  void SetPlotsInfoUnlock();
  void SetPlotsInfoUnlock(std::function<void()> action);
  void OnPlayPlotTaskAniOnce();
  void OnPlayPlotTaskAniLoop();
  void StopPlotTaskAni();

 private:
  void BindButtons();
  void FlyToTip(std::function<void()> arrived);
  void SetBuildTowerBtnActive();
  void VillageInfoClick();
  void OnBuildTowerBtnClicked();
  void OnUITask_RuneBtnClicked();
  void OnDragonIconBtnClicked();

  bool tipsState = false;  // the tip's frame is open
  bool isTowerUnlocked = false;
  std::shared_ptr<Timer> _unLoadTimer;
};
