#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGroundModel.h"
#include "engine/Job.h"
#include "engine/Object.h"

class UIArrow;
class UIBackGround;
class UIProductBuilding;
namespace engine {
class Node;
}

// The city: which building stands where, and how a new one comes.
class BackGroundController : public BaseController<BackGroundController> {
 public:
  std::unique_ptr<UIBackGroundModel> uiBackGroundModel;
  engine::Ref<UIBackGround> uiBackGround;
  engine::Ref<UIArrow> uiArrow;
  bool IsMain = false;  // the city is the screen in front

  void BackgroundInit();

  // Show what stands already, in the city view.
  void LoadCommitteeObj();
  void LoadProductBuildingObj();
  void LoadFunctionBuildingObj();

  int32_t GetPbTypeIdByLoadOrder(int32_t index) const;  // 0 outside the list
  void UpdateBackGroundSprite();                        // after a step of the committee
  engine::Node* GetEcomPos() const;                     // the place of the trading building
  engine::Job RandomTimeAnimalCalls();

  // The server has granted a new building.
  void NewBuild(int32_t buildingId, uint32_t coinRate);

 private:
  UIProductBuilding* NewBuildpb(int32_t buildingId, int32_t level, uint32_t coinRate);
  void NewEcomBuilding(int32_t buildId, int32_t level);
  void NewMerchantBuilding(int32_t buildId, int32_t level);

  int32_t randomTimeMin = 0;
  int32_t randomTimeMax = 0;
};
