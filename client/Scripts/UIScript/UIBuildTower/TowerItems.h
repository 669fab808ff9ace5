#pragma once

#include <string>

#include "client/Scripts/UIScript/UIFriend/PlayerCard.h"
#include "engine/scene/Component.h"

// A cell of the tower. Only the floor under construction shows its progress.
class BuildTowerItem : public engine::Component {
 public:
  engine::Ref<engine::Node> scheduleGo;
  engine::Ref<engine::Label> txtCurNum;
  engine::Ref<engine::Label> txtSchedule;
  engine::Ref<engine::Image> imgCurSchedule;
  engine::Ref<engine::Node> construction;  // the animation; null on every other floor

  void Awake() override;
  void SetCurNum(const std::string& str);
  void SetSchedule(float curTower, float allTower);
  void SetScheduleGoActive(bool isActive);
};

// A head in the strip above the friends' towers.
class FriendTowerItem : public engine::Component {
 public:
  engine::Ref<engine::Node> maskGo;  // covers a friend who has been helped today
  engine::Ref<engine::Node> selectGo;
  engine::Ref<engine::Label> friendNameTxt;
  engine::Ref<engine::Image> headImg;

  void SetPlayer(const PlayerCard& player);
  void SetSelectGoActive(bool isActive);
  void SetMaskActive(bool isActive);
};
