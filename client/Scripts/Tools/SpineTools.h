#pragma once

#include "engine/motion/Figure.h"

class SpineTools {
 public:
  // The same figure as another, from its start, with the start clip looped.
  static void CopySkeletonGraphic(engine::Figure& target, const engine::Figure& source) {
    target.data = source.data;
    target.startSkin = source.startSkin;
    target.startClip = source.startClip;
    target.startLoop = true;
    target.Initialize(true);
  }
};
