#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "engine/base/Object.h"
#include "tables/ContestTables.h"

class UIBeautyStageView;

// The rows of the stages, which are numbered from 1. A stage without a row reads as empty.
class UIBeautyStageModel : public BaseModel {
 public:
  using Pictures = std::vector<QuenmarkConfig::AtlasStructure>;

  bool IsStageOpen(int32_t stage) const;  // the player's GDP has reached its limit
  int32_t GetStageLimit(int32_t stage) const { return Row(stage).GDPLimit; }
  const std::string& GetStageTitle(int32_t stage) const { return Row(stage).contestTitle; }
  const std::vector<std::string>& GetCircleLight(int32_t stage) const { return Row(stage).circleLight; }
  const std::vector<std::string>& GetCircleLight2(int32_t stage) const { return Row(stage).circleLight2; }
  const Pictures& GetTables(int32_t stage) const { return Row(stage).tables; }
  const Pictures& GetTables_blue(int32_t stage) const { return Row(stage).tables_blue; }

 private:
  static const QuenmarkConfig::BeautyStageDefine& Row(int32_t stage);
};

class BeautyStageController : public BaseController<BeautyStageController> {
 public:
  const UIBeautyStageModel StageModel{};
  engine::Ref<UIBeautyStageView> StageView;  // from its first opening on
};
