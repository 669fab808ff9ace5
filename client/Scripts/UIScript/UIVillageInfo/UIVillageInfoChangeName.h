/*
 * Declares the rename dialog, which suggests a random name and takes its price when the server has
 * accepted the one sent.
 */
#pragma once

#include <cstdint>
#include <string>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/widgets/InputField.h"

// Gives the village a new name, for diamonds.
class UIVillageInfoChangeName : public UIBase {
 public:
  engine::Ref<engine::InputField> inputField;
  engine::Ref<MyButton> randomButton;
  engine::Ref<MyButton> sureButton;
  engine::Ref<engine::Label> costText;
  engine::Ref<MyButton> closeButton;

  void Awake() override;
  void Refresh() override;

  int32_t GetChangeNameCost() const;
  void RandomName();
  void CloseView();

 private:
  bool CanClick() const;
  void OKClick();
  void ChangeNameCallBack();

  // Set by OKClick and charged by ChangeNameCallBack, so the amount checked and the amount taken
  // are the same.
  int32_t costDiamond = 0;
};
