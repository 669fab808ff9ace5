#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/Network/Request/UIPVP.h"
#include "protocol/pvp.pb.h"
#include "tables/BattleTables.h"

class UIPVP;

// The player's standing in the ladder's season. Points are called the integral.
class PVPModel {
 public:
  using Stage = QuenmarkConfig::CharmCityStageDataDefine;
  using Rewards = std::vector<QuenmarkConfig::RewardItem>;

  int32_t StopTime = 0;  // the season's end, in Unix seconds
  protoDef::pvpInfo PVPInfo;
  protoDef::pvpInfo LastPVPInfo;
  std::vector<uint64_t> IntegralReward;  // a bit for each claimed milestone

  void Init();
  uint32_t ChallengesLeft() const;
  // Stores a standing that the server has told, and broadcasts it.
  void SetPVPInfo(const protoDef::pvpInfo& info);

  bool IsClaimed(int32_t integralID) const;
  void IntegralRewardsRespond(uint32_t integralID, uint64_t claimedWord);

  // The first stage whose top milestone isn't below the integral, or else the last one; 0 without stages.
  static int32_t GetStageIDByIntegral(int32_t integral);
  static Rewards GetIntegralRewardsByIntegralID(uint32_t id);  // a box gives its contents
  Rewards GetStageRewardsByStageID() const;                    // for the stage in which the last season ended

 private:
  void CheckDot() const;

  std::string _fullPath;
};

// The ladder: its season, milestones and season rewards. The menu enters it with NetWorkRequest::PVPInit.
class PVPController : public BaseController<PVPController> {
 public:
  ::PVPModel PVPModel;
  engine::Ref<::UIPVP> UIPVP;

  void Init();
  bool IsLadderShown() const;
  void OnIntervalComplete();  // starts the season's countdown anew
  void GetPVPEndRewards();    // the ladder opens when its pop-up has closed
  void GetCharmCityIntegralRewards(uint32_t integralID);

 private:
  void CorrectTimeLeft();
  void ShowTimeLeft() const;
  void ClosePVPView();

  std::shared_ptr<Timer> charmCityTimer;
};

inline PVPModel& Season() { return PVPController::Instance().PVPModel; }
