#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

struct BuildInfo;
namespace engine {
class Animator;
class ClipPlayer;
class Figure;
class Image;
class Label;
class Particles;
}  // namespace engine

// One fighter on the battle form. The round loop calls the phases in the order in which they are declared here.
class PKItemCell : public engine::Component {
 public:
  std::shared_ptr<BuildInfo> player;
  engine::Ref<engine::Label> _HP;
  engine::Ref<engine::Label> HurtText;
  engine::Ref<engine::Image> HPSlider_f;        // follows a hit slowly; its parent holds the whole bar
  engine::Ref<engine::Image> HPSlider_t;        // follows at once
  engine::Ref<engine::Image> SideRing;          // under its feet
  engine::Ref<engine::ClipPlayer> SpineParent;  // plays the warm-up; its parent is mirrored for enemies, and spins
  engine::Ref<engine::Figure> spineSG;
  engine::Ref<engine::Particles> SmookPS;
  engine::Ref<engine::Particles> Sparks;
  engine::Ref<engine::Animator> animator;

  // Null hides the cell. Without `isAttack` the fighter waits: smaller, and without its bar.
  void SetData(std::shared_ptr<BuildInfo> unit, bool isAttack);
  void SetBeAttack(PKItemCell* beAttackCell) { BeAttackCell = beAttackCell; }
  void OnReady();
  void StartMove();
  void AttactAni();
  void Attack();      // hits its partner with the hit points that it began the round with
  void AttackBack();  // a survivor is pushed back, a loser flies off
  void EndMove();

  static void ChangeSkins(const std::string& skinName, engine::Figure& graphic);
  // Actions run in the order of these calls; each delay counts from the action before.
  void DelayAction(std::function<void()> action, float delayTime);

 private:
  struct Delayed {
    std::function<void()> Action;
    float DelayTime;
  };

  float Forward() const;  // 1 for the player's side, -1 for the enemy's
  void ShowUnit();
  void ShowHP();
  void PlaySmook(bool isAttack);
  void BeAttack(int32_t hurt);
  void CreatBoom() const;
  void LeaveIfBeaten() const;
  engine::Job DelayInvoke();

  std::optional<engine::Vector2> normalPos;  // where it rests
  int32_t CurHP = 0;
  engine::Ref<PKItemCell> BeAttackCell;
  std::deque<Delayed> delayActionsQueue;
  engine::JobHandle delayJob;
};
