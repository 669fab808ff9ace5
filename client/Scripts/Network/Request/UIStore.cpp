#include "client/Scripts/Network/Request/UIStore.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/store.pb.h"

void NetWorkRequest::GetVIPInfo() { SendRepeatable(protoDef::getVipInfo()); }

void NetWorkRequest::StoreBuy(uint32_t itemID, uint32_t number) {
  protoDef::storeBuy request;
  request.set_itemid(itemID);
  request.set_num(number);
  Send(request);
}

void NetWorkRequest::VipBuy() { Send(protoDef::vipBuy()); }

void NetWorkRequest::VipDailyReward() { Send(protoDef::vipDailyReward()); }
