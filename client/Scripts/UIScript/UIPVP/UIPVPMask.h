#pragma once

#include <memory>

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"

// Stands in for the ladder until the village's GDP opens it.
class UIPVPMask : public UIBase {
 public:
  engine::Ref<engine::Label> unlockCharmCityTxt;
  engine::Ref<engine::Image> Mask;

  void Refresh() override;
  void OnDisable() override;

 private:
  void UnloadSprite();

  quor::Loaded<engine::Sprite> picture;
  std::shared_ptr<Timer> unloadTimer;
};
