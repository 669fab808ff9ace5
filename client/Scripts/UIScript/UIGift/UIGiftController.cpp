#include "client/Scripts/UIScript/UIGift/UIGiftController.h"

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Request/UIGift.h"
#include "protocol/timeGift.pb.h"

void UIGiftController::Init() { Timer::Register(nullptr, 180, NetWorkRequest::GetGift); }

void UIGiftController::GetGiftData(const protoDef::resGetTimeGift& timeGift) {
  if (timeGift.remainingtime() == 0 || timeGift.received()) return;
  Index = timeGift.index();
  giftTimer = Timer::Register(nullptr, static_cast<float>(timeGift.remainingtime()), [this] { EndOffer(); });
  UIManager::Instance().ShowUIForms("UIGift");
}

void UIGiftController::EndOffer() {
  Timer::Cancel(giftTimer);
  UIManager::Instance().CloseUIForms("UIGift");
  UIManager::Instance().CloseUIForms("UIGiftPacks");
}
