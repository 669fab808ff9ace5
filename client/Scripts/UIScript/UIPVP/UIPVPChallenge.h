#pragma once

#include <cstdint>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/UIScript/UIPVP/RankDuel.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Label.h"
#include "engine/draw/Template.h"
#include "engine/widgets/ListView.h"

// The rivals on offer, and above them the battle log when it is open.
class UIPVPChallenge : public UIBase {
 public:
  engine::Ref<MyButton> closeBtn;
  engine::Ref<MyButton> recordBtn;
  engine::Ref<MyButton> addChallengeNumBtn;
  engine::Ref<engine::Label> challengeNumTxt;
  engine::Ref<engine::Label> powerTxt;
  engine::Ref<engine::Label> diamondTxt;
  engine::Ref<engine::Node> content;  // of the rivals' cells
  engine::Ref<engine::Node> recordGo;
  engine::Ref<MyButton> closeRecordBtn;
  engine::Ref<engine::ListView> mLoopListView;
  engine::Ref<RankDuel> PKGo;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void SetPVPRecordData();  // opens the log with the model's entries; without any it closes, or a text tells of it
  void OnChallengeBought();

 private:
  void RefreshChallengeNum(uint32_t number);
  void SetTargetData();  // makes the rivals' cells anew
  void ClickAddChallengeNumBtn() const;
  void OnSpvsrSkinChanged(int32_t spvsrID);
  void OnEndSpvsrSkinChanged(int32_t spvsrID);  // the figure on the result pop-up

  int32_t consumeDiamond = 0;
  quor::Loaded<engine::Template> targetObj;
};
