#include "client/Scripts/Network/Request/UIArena.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/UIScript/UIArena/ArenaController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/base/Math.h"
#include "protocol/arena.pb.h"

namespace NetWorkRespond {

static void RspArenaStart(const protoDef::resArenaStart&) {
  ReceiveMsg();
  ArenaController::Instance().BeginRun();
}

static void RspArenaChallenge(const protoDef::resArenaChallenge& answer) {
  ReceiveMsg();
  UIPVEController::Instance().ShowPKView(answer.power(), [answer](bool) {
    ArenaController& arena = ArenaController::Instance();
    answer.win() ? arena.ShowWin(answer.coin(), engine::ToInteger<int32_t>(answer.maxtimes())) : arena.ShowLoss();
  });
}

static void RspArenaSettle(const protoDef::resArenaSettle&) {
  ArenaController::Instance().ChallengeTimes = 0;
  ReceiveMsg();
  NetWorkRequest::GetPlayerCoin();
}

static void RspArenaMaxTimes(const protoDef::resArenaMaxTimes& answer) {
  EventCenter::Broadcast<EventMsgType::WinMaxTimes>(engine::ToInteger<int32_t>(answer.times()));
}

static const Handlers arenaHandlers{RspArenaStart, RspArenaChallenge, RspArenaSettle, RspArenaMaxTimes};

// Asking for the best streak makes the server pay out whatever is open.
static void GiveUpRun() {
  ArenaController::Instance().ChallengeTimes = 0;
  NetWorkRequest::ArenaMaxTimes();
}

static const Failure startFailure(ProtoBufType::ArenaStart, [] {
  GiveUpRun();
  TutorialController::Instance().Repeat(GuideStep::StartArenaRun);
});
static const Failure challengeFailure(ProtoBufType::ArenaChallenge, [] {
  GiveUpRun();
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
});

}  // namespace NetWorkRespond
