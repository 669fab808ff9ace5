#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "tables/StoreTables.h"

// A day of the calendar.
class UISignInItem : public engine::Component {
 public:
  engine::Ref<engine::Image> icon, lightImg;
  engine::Ref<engine::Label> desc, rewardText, itemNameText;
  engine::Ref<MyButton> clickBtn;
  engine::Ref<engine::Node> flag;  // the mark of a claimed day

  void Awake() override;
  void SignInItemInit(const QuenmarkConfig::SignInConfigDefine& row);
  void SetState(bool isSigned, bool canBeSigned);
};
