#pragma once

#include <memory>
#include <vector>

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/UIScript/UISignIn/UISignInItem.h"

// The calendar, a week at a time. Today's cell is the one that can be pressed.
class UISignInView : public UIBase {
 public:
  engine::Ref<engine::Node> weekOne, weekTwo;  // the figures of these pages
  std::vector<engine::Ref<UISignInItem>> signItems;
  std::vector<engine::Ref<MyButton>> weekBtns;
  engine::Ref<MyButton> closeBtn;
  engine::Ref<engine::Label> dialogue;  // its parent is the speech bubble

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosed() override;

 private:
  void RefreshCurrentDay();
  void NextDayAction();
  void ShowDialogue();
  void HideDialogue();
  void ScheduleTalk(float seconds);

  std::shared_ptr<Timer> talkTimer;
};
