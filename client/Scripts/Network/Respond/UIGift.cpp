#include "client/Scripts/Network/Request/UIGift.h"

#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIGift/UIGiftController.h"
#include "client/Scripts/UIScript/UIGift/UIGiftPacks.h"
#include "protocol/public.pb.h"
#include "protocol/timeGift.pb.h"

namespace NetWorkRespond {

static void RspGetTimeGift(const protoDef::resGetTimeGift& answer) {
  ReceiveMsg();
  UIGiftController::Instance().GetGiftData(answer);
}

static void RspReceiveTimeGift(const protoDef::resReceiveTimeGift&) {
  ReceiveMsg();
  if (const auto& pack = UIGiftController::Instance().UIGiftPacks) pack->GetRewardsCallBack();
}

static void ResSkipTimeGift(const protoDef::resSkipTimeGift&) { UIGiftController::Instance().EndOffer(); }

static void AllowBuyingGift() {
  if (const auto& pack = UIGiftController::Instance().UIGiftPacks) pack->adsReceiveBtn->AllowClick();
}

static const Failure giftFailure(ProtoBufType::ReceiveTimeGift, AllowBuyingGift);
static const Refusal giftRefusal(protoDef::timeGiftReceived, [] { UIGiftController::Instance().EndOffer(); });
static const Handlers giftHandlers{RspGetTimeGift, RspReceiveTimeGift, ResSkipTimeGift};

}  // namespace NetWorkRespond
