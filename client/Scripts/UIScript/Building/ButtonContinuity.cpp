#include "client/Scripts/UIScript/Building/ButtonContinuity.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/base/Time.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"

COMPONENT(ButtonContinuity, engine::Component)

void ButtonContinuity::Awake() {
  myButton = node->Get<MyButton>();
  const auto& settings = ConfigHelper::General(QuenmarkConfig::GeneralType::ConnectingClick);
  updateCount = static_cast<uint32_t>(std::max(settings.Int_Arg0, 1));
  updateRate = settings.Float_Arg0;
  if (settings.FloatList_Arg0.size() > 1) ConnectingClick = settings.FloatList_Arg0[1];
  EventCenter::AddListener<EventMsgType::UpgradeBuilding, &ButtonContinuity::Reset>(this);
}

void ButtonContinuity::OnPointerDown(const engine::PointerEvent&) {
  isNotTutorial = true;
  isDown = true;
}

void ButtonContinuity::Update() {
  if (!isDown || isTransfer || ConnectingClick <= 0) return;
  if (time > 1 / ConnectingClick) CountStep();
  time += engine::Time::Delta() * updateRate;
}

void ButtonContinuity::CountStep() {
  myButton->SetInteractable(false);  // so that the release is no click
  time = 0;
  ++number;
  ShowEffect();
  if (number >= updateCount) Send();
  if (++soundNumber > 1) {
    soundNumber = 0;
    PlayShortSound("building_levelup");
  }
  if (auto* animator = node->Get<engine::Animator>()) animator->SetTrigger("UI_Btn_Press");
}

void ButtonContinuity::ShowEffect() const {
  if (auto* view = Buildings().GetUiPbViewByTypeId(buildTypeID)) view->UpdateEffect();
}

void ButtonContinuity::Send() { NetWorkRequest::UpdateBuilding(buildTypeID, std::exchange(number, 0)); }

void ButtonContinuity::Reset() {
  const bool ofGuide = isDown && !isNotTutorial;
  isDown = false;
  isNotTutorial = false;
  time = 0;
  if (number) {
    ShowEffect();
    Send();
  }
  if (!ofGuide) return;
  AllowLater();  // the release went to the guide and not to this button
  MyLog::Log("引导结束");
  TutorialController& guide = TutorialController::Instance();
  guide.ReportStep(guide.CurID());
}

void ButtonContinuity::SetTransfer(bool value) {
  if (value && !isNotTutorial) Reset();
  if (value) isDown = false;
  isTransfer = value;
}

void ButtonContinuity::OnPointerUp(const engine::PointerEvent&) {
  Reset();
  AllowLater();
}

void ButtonContinuity::OnPointerExit(const engine::PointerEvent&) { Reset(); }

void ButtonContinuity::OnDisable() {
  Reset();
  if (myButton && !myButton->Interactable()) myButton->SetInteractable(true);
}

// In the next frame, when the release can't become a click any more.
void ButtonContinuity::AllowLater() {
  if (myButton->Interactable()) return;
  Invoke(0, [this] { myButton->SetInteractable(true); });
}
