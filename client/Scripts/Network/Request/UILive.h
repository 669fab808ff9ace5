#pragma once

#include <cstdint>

namespace NetWorkRequest {

void StartLive(int32_t riskID, int32_t supervisorID);
void EcomGiveGift(int32_t giftID);
void LiveAd(bool diamond);  // the show's boost; false: earned by an advert
void EcomEnd();             // asks for the settlement
void EcomRecoverDamage();   // what a failed show lost, for diamonds

}  // namespace NetWorkRequest
