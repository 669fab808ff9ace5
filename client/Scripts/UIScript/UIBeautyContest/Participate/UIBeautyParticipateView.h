#pragma once

#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ListView.h"

class PageDots;
class Supervisor;

// Where the player picks the supervisor to enter, four cards a page, and joins or buys one more entry.
class UIBeautyParticipateView : public UIBase {
 public:
  engine::Ref<MyButton> joinBtn;
  engine::Ref<MyButton> adsBtn;  // buys an entry
  engine::Ref<MyButton> backBtn;
  engine::Ref<engine::Label> ConsumeDiamondTxt;
  engine::Ref<engine::Node> countZeroView;  // no entry is left and none can be bought
  engine::Ref<engine::Label> countDownText;
  engine::Ref<engine::Label> totalUnlock;
  engine::Ref<engine::ListView> loopListView;
  engine::Ref<engine::ToggleGroup> group;
  engine::Ref<PageDots> pageDots;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

  void RefreshBtnState();
  void RefreshCountDownTime(int32_t timeLeft);
  void BeginContest();      // the server has accepted the start
  void BeautyAdCallBack();  // it has sold an entry

 private:
  void GetSpvsrList();
  void UpdateScrollViews();
  engine::ListItem* OnGetItemByIndex(engine::ListView& list, int pageIndex);
  int32_t OwnedCount() const;
  void RefreshForHiddenSpvsr();
  void OnSpvsrSkinChanged(int32_t spvsrID);
  void CheckTime();
  void AdReward();
  void OnBeautyContestAddAdPlayFailed(AdsType adsType);
  void Close();

  std::vector<Supervisor*> beautyList;  // the most popular first
  int32_t consumeDiamond = 0;
};
