#pragma once

#include <cstdint>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ListView.h"

// The ladder's page: the stages from the bottom up. The player leaves it by the menu.
class UIPVP : public UIBase {
 public:
  engine::Ref<MyButton> rankBtn;
  engine::Ref<engine::Label> txtCurIntegral;
  engine::Ref<engine::Label> endTimeTxt;
  engine::Ref<engine::Label> txtChallengeNum;
  engine::Ref<engine::ListView> mLoopGridView;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void RefreshEndTimeView(int32_t time);
  MyButton* ChallengeButton() const;  // of the player's stage; null while that is scrolled out of view

 private:
  void RefreshCurIntegral(uint32_t integral);
  void RefreshChallengeNum(uint32_t number);
};
