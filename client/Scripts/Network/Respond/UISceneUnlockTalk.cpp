#include <utility>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "protocol/guide.pb.h"

namespace NetWorkRespond {

static void RspGetGuide(const protoDef::resGetGuide& answer) {
  SceneUnlockTalkController::Instance().OnRecordReceived(answer);
}

// A refused save needs no other reaction: the next one carries the whole record, and pays what the refused one didn't.
static bool wasSaveRefused = false;

static void RspSetGuide(const protoDef::resSetGuide&) {
  MyLog::Log("新手引导记录已保存");
  if (std::exchange(wasSaveRefused, false)) Balances::ReadAgain();
}

static const Failure guideFailure(ProtoBufType::SetGuide, [] { wasSaveRefused = true; });

static const Handlers talkHandlers{RspGetGuide, RspSetGuide};

}  // namespace NetWorkRespond
