#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "client/FrameWork/UIExtension/LoopListView3.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/Network/Balances.h"
#include "engine/draw/Label.h"
#include "tables/Values.h"

class UIItem;

struct UIMessageBoxInfo {
  std::string Title;
  std::function<void()> BtnSureAction;  // may be missing
  std::string BtnSureText;
  std::vector<QuenmarkConfig::RewardItem> UIItems;
};

// Tells the player of rewards, and gives them as soon as it shows. Opened with a std::shared_ptr<UIMessageBoxInfo>,
// whose rewards are given once, however often it is shown.
class UIMessageBoxView : public UIBase {
 public:
  engine::Ref<engine::Label> titleText;
  engine::Ref<MyButton> myButtonSure;
  engine::Ref<engine::Label> myButtonSureText;
  engine::Ref<LoopListView3> listView3;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosing() override { unpaid.reset(); }

 private:
  void SetItems();
  void SureBtn();

  std::shared_ptr<const UIMessageBoxInfo> info;
  bool isAnswered = false;
  std::optional<PendingReward> unpaid;  // the server pays for what the button's action saves
  engine::Ref<UIItem> lastItem;
};

class UIMessageBoxControl : public BaseController<UIMessageBoxControl> {
 public:
  engine::Ref<UIMessageBoxView> BoxView;
};
