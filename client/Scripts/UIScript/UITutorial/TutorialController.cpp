#include "client/Scripts/UIScript/UITutorial/TutorialController.h"

#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/UIScript/UIMessageBox/UIMessageBoxView.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Scripts/UIScript/UITutorial/TutorialSteps.h"
#include "client/Scripts/UIScript/UITutorial/TutorialView.h"
#include "engine/base/Time.h"
#include "tables/StoryTables.h"

void LogGuide(const std::string& text) { MyLog::LogColor("新手引导检测：" + text, DebugColorType::Cyan); }

// What opens late would lie over a target outside the pop-ups, and the player can't close it below the overlay.
static void Uncover(const MyButton& target) {
  for (const engine::Node* node = target.node; node; node = node->Parent()) {
    const UIBase* form = node->Get<UIBase>();
    if (form && form->uiBaseType == UIBaseType::PopUp) return;
  }
  UIManager::Instance().CloseAllUIToPopShow();
}

void TutorialController::Init(std::shared_ptr<protoDef::resGetGuide> record) {
  model.Init(std::move(record));
  UIManager::Instance().hooks.isTutorialShown = [this] { return isTutorialing; };
}

void TutorialController::OnStart(MyButton* button, const std::optional<std::string>& talkInfo) {
  UIManager::Instance().ShowUIForms("TutorialView", std::string("a"));
  if (view) view->ShowHand(button, talkInfo);
}

void TutorialController::OnStart() {
  LogGuide("开始引导");
  if (isWeakGuide) return;
  LogGuide("检测不是弱引导");
  if (!model.IsStepPending()) return OnForceClose();
  const QuenmarkConfig::TutorialConfigDefine& row = *model.GetCurConfigDefine();
  step = FindTutorialStep(row.ID);
  if (!step) {
    MyLog::LogColor(FormatText("未找到当前引导，ID:{0}", row.ID), DebugColorType::Red);
    return GiveUp();
  }
  EventCenter::Broadcast<EventMsgType::BackGroundMove>(true);
  EventCenter::Broadcast<EventMsgType::TutorialStatus>(true);
  TutorialBefore();
  view->ShowHand(row);
  SDKTool::OnNewUserGuideEvent(row.ID, row.name);
}

void TutorialController::TutorialBefore() {
  LogGuide(FormatText("开始执行前置条件，当前引导ID：{0}", step->id));
  tmpMybutton = nullptr;
  secondsWithoutTarget = 0;
  if (step->prepare) step->prepare();
  isWaiting = step->end != TutorialStep::Tap;
}

MyButton* TutorialController::FindTarget() const {
  if (!step->target) return view->button;
  MyButton* button = step->target();
  return button && button->node->ActiveInHierarchy() && button->clickAction ? button : nullptr;
}

// A target may come late, with an answer of the server. One that stays away must not leave the player under the mask.
void TutorialController::FollowTarget() {
  constexpr float patience = 3;
  if (!step || isWeakGuide) return;
  if (step->isDone && step->isDone()) {
    isWaiting = false;
    return CloseTutorialView();
  }
  tmpMybutton = FindTarget();
  if (tmpMybutton && step->target) Uncover(*tmpMybutton);
  const NetWorkMgr* network = NetWorkMgr::Instance();
  const bool mayStillCome = !network || !network->IsIdle();
  secondsWithoutTarget = tmpMybutton || mayStillCome ? 0 : secondsWithoutTarget + engine::Time::Delta();
  if (secondsWithoutTarget >= patience) GiveUp();
}

void TutorialController::GiveUp() {
  DefeatDone();
  if (UITopInfoView* bar = TopInfoController::Instance().UITopInfoView) bar->ShowPlotInfoObj();
}

void TutorialController::TutorialAction() {
  if (!step || !tmpMybutton) return;
  LogGuide("执行引导点击事件");
  const TutorialStep* const tapped = step;
  const auto click = tapped->target ? tmpMybutton->clickAction : nullptr;
  if (click) click();
  if (tapped->onTap) tapped->onTap();
  // The action may have reported at once, and then the overlay belongs to the next step already.
  if (step == tapped && !tapped->staysUp) CloseTutorialView();
}

void TutorialController::CloseTutorialView() {
  LogGuide(std::string("关闭界面，当前的等待状态为：") + (isWaiting ? "True" : "False"));
  view->OnClose();
  if (!isWaiting) OnEnd();
}

void TutorialController::SetStateMachine() {
  if (step && step->end == TutorialStep::OwnReport) return;
  if (std::exchange(isWaiting, false)) OnEnd();
}

void TutorialController::ReportStep(int32_t id) {
  if (IsAt(id) && std::exchange(isWaiting, false)) OnEnd();
}

void TutorialController::OnEnd() {
  LogGuide("判断引导结束的奖励");
  const QuenmarkConfig::TutorialConfigDefine* row = model.GetCurConfigDefine();
  if (!row || !row->isPopForm) return OnDone();
  LogGuide("存在奖励，出奖励");
  const UIMessageBoxInfo box{row->formInfo.titleStr, [this] { OnDone(); }, row->formInfo.btnStr, row->RewardList};
  UIManager::Instance().ShowUIForms("UIMessageBoxView", std::make_shared<UIMessageBoxInfo>(box));
}

void TutorialController::OnDone() {
  LogGuide("完成本次引导");
  step = nullptr;
  // A report can come while the overlay is up, and the next step may be held back.
  if (isTutorialing && view) view->OnClose();
  EventCenter::Broadcast<EventMsgType::BackGroundMove>(false);
  model.TutorialDone();
  LogGuide("检测下一次引导。。。");
  SceneUnlockTalkController::Instance().CheckTutorial();
}

void TutorialController::DefeatDone() {
  LogGuide("引导失败，结束引导");
  model.TutorialForceDone();
  OnForceClose();
  UnlockWhatStepsLocked();
}

void TutorialController::GoTo(int32_t id) {
  OnForceClose();
  model.SetCurID(id);
  SceneUnlockTalkController::Instance().CheckTutorial();
}

void TutorialController::Repeat(int32_t id) {
  if (IsAt(id)) GoTo(id);
}

void TutorialController::OnForceClose() {
  LogGuide("强制关闭界面");
  isWaiting = false;
  step = nullptr;
  if (view) view->OnClose();
}
