#include "client/Scripts/UIScript/UIFriend/UIFriend.h"

#include <optional>
#include <sstream>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Network/Request/UIFriend.h"
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"
#include "client/Scripts/UIScript/UIFriend/FriendController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "engine/app/App.h"
#include "engine/scene/Type.h"
#include "engine/widgets/InputField.h"

COMPONENT(UIFriend, UIBase, FIELD(friendTitleTxt), FIELD(friendTitleNum), FIELD(closeFriendViewBtn),
          FIELD(setFriendBtn), FIELD(addFriendBtn), FIELD(applyFriendBtn), FIELD(setFriendGo), FIELD(addFriendGo),
          FIELD(applyFriendGo), FIELD(content), FIELD(applyContent), FIELD(noFriendMsgGo), FIELD(noApplyMsgGo),
          FIELD(deleteFriendGo), FIELD(deleteFriendHeadImg), FIELD(deleteFriendNameTxt), FIELD(cancelDeleteBtn),
          FIELD(deleteBtn), FIELD(mySelfIDTxt), FIELD(friendIDInput), FIELD(remarkInput), FIELD(copyBtn),
          FIELD(sendApplyBtn))

// Blanks around the number and a sign are allowed.
static std::optional<int32_t> ParsePlayerID(const std::string& text) {
  std::istringstream stream(text);
  int32_t id = 0;
  char rest = 0;
  if (!(stream >> id) || stream >> rest) return std::nullopt;
  return id;
}

void UIFriend::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(closeFriendViewBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(setFriendBtn, [this] { ClickSetFriendBtn(); });
  UIUtils::ButtonAddListener(addFriendBtn, [this] { ChooseTab(FriendGo::Add, "AddFriend"); });
  UIUtils::ButtonAddListener(applyFriendBtn, [this] { ClickApplyFriendBtn(); });
  UIUtils::ButtonAddListener(cancelDeleteBtn, [this] { SetDeleteFriendActive(false); });
  UIUtils::ButtonAddListener(deleteBtn, [this] { ClickDeleteBtn(); });
  UIUtils::ButtonAddListener(copyBtn, [this] { ClickCopyBtn(); });
  UIUtils::ButtonAddListener(sendApplyBtn, [this] { ClickSendApplyBtn(); });
  mySelfIDTxt->SetText(std::to_string(BuildTowerController::Instance().buildTowerModel.userID));
}

void UIFriend::SetViewToControl() { FriendController::Instance().uiFriend = this; }

// A story talk can close the window under an open dialog.
void UIFriend::OnClosed() {
  SetDeleteFriendActive(false);
  UIBase::OnClosed();
}

void UIFriend::SetFriendCount(int32_t curFriendCount, int32_t allFriendCount) {
  friendTitleNum->SetText(Localization::Get("FriendCount", curFriendCount, allFriendCount));
}

void UIFriend::SetNoFriendMsgActive(bool isActive) { noFriendMsgGo->SetActive(isActive); }

void UIFriend::SetApplyFriendActive(bool isActive) { noApplyMsgGo->SetActive(isActive); }

void UIFriend::SetDeleteFriendActive(bool isActive) { deleteFriendGo->SetActive(isActive); }

void UIFriend::SetDeleteFriendData(const PlayerCard& player) {
  player.Show(*deleteFriendHeadImg, *deleteFriendNameTxt);
}

void UIFriend::ClearApplyFriendUIData() {
  friendIDInput->SetText("");
  remarkInput->SetText("");
}

void UIFriend::FriendGoSetActive(FriendGo friendGo) {
  const auto show = [](engine::Node& panel, MyButton& tab, bool isChosen) {
    panel.SetActive(isChosen);
    tab.AllowClick();
    if (isChosen) tab.SelectedClick();
  };
  show(*setFriendGo, *setFriendBtn, friendGo == FriendGo::Set);
  show(*addFriendGo, *addFriendBtn, friendGo == FriendGo::Add);
  show(*applyFriendGo, *applyFriendBtn, friendGo == FriendGo::Apply);
}

void UIFriend::ChooseTab(FriendGo friendGo, const char* titleKey) {
  friendTitleTxt->SetText(Localization::Get(titleKey));
  FriendGoSetActive(friendGo);
}

void UIFriend::ClickSetFriendBtn() {
  ChooseTab(FriendGo::Set, "SetFriend");
  BuildTowerController::Instance().BuildTowerRequest(RequestState::FriendData);
}

void UIFriend::ClickApplyFriendBtn() {
  ChooseTab(FriendGo::Apply, "ApplyFriend");
  NetWorkRequest::GetFriendApplies();
}

void UIFriend::ClickDeleteBtn() {
  const FriendController& friends = FriendController::Instance();
  friends.DeleteFriendRequest(friends.friendModel.friendIndex);
}

void UIFriend::ClickCopyBtn() {
  Message::PushKey("Copied");
  engine::App::SetClipboardText(mySelfIDTxt->Text());
}

void UIFriend::ClickSendApplyBtn() {
  if (friendIDInput->Text().empty()) return Message::PushKey("FriendIDEmpty");
  const auto id = ParsePlayerID(friendIDInput->Text());
  if (!id) return MyLog::Log("not a player id: {0}", friendIDInput->Text());
  NetWorkRequest::FriendApply(*id, remarkInput->Text());
}
