#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "client/Scripts/UIScript/UIFriend/PlayerCard.h"
#include "engine/scene/Node.h"

struct FriendApplication {
  PlayerCard player;
  std::string remark;
};

// The applications and their red dot. The friends themselves come with their towers: BuildTowerModel has them.
class FriendModel : public BaseModel {
 public:
  int32_t friendIndex = 0;                    // the id of the friend last offered for deletion
  engine::Ref<engine::Node> confirmFriendGo;  // the application row whose answer is awaited

  void AddDotPath();

  void StartGameInitDot(int32_t applyCount) { SetDotDisplay(applyCount > 0); }
  void ApplyFriendFlagRespond() { SetDotDisplay(true); }
  void ApplyFriendRespond(const std::vector<FriendApplication>& friendData);  // needs the window
  void SendApplyRespond();
  void DeleteFriendRespond();
  void ConfirmFriendRespond();
  void RefuseFriendRespond() { RemoveAnsweredRow(); }
  void IsYourFriendCallBack() { RemoveAnsweredRow(); }

 private:
  bool RemoveAnsweredRow();  // false when there is none
  void CheckDot();
  void SetDotDisplay(bool isFriendFlag);

  std::string _fullPath;
};
