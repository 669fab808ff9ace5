#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIFriend/PlayerCard.h"
#include "engine/base/Object.h"
#include "protocol/pvp.pb.h"

class UIPVPChallenge;

// Another village as the ladder shows it: one without a portrait gets supervisor 2's.
PlayerCard LadderCard(uint32_t id, const std::string& nickname, uint32_t avatar);

struct PvPChallengeModel {
  std::vector<protoDef::pvpTarget> Targets;  // the rivals on offer
  std::vector<protoDef::pvpLog> Logs;        // the newest first
  protoDef::pvpTarget cacheTargetPKData;     // the rival of the last challenge
  PlayerCard revengeTarget;                  // and of the last revenge
  bool isChallenge = false;                  // the last fight was won
  int32_t pvpChange = 0;                     // its points
  protoDef::pvpInfo cacheSelfPKData;         // and the standing that it brought
};

// Fights of the ladder. The server decides; its answer counts at once, and the battle is played afterwards.
class PVPChallengeController : public BaseController<PVPChallengeController> {
 public:
  ::PvPChallengeModel PvPChallengeModel;
  engine::Ref<::UIPVPChallenge> UIPVPChallenge;

  void Init();
  bool IsViewShown() const;
  static PlayerCard OwnCard();  // the avatar is the host of the live shows; 0: the player has no supervisor

  void RevengeRequest(const PlayerCard& logEntry);
  void ResPkData(const protoDef::resPvpPK& result);
  void RspRevengeData(const protoDef::resPvpPK& result);
  void AddChallengeNumRespond(const protoDef::pvpInfo& info);
  void Recover() const;  // after a fight or a purchase that came to nothing

 private:
  void PKRequest(const protoDef::pvpTarget& target);
  void StartFight(const PlayerCard& rival, uint32_t power, const protoDef::resPvpPK& result);
  void PKEnd() const;
};
