/*
 * Derives the figure's scale from the rectangle's present size and a stored pair, the size and
 * scale at which the two matched. Because it starts from that pair and not from the current scale,
 * running in every frame does not add up.
 */
#include "client/Scripts/Tools/SkeletonGraphicRespectRectTransform.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

using engine::Vector2;

COMPONENT(SkeletonGraphicRespectRectTransform, engine::Component, FIELD(skeletonGraphic), FIELD(m_preserveAspectRatio),
          FIELD(m_initialRectWithBounds), FIELD(m_initialSpineSkeletonScale))

void SkeletonGraphicRespectRectTransform::Start() {
  skeletonGraphic->Initialize(false);
  RespectRectTransform();
}

bool SkeletonGraphicRespectRectTransform::RespectRectTranform() {
  const Vector2 size = skeletonGraphic->node->Size();
  const Vector2 bounds = m_initialRectWithBounds;
  if (size == Vector2{} || bounds.x == 0 || bounds.y == 0 || m_initialSpineSkeletonScale == Vector2{}) return false;
  // A rectangle of 300 by 200 against a stored 200 by 100 gives 1.5 and 2; keeping the ratio takes
  // 1.5 for both.
  Vector2 factor{size.x / bounds.x, size.y / bounds.y};
  if (m_preserveAspectRatio) factor.x = factor.y = std::min(factor.x, factor.y);
  skeletonGraphic->SetScale({m_initialSpineSkeletonScale.x * factor.x, m_initialSpineSkeletonScale.y * factor.y});
  return true;
}

bool SkeletonGraphicRespectRectTransform::CacheRectTransformWithBounds() {
  if (!skeletonGraphic->data) return false;
  const Vector2 size = skeletonGraphic->data->size;
  const Vector2 scale = skeletonGraphic->Scale();
  // The scale is included, so that right after the match the factor is 1.
  m_initialRectWithBounds = {size.x * scale.x, size.y * scale.y};
  m_initialSpineSkeletonScale = scale;
  skeletonGraphic->node->SetSize(m_initialRectWithBounds);
  return true;
}
