#pragma once

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/Egg/EggModel.h"
#include "engine/base/Object.h"

class EggView;

// The egg in the city: incubated once a day until it hatches, and from then on good for a reward each day.
class EggController : public BaseController<EggController> {
 public:
  EggModel model;
  engine::Ref<EggView> view;  // null until the city is there

  void Init() { model.Init(); }
};
