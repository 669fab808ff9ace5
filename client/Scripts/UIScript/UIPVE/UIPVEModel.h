#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"

class Supervisor;
namespace QuenmarkConfig {
struct PVEDefine;
struct PVETypeDefine;
}  // namespace QuenmarkConfig

struct PVEData {
  int32_t Order = 0;    // of the stage to fight next; 0 until the server has told
  int32_t spvsrID = 0;  // the supervisor who leads the pets; 0: nobody
  bool isDone = false;  // every stage is cleared
};

// The player's progress through the chapters, and the red dots of map, training and arena.
//
// A request keeps its callback until the answer comes; a second one of the same kind replaces it.
class UIPVEModel : public BaseModel {
 public:
  using CallBack = std::function<void()>;

  PVEData pveData;
  std::set<int32_t> GetRewardsIDList;  // the map rewards that were claimed

  UIPVEModel();

  // The stage to fight next. Null before the first answer, and when all are cleared.
  const QuenmarkConfig::PVEDefine* GetCurConfig() const { return CurDefine; }
  // The same, but the last stage when all are cleared: it names the map and the portrait to show.
  const QuenmarkConfig::PVEDefine* GetShownConfig() const;
  std::vector<const QuenmarkConfig::PVEDefine*> GetConfigs() const;  // the stages of the current chapter
  static const QuenmarkConfig::PVETypeDefine* GetPVETypeConfig(int32_t typeID);
  const QuenmarkConfig::PVETypeDefine* GetCurPVETypeConfig() const;
  void UpdateCurPointID();  // the current stage was won

  int32_t spvsrID() const { return pveData.spvsrID; }
  void SetSpvsrID(int32_t id);
  const Supervisor* supervisor() const;  // null unless one is chosen and owned
  float PveGDPAddition() const;          // its present bonus to the pets' power, as a fraction

  void GetPveInfo(CallBack callBack);
  void ResGetPveInfo(uint32_t lastCleared);
  void PveChallenge(CallBack callBack);
  void ResPveChallenge();
  void GetPveRewards(CallBack callBack);
  void ResGetPveRewards(std::set<int32_t> received);
  void PveReward(int32_t pveID, CallBack callBack);
  void ResPveReward();

  void CheckChallengeDot();  // lit while the next stage can be won
  void CheckArenaDot();      // lit while there is a ticket for an open arena

 private:
  void UpdatePVEData();
  void CheckTrainingDot();

  const QuenmarkConfig::PVEDefine* CurDefine = nullptr;
  CallBack GetPveInfoCallBack;
  CallBack PveChallengeCallBack;
  CallBack GetPveRewardsCallBack;
  CallBack PveRewardCallBack;
};
