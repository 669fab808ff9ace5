/*
 * Joins the trading model to its forms: it decides whether the market news or the live preparation
 * may open, and passes purchases on to the model. Init has to run before the methods that read
 * ecomModel, since they don't test it for null. GetActiveUieCom tells whether the panel is on
 * screen, which the news and the warehouse redraw depend on.
 */
#include "client/Scripts/UIScript/UIECom/EComController.h"

#include <algorithm>

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/UIECom/Purchase/UISpecialtyPurchase.h"
#include "client/Scripts/UIScript/UIECom/UIECom.h"
#include "client/Scripts/UIScript/UIECom/UIMarketDes.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UILive/LiveModel.h"
#include "client/Scripts/UIScript/UILive/UILivePreparation.h"
#include "client/Scripts/UIScript/UIMano/UIManoView.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "tables/CommonTables.h"

// Looks only at the form's own node, so GetActiveUieCom has to test the hub as well as the panel.
static bool IsOpen(const UIBase* form) { return form && form->node->ActiveSelf(); }

// Timers and listeners hold the models, so those are made only once.
void EComController::Init() {
  if (ecomModel) return;
  LiveController::Instance().Init();
  // The pointer is set after the constructor has returned, so whatever the constructor calls still
  // finds it null.
  ecomModel = std::make_unique<EcomModel>();
}

UIECom* EComController::GetActiveUieCom() const {
  return IsOpen(MenuController::Instance().manoView) && IsOpen(uieCom) ? uieCom.get() : nullptr;
}

std::string EComController::GetCurWhCapacity() const {
  return FormatText("{0}/{1}", ecomModel->whCapacity(), ecomModel->GetCurWhTotalCapacity());
}

int32_t EComController::GetCurWhBalance() const {
  // The stock can exceed the limit once a lift has ended: 130 held with 100 places would give -30,
  // which counts as no free place.
  return std::max(ecomModel->GetCurWhTotalCapacity() - ecomModel->whCapacity(), 0);
}

void EComController::AddSpecialty(const Specialty& bought) {
  // The goods are added whether or not the panel is open; only the redraw depends on it.
  if (ecomModel->AddSpecialtyToWarehouse(bought) && GetActiveUieCom()) uieCom->RefreshWarehouseView();
}

void EComController::OpenMarketDescription() {
  if (!GetActiveUieCom()) return;
  if (LiveController::Instance().liveModel->IsLiving()) return MyLog::Log("正在直播中");
  if (IsOpen(uiSpecialtyPurchase)) return MyLog::Log("购买界面打开中");
  if (IsOpen(LiveController::Instance().uiLivePreparation)) return MyLog::Log("准备界面打开中");
  const UIMarketDes* form = MarketDesController::Instance()._uiMarketDes;
  if (form && form->isClosing) return;
  // Without a market result an empty any is passed, which is not the same as one that holds an
  // empty string.
  const std::any news = ecomModel->GetCurMarketResult() ? std::any(ecomModel->MarketNews()) : std::any();
  UIManager::Instance().ShowUIForms("UIMarketDes", QuenmarkConfig::DescriptionType::EcomMarket, news);
}

void EComController::OpenUiLivePreparation() {
  // A player who lacks both a supervisor and goods is told of the supervisor first.
  if (SupervisorController::Instance().GetAllUnlockedSupervisors().empty()) return Message::PushKey("UnLockSupervisor");
  if (ecomModel->SpecilatyDic.empty()) return Message::PushKey("WarehouseIsEmpty");
  UIManager::Instance().ShowUIForms("UILivePreparation");
}

void EComController::StartLiveCallBack() {
  // Started first, so that UILive opens on a show that is already running.
  LiveController::Instance().liveModel->StartLive();
  UIManager::Instance().CloseUIForms("UILivePreparation");
  UIManager::Instance().ShowUIForms("UILive");
}
