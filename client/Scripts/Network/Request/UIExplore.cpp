#include "client/Scripts/Network/Request/UIExplore.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/explore.pb.h"

void NetWorkRequest::GetExploreInfo() { SendRepeatable(protoDef::getExploreInfo()); }

void NetWorkRequest::HireExploreMember() { SendWithLoading(protoDef::hireExploreMember()); }

void NetWorkRequest::upgradeExploreMember(uint32_t memberID) {
  protoDef::upgradeExploreMember request;
  request.set_memberid(memberID);
  SendWithLoading(request);
}

void NetWorkRequest::FireExploreMember(uint32_t memberID) {
  protoDef::fireExploreMember request;
  request.set_memberid(memberID);
  SendWithLoading(request);
}

void NetWorkRequest::StartExplore(uint32_t teamID, const std::vector<uint32_t>& teamMembers) {
  protoDef::startExplore request;
  request.set_teamid(teamID);
  request.mutable_teammembers()->Assign(teamMembers.begin(), teamMembers.end());
  SendWithLoading(request);
}

void NetWorkRequest::SettleExplore(uint32_t teamID, bool diamond) {
  protoDef::settleExplore request;
  request.set_teamid(teamID);
  request.set_diamond(diamond);
  SendWithLoading(request);
}
