#pragma once

#include <cstdint>

#include "client/FrameWork/FrameTools/Singleton/Singleton.h"
#include "engine/app/App.h"
#include "engine/base/Math.h"

// The size of the screen in pixels, as it was when first asked for.
class ScreenScale : public Singleton<ScreenScale> {
 public:
  const int32_t curScreenWidth = engine::ToInteger<int32_t>(engine::App::ScreenPixels().x);
  const int32_t curScreenHeight = engine::ToInteger<int32_t>(engine::App::ScreenPixels().y);
};
