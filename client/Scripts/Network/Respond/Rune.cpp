#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "protocol/rune.pb.h"

namespace NetWorkRespond {

static void ResGetRuneInfo(const protoDef::resGetRuneInfo& answer) {
  UIRuneController::Instance().model.ResGetRuneInfo(answer);
  UIRuneController::Instance().RefreshView();
}

static void ResRuneComplete(const protoDef::resRuneComplete& answer) {
  UIRuneController::Instance().ResRuneComplete(answer.order());
}

// The client has counted the same by itself.
static void OnRuneComplete(const protoDef::onRuneComplete&) {}

static const Handlers runeHandlers{ResGetRuneInfo, ResRuneComplete, OnRuneComplete};
static const Failure claimFailed(ProtoBufType::RuneComplete, [] { UIRuneController::Instance().model.ClaimFailed(); });
static const Reconnection runeReconnection([] { UIRuneController::Instance().model.Reconnected(); });

}  // namespace NetWorkRespond
