#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/Manager/GameMgr.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/UIScript/UIBeautyContest/UIBeautyContestModel.h"

class UIBeautyContestView;
class UIBeautyParticipateView;
class UIBeautyResultView;

// Runs a match of the beauty contest: the entered supervisor gathers popularity against simulated rivals until the time
// is up or its bar is full. Scores exist only here; the server counts the entries and pays for the place.
//
//   join -> ready phase -> running (<-> paused) -> settlement -> result -> claim
class BeautyContestController : public BaseController<BeautyContestController>, public IOnUpdate {
 public:
  std::unique_ptr<UIBeautyContestModel> beautyModel;  // from Init on
  engine::Ref<UIBeautyContestView> beautyView;        // each view from its first opening on
  engine::Ref<UIBeautyResultView> resultView;
  engine::Ref<UIBeautyParticipateView> participateView;

  int32_t CurStage = -1;
  int32_t GameBeautyID = 0;  // the supervisor to enter; 0: none chosen
  bool isGameStart = false;  // from the end of the ready phase until the settlement's answer
  bool IsPausing = false;

  bool HiddenSpvsrDone = false;  // there are enough wins for the hidden supervisor
  std::function<void()> HiddenSpvsrCallBack;

  void Init();
  void MyUpdate() override;

  void SetStage(int32_t stage) { CurStage = stage; }
  void SetGameBeautyID(int32_t id) { GameBeautyID = id; }
  static int32_t GetAdsAddition();

  // The course of a match. Story talks close all pop-ups, so they wait from Join until the contest is left.
  void Join();
  void OnStartFailed();
  void BeginContest();
  void SetGamePause(bool state);
  void EndBeautyContestCallBack();
  void OnSettlementRefused();
  void GetRewards();  // claims the result and leaves the contest

  // Gains of the player, or with `isAI` of that rival.
  void Support(bool isAI, Supervisor* rival);
  void AddPopularity(bool isAI, Supervisor* rival);
  void AddPresentPop(int32_t popValue, bool isAI, Supervisor* rival);
  void ShootBeauty(Supervisor& rival, int32_t power, int32_t slot);

  std::string GetSupportLine() const;
  std::string GetAdsLine() const;
  std::string GetGiftLine() const;
  std::string GetNormalLine() const;
  std::string GetResultLine() const;
  void ShowHand(bool isShow, engine::Vector2 position);

 private:
  engine::Job DelayStart();
  void SetReadyGoState(bool state);
  void DrawLineUp();
  void SetAIWeights();
  void StartCountDownTime();
  void RefreshView();
  void UpdatePlayerSlider(int32_t step);
  bool UpdateAISlider(int32_t step);  // whether all bars have arrived
  void EndBeautyContest();
  void LeaveBeautyContest();
  void FinishContest();

  void AddToPlayer(PopType type, int32_t value, int32_t shown);
  void AddToRival(Supervisor& rival, PopType type, int32_t value);
  void SetDialogue(PopType type);
  void SetStateBack();

  std::shared_ptr<Timer> _countDown;
  std::optional<PendingReward> unclaimedResult;  // from the settlement's request on
  bool _playNeedUpdate = false;
  bool _aiNeedUpdate = false;
  bool _alreadyInCall = false;  // the player's bubble is up
  int32_t _adsCount = 0;        // boosts left in this match
  double _nextSupportTime = 0;
  double _nextShootBeautyTime = 0;
};
