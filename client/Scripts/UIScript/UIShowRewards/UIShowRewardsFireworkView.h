#pragma once

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

// Fireworks that end by themselves. An int32_t as its data says after how many seconds, from then on.
class UIShowRewardsFireworkView : public UIBase {
 public:
  int32_t stayTime = ConstDefine::FireworkSecond;

  void Refresh() override;
};
