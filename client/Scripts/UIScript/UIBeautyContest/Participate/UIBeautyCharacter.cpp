/*
 * Fills one card of the participation form and turns its toggle into the contest's choice of
 * supervisor. Show sets the toggle without notifying and then runs the handler of a tap itself, so
 * check mark, particles and chosen ID are updated in one place.
 */
#include "client/Scripts/UIScript/UIBeautyContest/Participate/UIBeautyCharacter.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "engine/scene/Type.h"

COMPONENT(UIBeautyCharacter, UICharacter, FIELD(selfToggle), FIELD(beautyPop), FIELD(particles), FIELD(checkMarkTxt))
COMPONENT(ListBeautyChar, engine::Component, FIELD(charList))

void UIBeautyCharacter::Awake() {
  UIUtils::ToggleAddListener(selfToggle, [this](bool isOn) { OnBeautyCharClicked(isOn); });
}

void UIBeautyCharacter::Show(const Supervisor& supervisor, bool isChosen) {
  ShowIdentity(supervisor);
  ShowPieceProgress(supervisor, *numProgress, *picProgress);
  ShowFigure(supervisor);
  beautyPop->SetText(ToText(StartingPopularity(supervisor)));
  selfToggle->SetInteractable(supervisor.Owned());
  selfToggle->SetOnWithoutNotify(isChosen);
  OnBeautyCharClicked(isChosen);
}

void UIBeautyCharacter::OnBeautyCharClicked(bool isOn) {
  if (spvsrID == 0) return MyLog::Log("祭司ID未被赋值");
  MyLog::Log("祭司{0}被点击,{1}", spvsrID, isOn);
  checkMarkTxt->node->SetActive(isOn);
  if (!isOn) return particles->Stop();
  // The first switch-on finds tmpID at 0 and stays silent, so a fresh card that Show preselects
  // makes no click sound.
  if (tmpID != 0) PlayShortSound("ui_btn");
  tmpID = spvsrID;
  particles->Play();
  BeautyContestController::Instance().SetGameBeautyID(spvsrID);
}
