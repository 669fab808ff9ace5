/*
 * Shows a hidden find and takes the player's click on it. The click locks the button and sends the
 * request; `FindHideTaskCallBack` then shows the new count for 0.7 seconds, after which `Release`
 * restores the item and the find is broadcast.
 */
#include "client/Scripts/UIScript/UITask/HideTaskItem.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/FormatText.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/UIHideTask.h"
#include "client/Scripts/UIScript/UIHideTask/HideTaskController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "engine/draw/Label.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(HideTaskItem, engine::Component, FIELD(spineParentTrans), FIELD(btnClicked), FIELD(txtProgress))

// The task window would show the old count while a find is being shown.
static void EnableTaskButton(bool isEnabled) {
  if (UITopInfoView* topBar = TopInfoController::Instance().UITopInfoView)
    topBar->UITask_RuneBtn->SetEnabled(isEnabled);
}

void HideTaskItem::Awake() {
  UIUtils::ButtonAddListener(btnClicked, [this] { ClikedBtnEvent(); });
}

void HideTaskItem::Init(engine::Vector2 itemPos, engine::Node* spineTrans) {
  node->SetLocalPosition(itemPos);
  // Cleared before the new figure is attached, which would otherwise be removed as well.
  spineParentTrans->ClearChildren();
  spineTrans->SetParent(spineParentTrans);
  UIUtils::TransformReset(spineTrans);
}

void HideTaskItem::ClikedBtnEvent() {
  // Stays locked until `Release`, so a second click can't send a second request.
  btnClicked->SetInteractable(false);
  PlayShortSound("ui_btn_1");
  NetWorkRequest::ProgressHideTask();
}

void HideTaskItem::FindHideTaskCallBack() {
  const HideTaskModel& chain = HideTaskController::Instance().hidetaskModel;
  // The model doesn't count this find yet: with 2 of 5 found before, the text is "3/5".
  txtProgress->SetText(FormatText("{0}/{1}", chain.Found() + 1, chain.Total()));
  txtProgress->node->SetActive(true);
  EnableTaskButton(false);
  spineParentTrans->ClearChildren();
  progressTimer = Timer::Register(this, 0.7f, [this] {
    Release();
    EventCenter::Broadcast<EventMsgType::FindHideTaskItem>();
    EventCenter::Broadcast<EventMsgType::HideTaskRedPoint>();
  });
}

void HideTaskItem::Release() {
  // Also stops a countdown that is still pending, so an item released early broadcasts no find
  // afterwards.
  Timer::Cancel(progressTimer);
  txtProgress->node->SetActive(false);
  EnableTaskButton(true);
  btnClicked->SetInteractable(true);
}
