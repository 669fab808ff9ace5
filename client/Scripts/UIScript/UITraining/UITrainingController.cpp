/*
 * Links the model, the view and the objects of a drag: model updates go on to a shown view, and a
 * dropped pet goes to the ground that claimed it.
 */
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"

#include <utility>

#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/Scripts/UIScript/UITraining/BuildPetCtrl.h"
#include "client/Scripts/UIScript/UITraining/TrainingGround.h"
#include "client/Scripts/UIScript/UITraining/UITrainingView.h"
#include "engine/scene/Node.h"

bool UITrainingController::DragEndCheck() {
  // Emptied while it is read, so the claim can't carry over to the next drag.
  const auto ground = std::exchange(CurCheckTrainingGround, nullptr);
  if (!ground) return false;
  ground->SetData(CurBuildPetCtrl);
  return true;
}

engine::Vector2 UITrainingController::GetRandomPos(const engine::Node& range) {
  // A node of size 800 by 400 gives offsets from -400 to 400 and from -200 to 200.
  const engine::Vector2 half = range.Size() / 2;
  return RandomUtil::RandomPosition(range.LocalPosition(), {-half.x, half.x}, {-half.y, half.y});
}

void UITrainingController::RefreshTrainingTime(int32_t id, int32_t time) const {
  if (!IsViewShown()) return;
  // A ground that the view doesn't have is skipped.
  if (TrainingGround* ground = view->FindGround(id)) ground->RefreshTime(time);
}

void UITrainingController::ReloadView() const {
  if (IsViewShown()) view->Refresh();
}

bool UITrainingController::IsViewShown() const { return IsShown(view); }
