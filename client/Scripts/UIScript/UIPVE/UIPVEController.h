#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEModel.h"
#include "engine/base/Object.h"

class UIPVEPanelInfo;
class UIPVETypePanelView;
class UIPVEView;

// The chapter map and its fights. A stage goes: opening talk, fight, result, claim, closing talk.
class UIPVEController : public BaseController<UIPVEController> {
 public:
  std::unique_ptr<UIPVEModel> model;  // null until the features are prepared
  engine::Ref<UIPVEView> view;
  engine::Ref<UIPVEPanelInfo> infoView;
  engine::Ref<UIPVETypePanelView> panelView;

  void Init();
  // Asks the server for progress and claimed rewards; the answers broadcast ChapterChanged and redraw an open map.
  void Reload();

  // Of the stage to fight next: 0 until the server has told, and one past the last when all are cleared.
  int32_t GetCurOrder() const { return model ? model->pveData.Order : 0; }
  void OnSpvsrDispatch(int32_t ID);  // the player has picked who leads the pets

  void ShowPKView();  // the current stage, once the server has taken the challenge
  void ShowPKView(uint32_t power, std::function<void(bool won)> callBack);  // a fight of the arena
  // From the opening talk to the loss or the claim. Story talks wait meanwhile: a claim forced by one would queue the
  // closing talk in front of it.
  bool IsStageUnderWay() const { return isStageUnderWay; }

 private:
  void ShowResult(bool result);
  void GetSuccessRewards();
  void GetFailureRewards();
  void NormalGetReward();
  void PVEEnd();
  void SuccessPlot(int32_t itemID);
  void ChangeChapter();
  bool IsMapOpen() const;
  void RedrawOpenMap() const;

  bool isStageUnderWay = false;
  std::optional<PendingReward> stageReward;  // the server has paid it before the talk and the fight
};
