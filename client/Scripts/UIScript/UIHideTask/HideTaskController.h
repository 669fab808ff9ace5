#pragma once

#include <cstddef>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIHideTask/HideTaskModel.h"

class HideTaskItem;

// The rules of the hidden task, and where its figure stands. Stage k opens with committee level k; each of the first
// three fails two levels later, and the whole chain with it.
class HideTaskController : public BaseController<HideTaskController> {
 public:
  HideTaskModel hidetaskModel;

  void Init();
  // Applies the committee's level to the stage, and shows the figure at its place or hides it.
  void RefreshHideTask();
  // The server has granted the claim of the present stage.
  void CompleteHideTaskCallBack();
  // Takes stage and finds from the new login.
  void Reconnected();

  static HideTaskItem* Item();  // null before the city exists

 private:
  void TakeLogin();
  void InitHideTaskState();
  void RefreshHideTaskStage();
  void InitHideTaskView();
  void RefreshHideTaskData();
  void DrawPlace();
  void FinishChain();

  bool isStarted = false;
  size_t randomPos = 0;  // the figure's place in the model's list
};
