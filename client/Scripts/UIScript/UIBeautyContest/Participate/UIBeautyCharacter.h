#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UICharacter.h"
#include "engine/motion/Particles.h"

// A card of the participation form. Switching it on makes its supervisor the one to enter.
class UIBeautyCharacter : public UICharacter {
 public:
  engine::Ref<MyToggle> selfToggle;
  engine::Ref<engine::Label> beautyPop;
  engine::Ref<engine::Particles> particles;
  engine::Ref<engine::Label> checkMarkTxt;

  void Awake() override;
  void Show(const Supervisor& supervisor, bool isChosen);

 private:
  void OnBeautyCharClicked(bool isOn);

  int32_t tmpID = 0;  // whom it showed when it was last switched on
};

class ListBeautyChar : public ListCharacter<UIBeautyCharacter> {};
