#include "client/Scripts/Network/Request/UISceneUnlockTalk.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/guide.pb.h"

void NetWorkRequest::GetGuide() { SendRepeatable(protoDef::getGuide()); }

void NetWorkRequest::SetGuide(const protoDef::resGetGuide& record) {
  protoDef::setGuide request;
  request.set_scencetalkid(record.scencetalkid());
  request.set_finish(record.finish());
  request.set_guideid(record.guideid());
  request.set_guidefinish(record.guidefinish());
  SendRepeatable(request);
}
