#pragma once

#include <cstdint>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UITask/UITaskModel.h"
#include "engine/base/Object.h"

class UITaskView;

// The daily tasks and their chest. The server counts the progress; the client sees it with each list.
class UITaskController : public BaseController<UITaskController> {
 public:
  ::UITaskModel UITaskModel;
  engine::Ref<::UITaskView> UITaskView;

  void Init();
  void RefreshUITaskView() const;  // if it is shown

  // The server has granted a claim. The rewards are given whether or not the page still shows.
  void GetTaskItemRewards(int32_t taskType);
  void GetChestRewards();

 private:
  void RenewTasks();
};
