#include "client/Scripts/UIScript/UIPVE/UIPVEPanelInfo.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Request/UIArena.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UISupervisor/IdentityType.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "tables/BattleTables.h"
#include "tables/CommonTables.h"
#include "tables/FloatTools.h"

COMPONENT(UIPVEPanelInfo, UIBase, FIELD(titleText), FIELD(otherPowerText), FIELD(NPCAvater), FIELD(selfPowerText),
          FIELD(avater), FIELD(AvaterBtn), FIELD(PowerAdditionText), FIELD(plotBtn), FIELD(closeBtn),
          FIELD(PetListPartent))

static std::string AllPowerText(int64_t power) {
  return Localization::Get("AllPower", TokenNum(power).TokenCountText());
}

void UIPVEPanelInfo::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(plotBtn, [this] { OnClick(); });
  UIUtils::ButtonAddListener(closeBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(AvaterBtn, [] {
    UIManager::Instance().ShowUIForms("UISupervisorView", UIPVEController::Instance().model->spvsrID(),
                                      IdentityType::PVE);
  });
  onEnteredAction = [] { TutorialController::Instance().SetStateMachine(); };
}

void UIPVEPanelInfo::SetViewToControl() { UIPVEController::Instance().infoView = this; }

// The arena's rival is only known from the server's answer; it borrows the portrait of the map's stage.
void UIPVEPanelInfo::Refresh() {
  const QuenmarkConfig::PVEDefine* stage = UIPVEController::Instance().model->GetShownConfig();
  UpdateAvater();
  NPCAvater->SetSprite(stage ? AtlasMgr::Instance().LoadSpriteByAtlas(stage->npc_head_pic) : nullptr);
  closeBtn->node->SetActive(!IsArena());
  if (IsArena()) {
    titleText->SetText(Localization::Get("ArenaTitle"));
    otherPowerText->SetText(Localization::Get("AllPower", "???"));
  } else if (stage) {
    titleText->SetText(stage->PointName);
    otherPowerText->SetText(AllPowerText(stage->Power));
  }
}

// The picker lies above this panel, and the supervisor can gain a level or a skin there.
void UIPVEPanelInfo::Update() {
  if (UIPVEController::Instance().model->PveGDPAddition() != PowerAddition) UpdateAvater();
}

void UIPVEPanelInfo::UpdateAvater() {
  const UIPVEModel& model = *UIPVEController::Instance().model;
  const Supervisor* const supervisor = model.supervisor();
  PowerAddition = model.PveGDPAddition();
  avater->node->SetActive(supervisor != nullptr);
  if (supervisor) avater->SetSprite(supervisor->resultImg);
  PowerAdditionText->SetText(supervisor ? Localization::Get("PVEPowerAddition", FloatTools::PercentText(PowerAddition))
                                        : "");
  SetPetInfo();
}

void UIPVEPanelInfo::SetPetInfo() {
  const auto pets = SystemControl::Get<PlayerSystem>()->GetPetList(PowerAddition);
  int64_t selfPower = 0;
  for (int i = 0; i < PetListPartent->ChildCount(); ++i) {
    engine::Node* const cell = PetListPartent->Child(i);
    cell->SetActive(i < std::ssize(pets));
    if (!cell->ActiveSelf()) continue;
    cell->GetInChildren<engine::Label>()->SetText(ToText(pets[i].Power));
    cell->Find("Image/Avater")->Get<engine::Image>()->SetSprite(pets[i].Avater);
    selfPower += pets[i].Power;
  }
  selfPowerText->SetText(AllPowerText(selfPower));
}

void UIPVEPanelInfo::OnClick() {
  SDKTool::OnAdsModuleActived(QuenmarkConfig::FucntionModuleType::PVE);
  CloseUIBase();
  if (IsArena()) return NetWorkRequest::ArenaChallenge();
  UIPVEController::Instance().model->PveChallenge([] { UIPVEController::Instance().ShowPKView(); });
}
