#pragma once

#include <cstdint>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/scene/Node.h"

class MyButton;
namespace engine {
class Image;
class Label;
}  // namespace engine
namespace QuenmarkConfig {
struct BuildingDefine;
}

// Says what a building's next step asks for. `data` is the building's row; with the present level in `type` it tells of
// the level after that, without it of the first one.
class UIBuildingDetails : public UIBase {
 public:
  engine::Ref<MyButton> closeBtn;
  engine::Ref<engine::Label> titleTxt;
  engine::Ref<engine::Node> product;
  engine::Ref<engine::Node> committee;
  engine::Ref<engine::Node> Ecom;
  engine::Ref<engine::Node> Explore;
  engine::Ref<engine::Label> goldTxt;
  engine::Ref<engine::Label> gdpTxt;
  engine::Ref<engine::Label> committeeTitleTxt;
  engine::Ref<engine::Label> committeeLimitTxt;
  engine::Ref<engine::Label> power;
  engine::Ref<engine::Label> coinRate;
  engine::Ref<engine::Image> avater;
  engine::Ref<engine::Image> committeeBg;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosing() override;

 private:
  void ShowBuilding(const QuenmarkConfig::BuildingDefine& row, int32_t level);
  void ShowUnlock(const QuenmarkConfig::BuildingDefine& row, int32_t limit);
};
