#include "client/Scripts/UIScript/UIExplore/ExploreController.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/TimeSystem/TimeSystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIExplore/DispatchController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreStage.h"
#include "client/Scripts/UIScript/UIExplore/ExplorerForms.h"
#include "client/Scripts/UIScript/UIExplore/UIDispatch.h"
#include "client/Scripts/UIScript/UIExplore/UIExplore.h"
#include "client/Scripts/UIScript/UIExplore/UIExploreMember.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "tables/BuildingTables.h"
#include "tables/CommonTables.h"

void ExploreController::Init() {
  ExplorerModel.Init();
  _settlePath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::MerchantClear);
  _auctionPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::MerchantAuction);
  EventCenter::AddListener<EventMsgType::ExploreIsDone, &ExploreController::OnExploreIsDone>(this);
  EventCenter::AddListener<EventMsgType::ServerDataStale, &ExploreController::Renew>(this);
  CheckExploreDone();
}

// Only a save file can bring such countdowns; the game itself takes them from the server.
void ExploreController::CheckExploreDone() {
  const auto& saved = SystemControl::Get<TimeSystem>()->ExploreCountDownTime->exploreTimeDataDic;
  if (std::ranges::any_of(saved, [](const auto& countdown) { return countdown.second <= 0; })) SetDots(1);
}

int32_t ExploreController::MerchantLevel() {
  const auto& building = Buildings().merchantBuildingModel;
  const auto* row = building ? building->GetCurBuildDefine() : nullptr;
  return row ? row->buildLevel : 0;
}

void ExploreController::CheckDot() {
  if (MerchantLevel() == 0) return;
  const auto& teams = ExplorerModel.AllTeamsDic;
  const bool isOneBack = std::ranges::any_of(teams, [](const auto& team) { return team.second->SecondsLeft() <= 0; });
  SetDots(isOneBack ? 1 : std::max(MerchantLevel() - static_cast<int32_t>(teams.size()), 0));
}

void ExploreController::SetDots(int32_t value) {
  RedDotController::Instance().ChangeValue(_settlePath, value);
  RedDotController::Instance().ChangeValue(_auctionPath, value);
}

void ExploreController::Reload() {
  ExplorerModel.LoadData([this] { RefreshViews(); });
}

// The reload doesn't block the screen, so the two windows may have been opened on the empty roster.
void ExploreController::RefreshViews() {
  if (IsShown(UIExplore)) UIExplore->RefreshView();
  if (IsShown(UIExploreMember)) UIExploreMember->Refresh();
  if (UIDispatch* dialog = DispatchController::Instance().UIDispatch; IsShown(dialog)) dialog->Refresh();
  CheckDot();
}

void ExploreController::Renew() {
  if (ExplorerModel.AllExplorerDic.empty()) return Reload();  // what has been opened meanwhile shows nobody
  ExplorerModel.RenewData([this] {
    if (IsShown(UIExplore)) UIExplore->RefreshView();
    if (IsShown(UIExploreMember)) UIExploreMember->Refresh();
    ExplorerModel.GetFreeExplorers();
    if (UIDispatch* dialog = DispatchController::Instance().UIDispatch; IsShown(dialog)) dialog->RefreshChoseMember();
    CheckDot();
  });
}

void ExploreController::Recover() {
  TutorialController::Instance().Repeat(GuideStep::HireExplorer);
  // Both may hold an explorer who is no longer free.
  UIManager::Instance().CloseUIForms("UIDispatch");
  UIManager::Instance().CloseUIForms("UIExploreFireView");
  if (UIHireSuccess) UIHireSuccess->UpGradeBtn->AllowClick();
  if (UIExplore) {
    for (ExploreStage* stage : UIExplore->Stages()) stage->rewardBtn->AllowClick();
  }
  Renew();
}
