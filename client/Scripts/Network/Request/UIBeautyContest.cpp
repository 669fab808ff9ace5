#include "client/Scripts/Network/Request/UIBeautyContest.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/beautyContest.pb.h"

void NetWorkRequest::GetBeautyContestTimes() { SendRepeatable(protoDef::getBeautyContestTimes()); }

void NetWorkRequest::GetBeautyAd() { SendRepeatable(protoDef::getBeautyAd()); }

void NetWorkRequest::BeautyAd() { SendWithLoading(protoDef::beautyAd()); }

void NetWorkRequest::StartBeautyContest(int32_t stage) {
  protoDef::startBeautyContest request;
  request.set_stage(static_cast<uint32_t>(stage));
  SendWithLoading(request);
}

void NetWorkRequest::BeautySendGift(int32_t giftID) {
  protoDef::beautySendGift request;
  request.set_itemid(static_cast<uint32_t>(giftID));
  Send(request);
}

void NetWorkRequest::BeautyIncreasePopularity() { Send(protoDef::beautyIncreasePopularity()); }

// A match ends only with the answer, and the server pays a settlement once.
void NetWorkRequest::SettleBeautyContest(int32_t stage, int32_t rank) {
  protoDef::settleBeautyContest request;
  request.set_stage(static_cast<uint32_t>(stage));
  request.set_rank(static_cast<uint32_t>(rank));
  SendRepeatableWithLoading(request);
}

void NetWorkRequest::GetBeautyHide() { SendRepeatable(protoDef::getBeautyHide()); }

void NetWorkRequest::BeautyHideReward() { SendWithLoading(protoDef::beautyHideReward()); }
