#pragma once

#include <memory>

#include "engine/scene/Component.h"

class MyButton;
struct PetItemInfo;
namespace engine {
class Image;
class Label;
}  // namespace engine

// An entry of the book: an outline with "???" until the building has reached the level.
class HeadBookItem : public engine::Component {
 public:
  engine::Ref<engine::Image> Avater;
  engine::Ref<engine::Label> Name;
  engine::Ref<engine::Label> rewardCount;
  engine::Ref<MyButton> RewardBtn;

  void Awake() override;
  void SetData(std::shared_ptr<PetItemInfo> info);
  void GetReward();

 private:
  std::shared_ptr<PetItemInfo> cellInfo;
};
