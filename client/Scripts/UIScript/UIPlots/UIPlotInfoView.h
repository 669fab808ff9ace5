#pragma once

#include <string>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Slider.h"

class UIItem;
namespace QuenmarkConfig {
struct PlotDefine;
}

// The present main task, and the button that settles it. Opened with an argument it announces the tasks instead.
class UIPlotInfoView : public UIBase {
 public:
  engine::Ref<engine::Node> PlotObj;
  engine::Ref<engine::Image> showBackGround;
  engine::Ref<engine::Label> targetGdp;
  engine::Ref<engine::Label> descContent;
  engine::Ref<engine::Slider> taskProgress;
  engine::Ref<engine::Label> progressText;
  engine::Ref<engine::Node> rewardsParent;
  engine::Ref<UIItem> rewardCell;  // what each reward is shown in a copy of
  engine::Ref<MyButton> closeBtn;
  engine::Ref<MyButton> pkButton;
  engine::Ref<engine::Node> NewTargetObj;
  engine::Ref<MyButton> NewCloseBtn;
  const QuenmarkConfig::PlotDefine* define = nullptr;  // the task that was last shown

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnShowed() override;
  void OnClosed() override;

 private:
  void ShowTask();
  void GenerateRewards();
  void RefreshPKBtn(bool visable);
  void ShowTaskSlider();

  void OnPKClick();
  void ShowResult(bool result);
  void GetSuccessRewards();
  void GetFailureRewards();
  void NormalLogic();
  void SuccessTask();
};
