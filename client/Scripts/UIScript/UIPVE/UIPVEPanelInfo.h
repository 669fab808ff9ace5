#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"

// As the data of UIPVEPanelInfo: the fight is one of the arena.
struct PanelType {};

// The panel before a fight: the opponent, the player's pets and their supervisor. Without data it shows the map's
// current stage. In the arena it can only be left by fighting.
class UIPVEPanelInfo : public UIBase {
 public:
  engine::Ref<engine::Label> titleText;
  engine::Ref<engine::Label> otherPowerText;
  engine::Ref<engine::Image> NPCAvater;
  engine::Ref<engine::Label> selfPowerText;
  engine::Ref<engine::Image> avater;  // the supervisor's
  engine::Ref<MyButton> AvaterBtn;
  engine::Ref<engine::Label> PowerAdditionText;
  engine::Ref<MyButton> plotBtn;
  engine::Ref<MyButton> closeBtn;
  engine::Ref<engine::Node> PetListPartent;  // a cell for each pet, with a label and "Image/Avater"

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void Update() override;
  void UpdateAvater();  // the supervisor, and the pets with its bonus
  bool IsArena() const { return data.has_value(); }

 private:
  void SetPetInfo();
  void OnClick();

  float PowerAddition = 0;  // as shown
};
