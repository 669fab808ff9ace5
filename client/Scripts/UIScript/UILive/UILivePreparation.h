#pragma once

#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"

// The place of a risk's id in the list of the live settings.
enum class RiskType : int32_t { High, Medium, Low };
const char* const* EnumNames(RiskType);

// One of the three risks to choose from.
class UIRisk : public engine::Component {
 public:
  RiskType riskType = RiskType::High;
  engine::Ref<MyToggle> riskToggle;
  engine::Ref<engine::Label> riskDesTxt;
  engine::Ref<engine::Label> riskDegreeTxt;
  engine::Ref<engine::Label> reduceValueTxt;
  engine::Ref<engine::Label> liftIncomeTxt;

  void Awake() override;
  int32_t riskId() const;
  void Assignment(float hostBonus);  // fills the texts

 private:
  void OnRiskToggleClicked(bool isOn);
};

// Chooses the host and the risk of a live show, and starts it.
class UILivePreparation : public UIBase {
 public:
  engine::Ref<engine::Label> spvsrName;
  engine::Ref<engine::Label> level;
  engine::Ref<engine::Image> pieceImage;
  engine::Ref<engine::Label> numProgress;
  engine::Ref<engine::Image> picProgress;
  engine::Ref<engine::Node> spineRoot;
  engine::Ref<engine::Label> riskTxt;
  engine::Ref<MyButton> changeBtn;
  std::vector<engine::Ref<UIRisk>> uiRisksList;
  engine::Ref<MyButton> startLiveBtn;
  engine::Ref<MyButton> closeBtn;
  RiskType normalChooseRiskType = RiskType::High;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override { ChangedSupervisor(); }

  void ChangedSupervisor();  // draws the host, and chooses the default risk again
  void OnStartLiveBtnClicked();

 private:
  void ShowHost();
  void SetDefaultStrategy();
  void OnSpvsrSkinChanged(int32_t spvsrID);
};
