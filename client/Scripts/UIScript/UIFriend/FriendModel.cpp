#include "client/Scripts/UIScript/UIFriend/FriendModel.h"

#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"
#include "client/Scripts/UIScript/UIFriend/FriendController.h"
#include "client/Scripts/UIScript/UIFriend/FriendItems.h"
#include "client/Scripts/UIScript/UIFriend/UIFriend.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"

static UIFriend* FriendWindow() { return FriendController::Instance().uiFriend; }

void FriendModel::AddDotPath() {
  _fullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::FriendQuest);
}

void FriendModel::ApplyFriendRespond(const std::vector<FriendApplication>& friendData) {
  UIFriend& window = *FriendWindow();
  window.applyContent->ClearChildren();
  window.SetApplyFriendActive(friendData.empty());
  if (friendData.empty()) return SetDotDisplay(false);
  const quor::Loaded<engine::Template> row(BuildTowerModel::Settings().String_Arg2);
  if (!row) return;
  for (const FriendApplication& application : friendData) {
    row->Instantiate(window.applyContent)->Get<ApplyFriendItem>()->Init(application.player, application.remark);
  }
}

void FriendModel::SendApplyRespond() {
  Message::PushKey("AlreadyApplyFriend");
  if (UIFriend* window = FriendWindow()) window->ClearApplyFriendUIData();
}

void FriendModel::DeleteFriendRespond() {
  if (FriendController::Instance().IsViewShown()) {
    BuildTowerController::Instance().BuildTowerRequest(RequestState::FriendData);
  }
  if (UIFriend* window = FriendWindow()) window->SetDeleteFriendActive(false);
}

void FriendModel::ConfirmFriendRespond() {
  if (RemoveAnsweredRow()) BuildTowerController::Instance().BuildTowerRequest(RequestState::FriendData);
}

bool FriendModel::RemoveAnsweredRow() {
  if (!confirmFriendGo) return false;
  confirmFriendGo->Destroy();
  CheckDot();
  return true;
}

void FriendModel::CheckDot() {
  UIFriend& window = *FriendWindow();
  const bool isAnyLeft = !window.applyContent->GetAllInChildren<ApplyFriendItem>().empty();
  window.SetApplyFriendActive(!isAnyLeft);
  SetDotDisplay(isAnyLeft);
}

void FriendModel::SetDotDisplay(bool isFriendFlag) {
  if (_fullPath.empty()) return;  // a notice during start-up; the top bar asks for the applications later
  RedDotController::Instance().ChangeValue(_fullPath, isFriendFlag);
}
