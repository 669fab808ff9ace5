#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "protocol/guide.pb.h"

namespace NetWorkRespond {

static void RspGetGuide(const protoDef::resGetGuide& answer) {
  SceneUnlockTalkController::Instance().OnRecordReceived(answer);
}

// The ledger has the rewards of talks and steps before the server pays them for the save. A total that was told between
// the two has taken them back.
static void RspSetGuide(const protoDef::resSetGuide&) {
  MyLog::Log("新手引导记录已保存");
  Balances::ReadAgain();
}

static const Handlers talkHandlers{RspGetGuide, RspSetGuide};

}  // namespace NetWorkRespond
