/*
 * Builds the lists of steps that the start works through, each step being a name with a function
 * to call. Prepare makes a step from a controller's method, and Open makes one from the name of a
 * form. Building a list calls none of these methods, but it does fetch the controllers. The place
 * in a list is the order of execution, so a feature whose Init relies on another belongs behind
 * it. LogicStart runs Controllers first and goes on to FirstScreens when that list is done.
 */
#include "client/Scripts/Logic/StartOrder.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/TypeName.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Egg/EggController.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"
#include "client/Scripts/UIScript/UIDragon/UIDragonController.h"
#include "client/Scripts/UIScript/UIExplore/DispatchController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIFriend/FriendController.h"
#include "client/Scripts/UIScript/UIGift/UIGiftController.h"
#include "client/Scripts/UIScript/UIHeadBook/UIHeadBookController.h"
#include "client/Scripts/UIScript/UIHideTask/HideTaskController.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentController.h"
#include "client/Scripts/UIScript/UILuckDraw/LuckDrawController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIPK/UIPKContorller.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UIPVP/PVPChallengeController.h"
#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "client/Scripts/UIScript/UIPVP/PVPRankController.h"
#include "client/Scripts/UIScript/UIPlots/PlotsController.h"
#include "client/Scripts/UIScript/UIPolicy/PolicyController.h"
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/SecretShopController.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UISignIn/UISignInController.h"
#include "client/Scripts/UIScript/UIStore/UIStoreController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailController.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "client/Scripts/UIScript/UITask/UITaskController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoController.h"

namespace {

// Makes the controller now and prepares it in its turn: Prepare(&MenuController::Init).
template <class Controller>
LoadEngine Prepare(void (Controller::*init)()) {
  // Instance() stands in the initialiser of the capture, so it is called while the list is built
  // and not when the step runs. A braced list is evaluated from left to right, so all controllers
  // of a list are fetched in the order of its lines before the first Init runs. The step holds a
  // reference, so the controller has to live until then. Controller is deduced from the method
  // pointer: a method that is merely inherited would deduce the base class, and with it another
  // Instance() and another step name.
  return {TypeName<Controller>(), [&controller = Controller::Instance(), init] { (controller.*init)(); }};
}

// Makes a step that shows one form. The name is copied into the step, which therefore doesn't
// depend on the lifetime of the pointer passed in.
LoadEngine Open(const char* form) {
  const std::string name = form;
  return {name, [name] {
            // Open("UIMenu") logs "OpenUIMenu". Unlike the controller in Prepare, the UIManager is
            // fetched when the step runs.
            MyLog::Log("Open" + name);
            UIManager::Instance().ShowUIForms(name);
          }};
}

// After the top bar, where the rewards fly to.
void LoadFXManager() {
  MyLog::Log("LoadFXManager");
  // Without an FXManager the step does nothing more, and the start goes on.
  if (FXManager* effects = FXManager::Instance()) effects->Init();
}

}  // namespace

// Red dots and the menu come first, because others hang theirs in them; SceneUnlockTalkController comes last, because
// it waits for what follows right after.
std::vector<LoadEngine> StartOrder::Controllers() {
  // clang-format off
  return {
      Prepare(&RedDotController::Init),
      Prepare(&MenuController::Init),
      Prepare(&SupervisorController::Init),
      Prepare(&BackGroundController::BackgroundInit),
      Prepare(&EggController::Init),
      Prepare(&UIRuneController::Init),
      Prepare(&TopInfoController::Init),  // the counters change before what else depends on them
      Prepare(&BuildingController::Init),
      Prepare(&UIPVEController::Init),
      Prepare(&UIShowRewardsController::Init),
      Prepare(&UIDragonController::Init),
      Prepare(&UITalkController::Init),
      Prepare(&PlotsController::Init),
      Prepare(&UISpvsrDetailController::Init),
      Prepare(&BeautyContestController::Init),
      Prepare(&UISignInController::Init),
      Prepare(&UIPKContorller::Init),
      Prepare(&LuckDrawController::Init),
      Prepare(&PVPController::Init),
      Prepare(&PVPChallengeController::Init),
      Prepare(&PVPRankController::Init),
      Prepare(&UIIslandDevelopmentController::Init),
      Prepare(&PolicyController::Init),
      Prepare(&SecretShopController::Init),  // after the city and the map, whose progress it reads
      Prepare(&BuildTowerController::Init),
      Prepare(&FriendController::Init),
      Prepare(&UITaskController::Init),
      Prepare(&HideTaskController::Init),
      Prepare(&UIVillageInfoController::Init),
      Prepare(&UIGiftController::Init),
      Prepare(&ExploreController::Init),
      Prepare(&DispatchController::Init),
      Prepare(&UIStoreController::Init),
      Prepare(&UITrainingController::Init),
      Prepare(&UIHeadBookController::Init),
      Prepare(&SceneUnlockTalkController::Init),
  };
  // clang-format on
}

// The forms open in the order of this list, from the background to the arrow. At one step a frame
// the five steps take five frames, and the completion callback follows a frame later.
std::vector<LoadEngine> StartOrder::FirstScreens() {
  return {
      Open("UIBackGround"), Open("UIMenu"), Open("UITopInfoView"), Open("UIArrow"), {"LoadFXManager", LoadFXManager},
  };
}

// The first step preloads its form, where Open would show it. The second returns to the controller
// that the list of Controllers prepares last, now with another method.
std::vector<LoadEngine> StartOrder::AfterOpening() {
  return {
      {"UIShowRewardsView", [] { UIManager::Instance().PreloadUIForms("UIShowRewardsView"); }},
      Prepare(&SceneUnlockTalkController::OnGameOpened),  // last: a story talk may begin
  };
}
