#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/motion/Figure.h"
#include "engine/widgets/Pool.h"

class ChangeSpineAni;

// Place, popularity and rewards of the match that was settled. The claim is its only way out.
class UIBeautyResultView : public UIBase {
 public:
  engine::Ref<engine::Label> finalPopValue;
  engine::Ref<engine::Label> lines;
  engine::Ref<engine::Label> rankTxt;
  engine::Ref<engine::Node> winnerObj;  // shown for the first place only
  engine::Ref<engine::Figure> supervisorSkeleton;
  engine::Ref<ChangeSpineAni> changeSpineAni;
  engine::Ref<engine::Pool> signInPool;  // of the reward cells
  engine::Ref<MyButton> getRewardBtn;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

 private:
  void SetResultHeadSpine();
  void RefreshRewardList();
  void GetRewardClicked();
};
