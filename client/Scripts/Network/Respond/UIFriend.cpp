#include "client/Scripts/Network/Request/UIFriend.h"

#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIFriend/FriendController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "protocol/friend.pb.h"
#include "protocol/public.pb.h"
#include "tables/Utf8.h"

namespace NetWorkRespond {

static FriendModel& Friends() { return FriendController::Instance().friendModel; }

static void RspGetFriendApplies(const protoDef::resGetFriendApplies& answer) {
  ReceiveMsg();
  if (!FriendController::Instance().uiFriend) return Friends().StartGameInitDot(answer.applies_size());
  std::vector<FriendApplication> applications;
  for (const protoDef::friendRequest& one : answer.applies()) {
    applications.push_back(
        {{static_cast<int32_t>(one.friendid()), RepairUtf8(one.nickname()), static_cast<int32_t>(one.avatar())},
         RepairUtf8(one.remark())});
  }
  Friends().ApplyFriendRespond(applications);
}

static void RspFriendApply(const protoDef::resFriendApply&) {
  ReceiveMsg();
  Friends().SendApplyRespond();
}

static void RspFriendDelete(const protoDef::resFriendDelete&) {
  ReceiveMsg();
  Friends().DeleteFriendRespond();
}

static void RspConfirmFriendApply(const protoDef::resConfirmFriendApply&) {
  ReceiveMsg();
  Friends().ConfirmFriendRespond();
}

static void RspRefuseFriendApply(const protoDef::resRejectFriendApply&) {
  ReceiveMsg();
  Friends().RefuseFriendRespond();
}

static void RspOnFriendApply(const protoDef::onFriendApply&) { Friends().ApplyFriendFlagRespond(); }

static const Refusal alreadyFriends(protoDef::isYourFriend, [] {
  Friends().IsYourFriendCallBack();
  Message::PushKey("AddFriends");
});
static const Refusal unknownPlayer(protoDef::playerNotExist, [] { Message::PushKey("PlayerNotExist"); });
static const Failure answerFailure({ProtoBufType::ConfirmFriendApply, ProtoBufType::RejectFriendApply},
                                   NetWorkRequest::GetFriendApplies);
static const Loss deletionLoss(ProtoBufType::FriendDelete, [] { Friends().DeleteFriendRespond(); });
static const Handlers friendHandlers{RspGetFriendApplies,   RspFriendApply,       RspFriendDelete,
                                     RspConfirmFriendApply, RspRefuseFriendApply, RspOnFriendApply};

}  // namespace NetWorkRespond
