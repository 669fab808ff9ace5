#pragma once

#include <memory>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/Node.h"

class ReddotUI;
class Timer;

// The parts of the business hub.
enum class ManoType : int32_t { ecomBuild, beautyBuild, merchantBuild };

// The five tabs at the bottom, which lead from the city to the features that fill the screen.
class UIMenu : public UIBase {
 public:
  engine::Ref<MyButton> cacheBtn;  // the present tab
  engine::Ref<MyButton> ManoBtn;
  engine::Ref<MyButton> PVEBtn;
  engine::Ref<MyButton> BuildingBtn;
  engine::Ref<MyButton> PVPBtn;
  engine::Ref<MyButton> IslandBtn;
  engine::Ref<ReddotUI> activityDotUI;
  engine::Ref<engine::Node> Hand;

  void Awake() override;
  void Start() override;
  void SetViewToControl() override;
  void Refresh() override;

  void OnBuildingClicked();
  void OnManoClicked(ManoType manoBuilding);
  void ChangeBtnInteractable(MyButton* tmpBtn);  // makes it the present tab

  void UnlockPVE();
  void ShowWeakTutorial();
  void SetIsLandAndCharmCityBtnActive();
  void DelayUnLoadAssets();

 private:
  void OnPVEClicked();
  void OnIslandBtnClicked();
  void OnCharmCityBtnClicked();
  void ChangeManoBtnState();
  void SetTabOpen(MyButton* tab, bool isOpen);
  void UnloadAssets();

  std::shared_ptr<Timer> _unLoadTimer;
  bool isClean = false;
};
