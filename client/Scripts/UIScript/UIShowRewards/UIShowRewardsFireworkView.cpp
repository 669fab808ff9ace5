#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsFireworkView.h"

#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "engine/scene/Type.h"

COMPONENT(UIShowRewardsFireworkView, UIBase)

void UIShowRewardsFireworkView::Refresh() {
  if (const auto* seconds = Data<int32_t>()) stayTime = *seconds;
  Timer::Register(this, static_cast<float>(stayTime), [this] { CloseUIBase(); });
  PlayShortSound("sound_fireworks");
}
