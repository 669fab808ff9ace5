#include "client/Scripts/Network/Request/UILive.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/eCommerce.pb.h"

void NetWorkRequest::StartLive(int32_t riskID, int32_t supervisorID) {
  protoDef::eCommerceBringGoodsStart request;
  request.set_riskid(riskID);
  request.set_supervisorid(supervisorID);
  SendWithLoading(request);
}

void NetWorkRequest::EcomGiveGift(int32_t giftID) {
  protoDef::eCommerceBringGoodsGiveGift request;
  request.set_giftid(giftID);
  SendWithLoading(request);
}

void NetWorkRequest::LiveAd(bool diamond) {
  protoDef::eCommerceBringGoodsAd request;
  request.set_diamond(diamond);
  SendRepeatable(request);
}

void NetWorkRequest::EcomEnd() { SendRepeatable(protoDef::eCommerceBringGoodsSettle()); }

void NetWorkRequest::EcomRecoverDamage() { SendWithLoading(protoDef::eCommerceBringGoodsRecoverDamages()); }
