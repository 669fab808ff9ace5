#include "client/Scripts/UIScript/UILive/UILivePreparation.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/UILive.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UISupervisor/IdentityType.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UICharacter.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"
#include "tables/ItemTables.h"

const char* const* EnumNames(RiskType) {
  static const char* const names[] = {"High", "Medium", "Low", nullptr};
  return names;
}

COMPONENT(UIRisk, engine::Component, FIELD(riskType), FIELD(riskToggle), FIELD(riskDesTxt), FIELD(riskDegreeTxt),
          FIELD(reduceValueTxt), FIELD(liftIncomeTxt))
COMPONENT(UILivePreparation, UIBase, FIELD(spvsrName), FIELD(level), FIELD(pieceImage), FIELD(numProgress),
          FIELD(picProgress), FIELD(spineRoot), FIELD(riskTxt), FIELD(changeBtn), FIELD(uiRisksList),
          FIELD(startLiveBtn), FIELD(closeBtn), FIELD(normalChooseRiskType))

void UIRisk::Awake() {
  UIUtils::ToggleAddListener(riskToggle, [this](bool isOn) { OnRiskToggleClicked(isOn); });
}

int32_t UIRisk::riskId() const {
  return ConfigHelper::General(QuenmarkConfig::GeneralType::Live).intList_Arg0.at(static_cast<size_t>(riskType));
}

void UIRisk::Assignment(float hostBonus) {
  const auto* row = LiveController::GetRiskTemplateById(riskId());
  if (!row) return;
  riskDesTxt->SetText(row->Des);
  riskDegreeTxt->SetText(FloatTools::StandardizedPercentValue(row->RiskDegree));
  reduceValueTxt->SetText("+" + FloatTools::StandardizedPercentValue(hostBonus));
  liftIncomeTxt->SetText(FloatTools::StandardizedPercentValue(row->IncreaseRevenue));
}

void UIRisk::OnRiskToggleClicked(bool isOn) {
  if (!isOn) return;
  PlayShortSound("ui_btn");
  MyLog::Log("riskId{0}", riskId());
  LiveController::Instance().ChangeRiskId(riskId());
}

void UILivePreparation::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(changeBtn, [] {
    UIManager::Instance().ShowUIForms("UISupervisorView", LiveController::Instance().GetSupervisorId(),
                                      IdentityType::Anchor);
  });
  UIUtils::ButtonAddListener(startLiveBtn, [this] { OnStartLiveBtnClicked(); });
  UIUtils::ButtonAddListener(closeBtn, [this] { CloseUIBase(); });
  EventCenter::AddListener<EventMsgType::SpvsrSkinChanged, &UILivePreparation::OnSpvsrSkinChanged>(this);
}

void UILivePreparation::SetViewToControl() { LiveController::Instance().uiLivePreparation = this; }

void UILivePreparation::ChangedSupervisor() {
  ShowHost();
  SetDefaultStrategy();
}

void UILivePreparation::ShowHost() {
  const Supervisor* host = LiveController::Instance().GetSupervisor();
  if (!host) return;
  spvsrName->SetText(host->Name);
  level->SetText(std::to_string(host->Level));
  pieceImage->SetSprite(host->PieceSprite);
  ShowPieceProgress(*host, *numProgress, *picProgress, Localization::Get("LiveHostAtTop"));
  SpineAnimationTool::ChangeSpinePrefab(*host->aniPrefab, spineRoot);
  riskTxt->SetText(FloatTools::StandardizedPercentValue(host->EComRisk()));
  for (UIRisk* option : uiRisksList) option->Assignment(host->EComRisk());
}

void UILivePreparation::SetDefaultStrategy() {
  for (UIRisk* option : uiRisksList) {
    const bool isDefault = option->riskType == normalChooseRiskType;
    option->riskToggle->SetOnWithoutNotify(isDefault);
    if (isDefault) LiveController::Instance().ChangeRiskId(option->riskId());
  }
}

void UILivePreparation::OnStartLiveBtnClicked() {
  LiveController& live = LiveController::Instance();
  if (live.StartLive()) NetWorkRequest::StartLive(live.liveModel->curRiskId, live.GetSupervisorId());
}

// A skin also changes the host's bonus.
void UILivePreparation::OnSpvsrSkinChanged(int32_t spvsrID) {
  const int32_t hostId = LiveController::Instance().GetSupervisorId();
  if (spvsrID == hostId) return ShowHost();
  MyLog::LogColor(
      FormatText("UILivePreparation:换装主管ID与刷新不符！换装主管id:{0}, 刷新页面主管ID:{1}", spvsrID, hostId),
      DebugColorType::Yellow);
}
