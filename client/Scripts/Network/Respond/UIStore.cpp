#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UIStore/UIStoreController.h"
#include "protocol/public.pb.h"
#include "protocol/store.pb.h"

namespace NetWorkRespond {

static UIStoreModel& Store() { return UIStoreController::Instance().model; }

static void ResGetVipInfo(const protoDef::resGetVipInfo& answer) { Store().ResGetVipInfo(answer); }
static void ResStoreBuy(const protoDef::resStoreBuy&) { Store().ResStoreBuy(); }
static void ResVipBuy(const protoDef::resVipBuy&) { Store().ResVipBuy(); }
static void ResVipDailyReward(const protoDef::resVipDailyReward&) { Store().ResVipDailyReward(); }

static const Handlers storeHandlers{ResGetVipInfo, ResStoreBuy, ResVipBuy, ResVipDailyReward};

// The server has this code for a row that is sold once a day.
static const Refusal soldOut(ProtoBufType::StoreBuy, protoDef::paramError, [] {
  Store().MarkSoldOut();
  Message::PushKey("StoreSoldOut");
});

static const Failure storeFailures[] = {
    {ProtoBufType::StoreBuy, [] { Store().StoreBuyFailed(); }},
    {{ProtoBufType::VipBuy, ProtoBufType::VipDailyReward}, [] { Store().GetVIPInfo(); }},
    {ProtoBufType::GetVipInfo, [] { Store().FinishVIPInfo(); }},
};

}  // namespace NetWorkRespond
