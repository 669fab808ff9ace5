#pragma once

#include <cstdint>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIFriend/FriendModel.h"
#include "tables/BuildingTables.h"

class UIFriend;

// The friend window's requests: deleting a friend, and answering an application.
class FriendController : public BaseController<FriendController> {
 public:
  static constexpr int32_t FriendLimit = QuenmarkConfig::friendLimit;  // only shown; the server enforces it

  engine::Ref<UIFriend> uiFriend;  // null until the window is first opened
  FriendModel friendModel;

  void Init() { friendModel.AddDotPath(); }
  bool IsViewShown() const;

  void DeleteFriendRequest(int32_t id) const;
  void ConfirmFriendRequest(int32_t id, bool confirm) const;
};
