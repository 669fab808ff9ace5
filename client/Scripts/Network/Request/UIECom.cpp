#include "client/Scripts/Network/Request/UIECom.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/eCommerce.pb.h"

void NetWorkRequest::GetEComGoods() { SendRepeatableWithLoading(protoDef::getECommerceGoods()); }
void NetWorkRequest::RenewEComGoods() { SendRepeatable(protoDef::getECommerceGoods()); }

void NetWorkRequest::EcomBuy(int32_t itemID, int32_t number, QuenmarkConfig::DiscountType type) {
  protoDef::eCommerceBuy request;
  request.set_itemid(itemID);
  request.set_number(number);
  request.set_discounttype(static_cast<uint32_t>(type));
  SendWithLoading(request);
}

void NetWorkRequest::EcomAdRefresh() { SendWithLoading(protoDef::eCommerceAdRefresh()); }

void NetWorkRequest::EcomAdCapacity() { SendWithLoading(protoDef::eCommerceAdCapacity()); }

void NetWorkRequest::GetEcomCount() { SendRepeatable(protoDef::getECommerceCount()); }

void NetWorkRequest::EcomAddCount() { SendWithLoading(protoDef::eCommerceAddCount()); }
