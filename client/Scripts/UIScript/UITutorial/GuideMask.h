#pragma once

#include "engine/draw/Graphic.h"

// Dims its rectangle except for one hole, and lets touches through only there.
class GuideMask : public engine::Graphic {
 public:
  // Puts the hole over a node; null closes it. The mesh is rebuilt only when the hole has moved.
  void Play(const engine::Node* target);

  void Fill(engine::Mesh& mesh) override;
  bool Hit(engine::Vector2 world) const override;

 private:
  engine::Rect hole;  // in the mask's own space
};
