#pragma once

#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"

// The pack on offer. Closing it gives it up; either way the form stays until the server has answered.
class UIGiftPacks : public UIBase {
 public:
  engine::Ref<engine::Label> morningTimeTxt, noonTimeTxt, eveningTimeTxt, diamondTxt;
  std::vector<engine::Ref<UIItem>> giftItems;
  engine::Ref<MyButton> adsReceiveBtn;  // buys, for diamonds
  engine::Ref<MyButton> closeBtn;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void GetRewardsCallBack();  // the server has granted the purchase

 private:
  void SetGiftPacksView(int32_t index);
  void ClickAdsReceiveBtn();
  void OnGiftPackageAdPlayFailed(AdsType adsType);

  std::vector<QuenmarkConfig::RewardItem> Rewards;
  int32_t consumeDiamond = 0;
};
