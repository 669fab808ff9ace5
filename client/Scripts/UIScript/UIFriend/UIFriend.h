#pragma once

#include <cstdint>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/UIScript/UIFriend/PlayerCard.h"

class MyButton;
namespace engine {
class InputField;
}

enum class FriendGo : int32_t { Set, Add, Apply };  // the friends, applying to somebody, the applications received

// The friend window. Its opener asks for the friends; the models fill both lists when the answers come.
class UIFriend : public UIBase {
 public:
  engine::Ref<engine::Label> friendTitleTxt, friendTitleNum;
  engine::Ref<MyButton> closeFriendViewBtn, setFriendBtn, addFriendBtn, applyFriendBtn;
  engine::Ref<engine::Node> setFriendGo, addFriendGo, applyFriendGo;
  engine::Ref<engine::Node> content, applyContent;
  engine::Ref<engine::Node> noFriendMsgGo, noApplyMsgGo;

  engine::Ref<engine::Node> deleteFriendGo;
  engine::Ref<engine::Image> deleteFriendHeadImg;
  engine::Ref<engine::Label> deleteFriendNameTxt;
  engine::Ref<MyButton> cancelDeleteBtn, deleteBtn;

  engine::Ref<engine::Label> mySelfIDTxt;
  engine::Ref<engine::InputField> friendIDInput, remarkInput;
  engine::Ref<MyButton> copyBtn, sendApplyBtn;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override { FriendGoSetActive(FriendGo::Set); }
  void OnClosed() override;

  void SetFriendCount(int32_t curFriendCount, int32_t allFriendCount);
  void SetNoFriendMsgActive(bool isActive);
  void SetApplyFriendActive(bool isActive);  // the message that no applications wait
  void SetDeleteFriendActive(bool isActive);
  void SetDeleteFriendData(const PlayerCard& player);
  void ClearApplyFriendUIData();

 private:
  void FriendGoSetActive(FriendGo friendGo);
  void ChooseTab(FriendGo friendGo, const char* titleKey);
  void ClickSetFriendBtn();
  void ClickApplyFriendBtn();
  void ClickDeleteBtn();
  void ClickCopyBtn();
  void ClickSendApplyBtn();
};
