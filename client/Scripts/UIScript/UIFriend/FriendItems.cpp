#include "client/Scripts/UIScript/UIFriend/FriendItems.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/UIScript/UIFriend/FriendController.h"
#include "client/Scripts/UIScript/UIFriend/UIFriend.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"

COMPONENT(FriendItem, engine::Component, FIELD(friendNameTxt), FIELD(friendTowerTxt), FIELD(deleteFriendBtn),
          FIELD(friendHeadImg))
COMPONENT(ApplyFriendItem, engine::Component, FIELD(friendHeadImg), FIELD(friendNameTxt), FIELD(remarkMsgTxt),
          FIELD(passBtn), FIELD(acceptedBtn))

void FriendItem::Init(const PlayerCard& player, int32_t floor) {
  player.Show(*friendHeadImg, *friendNameTxt);
  friendTowerTxt->SetText(Localization::Get("FriendTower", floor));
  UIUtils::ButtonAddListener(deleteFriendBtn, [player] { ClickDeleteFriendBtn(player); });
}

void FriendItem::ClickDeleteFriendBtn(const PlayerCard& player) {
  FriendController& friends = FriendController::Instance();
  friends.uiFriend->SetDeleteFriendActive(true);
  friends.uiFriend->SetDeleteFriendData(player);
  friends.friendModel.friendIndex = player.id;
}

void ApplyFriendItem::Init(const PlayerCard& player, const std::string& remarkMsg) {
  player.Show(*friendHeadImg, *friendNameTxt);
  remarkMsgTxt->SetText(remarkMsg);
  UIUtils::ButtonAddListener(passBtn, [this, id = player.id] { Answer(id, false); });
  UIUtils::ButtonAddListener(acceptedBtn, [this, id = player.id] { Answer(id, true); });
}

void ApplyFriendItem::Answer(int32_t id, bool confirm) {
  FriendController& friends = FriendController::Instance();
  friends.friendModel.confirmFriendGo = node;
  friends.ConfirmFriendRequest(id, confirm);
}
