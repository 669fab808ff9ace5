#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/widgets/Pool.h"
#include "tables/Values.h"

namespace engine {
class Sprite;
}

// Draws what flies over the city, with copies out of its pool. Positions are those of the world.
class ResEffect : public engine::Component {
 public:
  // Told 0 when the first picture has landed, and 1 when all have.
  using FinishCall = std::function<void(int32_t state, engine::Node* actionIcon)>;

  engine::Ref<engine::Pool> pool;
  engine::Vector2 rangeX;  // from where around the start tower pieces set off
  engine::Vector2 rangeY;
  engine::Vector2 randomDelayTime;
  float flyTime = 1;  // of tower pieces and cards
  engine::Ease flyEase = engine::Ease::InOutQuad;
  float generateTime = 1;      // in which the pictures of a flight set off
  float explosionRadius = 20;  // how far apart their ways are
  float moveSpeed = 150;       // units a second
  engine::Vector2 countRange{5, 10};
  float giftTime = 0;  // how long the latest gift shows

  // A flight of `count` pictures; 0 leaves the number to chance.
  void Play(engine::Vector2 origin, engine::Vector2 target, const std::string& objName, FinishCall onFinish,
            engine::Node* actionIcon, int32_t count, bool isRaffle);
  void CreatBuildTowerEffect(engine::Vector2 startPos, engine::Vector2 endTrans, const std::string& objName,
                             std::function<void()> landed);
  void CreateGift(engine::Vector2 startPos, const std::string& objName, const QuenmarkConfig::RewardItem& reward);
  void CreateSpecialty(engine::Node* startPos, engine::Node* parent, engine::Node* endPos, const std::string& name,
                       const std::string& lv, const std::string& objName, std::shared_ptr<const engine::Sprite> sprite);
  void CreateMouth(engine::Vector2 mouthPos, const std::string& objName);
  void Clear();

  void Awake() override;
  void Update() override;
  void OnDisable() override;

 private:
  struct Icon {
    engine::Ref<engine::Node> node;
    engine::Vector2 bend;
    float moveTime = 0;  // 1: landed
  };
  struct Flight {
    engine::Vector2 origin;
    engine::Vector2 target;
    std::string objName;
    FinishCall onFinish;
    engine::Ref<engine::Node> actionIcon;
    int32_t count;
    float rate;      // seconds from one picture to the next
    float progress;  // a second
    float geneTime = 0;
    int32_t geneCount = 0;
    bool isArriveFirst = false;
    std::vector<Icon> icons;
  };
  bool Advance(Flight& flight);  // false at its end
  void Emit(Flight& flight);
  static void Tell(const Flight& flight, int32_t state);

  std::vector<std::shared_ptr<Flight>> flights;
};
