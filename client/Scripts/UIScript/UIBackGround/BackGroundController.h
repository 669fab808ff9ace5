#pragma once

#include <cstdint>
#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGroundModel.h"
#include "engine/base/Object.h"
#include "engine/scene/Job.h"
#include "tables/Values.h"

class UIArrow;
class UIBackGround;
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
  bool IsHeard() const;                                 // it is in front, and its own music plays
  engine::Job RandomTimeAnimalCalls();

  // The server has granted a new building: makes and pays for it. False when that can't be.
  bool NewBuild(int32_t buildingId, uint32_t coinRate);

 private:
  engine::Node* NewBuildpb(int32_t buildingId, uint32_t coinRate, engine::Node* place);
  void NewEcomBuilding(int32_t buildId, engine::Node* place);
  void NewMerchantBuilding(int32_t buildId, engine::Node* place);
  void AnimalCall() const;

  QuenmarkConfig::RangeIntValue randomTime;  // seconds between two animal calls
};
