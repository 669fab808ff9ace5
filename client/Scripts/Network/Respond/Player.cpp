#include "client/Scripts/Network/Request/Player.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/TitleSystem/TitleSystem.h"
#include "client/Scripts/UIScript/UIOfflineRevenue/UIOfflineRevenue.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoController.h"
#include "engine/widgets/Pointer.h"
#include "protocol/hideTask.pb.h"
#include "protocol/player.pb.h"
#include "protocol/public.pb.h"
#include "protocol/supervisor.pb.h"
#include "tables/FloatTools.h"
#include "tables/Utf8.h"

namespace NetWorkRespond {

static void SetGold(uint64_t gold) {
  Balances::Arrived();
  CachePlayerData()->goldNum = ConvertTokenTools::UlongConverToTokenNum(gold);
  EventCenter::Broadcast<EventMsgType::GoldChange>();
}

static void SetGdp(uint64_t gdp) {
  Balances::Arrived();
  CachePlayerData()->gdpNum = ConvertTokenTools::UlongConverToTokenNum(gdp);
  EventCenter::Broadcast<EventMsgType::GDPChange>();
}

static void RspCoin(const protoDef::resCoin& answer) { SetGold(answer.coinnumber()); }
static void RspGdp(const protoDef::resGetGDP& answer) { SetGdp(answer.gdp()); }

static void RspItem(const protoDef::resItem& answer) {
  const bool isGold = answer.id() == ConstDefine::Coin;
  if (isGold || answer.id() == ConstDefine::GDP) {  // outgrow the 32 bits that the ledger counts in
    isGold ? SetGold(answer.number()) : SetGdp(answer.number());
    return EventCenter::Broadcast<EventMsgType::ItemChange>();
  }
  Balances::Arrived();
  const auto count = FloatTools::ToInt32(answer.number());
  if (auto* ledger = SystemControl::Get<StagePropertySystem>())
    ledger->UpdateItem(static_cast<int32_t>(answer.id()), count);
}

static void RspItems(const protoDef::resItems& answer) {
  for (const protoDef::resItem& item : answer.items()) RspItem(item);
}

static void RspGetOfflineIncome(const protoDef::resGetOfflineIncome& answer) {
  if (NetWorkMgr::IsAwaiting(ProtoBufType::ReceiveOfflineIncome)) return;  // this gold is being claimed
  if (answer.number()) UIManager::Instance().ShowUIForms("UIOfflineRevenue", answer.number());
}

static void RspReceiveOfflineIncome(const protoDef::resReceiveOfflineIncome& answer) {
  ReceiveMsg();
  if (auto* ledger = SystemControl::Get<StagePropertySystem>()) ledger->AddGold(answer.number());
  NetWorkRequest::GetPlayerDiamond();
}

static void RspGetTotalIncome(const protoDef::resGetTotalIncome& answer) {
  CachePlayerData()->baseIncome = static_cast<float>(answer.totalincome()) / 100;
}

static void RspGetGDPRank(const protoDef::resGetGdpRank& answer) {
  CachePlayerData()->GDPRank = static_cast<int32_t>(answer.rank());
  // The player may have gone on to something else since he asked.
  const UITopInfoView* bar = TopInfoController::Instance().UITopInfoView;
  if (!bar || !engine::Pointer::CanReach(*bar->villageInfoBtn->node)) return;
  UIManager::Instance().ShowUIForms("UIVillageInfoView");
}

static void RspGetNickName(const protoDef::resGetNickName& answer) {
  CachePlayerData()->PlayerName = RepairUtf8(answer.nickname());
}

static void RspSetNickName(const protoDef::resSetNickName& answer) {
  ReceiveMsg();
  CachePlayerData()->PlayerName = RepairUtf8(answer.nickname());
  const auto& nameChanged = UIVillageInfoController::Instance().ChangeNameCallBack;
  if (nameChanged) nameChanged();
}

// The new login tells whether the server has taken the name.
static void RenamingLost() {
  const UIVillageInfoController& village = UIVillageInfoController::Instance();
  if (village.askedName == CachePlayerData()->PlayerName) village.ChangeNameCallBack();
}

// What these grant comes in messages of its own.
template <class Answer>
static void TakeNothing(const Answer&) {}

static const Handlers emptyHandlers{TakeNothing<protoDef::resReceiveAdRewards>, TakeNothing<protoDef::resGetSupervisor>,
                                    TakeNothing<protoDef::ResGiftSupervisor>, TakeNothing<protoDef::resGetHideTask>};

static const Reconnection titleReconnection([] {
  if (auto* titles = SystemControl::Get<TitleSystem>()) titles->TakeFromLogin();
});
static const Failure offlineFailure(ProtoBufType::ReceiveOfflineIncome, UIOfflineRevenue::ClaimFailed);
static const Loss renamingLoss(ProtoBufType::SetNickName, RenamingLost);
static const Refusal nameRefusals[] = {
    {protoDef::ContainsSensitiveWords, [] { Message::PushKey("SensitiveWord"); }},
    {protoDef::playerNicknameLimit, [] { Message::PushKey("NicknameLimit"); }},
};
static const Handlers playerHandlers{
    RspCoin,           RspGdp,        RspItem,        RspItems,      RspGetOfflineIncome, RspReceiveOfflineIncome,
    RspGetTotalIncome, RspGetGDPRank, RspGetNickName, RspSetNickName};

}  // namespace NetWorkRespond
