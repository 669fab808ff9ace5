#pragma once

#include "engine/draw/Graphic.h"

namespace engine {

enum class FillFrom { Left, Right, Bottom, Top, Around };  // Around: clockwise from the top
const char* const* EnumNames(FillFrom);

// A picture, or a plain rectangle where none was ever given. A picture with a border is stretched between its
// borders. One whose picture was taken away (SetSprite(nullptr)) draws nothing.
class Image : public Graphic {
 public:
  const std::shared_ptr<const engine::Sprite>& Sprite() const { return sprite; }
  void SetSprite(std::shared_ptr<const engine::Sprite> value);
  // The shown part, held to 0..1; NaN counts as 0.
  float FillAmount() const { return fillAmount; }
  void SetFillAmount(float value);
  // Takes the size of the picture; without one nothing changes.
  void SetNativeSize();

  void Fill(Mesh& mesh) override;

 private:
  template <class>
  friend struct Fields;
  std::shared_ptr<const engine::Sprite> sprite;
  float fillAmount = 1;
  FillFrom fillFrom = FillFrom::Left;
  bool keepAspect = false;  // fits the picture into the rectangle
  bool cleared = false;
};

}  // namespace engine
