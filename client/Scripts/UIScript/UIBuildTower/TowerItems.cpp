#include "client/Scripts/UIScript/UIBuildTower/TowerItems.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(BuildTowerItem, engine::Component, FIELD(scheduleGo), FIELD(txtCurNum), FIELD(txtSchedule),
          FIELD(imgCurSchedule))
COMPONENT(FriendTowerItem, engine::Component, FIELD(maskGo), FIELD(selectGo), FIELD(friendNameTxt), FIELD(headImg))

void BuildTowerItem::Awake() {
  EventCenter::AddListener<EventMsgType::TowerBuilding, &BuildTowerItem::SetSchedule>(this);
}

void BuildTowerItem::SetCurNum(const std::string& str) { txtCurNum->SetText(str); }

void BuildTowerItem::SetSchedule(float curTower, float allTower) {
  txtSchedule->SetText(FormatText("{0}/{1}", curTower, allTower));
  imgCurSchedule->SetFillAmount(allTower > 0 ? curTower / allTower : 0);
}

void BuildTowerItem::SetScheduleGoActive(bool isActive) { scheduleGo->SetActive(isActive); }

void FriendTowerItem::SetPlayer(const PlayerCard& player) { player.Show(*headImg, *friendNameTxt); }

void FriendTowerItem::SetSelectGoActive(bool isActive) { selectGo->SetActive(isActive); }

void FriendTowerItem::SetMaskActive(bool isActive) { maskGo->SetActive(isActive); }
