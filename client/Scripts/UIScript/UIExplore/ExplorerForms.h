#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"

class ExplorerCell;
struct Explorer;

// The pop-ups above the roster window. Each is opened with a std::shared_ptr<Explorer>.

// Shows the explorer's card and what it adds to a team's rewards.
class ExplorerForm : public UIBase {
 public:
  engine::Ref<::ExplorerCell> ExplorerCell;
  engine::Ref<engine::Label> AdditionTxt;
  engine::Ref<engine::Label> AdditionNumber;

  void Refresh() override;

 protected:
  std::shared_ptr<Explorer> _explorer;
};

// A new explorer, with the only offer to upgrade it.
class UIHireSuccess : public ExplorerForm {
 public:
  engine::Ref<MyButton> CloseBtn;
  engine::Ref<MyButton> UpGradeBtn;
  engine::Ref<MyButton> GiveUpBtn;
  engine::Ref<engine::Label> diamondTxt;
  std::vector<engine::Ref<engine::Node>> UpgradeEffectLst;  // each has a label as its first child

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

 private:
  void CloseSelf();
  void ClickUpGradeBtn();
  void OnUpgraded();

  int32_t consumeDiamond = 0;
};

class UIUpGradeSuccess : public ExplorerForm {
 public:
  engine::Ref<MyButton> SureBtn;

  void Awake() override;
};

class UIExploreMemberdetail : public ExplorerForm {
 public:
  engine::Ref<MyButton> FireBtn;
  engine::Ref<MyButton> CloseBtn;

  void Awake() override;
};

// Asks before an explorer is fired, and shows the severance pay.
class UIExploreFireView : public UIBase {
 public:
  engine::Ref<MyButton> EscBtn;
  engine::Ref<MyButton> SureBtn;
  engine::Ref<engine::Label> TitleText;
  engine::Ref<engine::Label> FireRewardNum;
  engine::Ref<engine::Image> FireRewardIcon;

  void Awake() override;
  void Refresh() override;

 private:
  void OnSureBtnClick();

  std::shared_ptr<Explorer> explorer;
};
