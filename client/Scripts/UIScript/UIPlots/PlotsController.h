#pragma once

#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIPlots/UIPlotInfoModel.h"
#include "engine/base/Object.h"

class UIPlotInfoView;

// The chain of main tasks that leads the player through the game.
class PlotsController : public BaseController<PlotsController> {
 public:
  engine::Ref<::UIPlotInfoView> UIPlotInfoView;
  std::unique_ptr<UIPlotInfoModel> uiPlotInfoModel;  // null until the features are prepared

  void Init();
};
