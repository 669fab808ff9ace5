#pragma once

#include <cstdint>
#include <memory>

#include "engine/draw/Graphic.h"

enum class BoxType : int32_t { Obstacle, Gold, Box, AlotGold, Monster, Normal };
const char* const* EnumNames(BoxType);

// One cell of a chapter map. Its first child, if it has one, shows what stands on it.
class BoxItem : public engine::Component {
 public:
  BoxType boxType = BoxType::Obstacle;
  int32_t itemID = 0;       // plus the chapter's TypeID: the id of its stage or reward
  int32_t ShadowIndex = 0;  // the cloud that covers it; 0: none
  int32_t row = 0;          // from the left; known from its place once it is awake
  int32_t col = 0;          // from the bottom

  void Awake() override;
  void OnReset();        // as the template has it
  void SetNormalType();  // its event is over
  void SetPicture(std::shared_ptr<const engine::Sprite> picture);

 private:
  void ShowMarker(bool isShown);
  BoxType SelfType = BoxType::Obstacle;
};
