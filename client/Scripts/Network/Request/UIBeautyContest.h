#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetBeautyContestTimes();
void GetBeautyAd();  // how many entries can still be bought
void BeautyAd();     // buys one

void StartBeautyContest(int32_t stage);
void BeautySendGift(int32_t giftID);
void BeautyIncreasePopularity();  // pays a boost with diamonds
void SettleBeautyContest(int32_t stage, int32_t rank);

void GetBeautyHide();  // the wins towards the hidden supervisor
void BeautyHideReward();

}  // namespace NetWorkRequest
