#pragma once

#include "engine/motion/Figure.h"

// Scales a figure with its rectangle, from a size at which the two were once matched. A figure fits its rectangle by
// itself too; this is for one that is to be stretched, or to be larger or smaller than that.
class SkeletonGraphicRespectRectTransform : public engine::Component {
 public:
  engine::Ref<engine::Figure> skeletonGraphic;
  bool m_preserveAspectRatio = true;
  engine::Vector2 m_initialRectWithBounds;      // the rectangle's size
  engine::Vector2 m_initialSpineSkeletonScale;  // and the figure's scale when they were matched

  void RespectRectTransform() { RespectRectTranform(); }  // at once; otherwise in each frame
  bool RespectRectTranform();                             // false before the match, and without a rectangle
  bool CacheRectTransformWithBounds();                    // gives the rectangle the figure's size; false without data

  void Start() override;
  void Update() override { RespectRectTransform(); }
};
