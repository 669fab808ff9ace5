#include "client/Scripts/Network/Request/UIPolicy.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/policy.pb.h"
#include "protocol/secretShop.pb.h"

void NetWorkRequest::PolicyBuy(uint32_t policyID) {
  protoDef::policyBuy request;
  request.set_policyid(policyID);
  SendWithLoading(request);
}

void NetWorkRequest::SecretShopBuy(uint32_t secretShopItemID, uint32_t number) {
  protoDef::secretShopBuy request;
  request.set_secretshopitemid(secretShopItemID);
  request.set_number(number);
  SendWithLoading(request);
}
