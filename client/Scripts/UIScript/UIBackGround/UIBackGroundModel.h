#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"

class ProductBuildingModel;
namespace protoDef {
class building;
}
namespace QuenmarkConfig {
struct BuildingInitInfoDefine;
}

// Makes the models of all buildings that the server lists when the game starts, and knows the city's places.
class UIBackGroundModel : public BaseModel {
 public:
  std::vector<std::string> animalCall;                          // the sounds of the committee's level
  std::vector<std::shared_ptr<ProductBuildingModel>> dicOwnPB;  // those that stood at the start, in the server's order
  // The rows of the present levels; 0 for what wasn't built.
  int32_t eComId = 0;
  int32_t merchantId = 0;

  UIBackGroundModel();
  // A row a place, in the order of the city's signs.
  const std::vector<QuenmarkConfig::BuildingInitInfoDefine>& PbloadOrderCfgList() const;
  void UpdateAnimalCall();

 private:
  void AddBuilding(const protoDef::building& building);
};
