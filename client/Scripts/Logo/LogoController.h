#pragma once

#include "engine/draw/Image.h"
#include "engine/scene/Component.h"

// Shows the logo for four seconds, and then the update of the content.
class LogoController : public engine::Component {
 public:
  engine::Ref<engine::Image> logo;

  void Start() override;
  void OnDestroy() override;

 private:
  void FadeInAndOut();
};
