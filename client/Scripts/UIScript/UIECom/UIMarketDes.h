#pragma once

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIDescription/UIDescription.h"

// The market news, with the seconds until the next market and a button that buys it at once.
class UIMarketDes : public UIDescription {
 public:
  engine::Ref<MyButton> refreshTimeBtn;
  engine::Ref<engine::Label> refrenshTimeTxt;
  engine::Ref<engine::Label> specialtyConsumeTxt;
  bool isClosing = false;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosing() override;
  void OnClosed() override;
  void RefreshTime(int32_t time);
};

class MarketDesController : public BaseController<MarketDesController> {
 public:
  engine::Ref<UIMarketDes> _uiMarketDes;
  int32_t secondsToRefresh = 0;

  void RefreshTime(int32_t time);
};
