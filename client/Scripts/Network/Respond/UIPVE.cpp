#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "protocol/pve.pb.h"

namespace NetWorkRespond {

static void ResGetPveInfo(const protoDef::resGetPveInfo& answer) {
  if (const auto& model = UIPVEController::Instance().model) model->ResGetPveInfo(answer.order());
}

// The client compares the same two powers as the server did, so the verdict isn't read.
static void ResPveChallenge(const protoDef::resPveChallenge&) {
  ReceiveMsg();
  if (const auto& model = UIPVEController::Instance().model) model->ResPveChallenge();
}

static void ResGetPveRewards(const protoDef::resGetPveRewards& answer) {
  ReceiveMsg();
  const auto& model = UIPVEController::Instance().model;
  if (model) model->ResGetPveRewards({answer.received().begin(), answer.received().end()});
}

static void ResPveReward(const protoDef::resPveReward&) {
  ReceiveMsg();
  if (const auto& model = UIPVEController::Instance().model) model->ResPveReward();
}

static const Handlers pveHandlers{ResGetPveInfo, ResPveChallenge, ResGetPveRewards, ResPveReward};

// The server may have cleared the stage or paid the cell all the same.
static const Loss pveLoss({ProtoBufType::PveChallenge, ProtoBufType::PveReward}, [] {
  UIManager::Instance().CloseUIForms("UIPVERewardView");
  UIPVEController::Instance().Reload();
});

}  // namespace NetWorkRespond
