/*
 * Decides when a guide step or a story talk may appear. The guide record, the opening of the game
 * and a change of the GDP all lead to CheckTutorial, which asks PauseReason first and prefers a
 * pending step to a talk. When a talk ends, TalkEnd pays its reward, sets the guide step that
 * follows, saves the record and opens the tutorial.
 */
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"

#include <algorithm>
#include <initializer_list>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIArena/ArenaController.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "client/Scripts/UIScript/UIPK/UIPKContorller.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "tables/StoryTables.h"

void SceneUnlockTalkController::OnRecordReceived(const protoDef::resGetGuide& record) {
  model.ResLoadData(record);
  TutorialController::Instance().Init(model.ResGetGuide);
  if (UITopInfoView* bar = TopInfoController::Instance().UITopInfoView) bar->ShowPlotInfoObj();
  // The record and the opening of the game may come in either order. Without isGameOpen the check
  // returns at once, and without a record PauseReason finds no talk, so the later of the two gets
  // through.
  CheckTutorial();
}

void SceneUnlockTalkController::OnGameOpened() {
  isGameOpen = true;
  EventCenter::AddListener<EventMsgType::GDPChange, &SceneUnlockTalkController::GdpChange>(this);
  CheckTutorial();
}

void SceneUnlockTalkController::GdpChange() {
  // GDP changes matter only to a talk that has reached its mark, so the others skip the check and
  // its log lines.
  if (model.GetCurTalkState()) CheckTutorial();
}

// What the answer begins would lie over a talk. The map's fight also has a talk of its own, which would take the place
// of a story talk's end.
static bool IsAskedFor(std::initializer_list<ProtoBufType> requests) {
  return std::ranges::any_of(requests, NetWorkMgr::IsAwaiting);
}

// The first match wins, and its text goes only to the log. The missing talk is tested first: it
// holds back steps as well, both before the record has come and after the last talk.
const char* SceneUnlockTalkController::PauseReason() const {
  using enum ProtoBufType;
  const TutorialController& guide = TutorialController::Instance();
  if (!model.CurTalkDefine()) return "全部完成";
  if (isTalking) return "正在对话中";
  if (guide.isWaiting || guide.IsStepOpen()) return "新手引导等待中";
  if (guide.isBuildingTransfer) return "有建筑转型";
  if (guide.isOfflineWait) return "有离线收益";
  if (isContestRunning) return "比赛进行中";
  if (LiveController::Instance().IsBusy() || IsAskedFor({ECommerceBringGoodsStart})) return "直播进行中";
  if (UIPKContorller::Instance().IsFighting() || UIPVEController::Instance().IsStageUnderWay()) return "战斗进行中";
  if (ArenaController::Instance().IsBetweenFights()) return "战斗进行中";
  if (IsAskedFor({PveChallenge, ArenaStart, ArenaChallenge, PvpPK, PvpRevenge})) return "战斗进行中";
  return nullptr;
}

void SceneUnlockTalkController::CheckTutorial() {
  if (!isGameOpen) return;
  if (const char* reason = PauseReason()) return LogGuide(std::string(reason) + "，暂停引导");
  if (TutorialController::Instance().model.IsStepPending()) {
    LogGuide("跳转新手引导");
    return UIManager::Instance().ShowUIForms("TutorialView");
  }
  LogGuide("检测是否可以出剧情对话");
  // The dialogue player has a single end callback, which a queued talk still needs.
  if (!model.GetCurTalkState() || UITalkController::Instance().model.GetTalkData()) return;
  LogGuide("出剧情对话");
  UIMenu* menu = MenuController::Instance().menuView;
  // Leaves before isTalking is set. Otherwise the flag would stay true with no talk to clear it,
  // and PauseReason would block every later check.
  if (!menu) return;
  isTalking = true;  // first, because a closing form may ask for another check
  menu->OnBuildingClicked();
  UIManager::Instance().CloseAllUIToPopShow();
  OnShowTalk();
}

void SceneUnlockTalkController::OnShowTalk() {
  // The row can't be null here, because GetCurTalkState was true just before.
  const QuenmarkConfig::SceneUnlockTalkDefine& talk = *model.CurTalkDefine();
  UITalkController::Instance().Play({talk.topic_front, talk.names_front, talk.names_front_ID}, [this] { TalkEnd(); });
}

void SceneUnlockTalkController::TalkEnd() {
  // Taken before MoveToNextTalk, after which CurTalkDefine names the next talk or none.
  const QuenmarkConfig::SceneUnlockTalkDefine& talk = *model.CurTalkDefine();
  Ledger().AddItem(talk.RewardList);
  isTalking = false;
  // Only the first id is used, as the start of the chain: {7, 8} gives 7, and an empty list gives
  // 0. It is set before SaveData, because the record is shared with the tutorial's model.
  TutorialController::Instance().model.SetCurID(talk.tutorialID.empty() ? 0 : talk.tutorialID.front());
  model.MoveToNextTalk();
  model.SaveData();
  UIManager::Instance().ShowUIForms("TutorialView");
}
