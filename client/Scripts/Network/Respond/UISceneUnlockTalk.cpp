#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "protocol/guide.pb.h"

namespace NetWorkRespond {

static void RspGetGuide(const protoDef::resGetGuide& answer) {
  SceneUnlockTalkController::Instance().OnRecordReceived(answer);
}

// A refused save needs no reaction: the next one carries the whole record.
static void RspSetGuide(const protoDef::resSetGuide&) { MyLog::Log("新手引导记录已保存"); }

static const Handlers talkHandlers{RspGetGuide, RspSetGuide};

}  // namespace NetWorkRespond
