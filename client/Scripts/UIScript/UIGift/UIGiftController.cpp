#include "client/Scripts/UIScript/UIGift/UIGiftController.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Request/UIGift.h"
#include "client/Scripts/System/TimeSystem/DateTime.h"
#include "protocol/timeGift.pb.h"

void UIGiftController::Init() {
  Timer::Register(nullptr, 180, NetWorkRequest::GetGift);
  EventCenter::AddListener<EventMsgType::ServerDataStale, &UIGiftController::CorrectTimeLeft>(this);
}

void UIGiftController::GetGiftData(const protoDef::resGetTimeGift& timeGift) {
  if (timeGift.remainingtime() == 0 || timeGift.received()) return;
  Index = timeGift.index();
  offerEnds = DateTime::UnixNow() + timeGift.remainingtime();
  StartTimer();
  UIManager::Instance().ShowUIForms("UIGift");
}

void UIGiftController::StartTimer() {
  Timer::Cancel(giftTimer);
  giftTimer = Timer::Register(nullptr, static_cast<float>(offerEnds - DateTime::UnixNow()), [this] { EndOffer(); });
}

void UIGiftController::CorrectTimeLeft() {
  if (giftTimer && !giftTimer->isDone()) StartTimer();
}

void UIGiftController::EndOffer() {
  Timer::Cancel(giftTimer);
  UIManager::Instance().CloseUIForms("UIGift");
  UIManager::Instance().CloseUIForms("UIGiftPacks");
}
