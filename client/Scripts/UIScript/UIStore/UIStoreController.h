#pragma once

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIStore/UIStoreModel.h"
#include "engine/base/Object.h"

class StoreBuyView;
class StoreVIPView;
class UIStoreView;

// The store: diamonds, production and props, and the VIP card with its daily reward. Other features open it with
// ShowUIForms("UIStoreView").
class UIStoreController : public BaseController<UIStoreController> {
 public:
  UIStoreModel model;
  // Each from its first opening on.
  engine::Ref<UIStoreView> view;
  engine::Ref<StoreBuyView> buyView;
  engine::Ref<StoreVIPView> vipView;

  void Init() { model.Init(); }
};
