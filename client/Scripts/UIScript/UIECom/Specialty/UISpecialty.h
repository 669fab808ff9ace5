#pragma once

#include <optional>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/UIScript/UIECom/Specialty/Specialty.h"
#include "engine/draw/Label.h"

// A slot of the market with one offer; a tap opens the purchase dialog.
class UISpecialtyToggle : public engine::Component {
 public:
  engine::Ref<engine::Node> mask;  // covers an empty slot
  engine::Ref<engine::Image> specialtySprite;
  engine::Ref<engine::Label> specialtyName;
  engine::Ref<engine::Label> priceTxt;
  engine::Ref<MyButton> SpecBtn;
  engine::Ref<engine::Label> Level;
  engine::Ref<engine::Node> hot;        // the good's sell price rises much
  engine::Ref<engine::Node> recommend;  // or a little
  std::optional<Specialty> curSpecialty;

  void Awake() override;
  void UpdateInfo(const Specialty* specialty);  // null: the slot is empty
};

// A cell of the warehouse with one stock.
class UISpecialty : public engine::Component {
 public:
  engine::Ref<engine::Image> specialtyImage;
  engine::Ref<engine::Label> specialtyPrice;
  engine::Ref<engine::Label> num;
  engine::Ref<engine::Image> discountImage;  // the label of its market move

  void UpdateInfo(const Specialty& specialty);
};
