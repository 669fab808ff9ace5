#pragma once

#include <string>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"

// Who the player is and how far the village has come, with the switches for music and sounds.
class UIVillageInfoView : public UIBase {
 public:
  engine::Ref<engine::Label> villageTitleText;
  engine::Ref<engine::Image> progressImage;
  engine::Ref<engine::Label> progressText;
  engine::Ref<engine::Label> titleAdditionText;
  engine::Ref<engine::Label> gdpText;
  engine::Ref<MyButton> closeBtn;
  engine::Ref<engine::Image> iconImg;
  engine::Ref<MyButton> copyIDBtn;
  engine::Ref<engine::Label> IDTxt;
  engine::Ref<engine::Label> playerIDText;  // a footnote, empty unless it is set
  engine::Ref<engine::Label> playerNameText;
  engine::Ref<MyButton> playerChangeNameBtn;
  engine::Ref<engine::Label> talkGroupTxt;
  engine::Ref<MyButton> copyGroupBtn;
  engine::Ref<MyButton> musicBtn;
  engine::Ref<MyButton> clipBtn;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

  void SetVillageTitle(const std::string& titleName, const std::string& nickname);
  void SetPlayerID(const std::string& playerID);
  void SetPlayerIDText(const std::string& text);
  void SetPlayerName(const std::string& name, const std::string& playerID);  // the id stands in for a missing name
  void SetTitleAdditionText();
  void SetGdpInfo(const std::string& text);
  void SetTalkGroup(const std::string& text);

 private:
  static void Copy(const engine::Label* label);
  void OnSetMuteMainClick();
  void OnSetMuteClipClick();
  void ShowSwitches();
};
