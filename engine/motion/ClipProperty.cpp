/*
 * Reads and writes one animated value of a node, chosen by an enumerator, so that position, scale,
 * alpha or fill can all be handled as a float. Both functions switch over the same properties and
 * go to the node itself or to a component on it; a missing component reads as 0, and a write to it
 * does nothing.
 */
#include "engine/motion/ClipProperty.h"

#include "engine/draw/Graphic.h"
#include "engine/draw/Image.h"
#include "engine/scene/Node.h"

namespace engine {

float GetProperty(const Node& node, Clip::Property property) {
  switch (property) {
    case Clip::Property::x: return node.AnchoredPosition().x;
    case Clip::Property::y: return node.AnchoredPosition().y;
    // Only x is read for the common scale: a node scaled {2, 3} gives 2.
    case Clip::Property::scale:
    case Clip::Property::scaleX: return node.Scale().x;
    case Clip::Property::scaleY: return node.Scale().y;
    case Clip::Property::rotation: return node.Rotation();
    case Clip::Property::opacity: return node.Opacity();
    case Clip::Property::active: return node.ActiveSelf() ? 1 : 0;
    case Clip::Property::alpha: {
      const Graphic* graphic = node.Get<Graphic>();
      return graphic ? graphic->Color().a : 0;
    }
    case Clip::Property::fill: {
      const Image* image = node.Get<Image>();
      return image ? image->FillAmount() : 0;
    }
  }
  return 0;
}

void SetProperty(Node& node, Clip::Property property, float value) {
  switch (property) {
    // The other axis is read and passed along, so that x and y can be moved independently.
    case Clip::Property::x: return node.SetAnchoredPosition({value, node.AnchoredPosition().y});
    case Clip::Property::y: return node.SetAnchoredPosition({node.AnchoredPosition().x, value});
    case Clip::Property::scale: return node.SetScale(value);
    case Clip::Property::scaleX: return node.SetScale({value, node.Scale().y});
    case Clip::Property::scaleY: return node.SetScale({node.Scale().x, value});
    case Clip::Property::rotation: return node.SetRotation(value);
    case Clip::Property::opacity: return node.SetOpacity(value);
    // Blended values lie between 0 and 1, so there is a threshold: 0.49 switches off, 0.5 on.
    case Clip::Property::active: return node.SetActive(value >= 0.5f);
    case Clip::Property::alpha:
      if (Graphic* graphic = node.Get<Graphic>()) {
        Color color = graphic->Color();
        color.a = value;
        graphic->SetColor(color);
      }
      return;
    case Clip::Property::fill:
      if (Image* image = node.Get<Image>()) image->SetFillAmount(value);
      return;
  }
}

}  // namespace engine
