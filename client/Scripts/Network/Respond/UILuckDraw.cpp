#include "client/Scripts/Network/Request/UILuckDraw.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UILuckDraw/LuckDrawController.h"
#include "client/Scripts/UIScript/UILuckDraw/UILuckDraw.h"
#include "protocol/luckyDraw.pb.h"

namespace NetWorkRespond {

static void SetRaffleNum(uint64_t tickets) {
  Balances::Arrived();
  CachePlayerData()->RaffleNum = static_cast<int32_t>(tickets);
  EventCenter::Broadcast<EventMsgType::RaffleChanged>();
}

static void RspLuckDrawCount(const protoDef::resGetLuckyDrawADTime& answer) {
  LuckDrawController& wheel = LuckDrawController::Instance();
  wheel.luckDrawModel.luckDarwADCount = static_cast<int32_t>(answer.times());
  if (wheel.uiLuckDraw) wheel.uiLuckDraw->RefreshLuckyNum();
}

static void RspLuckDraw(const protoDef::resLuckyDraw& answer) {
  ReceiveMsg();
  LuckDrawController& wheel = LuckDrawController::Instance();
  wheel.luckDrawModel.GetLuckDrawPos(answer.index());
  wheel.luckDrawModel.GetReardsItem = {
      {static_cast<int32_t>(answer.reward().id()), static_cast<int32_t>(answer.reward().number())}};
  wheel.PrizeDrawn();
  SetRaffleNum(answer.ticketnum());
}

static void RspLuckDrawAD(const protoDef::resLuckyDrawAD& answer) {
  ReceiveMsg();
  SetRaffleNum(answer.ticketnum());
  LuckDrawController::Instance().GetRaffleRewards();
}

static const Failure luckDrawFailure(ProtoBufType::LuckyDrawAD, NetWorkRequest::GetLuckDrawCount);
static const Handlers luckDrawHandlers{RspLuckDrawCount, RspLuckDraw, RspLuckDrawAD};

}  // namespace NetWorkRespond
