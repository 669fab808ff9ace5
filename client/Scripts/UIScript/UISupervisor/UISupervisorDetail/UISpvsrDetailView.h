#pragma once

#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UISupervisorBase.h"

class ReddotUI;

// One supervisor with its next levels, its duty and its pieces. It shows the one that SetModelId of the controller
// named.
class UISpvsrDetailView : public UISupervisorBase {
 public:
  engine::Ref<MyButton> backBtn;
  engine::Ref<MyButton> levelUpBtn;  // only shown when the pieces are enough
  engine::Ref<MyButton> skinBtn;
  engine::Ref<engine::Label> levelUpTxt;
  engine::Ref<engine::Label> hint;  // in place of the level-up button
  // The columns of the level table, from the present level on.
  std::vector<engine::Ref<engine::Label>> lvList;
  std::vector<engine::Ref<engine::Label>> additions;
  std::vector<engine::Ref<engine::Label>> risks;
  engine::Ref<engine::Label> building;
  engine::Ref<engine::Image> pieceSprite;
  engine::Ref<engine::Label> numProgress;
  engine::Ref<engine::Image> picProgress;
  engine::Ref<engine::Image> rank;
  engine::Ref<ReddotUI> _reddotUI;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosed() override;

 private:
  void SetCharData();
  void SetOnWork();
  void SetLevelUpBtn();
  void OnSkinChangeBtnClicked();
  void Close();
};
