#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/EffectScript/ChangeSpineAni.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/ButtonContinuity.h"
#include "client/Scripts/UIScript/ProgressAdd/ProgressUpdate.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/base/Time.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Type.h"
#include "tables/BuildingTables.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"

COMPONENT(UIProductBuilding, UIBaseBuilding, FIELD(spineParent), FIELD(recycleGoldButton), FIELD(buildingInfoBtn),
          FIELD(setSupervisorBtn), FIELD(supervisorImageBtn), FIELD(redPoint), FIELD(progressUpdate), FIELD(goldDisTxt),
          FIELD(tipsExtensionCount), FIELD(progressBarNumber), FIELD(progressAnimation), FIELD(goldProgressAni),
          FIELD(Progress), FIELD(profitCoinText), FIELD(profitGDPText), FIELD(powerUpgradeText),
          FIELD(committeeLimitTxt), OPTIONAL_FIELD(supervisorSkeleton), OPTIONAL_FIELD(changeSpineAni))

void UIProductBuilding::Awake() {
  UIBaseBuilding::Awake();
  goldBtnRefreshTime = ConfigHelper::General(QuenmarkConfig::GeneralType::ProductBuildingRefresh).Int_Arg0;
  UIUtils::ButtonAddListener(buildingInfoBtn, [this] { OnBuildingInfoClicked(); });
  UIUtils::ButtonAddListener(recycleGoldButton, [this] { OnReceivingGoldClicked(); });
  UIUtils::ButtonAddListener(setSupervisorBtn, [this] { OnSetSupevisorBtnClicked(); });
  UIUtils::ButtonAddListener(supervisorImageBtn, [this] { OnSupervisorImageBtnClicked(); });
  EventCenter::AddListener<EventMsgType::CommitteeUpgrade, &UIBaseBuilding::RefreshUpGradeBtnView>(this);
  EventCenter::AddListener<EventMsgType::ProductBuildingUpdate, &UIBaseBuilding::RefreshUpGradeBtnView>(this);
  EventCenter::AddListener<EventMsgType::CommitteeUpgrade, &UIProductBuilding::ShowCommitteeLimit>(this);
  EventCenter::AddListener<EventMsgType::ProductBuildingUpdate, &UIProductBuilding::ShowCommitteeLimit>(this);
  EventCenter::AddListener<EventMsgType::SpvsrWorkChanged, &UIProductBuilding::IsHasNotOnDuty>(this);
}

void UIProductBuilding::Refresh() {
  UIBaseBuilding::Refresh();
  ProductBuildingModel* model = Model();
  if (!model) return;
  tipsExtensionCount->SetText(std::to_string(model->curLevel));
  SetBuildingUpgradeProgress(model->GetCurStarPrgress());
  SetSupervisorView();
  SetProgressUpdateSpeed(model->InitProgressSpeed());
  GoldViewRefreh();
  TransferBtnSetActive(model->WhetherToSwitchPictures());
  for (engine::Label* label : {profitCoinText.get(), profitGDPText.get(), powerUpgradeText.get()}) {
    label->node->SetActive(false);
  }
  IsHasNotOnDuty();
  SetProgressActive();
  ShowCommitteeLimit();
  if (auto* hold = updateBtn->node->Get<ButtonContinuity>()) hold->buildTypeID = buildTypeId;
}

ProductBuildingModel* UIProductBuilding::Model() const { return Buildings().GetPbModelByTypeId(buildTypeId); }

void UIProductBuilding::UpdateView(MyButton*) {
  ProductBuildingModel* model = Model();
  if (!model || !model->GoldIsViewUpgradeBtn(false) || Buildings().isHaveUpgrade) return;
  if (model->WhetherToSwitchPictures()) return NetWorkRequest::UpgradeBuilding(buildTypeId);
  PlayShortSound("building_levelup");
  UpdateEffect();
  NetWorkRequest::UpdateBuilding(buildTypeId, 1);
}

void UIProductBuilding::UpdateEffect() {
  constexpr double FlyGoldlimitTime = 0.4;
  FXManager* effects = FXManager::Instance();
  if (effects && engine::Time::Now() > NextFlyTime) {
    NextFlyTime = engine::Time::Now() + FlyGoldlimitTime;
    effects->DoFlyGdp(parentRectTransform()->WorldPosition());
  }
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) {
    city->PlayBuildingUpgrade(parentRectTransform()->AnchoredPosition());
  }
}

void UIProductBuilding::BuildTransfomistion(int32_t id) {
  UIBaseBuilding::BuildTransfomistion(id);
  ChangedSpine(true);
  SetSizeDelta();
}

void UIProductBuilding::BuildTransfomistionUpdateUI() {
  UIBaseBuilding::BuildTransfomistionUpdateUI();
  if (const auto* model = Model()) tipsExtensionCount->SetText(std::to_string(model->curLevel));
  ShowCommitteeLimit();
}

void UIProductBuilding::ShowCommitteeLimit() {
  const auto* model = Model();
  const auto& committee = Buildings().committeeModel;
  const bool hasNext = model && committee && !Buildings().BuildIsMaxLevel(buildId, model->level);
  const int32_t limit = hasNext ? Buildings().GetBuildUpgradeLimit(buildId, model->level + 2) : 0;
  const bool isWaiting = hasNext && committee->level < limit;
  committeeLimitTxt->node->SetActive(isWaiting);
  if (isWaiting) committeeLimitTxt->SetText(Localization::Get("WaitsForCommittee", limit));
}

void UIProductBuilding::OnBuildingInfoClicked() {
  const ProductBuildingModel* model = Model();
  const auto* row = Buildings().GetBuildingDefine(buildId);
  if (!model || !row) return;
  if (Buildings().BuildIsMaxLevel(buildId, model->level)) {
    return Message::PushKey("BuildingLvReachedHigh", row->buildName);
  }
  MyLog::Log("建筑升级条件查看");
  if (const auto* step = model->GetBuildingLevelDefine()) {
    UIManager::Instance().ShowUIForms("UIBuildingDetails", buildId, step->CurrentLevel);
  }
}

void UIProductBuilding::OnSetSupevisorBtnClicked() {
  MyLog::Log("点击设置主管");
  Buildings().ShowUISupervisor(buildTypeId);
}

void UIProductBuilding::OnSupervisorImageBtnClicked() { Buildings().ShowUIRemoveSupervisor(buildTypeId); }

static engine::Ref<UIProductBuilding> lastCollected;

void UIProductBuilding::OnReceivingGoldClicked() {
  lastCollected = this;
  NetWorkRequest::CollectCoins(buildTypeId);
}

// The server may have paid. If it hasn't, it keeps the coins for the next tap.
void UIProductBuilding::OnCollectionLost() {
  if (lastCollected) lastCollected->UpdateBuildResetTimer();
}

void UIProductBuilding::CollectCoins(uint64_t collectCoins, uint64_t allCoins) {
  spineParent->Play();
  PlayShortSound("bubble");
  UpdateBuildResetTimer();
  if (FXManager* effects = FXManager::Instance()) effects->DoFlyGold(parentRectTransform()->WorldPosition());
  ProfitCoinTextAni(std::to_string(collectCoins));
  SDKTool::OnCurrencyOutPutEvent(std::to_string(collectCoins), "建筑生产获得金币", "", ConstDefine::Coin);
  SystemControl::Get<PlayerSystem>()->Player()->goldNum = ConvertTokenTools::UlongConverToTokenNum(allCoins);
  EventCenter::Broadcast<EventMsgType::GoldChange>();
}

void UIProductBuilding::UpdateBuildingView() { Buildings().BuildUpdate(buildId); }

void UIProductBuilding::UpdateBuildResetTimer() {
  Timer::Cancel(recycleBtnTimer);
  recycleGoldButton->node->SetActive(false);
  recycleBtnTimer = Timer::Register(this, static_cast<float>(goldBtnRefreshTime),
                                    [this] { recycleGoldButton->node->SetActive(true); });
}

void UIProductBuilding::PowerTextAni(uint32_t power) { ShowForAMoment(powerUpgradeText, "+" + std::to_string(power)); }

void UIProductBuilding::ProfitGdpTextAni(const std::string& storage) {
  ShowForAMoment(profitGDPText, "+" + ConvertTokenTools::ConverToString(storage));
}

void UIProductBuilding::ProfitCoinTextAni(const std::string& storage) {
  ShowForAMoment(profitCoinText, "+" + ConvertTokenTools::ConverToString(storage));
}

void UIProductBuilding::ShowForAMoment(engine::Label* label, const std::string& text) {
  if (label->node->ActiveSelf()) return;
  label->node->SetActive(true);
  label->SetText(text);
  label->Invoke(1.1f, [label] { label->node->SetActive(false); });
}

void UIProductBuilding::GoldViewRefreh() {
  if (const auto* model = Model()) {
    goldDisTxt->SetText(Localization::Get("GoldOutPut", model->CoinRate.TokenCountText()));
  }
}

void UIProductBuilding::SetBuildingUpgradeProgress(float progress) {
  progressBarNumber->SetText(FloatTools::StandardizedPercentValueOneDecimalPlace(progress));
  progressAnimation->Play();
}

void UIProductBuilding::SetProgressActive() {
  const auto* row = Buildings().GetBuildingDefine(buildId);
  Progress->SetActive(row && row->nextBuildID != 0);
}

void UIProductBuilding::SetProgressUpdateSpeed(float speed) { progressUpdate->speed = speed; }

void UIProductBuilding::SetSupervisorView() {
  const Supervisor* supervisor = Buildings().GetPbModelSpvrById(buildId);
  IsShowSupervisorObj(supervisor);
  if (!supervisor) return;
  if (supervisorSkeleton) {
    supervisorSkeleton->data = supervisor->superBuildSkeletonData;
    supervisorSkeleton->Initialize(true);
    if (changeSpineAni) changeSpineAni->StartIdle();
  }
  GoldViewRefreh();
  PlayShortSound("role_onduty");
}

void UIProductBuilding::RemoveSupervisorView() {
  PlayShortSound("role_offduty");
  IsShowSupervisorObj(false);
}

void UIProductBuilding::IsShowSupervisorObj(bool isShow) {
  setSupervisorBtn->node->SetActive(!isShow);
  supervisorImageBtn->node->SetActive(isShow);
  goldProgressAni->SetActive(isShow);
  progressUpdate->SetImageColor(isShow);
}

void UIProductBuilding::IsHasNotOnDuty() {
  redPoint->node->SetActive(SupervisorController::Instance().IsThereAnIdleSupervisor());
}
