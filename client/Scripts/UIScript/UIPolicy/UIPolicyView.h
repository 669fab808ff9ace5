#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/motion/Clip.h"
#include "tables/StoreTables.h"

class UIConfirm;
class UIPolicyItem;

// The policy window, which also leads to the secret shop.
class UIPolicyView : public UIBase {
 public:
  engine::Ref<MyButton> backBtn;
  engine::Ref<engine::Label> DiamondNum;
  engine::Ref<MyButton> buyBtn;
  engine::Ref<MyButton> secretBtn;
  engine::Ref<engine::Label> incomeTxt;
  std::vector<engine::Ref<UIPolicyItem>> policyItems;
  engine::Ref<engine::Label> cost;
  engine::Ref<engine::ClipPlayer> banner;  // after a Ratio policy
  engine::Ref<engine::Label> bannerText;
  engine::Ref<engine::Label> popTxt;             // after an Income policy; its node has a ClipPlayer
  engine::Ref<engine::Node> PolicyContentTrans;  // its children are the slots for the icons of bought policies
  engine::Ref<UIConfirm> uiConfirm;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosing() override;

  void RefreshDisplay(int32_t id);  // shows this policy's price
  void RefreshPolicyIcon();
  void FlyIncome(const std::string& text);
  void CancelBtnClicked();

 private:
  void RefreshDiamond();
  void LoadCurrentIncome();
  void Buy();
  void ShowUIConfirm();
  void ConfirmBtnClicked();
  void OnBoughtDone(const std::string& text);
  void OnSecretBtnClicked();
  void ShowForOneClip(engine::ClipPlayer& notice);

  const QuenmarkConfig::PolicyDefine* _policy = nullptr;  // the last selected one
};
