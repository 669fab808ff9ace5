#include "client/Scripts/Network/Request/UIHeadBook.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/achievement.pb.h"

void NetWorkRequest::GetAchievementBook() { SendRepeatable(protoDef::getAchievementBook()); }
void NetWorkRequest::RenewAchievementBook() { SendRepeatableWithLoading(protoDef::getAchievementBook()); }

void NetWorkRequest::AchievementBookReward(int32_t buildingID, int32_t buildingLevel) {
  protoDef::achievementBookReward request;
  request.set_buildingid(buildingID);
  request.set_buildinglevel(buildingLevel);
  SendWithLoading(request);
}
