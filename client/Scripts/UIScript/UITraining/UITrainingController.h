#pragma once

#include <cstdint>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UITraining/UITrainingModel.h"
#include "engine/base/Math.h"
#include "engine/base/Object.h"

class BuildPetCtrl;
class TrainingGround;
class UITrainingView;
namespace engine {
class Node;
}

// The meadow on which the buildings' pets are trained. Pets and grounds meet here while a pet is dragged.
class UITrainingController : public BaseController<UITrainingController> {
 public:
  UITrainingModel model;
  engine::Ref<UITrainingView> view;  // null until it is first opened

  bool isStartCheck = false;                           // a pet is being dragged
  engine::Ref<BuildPetCtrl> CurBuildPetCtrl;           // the one that was dragged last
  engine::Ref<TrainingGround> CurCheckTrainingGround;  // the free ground that it is over

  void Init() { model.Init(); }

  // Hands the dragged pet to the ground that it is over; false when there is none.
  bool DragEndCheck();
  // A point of the node's rectangle, in the space of its parent. The node's pivot has to be its centre.
  static engine::Vector2 GetRandomPos(const engine::Node& range);

  // Both do nothing while the view isn't shown.
  void RefreshTrainingTime(int32_t id, int32_t time) const;
  void ReloadView() const;

 private:
  bool IsViewShown() const;
};
