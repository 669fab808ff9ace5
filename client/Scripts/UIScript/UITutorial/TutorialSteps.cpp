#include "client/Scripts/UIScript/UITutorial/TutorialSteps.h"

#include <algorithm>
#include <vector>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/Building/BuildingButton/BuildButton.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/UIBuilding/FunctionBuildings.h"
#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "client/Scripts/UIScript/UIArrow/BackGroundMove.h"
#include "client/Scripts/UIScript/UIArrow/UIArrow.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIExplore/DispatchController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreStage.h"
#include "client/Scripts/UIScript/UIExplore/ExplorerForms.h"
#include "client/Scripts/UIScript/UIExplore/UIDispatch.h"
#include "client/Scripts/UIScript/UIExplore/UIExplore.h"
#include "client/Scripts/UIScript/UIExplore/UIExploreMember.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "client/Scripts/UIScript/UIPlots/PlotsController.h"
#include "client/Scripts/UIScript/UIPlots/UIPlotInfoView.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"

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

// The city.

BackGroundMove* CityMover() {
  const UIArrow* arrows = BackGroundController::Instance().uiArrow;
  return arrows ? arrows->backGroundMove.get() : nullptr;
}

void SlideLeft() {
  if (BackGroundMove* city = CityMover()) city->MoveScreen(false);
}

void SlideRight() {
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
  const auto stands = [sign] {
    const BuildingController& buildings = BuildingController::Instance();
    const auto* row = sign() ? buildings.GetBuildingDefine(sign()->buildId) : nullptr;
    return row && buildings.FindModel(*row);
  };
  return {id, TutorialStep::Report, ButtonOf(sign, &BuildButton::buildBtn), slide, {}, stands};
}

UIProductBuilding* FirstBuilding() { return BuildingController::Instance().FindPbView(11000); }

// Each star hides the coins for a while.
void OfferFirstCoins() {
  SlideLeft();
  if (UIProductBuilding* building = FirstBuilding()) building->recycleGoldButton->node->SetActive(true);
}

// Exploration.

ExploreStage* FirstExploreStage() {
  const UIExplore* page = ExploreController::Instance().UIExplore;
  return page ? page->ContentTrans->GetInChildren<ExploreStage>() : nullptr;
}

void CloseExplorerRoster() { UIManager::Instance().CloseUIForms("UIExploreMember"); }

std::vector<TutorialStep> AllSteps() {
  using enum TutorialStep::End;
  BuildingController& buildings = BuildingController::Instance();
  return {
      // The first four buildings.
      BuildStep(1001, 0, SlideLeft),
      {1002, Report, ButtonOf(FirstBuilding, &UIProductBuilding::updateBtn), SlideLeft},
      BuildStep(1003, 1, SlideLeft),
      {.id = 1004, .end = Report, .onTap = SlideRightAndReport},
      BuildStep(1005, 2, SlideRight),
      BuildStep(1006, 3, SlideRight),
      {1007, Tap, ButtonOf(FirstBuilding, &UIProductBuilding::recycleGoldButton), OfferFirstCoins},

      // The first supervisor, the main tasks and the village's name.
      {2004, Report, ButtonOf(TopInfoController::Instance().UITopInfoView, &UITopInfoView::plotsInfoBtn)},
      {2005, Tap, ButtonOf(PlotsController::Instance().UIPlotInfoView, &UIPlotInfoView::closeBtn)},
      {.id = 2006, .end = Report, .onTap = OpenForm("UIVillageInfoChangeName")},

      // The committee.
      {4001, Report, ButtonOf(buildings.uiCommittee, &UICommittee::updateBtn), SlideLeft},

      // Exploration.
      BuildStep(13001, 8, SlideLeft),
      {13002, Report, ButtonOf(buildings.uiMerchantBuilding, &UIMerchantBuilding::merBuildingBtn), SlideLeft},
      {13003, Report, ButtonOf(ExploreController::Instance().UIExplore, &UIExplore::MemberBtn)},
      {13004, Report, ButtonOf(ExploreController::Instance().UIExploreMember, &UIExploreMember::HireBtn)},
      {13005, Tap, ButtonOf(ExploreController::Instance().UIHireSuccess, &UIHireSuccess::CloseBtn)},
      {13006, Tap, ButtonOf(FirstExploreStage, &ExploreStage::exploreBtn), CloseExplorerRoster},
      {13007, Tap, ButtonOf(DispatchController::Instance().UIDispatch, &UIDispatch::AutoChoseBtn)},
      {13008, Tap, ButtonOf(DispatchController::Instance().UIDispatch, &UIDispatch::DispatchBtn)},
  };
}

}  // namespace

const TutorialStep* FindTutorialStep(int32_t id) {
  static const auto& steps = *new std::vector(AllSteps());
  const auto found = std::ranges::find(steps, id, &TutorialStep::id);
  return found == steps.end() ? nullptr : &*found;
}

void UnlockWhatStepsLocked() { UIUtils::TutorialAllowAllButtonClick(); }
