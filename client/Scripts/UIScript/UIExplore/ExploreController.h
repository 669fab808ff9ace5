#pragma once

#include <cstdint>
#include <string>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIExplore/ExplorerModel.h"
#include "engine/base/Object.h"

class UIExplore;
class UIExploreMember;
class UIHireSuccess;

// Exploration: hired explorers go out in teams, one team a stage, and each level of the merchant building opens a
// stage.
class ExploreController : public BaseController<ExploreController> {
 public:
  ::ExplorerModel ExplorerModel;
  engine::Ref<::UIExplore> UIExplore;  // the views are null until they are first opened
  engine::Ref<::UIExploreMember> UIExploreMember;
  engine::Ref<::UIHireSuccess> UIHireSuccess;
  uint32_t DiamondCount = 0;  // speed-ups left today

  void Init();

  // Sets the stages' red dots: to 1 while a team waits for its claim, else to the number of free stages.
  void CheckDot();
  // Asks the server for the roster, and then redraws the forms that show it.
  void Reload();
  // The same while the forms are in use.
  void Renew();
  // After a request that was refused or lost: frees the buttons that waited for its answer, and reloads.
  void Recover();

  static int32_t MerchantLevel();  // 0 without the building

 private:
  void CheckExploreDone();
  void OnExploreIsDone(uint32_t) { CheckDot(); }
  void SetDots(int32_t value);
  void RefreshViews();

  std::string _settlePath;
  std::string _auctionPath;
};

inline ExplorerModel& Explorers() { return ExploreController::Instance().ExplorerModel; }
