#pragma once

#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/UIScript/UIECom/Specialty/UISpecialty.h"
#include "engine/widgets/ListView.h"

enum class AdsType : int32_t;

// The trading page of the business hub: the market's offers, the warehouse, and the way to a live show. Opened with
// `true`, it shows the market news once the goods have arrived.
class UIECom : public UIBase {
 public:
  engine::Ref<engine::Label> goldTxt;
  engine::Ref<MyButton> desBtn;
  engine::Ref<MyButton> marketBtn;

  std::vector<engine::Ref<UISpecialtyToggle>> spcToggleList;
  engine::Ref<engine::Label> refreshTimeTxt;
  engine::Ref<MyButton> refreshSpecialtyBtn;
  engine::Ref<engine::Label> specialtyConsumeTxt;

  engine::Ref<engine::ListView> scrollView;
  engine::Ref<engine::Node> emptyHint;
  engine::Ref<engine::Label> whCapacityTxt;
  engine::Ref<engine::Node> whLiftTimeObj;
  engine::Ref<engine::Label> whLiftTimeTxt;
  engine::Ref<MyButton> whBtn;
  engine::Ref<engine::Label> whAddText;
  engine::Ref<engine::Label> whConsumeTxt;

  engine::Ref<MyButton> openLiveBtn;
  engine::Ref<engine::Label> liveNumTimeTxt;
  engine::Ref<MyButton> restoreBtn;  // in place of openLiveBtn when no show is left
  engine::Ref<engine::Label> adsLiveNumTimeTxt;
  engine::Ref<engine::Label> restoreConsumeTxt;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;  // only asks the server; the answers draw
  void OnClosing() override;

  void SetEcomView();  // market and warehouse
  void RefreshWarehouseView();
  void LiftAdsDisplay();  // the capacity, with the lift's button and countdown
  void RefreshLiveTimesView();
  void SetLiveNumTxtActive(bool isActive);

  // The countdowns, in seconds.
  void RefreshTime(int32_t time);
  void RefreshLiftTime(int32_t time);
  void RefreshLiveNumTime(int32_t time);
  void RefreshAdsLiveNumTime(int32_t time);

  void OnRefreshSpecialtyBtnClicked();

 private:
  void RefreshSpecialty();
  engine::ListItem* UpdateFunc(engine::ListView& list, int index);
  void OnGoldView();
  void OnWhBtnClicked();
  void OnRestoreBtnClicked();
  void OnAdsPlayFailed(AdsType type);
};
