/*
 * Draws a roster card for the job that the picker is about, and opens the detail form when the
 * card is tapped. Show lets the base class fill in the common parts, then asks StateOfCard which
 * button and tag fit the supervisor. StateOfCard only returns text keys, and Show turns them into
 * visibility and localized text.
 */
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UISpvsrCharacter.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailController.h"
#include "engine/scene/Type.h"

COMPONENT(UISpvsrCharacter, UICharacter, FIELD(selfbtn), FIELD(multiFuncBtn), FIELD(fucnBtnTxt), FIELD(desBtn),
          FIELD(description), FIELD(property), FIELD(proTxt), FIELD(redDot))
COMPONENT(ListSpvsrChar, engine::Component, FIELD(charList))

void UISpvsrCharacter::Awake() {
  UIUtils::ButtonAddListener(selfbtn, [this] { OnSupervisorInfoClicked(); });
}

void UISpvsrCharacter::OnSupervisorInfoClicked() const {
  // The id is 0 until ShowIdentity has run, so a tap on an unfilled card opens nothing.
  if (spvsrID == 0) return MyLog::Log("祭司ID未被赋值");
  MyLog::Log("祭司{0}被点击", spvsrID);
  UISpvsrDetailController::Instance().SetModelId(spvsrID);
  UIManager::Instance().ShowUIForms("UISpvsrDetailView", spvsrID);
}

namespace {

// The text keys of a card's function button and tag; null hides it.
struct CardState {
  const char* button = nullptr;
  const char* tag = nullptr;
};

// Only Anchor and PVE compare with `chosenID`. Building and Enterprise offer the button even to a
// busy supervisor: one with a BuildingTypeID of 3 gets both "Work" and the "AlreadyOnWork" tag in
// the Building picker.
CardState StateOfCard(const Supervisor& supervisor, IdentityType purpose, int32_t chosenID) {
  if (!supervisor.Owned()) return {};
  const bool isChosen = supervisor.ID == chosenID;
  const char* onDuty = supervisor.BuildingTypeID ? "AlreadyOnWork" : nullptr;
  switch (purpose) {
    case IdentityType::Anchor: return isChosen ? CardState{.tag = "AlreadyOnline"} : CardState{.button = "Switch"};
    case IdentityType::PVE: return isChosen ? CardState{.tag = "AlreadyOnTheWay"} : CardState{.button = "Fight"};
    case IdentityType::Building: return {"Work", onDuty};
    case IdentityType::Enterprise: return {"Work", supervisor.EnterpriseID ? "AlreadyOnWork" : nullptr};
    default: return {.tag = onDuty};
  }
}

}  // namespace

void UISpvsrCharacter::Show(const Supervisor& supervisor, IdentityType purpose, int32_t chosenID) {
  ShowIdentity(supervisor);
  ShowPieceProgress(supervisor, *numProgress, *picProgress);
  ShowFigure(supervisor);
  const auto [button, tag] = StateOfCard(supervisor, purpose, chosenID);
  // Both parts are switched on every call, so a card that is filled again keeps nothing from the
  // supervisor before.
  multiFuncBtn->node->SetActive(button != nullptr);
  desBtn->SetActive(tag != nullptr);
  if (button) fucnBtnTxt->SetText(Localization::Get(button));
  if (tag) description->SetText(Localization::Get(tag));
}
