#include "client/Scripts/UIScript/Building/UIBaseBuilding.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/EffectScript/CommitteeUpgrade.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/ButtonContinuity.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/base/Log.h"
#include "engine/draw/Label.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Type.h"
#include "tables/BuildingTables.h"
#include "tables/ServiceTables.h"
#include "tables/TableConfig.h"

COMPONENT(UIBaseBuilding, UIBase, FIELD(buildingName), FIELD(updateBtn), FIELD(normalSprite), FIELD(transferSprite),
          FIELD(buildingImage), FIELD(baseInfo), FIELD(topMark))

namespace {

bool upgradeAnimationState = false;

engine::Node* Smoke() {
  const UIBackGround* city = BackGroundController::Instance().uiBackGround;
  return city ? city->smook : nullptr;
}

// Hides the building while it takes its new looks; gives the seconds that this lasts.
float BeginTransformation(UIBaseBuilding& building) {
  EventCenter::Broadcast<EventMsgType::BackGroundMove>(true);
  UIUtils::TutorialPauseAllButtonClick();
  PlayShortSound("building_start");
  engine::Node* smoke = Smoke();
  if (smoke) {
    smoke->SetWorldPosition(building.node->WorldPosition());
    smoke->SetActive(true);
  }
  building.ChangedSpine();
  building.BuildTransfomistionUpdateUI();
  const engine::Animator* clips = smoke ? smoke->Get<engine::Animator>() : nullptr;
  return clips ? clips->CurrentLength() : 0;
}

void EndTransformation() {
  Buildings().isHaveUpgrade = false;
  UIUtils::TutorialAllowAllButtonClick();
  if (engine::Node* smoke = Smoke()) smoke->SetActive(false);
  EventCenter::Broadcast<EventMsgType::BackGroundMove>(false);
}

// Whatever fails on the way, the player gets the city back.
engine::Job WaitPlayBuilding(engine::Ref<UIBaseBuilding> building) {
  float seconds = 0;
  engine::Guard("transformation", [&] { seconds = BeginTransformation(*building); });
  co_await engine::Seconds(seconds);
  engine::Guard("UFOEnd", [] { EventCenter::Broadcast<EventMsgType::UFOEnd>(); });
  EndTransformation();
}

}  // namespace

bool UIBaseBuilding::UpgradeAnimationState() { return upgradeAnimationState; }

void UIBaseBuilding::SetUpgradeAnimationState(bool state) {
  upgradeAnimationState = state;
  MyLog::LogColor(FormatText("Change UpgradeAnimationState:{0}", state), DebugColorType::Yellow);
}

void UIBaseBuilding::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(updateBtn, [this](MyButton* button) { UpdateView(button); });
  EventCenter::AddListener<EventMsgType::GoldChange, &UIBaseBuilding::RefreshUpGradeBtnView>(this);
  EventCenter::AddListener<EventMsgType::GDPChange, &UIBaseBuilding::GDPRefreshUpGradeBtnView>(this);
}

void UIBaseBuilding::Refresh() {
  if (const auto* id = Data<int32_t>()) buildId = *id;
  UIBaseBuilding::BuildTransfomistionUpdateUI();
  RefreshUpGradeBtnView();
  ChangedSpine();
  SetSizeDelta();
}

void UIBaseBuilding::BuildTransfomistion(int32_t id) { buildId = id; }

void UIBaseBuilding::BuildTransfomistionUpdateUI() {
  const auto* row = Buildings().GetBuildingDefine(buildId);
  if (!row) return;
  buildTypeId = row->typeID;
  buildingName->SetText(row->buildName);
  topMark->SetActive(row->nextBuildID == 0);
}

void UIBaseBuilding::RefreshUpGradeBtnView() {
  BuildingModel* model = Buildings().GetBuildingModelById(buildId);
  updateBtn->node->SetActive(model && model->GoldIsViewUpgradeBtn(false));
}

void UIBaseBuilding::GDPRefreshUpGradeBtnView() {
  BuildingModel* model = Buildings().GetBuildingModelById(buildId);
  updateBtn->node->SetActive(model && model->GDPIsViewUpgradeBtn(false));
}

void UIBaseBuilding::ChangedSpine() {
  const auto* row = Buildings().GetBuildingDefine(buildId);
  const auto picture = row ? AtlasMgr::Instance().LoadSpriteByAtlas(row->buildingSpine) : nullptr;
  if (!picture) return;
  buildingImage->SetSprite(picture);
  buildingImage->SetNativeSize();
}

void UIBaseBuilding::ChangedSpine(bool isBuildUp) {
  if (isBuildUp) {
    engine::Job::Start(WaitPlayBuilding(this));
  } else {
    BuildTransfomistionUpdateUI();
    ChangedSpine();
    ShowTownUpdate();
  }
}

// What follows a town's new level hangs on the effect's end, so there is always one, if need be an empty one.
void UIBaseBuilding::ShowTownUpdate() {
  UIRoot* root = UIRoot::Instance();
  if (!root) return;
  const auto* row = ConfigHelper::tableConfig->GetFXEffectConfigByFX_Type(QuenmarkConfig::FXType::TownUpdate);
  std::shared_ptr<quor::AssetRequest> request;
  engine::Node* effect = row ? quor::Assets::InstantiateAssets(row->FX_Path, request) : nullptr;
  if (!effect) effect = engine::Node::Make("TownUpdate", nullptr);
  effect->SetParent(root->popupRoot);
  effect->Add<CommitteeUpgrade>()->assetRequest = std::move(request);
}

void UIBaseBuilding::TransferBtnSetActive(bool isTransfer) {
  const engine::Node* icon = updateBtn->node->Child(0);
  if (auto* image = icon ? icon->Get<engine::Image>() : nullptr) {
    image->SetSprite(isTransfer ? transferSprite : normalSprite);
  }
  if (auto* hold = updateBtn->node->Get<ButtonContinuity>()) hold->SetTransfer(isTransfer);
}

void UIBaseBuilding::SetSizeDelta() {
  const auto& picture = buildingImage->Sprite();
  if (!picture) return;
  baseInfo->SetAnchoredPosition({0, picture->area.height / 2});
  baseInfo->SetSize({picture->area.width, picture->area.height});
}
