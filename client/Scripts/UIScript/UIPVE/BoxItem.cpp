#include "client/Scripts/UIScript/UIPVE/BoxItem.h"

#include <utility>

#include "engine/draw/Image.h"
#include "engine/scene/Type.h"

COMPONENT(BoxItem, engine::Component, FIELD(boxType), FIELD(itemID), FIELD(ShadowIndex))

const char* const* EnumNames(BoxType) {
  static const char* const names[] = {"Obstacle", "Gold", "Box", "AlotGold", "Monster", "Normal", nullptr};
  return names;
}

void BoxItem::Awake() {
  SelfType = boxType;
  OnReset();
  row = engine::ToInteger<int32_t>(node->AnchoredPosition().x / node->Size().x);
  col = engine::ToInteger<int32_t>(node->AnchoredPosition().y / node->Size().y);
}

void BoxItem::OnReset() {
  boxType = SelfType;
  ShowMarker(true);
}

void BoxItem::SetNormalType() {
  boxType = BoxType::Normal;
  ShowMarker(false);
}

void BoxItem::ShowMarker(bool isShown) {
  if (engine::Node* marker = node->Child(0)) marker->SetActive(isShown);
}

void BoxItem::SetPicture(std::shared_ptr<const engine::Sprite> picture) {
  engine::Node* const marker = node->Child(0);
  if (auto* image = marker ? marker->GetInChildren<engine::Image>() : nullptr) image->SetSprite(std::move(picture));
}
