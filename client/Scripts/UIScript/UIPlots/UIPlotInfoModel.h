#pragma once

#include <cstdint>
#include <functional>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"

namespace QuenmarkConfig {
struct PlotDefine;
}

// Which main task the player is at. The server keeps the last one that was completed.
class UIPlotInfoModel : public BaseModel {
 public:
  const QuenmarkConfig::PlotDefine* CurPlotDefine = nullptr;  // null at the end of the chain
  bool isEnd = false;                                         // a task was asked for that there isn't
  std::function<void(uint32_t taskID)> GetDataCallBack;
  std::function<void()> SetDataCallBack;

  UIPlotInfoModel();
  uint32_t CurTalkID() const { return id; }
  void SetCurTalkID(uint32_t value);
  void CheckRedDot(bool visible);

  // Reports a completed task, 0 standing for the present one. `callBack` runs once, when the server has taken it.
  void SetData(uint32_t taskID, std::function<void()> callBack);
  void ResSetData(uint32_t taskID);

  // Asks the server for the last task that was completed.
  void GetData(std::function<void(uint32_t taskID)> callBack);
  void ResGetData(uint32_t taskID);

 private:
  uint32_t id = 0;
};
