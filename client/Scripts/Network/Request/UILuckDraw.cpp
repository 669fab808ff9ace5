#include "client/Scripts/Network/Request/UILuckDraw.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/luckyDraw.pb.h"

void NetWorkRequest::GetLuckDrawCount() { SendRepeatable(protoDef::getLuckyDrawADTime()); }
void NetWorkRequest::LuckDraw() { SendWithLoading(protoDef::luckyDraw()); }
void NetWorkRequest::LuckDrawAD() { SendWithLoading(protoDef::luckyDrawAD()); }
