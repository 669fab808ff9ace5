#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/UIScript/UISupervisor/IdentityType.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UICharacter.h"

// A card of the roster. The form adds the bonus, the red dot and what the function button does.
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
  // Shows everything but that. `chosenID` is the supervisor who has the job at present.
  void Show(const Supervisor& supervisor, IdentityType purpose, int32_t chosenID);

 private:
  void OnSupervisorInfoClicked() const;
};

class ListSpvsrChar : public ListCharacter<UISpvsrCharacter> {};
