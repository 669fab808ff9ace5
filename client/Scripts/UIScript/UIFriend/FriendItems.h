#pragma once

#include <cstdint>
#include <string>

#include "client/Scripts/UIScript/UIFriend/PlayerCard.h"
#include "engine/scene/Component.h"

class MyButton;

// A row of the friend list.
class FriendItem : public engine::Component {
 public:
  engine::Ref<engine::Label> friendNameTxt;
  engine::Ref<engine::Label> friendTowerTxt;
  engine::Ref<MyButton> deleteFriendBtn;
  engine::Ref<engine::Image> friendHeadImg;

  void Init(const PlayerCard& player, int32_t floor);

 private:
  static void ClickDeleteFriendBtn(const PlayerCard& player);
};

// A row of the applications. It stays until the server has answered.
class ApplyFriendItem : public engine::Component {
 public:
  engine::Ref<engine::Image> friendHeadImg;
  engine::Ref<engine::Label> friendNameTxt;
  engine::Ref<engine::Label> remarkMsgTxt;
  engine::Ref<MyButton> passBtn;  // rejects
  engine::Ref<MyButton> acceptedBtn;

  void Init(const PlayerCard& player, const std::string& remarkMsg);

 private:
  void Answer(int32_t id, bool confirm);
};
