#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/UIRemoveSupervisor/UIRemoveSupervisor.h"
#include "client/Scripts/UIScript/UISupervisor/UISkin/SkinController.h"
#include "client/Scripts/UIScript/UISupervisor/UISkin/UISkinView.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailController.h"
#include "protocol/public.pb.h"
#include "protocol/supervisor.pb.h"

namespace NetWorkRespond {

// Also comes unasked, for a supervisor that is given away.
static void RspUpgradeSupervisor(const protoDef::resUpgradeSupervisor& answer) {
  ReceiveMsg();
  SupervisorController::Instance().LevelUp(answer);
  UISpvsrDetailController::Instance().RefreshDetailView();
}

static void RspUnlockSpvsrSkin(const protoDef::resUnlockSupervisorSkin& answer) {
  ReceiveMsg();
  const protoDef::supervisor& told = answer.supervisor();
  UISkinView* wardrobe = SkinController::Instance().SkinView;
  if (wardrobe) wardrobe->OnUnlockSkinSuccess(static_cast<int32_t>(told.id()), static_cast<int32_t>(told.skinid()));
}

static void RspSetSpvsrSkin(const protoDef::resSetSupervisorSkin& answer) {
  ReceiveMsg();
  const protoDef::supervisor& told = answer.supervisor();
  UISkinView* wardrobe = SkinController::Instance().SkinView;
  if (wardrobe) wardrobe->OnSkinChangedSuccess(static_cast<int32_t>(told.id()), static_cast<int32_t>(told.skinid()));
}

static const Handlers supervisorHandlers{RspUpgradeSupervisor, RspUnlockSpvsrSkin, RspSetSpvsrSkin};

static void SkinPurchaseRefused() {
  MyLog::LogColor("资源不足，皮肤解锁失败", DebugColorType::Red);
  Message::PushKey("ItemLackedUnlockSkin");
  UIManager::Instance().ShowUIForms("UIStoreView");
}

static void SkinChangeRefused() {
  MyLog::LogError("设置皮肤出错");
  Message::PushKey("SetSkinError");
}

static const Refusal supervisorRefusals[] = {
    {protoDef::supervisorSkinUnlocked, [] { Message::PushKey("UnlockSkinError"); }},
    {protoDef::supervisorSkinLocked, [] { Message::PushKey("LockSkinError"); }},
    {ProtoBufType::UnlockSupervisorSkin, SkinPurchaseRefused},
    {ProtoBufType::SetSupervisorSkin, SkinChangeRefused},
    {ProtoBufType::GiftSupervisor, [] { SupervisorController::Instance().DropGiftCallback(); }},
};

static const Loss dutyLoss(ProtoBufType::BuildingOnDuty, [] { RemoveSupervisorController::Instance().CloseDialog(); });

static const Reconnection rosterReconnection([] { SupervisorController::Instance().SyncWithLogin(); });

}  // namespace NetWorkRespond
