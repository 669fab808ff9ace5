#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UICharacter.h"

// A card of the roster. The form and the controller fill it.
class UISpvsrCharacter : public UICharacter {
 public:
  engine::Ref<MyButton> selfbtn;       // opens the detail form
  engine::Ref<MyButton> multiFuncBtn;  // picks the supervisor
  engine::Ref<engine::Label> fucnBtnTxt;
  engine::Ref<engine::Node> desBtn;  // the tag that says where it is busy
  engine::Ref<engine::Label> description;
  engine::Ref<engine::Label> property;  // the bonus that the picker is about; shown and hidden with its parent
  engine::Ref<engine::Label> proTxt;
  engine::Ref<engine::Node> redDot;

  void Awake() override;

 private:
  void OnSupervisorInfoClicked() const;
};

class ListSpvsrChar : public ListCharacter<UISpvsrCharacter> {};
