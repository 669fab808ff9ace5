#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

class IslandBuildingView;
class LockTipsWindow;
class MyButton;
class Timer;
namespace engine {
class Image;
class Label;
class Particles;
class Slider;
}  // namespace engine

// The island, or its conditions while it is locked. Opened with a bool: whether it is open.
class UIIslandDevelopmentView : public UIBase {
 public:
  engine::Ref<MyButton> CloseBtn;
  engine::Ref<engine::Node> LockScene;
  engine::Ref<::LockTipsWindow> LockTipsWindow;
  engine::Ref<engine::Image> Mask;

  engine::Ref<engine::Node> UnlockScene;
  engine::Ref<engine::Label> SceneLevel;
  engine::Ref<engine::Slider> ExpSlider;
  engine::Ref<engine::Label> ExpText;
  engine::Ref<engine::Label> EarningsText;
  engine::Ref<engine::Label> PropNumText;
  engine::Ref<engine::Label> FragmentNumText;
  std::vector<engine::Ref<IslandBuildingView>> Buildings;
  engine::Ref<MyButton> getRewardBtn;
  engine::Ref<engine::Node> Smook;  // this and the effect are siblings of the buildings, which share them
  engine::Ref<engine::Particles> Effect;

  engine::Ref<engine::Node> BuildingTipsWindow;
  engine::Ref<engine::Label> upgradeTitleText;
  engine::Ref<engine::Label> upgradeCost;
  engine::Ref<engine::Label> upgradeHint;
  engine::Ref<MyButton> CloseBuildingTipsWindowBtn;

  engine::Ref<engine::Node> SceneUpgradeTipsWindow;
  engine::Ref<engine::Label> number;   // the new level's income bonus
  engine::Ref<engine::Label> number2;  // and its daily fragments
  engine::Ref<MyButton> CloseUpgradeWindow;

  engine::Ref<MyButton> IslandInfoBtn;
  engine::Ref<engine::Node> IslandInfoPanel;

  void Awake() override;
  void OnDisable() override;
  void SetViewToControl() override;
  void Refresh() override;

  void ShowLockScene(bool isUnLock);
  void OnReset();
  void ShowSliderAni();
  void ShowBuildingTipsWindow(int32_t cost, bool isUnlock);  // isUnlock: it is still to be built

 private:
  void ShowLockTipsWindow();
  void CloseLockTipsWindow();
  void ReleaseAssetRequest();

  void UpdateUIInfo();
  void UpdateBuildingInfo();
  void UpdateProductBuildingInfo();
  void ShowSceneUpgradeTipsWindow();

  void ShowPropReward();
  void PlayIntroduction();
  void OnGetRewardBtnClick();

  std::shared_ptr<quor::AssetRequest> maskAssetRequest;
  std::shared_ptr<Timer> unloadSpriteTimer;
  bool isRefresh = false;  // the open island has been shown, so the lock's picture is needed no more
};
