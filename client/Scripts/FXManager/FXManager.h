#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/FrameTools/Singleton/MonoSingleton.h"
#include "tables/Values.h"

class ResEffect;
namespace engine {
class Sprite;
}

// Lets what the player has earned fly to its counter in the top bar, which has to exist before the first call.
// Positions are those of the world.
class FXManager : public MonoSingleton<FXManager> {
 public:
  engine::Ref<engine::Node> GoldPoint;
  engine::Ref<engine::Node> DiamondPoint;
  engine::Ref<engine::Node> GdpPoint;
  engine::Ref<engine::Node> RafflePoint;
  float giftTime = 0;  // how long the latest gift shows

  void Awake() override;
  void Init();

  void DoFlyGold(engine::Vector2 startPos);
  void DoFlyDiamond(engine::Vector2 startPos);
  void DoFlyGdp(engine::Vector2 startPos);
  void DoFlyRaffle(engine::Vector2 startPos);
  void DoFlyGift(engine::Vector2 startPos, const QuenmarkConfig::RewardItem& reward);
  void DoFlyMouth(engine::Vector2 mouthPos);
  // A card with picture, name and level glides from one node's place to another's, below `parent`.
  void DoFlySpecialty(engine::Node* startPos, engine::Node* parent, engine::Node* endPos, const std::string& name,
                      const std::string& lv, std::shared_ptr<const engine::Sprite> sprite);
  void DoFlyBuildTowerEffect(engine::Vector2 startPos, engine::Vector2 endTrans, std::function<void()> landed);

  // One flight for each reward that has a counter.
  void ShowRewardEffect(const std::vector<QuenmarkConfig::RewardItem>& rewards, engine::Vector2 startPos);
  void ShowEffect(int32_t id, engine::Vector2 startPos);
  void Shake(engine::Node* resIcon);
  engine::Node* UnlockChallengeEffect();  // belongs to the caller; null when it is missing

 private:
  void Jitter(engine::Node* resIcon);
  void StopJitter(engine::Node* resIcon);
  void Fly(const char* objName, engine::Vector2 startPos, engine::Node* point);  // whose parent pulses
  engine::Ref<ResEffect> ResEfx;
};
