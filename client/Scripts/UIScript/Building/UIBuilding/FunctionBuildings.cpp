#include "client/Scripts/UIScript/Building/UIBuilding/FunctionBuildings.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "engine/scene/Type.h"
#include "tables/BuildingTables.h"

COMPONENT(UICommittee, UIBaseBuilding, FIELD(clickBtn))
COMPONENT(UIEComBuilding, UIBaseBuilding, FIELD(ecomBuildingBtn))
COMPONENT(UIMerchantBuilding, UIBaseBuilding, FIELD(merBuildingBtn))

void UIFunctionBuilding::UpdateView(MyButton*) { Buildings().BuildUpdate(buildId); }

void UIFunctionBuilding::BuildTransfomistion(int32_t id) {
  UIBaseBuilding::BuildTransfomistion(id);
  RefreshUpGradeBtnView();
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) {
    city->PlayBuildingUpgrade(parentRectTransform()->AnchoredPosition());
  }
  ChangedSpine(HasSmoke());
  SetSizeDelta();
}

void UICommittee::Awake() {
  UIBaseBuilding::Awake();
  UIUtils::ButtonAddListener(clickBtn, [this] { ShowDeatails(); });
  EventCenter::AddListener<EventMsgType::CommitteeUpgrade, &UIBaseBuilding::RefreshUpGradeBtnView>(this);
}

void UICommittee::SetViewToControl() { Buildings().uiCommittee = this; }

void UICommittee::Refresh() {
  UIBaseBuilding::Refresh();
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) city->CreateTyphonPrefab();
}

void UICommittee::BuildTransfomistion(int32_t id) {
  UIFunctionBuilding::BuildTransfomistion(id);
  TopInfoController::Instance().UpdateCommitteeHead(Buildings().GetCommitteeImage());
}

void UICommittee::ShowDeatails() {
  if (Buildings().BuildIsMaxLevel(buildId, 1)) return Message::PushKey("CmtLvReachedHigh");
  MyLog::Log("村委会升级条件查看");
  const BuildingModel* model = Buildings().GetBuildingModelById(buildId);
  const auto* row = model ? model->GetCurBuildDefine() : nullptr;
  if (row && row->nextBuildID > 0) UIManager::Instance().ShowUIForms("UIBuildingDetails", row->nextBuildID);
}

void UIEComBuilding::Awake() {
  UIBaseBuilding::Awake();
  UIUtils::ButtonAddListener(ecomBuildingBtn, [this] { OnEComBtnClicked(); });
  EventCenter::AddListener<EventMsgType::CommitteeUpgrade, &UIBaseBuilding::RefreshUpGradeBtnView>(this);
  EventCenter::AddListener<EventMsgType::FunctionBuidlingUpgrade, &UIBaseBuilding::RefreshUpGradeBtnView>(this);
}

void UIEComBuilding::SetViewToControl() { Buildings().uieComBuilding = this; }

void UIEComBuilding::OnEComBtnClicked() {
  if (UIMenu* menu = MenuController::Instance().menuView) menu->OnManoClicked(ManoType::ecomBuild);
}

void UIMerchantBuilding::Awake() {
  UIBaseBuilding::Awake();
  UIUtils::ButtonAddListener(merBuildingBtn, [this] { OnMerchantBtnClicked(); });
}

void UIMerchantBuilding::SetViewToControl() { Buildings().uiMerchantBuilding = this; }

void UIMerchantBuilding::BuildTransfomistion(int32_t id) {
  UIFunctionBuilding::BuildTransfomistion(id);
  ExploreController::Instance().CheckDot();
}

void UIMerchantBuilding::OnMerchantBtnClicked() {
  MyLog::Log("打开招商界面");
  if (UIMenu* menu = MenuController::Instance().menuView) menu->OnManoClicked(ManoType::merchantBuild);
}
