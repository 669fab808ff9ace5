#include "client/Scripts/UIScript/UIMano/UIManoView.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/RedDotOptimized/ReddotUI.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"

COMPONENT(UIManoView, UIBase, FIELD(econBtn), FIELD(beautyBtn), FIELD(merchantBtn), FIELD(eComLockObj),
          FIELD(beautyLockObj), FIELD(explorLockObj), FIELD(parent))

std::vector<UIManoView::Tab> UIManoView::Tabs() const {
  const BuildingController& city = Buildings();
  return {{ManoType::ecomBuild, econBtn, eComLockObj, "UIECom", city.eComBuildingModel != nullptr},
          {ManoType::beautyBuild, beautyBtn, beautyLockObj, "UIBeautyStageView", true},
          {ManoType::merchantBuild, merchantBtn, explorLockObj, "UIExplore", city.merchantBuildingModel != nullptr}};
}

void UIManoView::Awake() {
  UIBase::Awake();
  EventCenter::AddListener<EventMsgType::EcomBuilding, &UIManoView::OnEcomBuilding>(this);
  for (const Tab& tab : Tabs()) UIUtils::ButtonAddListener(tab.button, [this, type = tab.type] { SwitchTo(type); });
}

void UIManoView::SetViewToControl() { MenuController::Instance().manoView = this; }

// A page of the hidden hub would never finish closing.
void UIManoView::OnEcomBuilding() {
  if (node->ActiveSelf()) Refresh();
}

void UIManoView::Refresh() {
  RefreshTabs();
  const ManoType wanted = Data<ManoType>() ? *Data<ManoType>() : ManoType::beautyBuild;
  const std::vector<Tab> tabs = Tabs();
  const auto tab = std::ranges::find(tabs, wanted, &Tab::type);
  if (tab == tabs.end()) return MyLog::LogError("未找到该类型的UI:{0}", static_cast<int32_t>(wanted));
  SwitchTo(tab->type);
}

void UIManoView::RefreshTabs() {
  for (const Tab& tab : Tabs()) {
    tab.lock->SetActive(!tab.isBuilt);
    ReddotUI::Allow(*tab.button->node, tab.isBuilt);
    if (isTabChosen && tab.type == curUIBaseState) {
      tab.button->SelectedClick();
    } else if (!tab.isBuilt) {
      tab.button->PauseClick();
    } else {
      tab.button->AllowClick();
    }
  }
}

// Another page closes first; whichever tab is chosen by then gets its turn.
void UIManoView::SwitchTo(ManoType tab) {
  curUIBaseState = tab;
  isTabChosen = true;
  RefreshTabs();
  if (!cacheUIBase || cacheUIBase->myName == Tabs()[static_cast<size_t>(tab)].page) return ShowPage();
  cacheUIBase->onClosedAction = [this] { ShowPage(); };
  cacheUIBase->OnExit();
}

void UIManoView::ShowPage() {
  if (cacheUIBase) cacheUIBase->onClosedAction = nullptr;
  const bool opensNews = curUIBaseState == ManoType::ecomBuild;
  const char* page = Tabs()[static_cast<size_t>(curUIBaseState)].page;
  cacheUIBase = UIManager::Instance().ShowUIPrefabs(page, parent, opensNews ? std::any(true) : std::any(), true);
  if (cacheUIBase) cacheUIBase->onEnteredAction = [] { TutorialController::Instance().SetStateMachine(); };
}
