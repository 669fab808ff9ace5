#include "client/Scripts/UIScript/UITutorial/TutorialSteps.h"

#include <algorithm>
#include <vector>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingButton/BuildButton.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/UIBuilding/FunctionBuildings.h"
#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "client/Scripts/UIScript/Egg/EggController.h"
#include "client/Scripts/UIScript/Egg/EggView.h"
#include "client/Scripts/UIScript/UIArena/ArenaController.h"
#include "client/Scripts/UIScript/UIArena/ArenaStage.h"
#include "client/Scripts/UIScript/UIArena/UIArena.h"
#include "client/Scripts/UIScript/UIArrow/BackGroundMove.h"
#include "client/Scripts/UIScript/UIArrow/UIArrow.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Participate/UIBeautyParticipateView.h"
#include "client/Scripts/UIScript/UIBeautyContest/Stage/BeautyStageController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Stage/UIBeautyStageView.h"
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"
#include "client/Scripts/UIScript/UIBuildTower/UIBuildTower.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UIECom/Purchase/UISpecialtyPurchase.h"
#include "client/Scripts/UIScript/UIECom/UIECom.h"
#include "client/Scripts/UIScript/UIECom/UIMarketDes.h"
#include "client/Scripts/UIScript/UIExplore/DispatchController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreStage.h"
#include "client/Scripts/UIScript/UIExplore/ExplorerForms.h"
#include "client/Scripts/UIScript/UIExplore/UIDispatch.h"
#include "client/Scripts/UIScript/UIExplore/UIExplore.h"
#include "client/Scripts/UIScript/UIExplore/UIExploreMember.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UILive/UILivePreparation.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEPanelInfo.h"
#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "client/Scripts/UIScript/UIPVP/UIPVP.h"
#include "client/Scripts/UIScript/UIPlots/PlotsController.h"
#include "client/Scripts/UIScript/UIPlots/UIPlotInfoView.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UISpvsrCharacter.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorView.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Scripts/UIScript/UITraining/TrainingGround.h"
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"
#include "client/Scripts/UIScript/UITraining/UITrainingView.h"
#include "tables/BuildingTables.h"
#include "tables/StoryTables.h"
#include "tables/SupervisorTables.h"

namespace {

using Target = std::function<MyButton*()>;

// A button of a view that may not exist. `view` is a controller's field, or a function that finds the view:
//
//   ButtonOf(MenuController::Instance().menuView, &UIMenu::PVEBtn)
template <class Finder, class Owner>
Target ButtonOf(Finder findView, engine::Ref<MyButton> Owner::*button) {
  return [findView, button]() -> MyButton* {
    const Owner* view = findView();
    return view ? (view->*button).get() : nullptr;
  };
}
template <class View, class Owner>
Target ButtonOf(engine::Ref<View>& view, engine::Ref<MyButton> Owner::*button) {
  return ButtonOf([&view] { return view.get(); }, button);
}

// Null when the list is shorter.
template <class T>
T* EntryOf(const std::vector<engine::Ref<T>>& list, size_t index) {
  return index < list.size() ? list[index].get() : nullptr;
}

std::function<void()> OpenForm(const char* name) {
  return [name] { UIManager::Instance().ShowUIForms(name); };
}

std::function<void()> CloseForm(const char* name) {
  return [name] { UIManager::Instance().CloseUIForms(name); };
}

// The city.

BackGroundMove* CityMover() {
  const UIArrow* arrows = BackGroundController::Instance().uiArrow;
  return arrows ? arrows->backGroundMove.get() : nullptr;
}

// Between two steps the player goes where he likes.
void ReturnToCity() {
  if (UIMenu* menu = MenuController::Instance().menuView) menu->OnBuildingClicked();
  UIManager::Instance().CloseAllUIToPopShow();
}

void SlideLeft() {
  ReturnToCity();
  if (BackGroundMove* city = CityMover()) city->MoveScreen(false);
}

void SlideRight() {
  ReturnToCity();
  if (BackGroundMove* city = CityMover()) city->MoveScreen(true);
}

void SlideRightAndReport() {
  if (BackGroundMove* city = CityMover()) city->TutorialMoveScreen(true);
}

TutorialStep BuildStep(int32_t id, size_t signIndex, void (*slide)()) {
  const auto sign = [signIndex] {
    const UIBackGround* city = BackGroundController::Instance().uiBackGround;
    return city ? EntryOf(city->buildBtnList, signIndex) : nullptr;
  };
  const auto stands = [signIndex] {
    const BuildingController& buildings = Buildings();
    const auto& sites = BackGroundController::Instance().uiBackGroundModel->PbloadOrderCfgList();
    const auto* row = signIndex < sites.size() ? buildings.GetBuildingDefine(sites[signIndex].ID) : nullptr;
    return row && buildings.FindModel(*row);
  };
  return {id, TutorialStep::OwnReport, ButtonOf(sign, &BuildButton::buildBtn), slide, {}, stands};
}

UIProductBuilding* FirstBuilding() { return Buildings().FindPbView(11000); }

// Each star hides the coins for a while.
void OfferFirstCoins() {
  SlideLeft();
  if (UIProductBuilding* building = FirstBuilding()) building->recycleGoldButton->node->SetActive(true);
}

void ShowEgg() {
  if (EggView* egg = EggController::Instance().view) egg->ShowUnlockAni();
  SlideRight();
}

// The first supervisor.

UIProductBuilding* Shop() { return Buildings().FindPbView(14000); }

bool OwnsGift() {
  const Supervisor* gift = SupervisorController::Instance().GetSupervisor(QuenmarkConfig::giftSupervisorID);
  return gift && gift->Owned();
}

void AskForGift() {
  if (!OwnsGift()) SupervisorController::Instance().GetGiftSupervisor({});
}

MyButton* PopUpButton() {
  const UIShowRewardsView* popUp = UIShowRewardsController::Instance().UIShowRewardsView;
  return popUp ? popUp->buttons.sureBtn.get() : nullptr;
}

MyButton* GiftPopUpButton() { return OwnsGift() ? PopUpButton() : nullptr; }

// After a restart or a lost answer the supervisor is there without a pop-up.
bool IsGiftTaken() { return OwnsGift() && !UIShowRewardsController::Instance().IsShowing; }

UISpvsrCharacter* GiftCard() {
  return SupervisorController::Instance().GetUISpvsrCharacterByID(QuenmarkConfig::giftSupervisorID);
}

void TurnToGiftCard() {
  UISupervisorView* roster = SupervisorController::Instance().supervisorView;
  if (roster) roster->JumpPage(roster->GetSpvsrPage(QuenmarkConfig::giftSupervisorID));
}

// Opened with an argument, the main task's form flies to the top bar when it closes, and the landing reports.
void AnnounceMainTasks() {
  constexpr int32_t announcement = 50001;
  UIUtils::TutorialAllowAllButtonClick();
  const QuenmarkConfig::PlotDefine& talk = *ConfigHelper::tableConfig->GetPlotByID(announcement);
  UITalkController::Instance().Play({talk.topic_front, talk.names_front, talk.names_front_ID},
                                    [] { UIManager::Instance().ShowUIForms("UIPlotInfoView", std::string()); });
}

// The meadow.

UITrainingView* Meadow() { return UITrainingController::Instance().view; }

void ShowDragHint() {
  if (Meadow()) Meadow()->ShowTutorialHand();
}

void RetireDragHint() {
  if (Meadow()) Meadow()->RetireTutorialHand();
}

void LockMap() {
  if (Meadow()) Meadow()->PVEBtn->SetInteractable(false);
}

void UnlockMap() {
  if (Meadow()) Meadow()->PVEBtn->SetInteractable(true);
}

TrainingGround* FirstGround() { return Meadow() ? EntryOf(Meadow()->TrainingGroundList, 0) : nullptr; }

MyButton* LastRewardBubble() {
  if (!Meadow()) return nullptr;
  MyButton* last = nullptr;
  for (const TrainingGround* ground : Meadow()->TrainingGroundList) {
    if (ground->RewardBubbleBtn->node->ActiveInHierarchy()) last = ground->RewardBubbleBtn;
  }
  return last;
}

// The card of who leads already has no button.
bool IsGiftLeading() { return UIPVEController::Instance().model->spvsrID() == QuenmarkConfig::giftSupervisorID; }

ArenaStage* FirstArenaCard() {
  const UIArena* arena = ArenaController::Instance().UIArena;
  return arena ? arena->ContentTrans->GetInChildren<ArenaStage>() : nullptr;
}

// Trading.

UISpecialtyToggle* FirstOffer() {
  const UIECom* market = EComController::Instance().uieCom;
  return market ? EntryOf(market->spcToggleList, 0) : nullptr;
}

void ShowSliderHint() {
  if (UISpecialtyPurchase* dialog = EComController::Instance().uiSpecialtyPurchase) dialog->ShowTutorialHand();
}

// Exploration.

// If only the answer was lost, the explorer is here without a welcome.
bool IsTicketUsed() {
  return SystemControl::Get<PlayerSystem>()->GetHireNum() == 0 && !Explorers().AllExplorerDic.empty();
}

bool IsWelcomeOver() { return !IsShown(ExploreController::Instance().UIHireSuccess); }

ExploreStage* FirstExploreStage() {
  const UIExplore* page = ExploreController::Instance().UIExplore;
  return page ? page->ContentTrans->GetInChildren<ExploreStage>() : nullptr;
}

// The ladder.

MyButton* LadderChallengeButton() {
  const UIPVP* ladder = PVPController::Instance().UIPVP;
  return ladder ? ladder->ChallengeButton() : nullptr;
}

// The tower.

bool HasBuiltToday() {
  const UIBuildTower* tower = BuildTowerController::Instance().uiBuildTower;
  return tower && !tower->buildTowerBtn->selfInteractable;
}

// The beauty contest.

MyButton* FirstEnrollButton() {
  const UIBeautyStageView* stages = BeautyStageController::Instance().StageView;
  return stages ? EntryOf(stages->enrollBtn, 0) : nullptr;
}

std::vector<TutorialStep> AllSteps() {
  using enum TutorialStep::End;
  BuildingController& buildings = Buildings();
  engine::Ref<UIMenu>& menu = MenuController::Instance().menuView;
  return {
      // The first four buildings.
      BuildStep(1001, 0, SlideLeft),
      {1002, OwnReport, ButtonOf(FirstBuilding, &UIProductBuilding::updateBtn), SlideLeft},
      BuildStep(1003, 1, SlideLeft),
      {.id = 1004, .end = OwnReport, .prepare = ReturnToCity, .onTap = SlideRightAndReport},
      BuildStep(1005, 2, SlideRight),
      BuildStep(1006, 3, SlideRight),
      {1007, Tap, ButtonOf(FirstBuilding, &UIProductBuilding::recycleGoldButton), OfferFirstCoins},

      // The first supervisor, the main tasks and the village's name.
      {.id = 2001, .target = GiftPopUpButton, .prepare = AskForGift, .isDone = IsGiftTaken},
      {2002, Report, ButtonOf(Shop, &UIProductBuilding::setSupervisorBtn), SlideRight},
      {.id = 2003,
       .end = OwnReport,
       .target = ButtonOf(GiftCard, &UISpvsrCharacter::multiFuncBtn),
       .prepare = TurnToGiftCard,
       .onTap = AnnounceMainTasks},
      {2004, Report, ButtonOf(TopInfoController::Instance().UITopInfoView, &UITopInfoView::plotsInfoBtn), ReturnToCity},
      {2005, Tap, ButtonOf(PlotsController::Instance().UIPlotInfoView, &UIPlotInfoView::closeBtn)},
      {.id = 2006, .end = OwnReport, .prepare = ReturnToCity, .onTap = OpenForm("UIVillageInfoChangeName")},

      // The first training and the first fight.
      {3001, Report, ButtonOf(menu, &UIMenu::PVEBtn)},
      {.id = 3002, .onTap = ShowDragHint},
      {.id = 3003, .end = OwnReport, .prepare = LockMap},
      {3004, Report, ButtonOf(FirstGround, &TrainingGround::RewardBubbleBtn)},
      {.id = 3009, .end = Report, .prepare = RetireDragHint, .isDone = LastRewardBubble, .staysUp = true},
      {30010, Tap, LastRewardBubble},
      {3005, Report, ButtonOf(Meadow, &UITrainingView::PVEBtn), UnlockMap},
      {3006, Report, ButtonOf(UIPVEController::Instance().infoView, &UIPVEPanelInfo::AvaterBtn), {}, {}, IsGiftLeading},
      {3007, Report, ButtonOf(GiftCard, &UISpvsrCharacter::multiFuncBtn), TurnToGiftCard, {}, IsGiftLeading},
      {3008, Tap, ButtonOf(UIPVEController::Instance().infoView, &UIPVEPanelInfo::plotBtn)},

      // The committee.
      {4001, Report, ButtonOf(buildings.uiCommittee, &UICommittee::updateBtn), SlideLeft},

      // The runes.
      {.id = 7001, .prepare = OpenForm("Rune_HDView"), .onTap = CloseForm("Rune_HDView")},

      // The egg.
      {8001, Tap, ButtonOf(EggController::Instance().view, &EggView::MyBtn), ShowEgg},

      // Trading and the first live show.
      BuildStep(9001, 7, SlideLeft),
      {9002, Report, ButtonOf(buildings.uieComBuilding, &UIEComBuilding::ecomBuildingBtn), SlideLeft},
      {9003, Tap, ButtonOf(MarketDesController::Instance()._uiMarketDes, &UIMarketDes::confirmBtn)},
      {9004, Tap, ButtonOf(FirstOffer, &UISpecialtyToggle::SpecBtn)},
      {.id = 9005, .end = OwnReport, .onTap = ShowSliderHint},
      {9006, Tap, ButtonOf(EComController::Instance().uieCom, &UIECom::openLiveBtn)},
      {9007, Tap, ButtonOf(LiveController::Instance().uiLivePreparation, &UILivePreparation::startLiveBtn)},

      // Exploration.
      BuildStep(13001, 8, SlideLeft),
      {13002, Report, ButtonOf(buildings.uiMerchantBuilding, &UIMerchantBuilding::merBuildingBtn), SlideLeft},
      {13003, Report, ButtonOf(ExploreController::Instance().UIExplore, &UIExplore::MemberBtn)},
      {.id = 13004,
       .end = Report,
       .target = ButtonOf(ExploreController::Instance().UIExploreMember, &UIExploreMember::HireBtn),
       .isDone = IsTicketUsed},
      {.id = 13005,
       .target = ButtonOf(ExploreController::Instance().UIHireSuccess, &UIHireSuccess::CloseBtn),
       .isDone = IsWelcomeOver},
      {13006, Tap, ButtonOf(FirstExploreStage, &ExploreStage::exploreBtn), CloseForm("UIExploreMember")},
      {13007, Tap, ButtonOf(DispatchController::Instance().UIDispatch, &UIDispatch::AutoChoseBtn)},
      {13008, Tap, ButtonOf(DispatchController::Instance().UIDispatch, &UIDispatch::DispatchBtn)},

      // The ladder.
      {11001, Report, ButtonOf(menu, &UIMenu::PVPBtn)},
      {11002, Tap, LadderChallengeButton},

      // The tower.
      {14001, Report, ButtonOf(TopInfoController::Instance().UITopInfoView, &UITopInfoView::buildTowerBtn),
       [] { MyLog::LogColor("盖楼，准备点击好友按钮", DebugColorType::Red); }},
      {.id = 14002,
       .target = ButtonOf(BuildTowerController::Instance().uiBuildTower, &UIBuildTower::buildTowerBtn),
       .isDone = HasBuiltToday},

      // The island, still locked and at last.
      {12001, Tap, ButtonOf(menu, &UIMenu::IslandBtn)},
      {15001, Tap, ButtonOf(menu, &UIMenu::IslandBtn)},
      {15002, Tap, PopUpButton},
      {.id = 15003},

      // The arena.
      {.id = 16001},
      {16002, Report, ButtonOf(menu, &UIMenu::PVEBtn)},
      {16003, Report, ButtonOf(Meadow, &UITrainingView::ArenaBtn)},
      {16004, Report, ButtonOf(FirstArenaCard, &ArenaStage::StartChallengeBtn)},
      {16005, Report, ButtonOf(UIPVEController::Instance().infoView, &UIPVEPanelInfo::plotBtn)},

      // The beauty contest and its hidden supervisor.
      {5001, Report, ButtonOf(menu, &UIMenu::ManoBtn)},
      {5002, Tap, FirstEnrollButton},
      {5003, Tap, ButtonOf(BeautyContestController::Instance().participateView, &UIBeautyParticipateView::joinBtn)},
      {10001, Report, ButtonOf(menu, &UIMenu::ManoBtn)},
      {10002, Tap, ButtonOf(BeautyStageController::Instance().StageView, &UIBeautyStageView::hiddenBtn)},
      {.id = 10003},
  };
}

}  // namespace

const TutorialStep* FindTutorialStep(int32_t id) {
  static const auto& steps = *new std::vector(AllSteps());
  const auto found = std::ranges::find(steps, id, &TutorialStep::id);
  return found == steps.end() ? nullptr : &*found;
}

void UnlockWhatStepsLocked() {
  UIUtils::TutorialAllowAllButtonClick();
  UnlockMap();
}
