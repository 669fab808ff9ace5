#pragma once

#include <memory>
#include <string>

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "client/Tessaly/Runtime/Core/Assets.h"

enum class RootStage : int32_t { Normal, Double, Triple };

// Offers the gold earned while the player was away, a uint64_t: plainly, doubled by an advert or tripled for diamonds.
// It closes without waiting for the answer, and destroys itself.
class UIOfflineRevenue : public UIBase {
 public:
  engine::Ref<engine::Label> titleTxt, villageContentTxt, consumeDiamondTxt;
  engine::Ref<UIItem> goldItem;
  engine::Ref<MyButton> diamondBtn, adsReceiveBtn, normalBtn;
  engine::Ref<engine::Image> villageImage, bgImage;
  engine::Ref<engine::Node> doubleRootGo;  // the badge; its second child is the label

  // A claim came to nothing: asks for the gold again, as soon as this form has gone.
  static void ClaimFailed();

  void Awake() override;
  void Refresh() override;
  void OnClosing() override;
  void OnClosed() override;

 private:
  void OnNormalBtnClicked();
  void OnAdsReceiveBtnClicked();
  void OnDiamondBtnClicked();
  void Claim(bool forDiamonds, const std::string& way = {});
  void SetBtnStage();  // locks the buttons for three seconds
  void SetButtonsInteractable(bool value);
  void SetDoubleRootStage(RootStage rootStage);
  void CloseUI();
  void OnOfflineRevenueAdsPlayFailed(AdsType adsType);
  std::string AmountText() const;

  static inline engine::Ref<UIOfflineRevenue> current;
  quor::Loaded<engine::Sprite> background;
  int32_t consumeDiamond = 0;
  bool asksAgain = false;
};
