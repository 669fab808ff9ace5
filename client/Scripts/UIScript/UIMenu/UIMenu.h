#pragma once

#include <any>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/scene/Node.h"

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
  engine::Ref<engine::Node> Hand;

  void Awake() override;
  void Start() override;
  void SetViewToControl() override;
  void Refresh() override;

  void OnBuildingClicked();
  void OnManoClicked(ManoType manoBuilding);
  void ChangeBtnInteractable(MyButton* tmpBtn);  // makes it the present tab

 private:
  void OnPVEClicked();
  void OnIslandBtnClicked();
  void OnCharmCityBtnClicked();
  void OpenPage(MyButton* tab, const std::string& form, std::any data = {});

  bool IsLocked(const MyButton* tab) const;
  void UnlockTabs();
  void Unlock(MyButton* tab, bool isReached);
  bool IsHandDue() const;
  void ShowWeakTutorial();
  void OnGuideShown(bool) { ShowWeakTutorial(); }
  void DelayUnLoadAssets();

  std::vector<engine::Ref<MyButton>> lockedTabs;
  std::shared_ptr<Timer> _unLoadTimer;
};
