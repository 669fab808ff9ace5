#pragma once

#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/motion/Figure.h"

// The wheel's form. Cell i lies at (5 - i) x 45 degrees from the top, against the clock.
class UILuckDraw : public UIBase {
 public:
  engine::Ref<MyButton> startBtn, closeBtn, playAdsBtn;
  engine::Ref<MyButton> endBtn;  // skips the spin
  std::vector<engine::Ref<UIItem>> luckItemLst;
  engine::Ref<engine::Node> selectBG;     // the highlight
  engine::Ref<engine::Figure> MiddlePos;  // the pointer
  engine::Ref<engine::Image> raffleImg, bgImage;
  engine::Ref<engine::Label> raffleTxt, countDownTxt;
  engine::Ref<engine::Label> endTxt;  // no advert is left

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void Update() override;
  void OnClosed() override;

  void InitLuckDrawView();  // ready for the next draw
  void RefreshLuckyNum();
  void SelectBGSetParent(int32_t index);
  void StartLuckDraw();

 private:
  void RefreshRaffleProps();
  void OnTicketsChanged();
  void SetViewBtnState(bool isActive);
  void SetPlayAdsBtnState(bool isSetActive);
  void ClickLuckDraw();
  void ClickPlayAdsBtn();
  void ClickEndLuckDrawBtn();
  void RefreshCountDownTime(int32_t time);
  void OnLuckyDrawAdPlayFailed(AdsType adsType);

  quor::Loaded<engine::Sprite> background;
};
