#pragma once

#include <cstdint>
#include <functional>

#include "engine/scene/Component.h"

class MyButton;
namespace engine {
class Label;
}
namespace QuenmarkConfig {
enum class BuildingType : int32_t;
}

// The sign on a free place of the city: what can be built there, and for how much.
class BuildButton : public engine::Component {
 public:
  int32_t buildId = 0;
  QuenmarkConfig::BuildingType buildingType{};
  engine::Ref<MyButton> buildBtn;
  engine::Ref<engine::Label> buildNameTxt;
  engine::Ref<engine::Label> costTxt;
  engine::Ref<engine::Label> limitGdpTxt;  // may be missing
  bool isViewGdp = false;

  void SetInfo(int32_t id, std::function<void()> func);
};
