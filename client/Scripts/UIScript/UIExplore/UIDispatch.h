#pragma once

#include <cstdint>
#include <memory>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ListView.h"

class ExplorerCell;
struct Explorer;

// The dialog in which a team is chosen and sent out. Opened with the stage's team id, a uint32_t.
class UIDispatch : public UIBase {
 public:
  engine::Ref<engine::Label> MemberCountTxt;
  engine::Ref<engine::Label> ChoseMemeberTxt;
  engine::Ref<MyButton> AutoChoseBtn;
  engine::Ref<MyButton> DispatchBtn;
  engine::Ref<MyButton> CloseBtn;
  engine::Ref<engine::ListView> mLoopListView;
  engine::Ref<engine::Node> NobodyHint;  // in place of an empty list
  engine::Ref<engine::Label> ExploreTime;
  engine::Ref<engine::Label> GoldEarnings;
  engine::Ref<engine::Label> DiamondEarnings;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;  // begins with nobody chosen

  void RefreshChoseMember();  // the count, the earnings and the rows

 private:
  void ClickAutoChoseBtn();
  void ClickDispatchBtn();

  uint32_t TeamID = 0;
};

// The row of a free explorer.
class DispatchMember : public engine::Component {
 public:
  engine::Ref<engine::Label> MemberNameTxt;
  engine::Ref<engine::Label> EarningTxt;
  engine::Ref<::ExplorerCell> ExplorerCell;
  engine::Ref<MyButton> choseBtn;
  engine::Ref<engine::Image> selectImg;

  void Awake() override;
  void SetMemberData(const std::shared_ptr<Explorer>& explorer);

 private:
  void ClickChoseBtn();
};
