#pragma once

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentModel.h"
#include "engine/base/Object.h"

class UIIslandDevelopmentView;

// The island: daily gold bars raise its buildings, and with them the income of the whole village.
class UIIslandDevelopmentController : public BaseController<UIIslandDevelopmentController> {
 public:
  UIIslandDevelopmentModel model;
  engine::Ref<UIIslandDevelopmentView> view;

  void Init() { model.Init(); }
  void AskOpenIslandView();
  // The first information of a run or a day also starts the claim of the day's gold bars.
  void RedrawOpenIsland(bool isFirstInfo);
};
