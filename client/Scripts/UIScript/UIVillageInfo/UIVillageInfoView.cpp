/*
 * Shows the player's names, id, title and progress, and handles the panel's buttons. The view
 * registers itself with UIVillageInfoController, and Refresh asks that controller to load the
 * data, which comes back through the setters here. The mute states are not kept in the view:
 * AudioManager holds them, and ShowSwitches draws both buttons from it.
 */
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoView.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoController.h"
#include "engine/app/App.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"

COMPONENT(UIVillageInfoView, UIBase, FIELD(villageTitleText), FIELD(progressImage), FIELD(progressText),
          FIELD(titleAdditionText), FIELD(gdpText), FIELD(closeBtn), FIELD(iconImg), FIELD(copyIDBtn), FIELD(IDTxt),
          FIELD(playerIDText), FIELD(playerNameText), FIELD(playerChangeNameBtn), FIELD(talkGroupTxt),
          FIELD(copyGroupBtn), FIELD(musicBtn), FIELD(clipBtn))

namespace {

// The button needs an Image on its node and a Label in its children, as neither is tested. When
// muted, the picture turns fully transparent while the node stays active, and the label changes to
// the dark colour.
void ShowSwitch(bool isMuted, engine::Node* button, const char* name) {
  engine::Label* label = button->GetInChildren<engine::Label>();
  button->Get<engine::Image>()->SetColor({1, 1, 1, isMuted ? 0.0f : 1.0f});
  // The name is translated first and then put into the translated on or off text.
  label->SetText(Localization::Get(isMuted ? "SwitchOff" : "SwitchOn", Localization::Get(name)));
  label->SetColor(isMuted ? engine::Color{0.12f, 0.13f, 0.2f, 1} : engine::Color{0.75f, 1, 0.32f, 1});
}

}  // namespace

void UIVillageInfoView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(closeBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(musicBtn, [this] { OnSetMuteMainClick(); });
  UIUtils::ButtonAddListener(clipBtn, [this] { OnSetMuteClipClick(); });
  UIUtils::ButtonAddListener(copyIDBtn, [this] { Copy(IDTxt); });
  UIUtils::ButtonAddListener(copyGroupBtn, [this] { Copy(talkGroupTxt); });
  UIUtils::ButtonAddListener(playerChangeNameBtn, [] { UIManager::Instance().ShowUIForms("UIVillageInfoChangeName"); });
  // Refresh doesn't draw the switches, so they get their first look here.
  ShowSwitches();
}

// Has to run before Refresh, because the controller fills the panel through this pointer.
void UIVillageInfoView::SetViewToControl() { UIVillageInfoController::Instance().UIVillageInfoView = this; }

void UIVillageInfoView::Refresh() { UIVillageInfoController::Instance().RefreshDataInfo(); }

void UIVillageInfoView::SetVillageTitle(const std::string& titleName, const std::string& nickname) {
  // The nickname wins, and the title shows only when that is empty, so a caller with a nickname
  // may pass an empty title.
  villageTitleText->SetText(nickname.empty() ? titleName : nickname);
}

void UIVillageInfoView::SetPlayerID(const std::string& playerID) { IDTxt->SetText(playerID); }

void UIVillageInfoView::SetPlayerIDText(const std::string& text) { playerIDText->SetText(text); }

void UIVillageInfoView::SetPlayerName(const std::string& name, const std::string& playerID) {
  // With an empty name and the id 42, the label shows the localized default followed by 42. The id
  // isn't used otherwise, which is why the rename dialog can leave it empty.
  playerNameText->SetText(name.empty() ? Localization::Get("DefinePlayerName") + playerID : name);
}

void UIVillageInfoView::SetTitleAdditionText() {
  const float incomeRatio = SystemControl::Get<PlayerSystem>()->GetCurrentBaseIncome();
  // The income ratio becomes a percent text before it goes into the localized line.
  titleAdditionText->SetText(Localization::Get("TitleAdditional", FloatTools::StandardizedPercentValue(incomeRatio)));
}

void UIVillageInfoView::SetGdpInfo(const std::string& text) { gdpText->SetText(text); }

void UIVillageInfoView::SetTalkGroup(const std::string& text) { talkGroupTxt->SetText(text); }

void UIVillageInfoView::Copy(const engine::Label* label) {
  Message::PushKey("Copied");
  // Takes the text from the label itself, so the clipboard gets exactly what is shown.
  engine::App::SetClipboardText(label->Text());
}

void UIVillageInfoView::OnSetMuteMainClick() {
  AudioManager* audio = AudioManager::Instance();
  // Asks for the opposite of the manager's present state, and the redraw reads that state back
  // instead of assuming it.
  audio->MuteMainMusic(!audio->IsMusicMuted());
  ShowSwitches();
}

void UIVillageInfoView::OnSetMuteClipClick() {
  AudioManager* audio = AudioManager::Instance();
  // Sounds have a mute state of their own, so this leaves the music as it is.
  audio->MuteClipMusic(!audio->AreSoundsMuted());
  ShowSwitches();
}

// Draws both switches from the present state, so it can be called at any time after a change to
// either.
void UIVillageInfoView::ShowSwitches() {
  const AudioManager* audio = AudioManager::Instance();
  ShowSwitch(audio->IsMusicMuted(), musicBtn->node, "Music");
  ShowSwitch(audio->AreSoundsMuted(), clipBtn->node, "Sounds");
}
