/*
 * Takes a match from the start request to the claim of the reward. Join holds back the story talks
 * and asks the server; BeginContest opens the view, and after the ready phase a coroutine starts
 * the clock and lets the rivals act. Gains go into the model and raise a flag, upon which MyUpdate
 * moves the shown bars towards their targets. The clock running out and a full player bar both
 * lead to EndBeautyContest, which requests the settlement. Its answer closes the match view, and
 * FinishContest lets the story talks go on.
 */
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/Network/Request/UIBeautyContest.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyAI.h"
#include "client/Scripts/UIScript/UIBeautyContest/Combo/ComboController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Present/PresentController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Present/UIPresentView.h"
#include "client/Scripts/UIScript/UIBeautyContest/UIBeautyContestView.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/base/Time.h"
#include "engine/widgets/Pointer.h"
#include "tables/CommonTables.h"
#include "tables/ServiceTables.h"
#include "tables/StoryTables.h"

namespace {

constexpr double readySeconds = 1.3;
constexpr float barSpeed = 150;  // points a second
constexpr double supportInterval = 0.1;
constexpr double ShootBeautyInterval = 0.1;

std::string RandomLine(const UIBeautyContestModel::Lines& lines) {
  return lines.empty() ? "" : RandomUtil::Pick(lines)->LineEntry;
}

// A rate limit: a tap counts only after `next`, which it then moves on.
bool AcceptTap(double& next, double interval) {
  // A dropped tap leaves `next` alone, so fast tapping can't lock itself out: with an interval of
  // 0.1, a tap at 10.00 counts, one at 10.05 is dropped and one at 10.11 counts again.
  if (engine::Time::Now() <= next) {
    MyLog::Log("大神好手速");
    return false;
  }
  next = engine::Time::Now() + interval;
  return true;
}

// A bar rises step by step and drops at once. True when it had nothing to rise by.
bool MoveBar(int32_t& shown, int32_t target, int32_t step) {
  // Read before the move, so the step that reaches the target still reports false. From 10 to 14
  // by steps of 3 the bar shows 13, then 14, and the third call returns true. With 20 shown and a
  // target of 12 it falls to 12 and returns true at once.
  const bool hasArrived = shown >= target;
  shown = std::min(shown + step, target);
  return hasArrived;
}

void ReleaseStoryTalks() {
  SceneUnlockTalkController::Instance().isContestRunning = false;
  SceneUnlockTalkController::Instance().CheckTutorial();
}

}  // namespace

void BeautyContestController::Init() {
  beautyModel = std::make_unique<UIBeautyContestModel>();
  AddUpdateEventListener();
  NetWorkRequest::GetBeautyContestTimes();
  EventCenter::AddListener<EventMsgType::ServerDataStale, &NetWorkRequest::GetBeautyContestTimes>();
}

int32_t BeautyContestController::GetAdsAddition() {
  const auto* row = ConfigHelper::tableConfig->GetAdvertiseById(QuenmarkConfig::AdsInfoType::BeautyContest);
  return row ? static_cast<int32_t>(row->Arg0) : 0;
}

// The start.

void BeautyContestController::Join() {
  // Raised before the request goes out. Whichever way the contest is left, ReleaseStoryTalks has
  // to take it down again, or the story talks would stay blocked.
  SceneUnlockTalkController::Instance().isContestRunning = true;
  NetWorkRequest::StartBeautyContest(CurStage);
  NetWorkRequest::GetPlayerBeautyItems();
}

void BeautyContestController::OnStartFailed() { ReleaseStoryTalks(); }

void BeautyContestController::BeginContest() {
  // Join has already blocked the story talks, so both early exits here go through FinishContest
  // instead of just returning.
  if (GameBeautyID == 0) {
    MyLog::LogError("没有村花被选中参赛！");
    return FinishContest();
  }
  MyLog::Log("村花{0}参赛！", GameBeautyID);
  SDKTool::OnAdsModuleActived(QuenmarkConfig::FucntionModuleType::BeautyContest);
  UIManager::Instance().ShowUIForms("UIBeautyContestView");
  if (!beautyView) return FinishContest();
  engine::Job::Start(DelayStart());
}

engine::Job BeautyContestController::DelayStart() {
  UIRoot::Instance()->EnablePageCanvas(false);
  beautyView->ResetBG(CurStage);
  _adsCount = beautyModel->GetAdsCount();
  SetReadyGoState(true);
  SetAIWeights();
  DrawLineUp();

  co_await engine::Seconds(readySeconds);
  // The view can be gone after the wait, and the steps below need it.
  if (!beautyView) co_return;
  SetReadyGoState(false);
  // Until now BeautyAI::Update and MyUpdate return early, so no rival scores and no bar moves
  // during the ready phase.
  isGameStart = true;
  StartCountDownTime();
  ComboController::Instance().Init();
  engine::Pointer::SetMultiTouch(true);
}

void BeautyContestController::SetReadyGoState(bool state) {
  beautyView->SetReadyAniActive(state);
  beautyView->supportBtn->SetInteractable(!state);
  beautyView->presentBtn->SetInteractable(!state);
  beautyView->RefrehAdsBtn(!state);
}

// No two rivals get the same temperament.
void BeautyContestController::SetAIWeights() {
  const auto temperaments = RandomUtil::RandomSortList(beautyModel->GetTemperaments(CurStage));
  for (size_t slot = 0; slot < beautyView->BeautyAIScripts.size(); ++slot) {
    // The list is shuffled and each slot takes the entry at its own index. A slot beyond the end
    // of the list is logged and gets a default temperament.
    if (slot >= temperaments.size()) {
      MyLog::LogError("行为权重组为空！！无法获取权重！");
      MyLog::LogError("类型权重组为空！！无法获取权重！");
    }
    beautyView->BeautyAIScripts[slot]->SetAIWeights(slot < temperaments.size() ? temperaments[slot]
                                                                               : RivalTemperament());
  }
}

void BeautyContestController::DrawLineUp() {
  beautyModel->GetRandomBeauties(GameBeautyID, static_cast<int32_t>(beautyView->BeautyAIScripts.size()));
  // The rivals are drawn by the number of slots in the view, with the entered supervisor's ID
  // passed along; the player's own entry is set only if that supervisor is found.
  if (const Supervisor* entered = SupervisorController::Instance().GetSupervisor(GameBeautyID)) {
    beautyModel->GetPlayer(*entered);
  }
}

// The clock and the bars.

void BeautyContestController::StartCountDownTime() {
  const auto seconds = static_cast<float>(beautyModel->GetContestTime(CurStage));
  _countDown = Timer::RegisterInterval(
      beautyView, seconds, [this] { EndBeautyContest(); }, 1, [this] { RefreshView(); });
}

void BeautyContestController::RefreshView() {
  const int32_t secondsLeft = _countDown->SecondsLeft();
  // The sound comes with each refresh of the clock, from the moment the seconds left are down to
  // the model's limit.
  if (secondsLeft <= beautyModel->leftTimeLimit) PlayShortSound("counter");
  beautyView->RefreshTimeCountDown(secondsLeft);
}

void BeautyContestController::SetGamePause(bool state) {
  // The flag stops the rivals and the timer stops the clock, but MyUpdate doesn't look at either.
  // The bars go on rising during a pause, so the player's bar can fill and end the match then.
  IsPausing = state;
  if (!_countDown) return;
  IsPausing ? _countDown->Pause() : _countDown->Resume();
}

void BeautyContestController::MyUpdate() {
  if (!isGameStart) return;
  const auto step = static_cast<int32_t>(engine::Time::Delta() * barSpeed);
  if (_playNeedUpdate) UpdatePlayerSlider(step);
  if (_aiNeedUpdate) {
    // The flag falls only when every bar had arrived before this frame's step; AddToRival and
    // ShootBeauty raise it again. The event is sent in that last frame too.
    _aiNeedUpdate = !UpdateAISlider(step);
    EventCenter::Broadcast<EventMsgType::AISlider>();
  }
}

void BeautyContestController::UpdatePlayerSlider(int32_t step) {
  _playNeedUpdate = !MoveBar(beautyModel->slider, beautyModel->preSlider, step);
  EventCenter::Broadcast<EventMsgType::PlayerSlider>();
  // The shown bar is compared, not the target, so the match ends when the player sees the bar
  // full. This can be reached in several frames before the settlement's answer; EndBeautyContest
  // lets only the first through.
  if (beautyModel->slider >= beautyModel->popularity.Max) EndBeautyContest();
}

bool BeautyContestController::UpdateAISlider(int32_t step) {
  bool haveArrived = true;
  for (size_t slot = 0; slot < beautyModel->AISliders.size(); ++slot) {
    // `&=` doesn't short-circuit, so MoveBar runs for each slot. With `haveArrived &&
    // MoveBar(...)`, the bars after the first moving one would stand still until it had arrived.
    haveArrived &= MoveBar(beautyModel->AISliders[slot], beautyModel->AIPreSliders[slot], step);
  }
  return haveArrived;
}

// Gains.

void BeautyContestController::Support(bool isAI, Supervisor* rival) {
  if (isAI) return AddToRival(*rival, PopType::Call, 0);
  // Comes before AddStrike, so a tap that is too fast neither scores nor extends the combo. Rivals
  // have returned above and don't use up the player's interval.
  if (!AcceptTap(_nextSupportTime, supportInterval)) return;
  ComboController::Instance().AddStrike();
  AddToPlayer(PopType::Call, 0, 1);
  SetDialogue(PopType::Call);
}

void BeautyContestController::AddPopularity(bool isAI, Supervisor* rival) {
  if (isAI) return AddToRival(*rival, PopType::Ads, 0);
  AddToPlayer(PopType::Ads, 0, beautyModel->adsAddition);
  beautyView->ShowAdsEffect();
  SetDialogue(PopType::Ads);
  // Counted down after the gain: with 2 boosts, the first leaves 1 and the button stays, the
  // second leaves 0 and turns it off.
  if (--_adsCount <= 0) beautyView->RefrehAdsBtn(false);
}

void BeautyContestController::AddPresentPop(int32_t popValue, bool isAI, Supervisor* rival) {
  if (isAI) return AddToRival(*rival, PopType::Present, popValue);
  AddToPlayer(PopType::Present, popValue, popValue);
  SetDialogue(PopType::Present);
}

void BeautyContestController::ShootBeauty(Supervisor& rival, int32_t power, int32_t slot) {
  if (!AcceptTap(_nextShootBeautyTime, ShootBeautyInterval)) return;
  _aiNeedUpdate = true;
  // The player gains what the model reports as taken, not the gun's power, so both sides of the
  // transfer and the two floating numbers agree.
  const int32_t taken = beautyModel->MinusAIPopularity(rival, power);
  beautyView->PopTextAni(taken, false, slot);
  AddToPlayer(PopType::Present, taken, taken);
}

// `value` goes to the model and `shown` to the floating text. They differ for a cheer (0 and 1)
// and for a boost (0 and adsAddition), where the model has the type to go by; for gifts and shots
// they are equal.
void BeautyContestController::AddToPlayer(PopType type, int32_t value, int32_t shown) {
  _playNeedUpdate = true;
  beautyModel->AddPlayerPop(type, value);
  beautyView->PopTextAni(shown, true, 0);
}

void BeautyContestController::AddToRival(Supervisor& rival, PopType type, int32_t value) {
  _aiNeedUpdate = true;
  beautyModel->AddAIPop(rival, type, value);
}

// Lines and the hint.

std::string BeautyContestController::GetSupportLine() const { return RandomLine(beautyModel->linesSupport); }
std::string BeautyContestController::GetAdsLine() const { return RandomLine(beautyModel->linesAds); }
std::string BeautyContestController::GetGiftLine() const { return RandomLine(beautyModel->linesGift); }
std::string BeautyContestController::GetNormalLine() const { return RandomLine(beautyModel->linesNormal); }
std::string BeautyContestController::GetResultLine() const { return RandomLine(beautyModel->linesResult); }

// A boost or a gift replaces the bubble that is up; a cheer doesn't.
void BeautyContestController::SetDialogue(PopType type) {
  if (type == PopType::Call && _alreadyInCall) return;
  // Stays set until the bubble's callback runs SetStateBack; cheers in between still score but
  // bring no new line.
  _alreadyInCall = true;
  const std::string line = type == PopType::Call  ? GetSupportLine()
                           : type == PopType::Ads ? GetAdsLine()
                                                  : GetGiftLine();
  beautyView->InterruptDialogue();
  beautyView->ShowDialogue(line, [this] { SetStateBack(); });
}

void BeautyContestController::SetStateBack() {
  MyLog::Log("说话气泡状态结束！");
  _alreadyInCall = false;
  beautyView->HideDialogue();
}

void BeautyContestController::ShowHand(bool isShow, engine::Vector2 position) {
  beautyView->HandObj->SetActive(isShow);
  if (isShow) beautyView->HandObj->SetWorldPosition(position);
}

// The end.

void BeautyContestController::EndBeautyContest() {
  // The clock and the full bar can both call this, and the bar can do so repeatedly while the
  // answer is awaited. The first call fills unclaimedResult, so one settlement is requested for
  // each match.
  if (unclaimedResult) return;
  unclaimedResult.emplace();
  Timer::Cancel(_countDown);
  if (IsPausing) {  // the bar has filled under the boost dialog
    IsPausing = false;
    UIManager::Instance().CloseUIForms("UIBeautyContestAds");
  }
  NetWorkRequest::SettleBeautyContest(CurStage, beautyModel->GetRank());
}

void BeautyContestController::EndBeautyContestCallBack() {
  // isGameStart holds until the settlement's answer, and LeaveBeautyContest clears it, so a second
  // answer finds it false and changes nothing.
  if (!isGameStart) return;
  LeaveBeautyContest();
  // FinishContest isn't called here: the result stays unclaimed and the story talks stay blocked
  // until GetRewards.
  UIManager::Instance().ShowUIForms("UIBeautyResultView");
  SupervisorController::Instance().SetBeautyResult();
  MyLog::Log("播放村花比赛结束音效");
  PlayShortSound("contest_over");
}

void BeautyContestController::OnSettlementRefused() {
  if (!isGameStart) return;
  LeaveBeautyContest();
  // Without a reward there is nothing to claim, so the contest is finished at once and the result
  // view is skipped.
  FinishContest();
}

void BeautyContestController::LeaveBeautyContest() {
  NetWorkRequest::GetBeautyHide();
  // Sent before the view is closed, since ComboController answers it by resetting the combo, the
  // panels and the hint on that screen.
  EventCenter::Broadcast<EventMsgType::BeautyContestOver>();
  isGameStart = false;
  UIManager::Instance().CloseUIForms("UIBeautyContestView");
  const UIPresentView* gifts = PresentController::Instance().presentView;
  if (gifts && gifts->ActiveAndEnabled()) UIManager::Instance().CloseUIForms("UIPresentView");
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
  engine::Pointer::SetMultiTouch(false);
  UIRoot::Instance()->EnablePageCanvas(true);
}

void BeautyContestController::GetRewards() {
  const auto& rewards = beautyModel->RewardList;
  beautyView->ShowRewardEffect(rewards);
  Ledger().AddItem(rewards);
  const char* contest = CurStage == 1 ? "最美村花" : CurStage == 2 ? "都市明星" : "环球小姐";
  SDKTool::OnPropOutPutEvent(FormatText("村花大赛-{0}获得道具", contest), rewards);
  SDKTool::OnCurrencyOutPutEvent(FormatText("村花大赛-{0}获得货币", contest), "", rewards);
  // Comes last, as it drops the unclaimed result and may let a story talk begin.
  FinishContest();
}

void BeautyContestController::FinishContest() {
  // EndBeautyContest returns at once while this is set, so without the reset the next match could
  // never be settled.
  unclaimedResult.reset();
  NetWorkRequest::GetBeautyContestTimes();
  ReleaseStoryTalks();
}
