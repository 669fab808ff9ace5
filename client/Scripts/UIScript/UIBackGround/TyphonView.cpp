/*
 * Builds the two loudspeakers and runs their announcements. The animation tool of each speaker
 * calls PlayTyphonDes, which puts one random line on both and starts a timer, and EndTyphonDes
 * brings them back to rest. isplayTyphonDes is true between the two, so a jump begun earlier can't
 * break into the announcement. CreateTyphonPrefab has to come first, because the other steps reach
 * for the speakers' children.
 */
#include "client/Scripts/UIScript/UIBackGround/TyphonView.h"

#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIHideTask/HideTaskController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Label.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Type.h"
#include "tables/BuildingTables.h"
#include "tables/GeneralTables.h"

COMPONENT(TyphonView, engine::Component)

SpineAnimationTool* TyphonView::Loudspeaker::Tool() const { return node->Get<SpineAnimationTool>(); }

void TyphonView::CreateTyphonPrefab() {
  // Stops both timers and releases the old requests before the nodes go. A timer left running
  // would reach for speakers that ClearChildren has removed.
  OnDestroy();
  node->ClearChildren();
  for (size_t i = 0; i < typhonTransLst.size(); ++i) {
    engine::Node* made = Buildings().GetTyphonPrefab(typhonCache[i]);
    if (!made) return;
    UIUtils::GameObjectSetParent(made, node, false);
    typhonTransLst[i] = {made};
    typhonTransLst[i].Bubble()->SetActive(false);
    // Both tools get the same callback, and each call draws a new line for both speakers and
    // restarts the end timer.
    typhonTransLst[i].Tool()->StartTyphonAnimation([this] { PlayTyphonDes(); });
  }
  // Only the figure is switched off, because switching off the node would hide the right speaker's
  // bubble and text too.
  typhonTransLst[1].node->Get<engine::Figure>()->SetEnabled(false);
  typhonTransLst[1].JumpButton()->SetActive(false);
  UIUtils::ButtonAddListener(typhonTransLst[0].JumpButton()->Get<MyButton>(), [this] { Jump(); });
  SetTyphonPostion();
}

void TyphonView::OnDestroy() {
  Timer::Cancel(timer);
  Timer::Cancel(jumpTimer);
  for (auto& request : typhonCache) {
    if (request) request->Release();
    // Set to null so that a second call, as after CreateTyphonPrefab, releases nothing twice.
    request = nullptr;
  }
}

void TyphonView::SetTyphonPostion() {
  const auto& committee = Buildings().committeeModel;
  const auto* row = ConfigHelper::tableConfig->GetTyphonPosByID(committee->buildid);
  if (!row) return MyLog::LogError("GetTyphonPosByID failed, ID: {0}", committee->buildid);
  const auto place = [](engine::Node* what, const QuenmarkConfig::GlobalsVector3& position) {
    what->SetLocalPosition({position.x, position.y});
  };
  place(typhonTransLst[0].node, row->LeftTyphonPos);
  place(typhonTransLst[0].Bubble(), row->LeftTyphonBGPos);
  place(typhonTransLst[0].Text(), row->LeftTyphonMsgPos);
  place(typhonTransLst[1].node, row->RightTyphonPos);
  place(typhonTransLst[1].Bubble(), row->RightTyphonBGPos);
  place(typhonTransLst[1].Text(), row->RightTyphonMsgPos);
}

static void ShowFire(bool isShown) {
  // After the hidden tasks are finished UpdateStatueImage has put the fire out, and lighting it
  // here would bring it back.
  if (!HideTaskController::Instance().hidetaskModel.isFinishHideTask) {
    BackGroundController::Instance().uiBackGround->fireEffect->SetActive(isShown);
  }
}

void TyphonView::PlayTyphonDes() {
  ShowFire(false);
  isplayTyphonDes = true;
  if (BackGroundController::Instance().IsHeard()) PlayShortSound("horn");

  const auto* row = Buildings().committeeModel->GetTyphonDefine();
  // Without a row or any lines the text is empty and the bubbles stay hidden, but the announcement
  // still takes its full time.
  const std::string line = row && !row->Des.empty() ? RandomUtil::Pick(row->Des) : "";
  for (const Loudspeaker& speaker : typhonTransLst) {
    speaker.Bubble()->SetActive(!line.empty());
    speaker.JumpButton()->SetActive(false);
    speaker.Text()->Get<engine::Label>()->SetText(line);
  }
  const auto& times = ConfigHelper::General(QuenmarkConfig::GeneralType::TyphonTime);
  // The timer of an earlier call would cut this announcement short.
  Timer::Cancel(timer);
  timer = Timer::Register(this, static_cast<float>(times.Int_Arg1), [this] { EndTyphonDes(); });
}

void TyphonView::EndTyphonDes() {
  ShowFire(true);
  isplayTyphonDes = false;
  // Only the left button comes back; the right one has been off since it was made.
  typhonTransLst[0].JumpButton()->SetActive(true);
  for (const Loudspeaker& speaker : typhonTransLst) {
    speaker.Bubble()->SetActive(false);
    speaker.Tool()->PlaySpineAnimation("idle", true);
    speaker.Text()->Get<engine::Label>()->SetText("");
  }
}

void TyphonView::Jump() {
  typhonTransLst[0].Tool()->PlaySpineAnimation("jump", false);
  Timer::Cancel(jumpTimer);
  jumpTimer = Timer::Register(this, 2, [this] {
    // During an announcement the idle animation is left to EndTyphonDes, so that the jump's end
    // doesn't interrupt it.
    if (!isplayTyphonDes) typhonTransLst[0].Tool()->PlaySpineAnimation("idle", true);
  });
}
