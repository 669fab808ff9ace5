#include "client/Scripts/UIScript/UILive/LiveModel.h"

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/Network/Request/UILive.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UIECom/UIECom.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UILive/UILive.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "tables/CommonTables.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"
#include "tables/StoryTables.h"

using QuenmarkConfig::LinesType;

namespace {

LiveModel::Lines LinesOf(LinesType type) { return ConfigTool::Instance().GetLinesByType(type); }

std::string AnyLine(const LiveModel::Lines& lines) { return lines.empty() ? "" : RandomUtil::Pick(lines)->LineEntry; }

int32_t Draw(const QuenmarkConfig::RangeIntValue& range) { return RandomUtil::RandomInt(range.Min, range.Max); }
float Draw(const QuenmarkConfig::RangeFloatValue& range) { return RandomUtil::RandomFloat(range.Min, range.Max); }

// Null once something has closed it, such as the end of a season.
UILive* OpenWindow() {
  UILive* window = LiveController::Instance().uiLive;
  return window && window->node->ActiveSelf() ? window : nullptr;
}

}  // namespace

LiveModel::LiveModel()
    : LiveGeneralDefine(ConfigHelper::General(QuenmarkConfig::GeneralType::Live)),
      liveTime(LiveGeneralDefine.Int_Arg0),
      LiveLinesWaitTime(LiveGeneralDefine.Float_Arg1),
      successLines(LiveGeneralDefine.String_Arg0),
      failureLines(LiveGeneralDefine.String_Arg1),
      LiveSpecLines(LinesOf(LinesType::LiveSpecialty)),
      _barrageLines(LinesOf(LinesType::Barrage)),
      _supervisorLines(LinesOf(LinesType::Live)),
      _usrNameLines(LinesOf(LinesType::UsrName)),
      _colorLines(LinesOf(LinesType::Color)) {}

void LiveModel::StartLive() {
  CancelTimers();
  SDKTool::OnAdsModuleActived(QuenmarkConfig::FucntionModuleType::Ecom);
  viewers = Draw(LiveGeneralDefine.RangeInt_Arg0);
  superList = RandomUtil::GetListItems(_supervisorLines, liveTime);
  _superListIndex = 1;
  const auto seconds = static_cast<float>(liveTime);
  _startLiveTimer =
      Timer::RegisterInterval(nullptr, seconds, NetWorkRequest::EcomEnd, 1, [this] { OnLiveInterComplete(); });
  _liveLinesTimer = Timer::RegisterInterval(nullptr, seconds, nullptr, LiveGeneralDefine.Float_Arg0,
                                            [this] { OnSupervisorLineInterComplete(); });
  StartSendBarrage();
  StartEnterLive();
}

void LiveModel::OnLiveInterComplete() {
  const int32_t left = _startLiveTimer->SecondsLeft();
  const bool isEnding = left <= LiveGeneralDefine.Int_Arg2;
  if (isEnding) PlayShortSound("counter");
  UILive* window = OpenWindow();
  if (!window) return;
  window->RefreshTime(left);
  if (isEnding) window->ShowFinalCount(left);
}

void LiveModel::OnSupervisorLineInterComplete() {
  UILive* window = OpenWindow();
  if (window && _superListIndex < superList.size()) window->RefreshDialogueTxt(*superList[_superListIndex++]);
}

void LiveModel::StartSendBarrage() {
  _barrageTimer = Timer::Register(nullptr, Draw(LiveGeneralDefine.RangeFloat_Arg0), [this] {
    StartSendBarrage();
    SendBarrage();
  });
}

void LiveModel::SendBarrage() {
  UILive* window = OpenWindow();
  if (!window) return;
  const std::string text = AnyLine(_barrageLines);
  const std::string name = AnyLine(_usrNameLines);
  window->SendBarrage(name, text, AnyLine(_colorLines));
  const int32_t before = viewers;
  viewers += Draw(LiveGeneralDefine.RangeInt_Arg1);
  window->RefreshPeopleNumber(before, viewers);
}

void LiveModel::StartEnterLive() {
  _enterLiveRoomTimer = Timer::Register(nullptr, Draw(LiveGeneralDefine.RangeFloat_Arg1), [this] {
    StartEnterLive();
    if (UILive* window = OpenWindow()) window->EnterLive(AnyLine(_usrNameLines));
  });
}

void LiveModel::TimerPause() {
  if (!IsLiving()) return;
  for (const auto& timer : {_barrageTimer, _liveLinesTimer, _startLiveTimer, _enterLiveRoomTimer}) timer->Pause();
}

void LiveModel::TimerResume() {
  if (!IsLiving()) return;
  for (const auto& timer : {_barrageTimer, _liveLinesTimer, _startLiveTimer, _enterLiveRoomTimer}) timer->Resume();
}

void LiveModel::CancelTimers() {
  for (auto* timer : {&_barrageTimer, &_enterLiveRoomTimer, &_startLiveTimer, &_liveLinesTimer}) {
    Timer::Cancel(std::exchange(*timer, nullptr));
  }
}

void LiveModel::LiveEndCallBack(bool success, uint64_t coin, uint64_t gdp, uint32_t propIndex, uint32_t riskID) {
  if (!IsLiving()) return;
  liveResult = success;
  LiveEndRewards = {{ConstDefine::Coin, FloatTools::ToInt32(static_cast<double>(coin))}};
  if (success) {
    LiveEndRewards.push_back({ConstDefine::GDP, FloatTools::ToInt32(static_cast<double>(gdp))});
    const auto* risk = LiveController::GetRiskTemplateById(static_cast<int32_t>(riskID));
    if (risk && propIndex < risk->PropReward.size()) {
      LiveEndRewards.push_back(risk->PropReward[propIndex]);
    } else {
      MyLog::LogError("no prize {0} for risk {1}", propIndex, riskID);
    }
    NetWorkRequest::GetPlayerEcomItems();
  }
  EndShow();
  UIManager::Instance().ShowUIForms("UILiveResult");
  EComController::Instance().ecomModel->ResetWhSpec();
  RefreshTrading();
}

void LiveModel::AbandonShow() {
  if (!IsLiving()) return;
  EndShow();
  RefreshTrading();
  SceneUnlockTalkController::Instance().CheckTutorial();
}

void LiveModel::EndShow() {
  CancelTimers();
  UIManager::Instance().CloseUIForms("UILiveAds");  // opened while the result was on its way
  UIManager::Instance().CloseUIForms("UILive");
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
}

// The panel also asks for gold and GDP, which is how the payment reaches the ledger.
void LiveModel::RefreshTrading() {
  EComController& trading = EComController::Instance();
  if (trading.uieCom) trading.uieCom->Refresh();
  trading.ecomModel->GetLiveTimes();
}
