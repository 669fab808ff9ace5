#include "client/Scripts/UIScript/UIMenu/UIMenu.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/UIPVP.h"
#include "client/Scripts/RedDotOptimized/ReddotUI.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/Settings.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"

COMPONENT(UIMenu, UIBase, FIELD(ManoBtn), FIELD(PVEBtn), FIELD(BuildingBtn), FIELD(PVPBtn), FIELD(IslandBtn),
          FIELD(Hand))

namespace {

constexpr const char* handSeen = "PVEWeakTutorial";

TokenNum Gdp() { return SystemControl::Get<PlayerSystem>()->GetGdp(); }

}  // namespace

void UIMenu::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(ManoBtn, [this] { OnManoClicked(ManoType::beautyBuild); });
  UIUtils::ButtonAddListener(PVEBtn, [this] { OnPVEClicked(); });
  UIUtils::ButtonAddListener(BuildingBtn, [this] { OnBuildingClicked(); });
  UIUtils::ButtonAddListener(PVPBtn, [this] { OnCharmCityBtnClicked(); });
  UIUtils::ButtonAddListener(IslandBtn, [this] { OnIslandBtnClicked(); });
  EventCenter::AddListener<EventMsgType::GDPChange, &UIMenu::UnlockTabs>(this);
  EventCenter::AddListener<EventMsgType::GDPChange, &UIMenu::ShowWeakTutorial>(this);
  EventCenter::AddListener<EventMsgType::TutorialStatus, &UIMenu::OnGuideShown>(this);
}

void UIMenu::Start() {
  lockedTabs = {ManoBtn, PVEBtn, PVPBtn, IslandBtn};
  for (MyButton* tab : lockedTabs) {
    tab->PauseClick();
    ReddotUI::Allow(*tab->node, false);
  }
  OnBuildingClicked();
  UnlockTabs();
  ShowWeakTutorial();
}

void UIMenu::SetViewToControl() { MenuController::Instance().menuView = this; }

void UIMenu::Refresh() { UnlockTabs(); }

void UIMenu::OnBuildingClicked() {
  ChangeBtnInteractable(BuildingBtn);
  UIManager::Instance().CloseUIToAllPage();
}

void UIMenu::OnManoClicked(ManoType manoBuilding) { OpenPage(ManoBtn, "UIManoView", manoBuilding); }

void UIMenu::OnPVEClicked() {
  if (IsHandDue()) engine::Settings::SetInt(handSeen, 1);
  ShowWeakTutorial();
  OpenPage(PVEBtn, "UITrainingView");
}

void UIMenu::OnIslandBtnClicked() {
  ChangeBtnInteractable(IslandBtn);
  UIIslandDevelopmentController::Instance().AskOpenIslandView();
}

void UIMenu::OnCharmCityBtnClicked() {
  if (!MenuController::Instance().menuModel->GetCharmCityUnlock()) return OpenPage(PVPBtn, "UIPVPMask");
  // The ladder asks the server first, and becomes the present tab with its answer.
  quor::Assets::RemoveAndUnloadUnused();
  NetWorkRequest::PVPInit();
}

void UIMenu::OpenPage(MyButton* tab, const std::string& form, std::any data) {
  ChangeBtnInteractable(tab);
  UIManager::Instance().ShowUIForms(form, std::move(data));
}

void UIMenu::ChangeBtnInteractable(MyButton* tmpBtn) {
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
  if (cacheBtn) {
    // A building of the city may have led to a tab that is still locked.
    cacheBtn->AllowClickIf(!IsLocked(cacheBtn));
  }
  cacheBtn = tmpBtn;
  cacheBtn->SelectedClick();

  const bool isCity = tmpBtn == BuildingBtn;
  BackGroundController::Instance().IsMain = isCity;
  if (tmpBtn == IslandBtn || tmpBtn == PVEBtn) DelayUnLoadAssets();
  if (UIRoot* root = UIRoot::Instance()) root->EnableNormalAndFixedCanvas(isCity);
}

bool UIMenu::IsLocked(const MyButton* tab) const { return std::count(lockedTabs.begin(), lockedTabs.end(), tab); }

void UIMenu::UnlockTabs() {
  const TokenNum gdp = Gdp();
  const bool isLadderReached = MenuController::Instance().menuModel->GetCharmCityClickUnlock();
  Unlock(ManoBtn, gdp >= 24000);
  Unlock(IslandBtn, isLadderReached);
  Unlock(PVPBtn, isLadderReached);
  Unlock(PVEBtn, gdp >= ConfigHelper::General(QuenmarkConfig::GeneralType::UnlockPVE).String_Arg0);
}

// Once open, a tab stays so.
void UIMenu::Unlock(MyButton* tab, bool isReached) {
  if (!isReached || !std::erase(lockedTabs, tab)) return;
  if (tab != cacheBtn) tab->AllowClick();
  ReddotUI::Allow(*tab->node, true);
}

bool UIMenu::IsHandDue() const {
  const int32_t shownFrom = ConfigHelper::General(QuenmarkConfig::GeneralType::PVEWeakTutorial).Int_Arg0;
  return !IsLocked(PVEBtn) && engine::Settings::GetInt(handSeen) == 0 && Gdp() >= shownFrom;
}

void UIMenu::ShowWeakTutorial() { Hand->SetActive(IsHandDue() && !TutorialController::Instance().isTutorialing); }

// The large pages make room for themselves, but not each time when the player goes to and fro.
void UIMenu::DelayUnLoadAssets() {
  if (!_unLoadTimer || _unLoadTimer->isDone()) engine::Job::Start(quor::Assets::UnloadingResources());
  Timer::Cancel(_unLoadTimer);
  _unLoadTimer = Timer::Register(nullptr, 120, nullptr);
}
