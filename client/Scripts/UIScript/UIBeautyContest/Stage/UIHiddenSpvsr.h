#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/UIScript/UIAnimator/UIAnimator.h"
#include "engine/draw/Label.h"
#include "engine/motion/Figure.h"

class Supervisor;

// The panel of the stage page that shows the hidden supervisor's silhouette, and claims it once there are enough wins.
class UIHiddenSpvsr : public UIAnimator {
 public:
  engine::Ref<engine::Label> lockState;
  engine::Ref<engine::Label> unlockDes;
  engine::Ref<MyButton> backBtn;
  engine::Ref<MyButton> gainBtn;
  engine::Ref<engine::Figure> SpvsrSkeletonGraphic;

  void Awake() override;
  void OnEnable() override;

 private:
  void ShowSilhouette();
  void HiddenSpvsrCallBack();

  const Supervisor* spvsr = nullptr;
};
