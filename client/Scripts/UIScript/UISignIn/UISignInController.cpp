#include "client/Scripts/UIScript/UISignIn/UISignInController.h"

#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/UISignIn.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "tables/CommonTables.h"
#include "tables/StoryTables.h"

void UISignInController::Init() {
  _fullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::SignIn);
  EventCenter::AddListener<EventMsgType::ServerDataStale, NetWorkRequest::GetSignIn>();
  NetWorkRequest::GetSignIn();
}

void UISignInController::CheckDot() const { RedDotController::Instance().ChangeValue(_fullPath, isSignIn ? 0 : 1); }

void UISignInController::GetSignInRewards(uint32_t signinDay) const {
  UIManager::Instance().CloseUIForms("UISignInView");
  PlayShortSound("get_item_2");
  // A supervisor who came in place of the list has a pop-up already.
  bool& hasSomeoneCome = SupervisorController::Instance().SomeoneHasUpgraded;
  if (UISignInModel::IsSupervisorDay(signinDay) && std::exchange(hasSomeoneCome, false)) return;
  const auto* row = ConfigHelper::tableConfig->GetSignInConfigByDay(signinDay);
  if (row) ShowRewardPopUp<UISignInShowRewards>(row->RewardList);
}

std::string UISignInController::GetSaberLine() {
  const auto lines = ConfigTool::Instance().GetLinesByType(QuenmarkConfig::LinesType::SignInSaber);
  const auto count = static_cast<int32_t>(lines.size());
  int32_t index = RandomUtil::RandomInt(0, count);
  if (index == lastLineIndex && count > 1) index += index < count - 1 ? 1 : -1;
  lastLineIndex = index;
  return lines.at(index)->LineEntry;
}
