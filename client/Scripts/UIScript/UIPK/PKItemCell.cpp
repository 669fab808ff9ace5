#include "client/Scripts/UIScript/UIPK/PKItemCell.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/FrameTools/FormatText.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/Scripts/Tools/Tools.h"
#include "client/Scripts/UIScript/UIPK/BoomCtrl.h"
#include "client/Scripts/UIScript/UIPK/PKTimeCtrl.h"
#include "client/Scripts/UIScript/UIPK/UIPKContorller.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Type.h"

COMPONENT(PKItemCell, engine::Component, FIELD(_HP), FIELD(HurtText), FIELD(HPSlider_f), FIELD(HPSlider_t),
          FIELD(SideRing), FIELD(SpineParent), FIELD(spineSG), FIELD(SmookPS), FIELD(Sparks), FIELD(animator))

namespace {

using engine::Tween;

constexpr float advance = 120;
constexpr float knockBack = 80;
constexpr engine::Vector2 flight{800, 500};
constexpr float flightSpin = 720;
constexpr float hurtTextOffset = 70;  // behind the fighter, clear of the explosion
constexpr float dustOffset = 40;
constexpr float barSeconds = 0.2f;

}  // namespace

float PKItemCell::Forward() const { return player->IsPlayer ? 1 : -1; }

void PKItemCell::SetData(std::shared_ptr<BuildInfo> unit, bool isAttack) {
  if (!unit) return node->SetActive(false);
  node->SetScale(isAttack ? 1 : 0.85f);
  CurHP = unit->HP;
  if (unit == player) return;
  player = std::move(unit);
  node->SetActive(true);
  if (!normalPos) normalPos = node->LocalPosition();
  Tween::KillAll(node);
  node->SetLocalPosition(*normalPos);
  HPSlider_f->node->Parent()->SetActive(isAttack);
  SmookPS->Stop();
  ShowUnit();
  animator->SetTrigger("Appear");
}

void PKItemCell::ShowUnit() {
  ShowHP();
  HPSlider_f->SetFillAmount(HPSlider_t->FillAmount());
  engine::Color sideColor;
  engine::ParseColor(player->IsPlayer ? "#91E013" : "#E1331B", sideColor);
  for (engine::Image* image : {HPSlider_f.get(), HPSlider_t.get(), SideRing.get()}) image->SetColor(sideColor);
  SideRing->node->SetActive(true);
  HurtText->node->SetLocalPosition({-Forward() * hurtTextOffset, 0});

  spineSG->data = Tools::CreatSkeletonDataAsset(player->SpinePath);
  spineSG->startClip = "idle";
  spineSG->Initialize(true);
  engine::Node* const body = SpineParent->node->Parent();
  Tween::KillAll(body);
  body->SetRotation(0);
  body->SetScale({Forward(), 1});
}

void PKItemCell::ShowHP() {
  _HP->SetText(ToText(player->HP));
  HPSlider_t->SetFillAmount(static_cast<float>(player->HP) / static_cast<float>(std::max(player->Attack, 1)));
}

void PKItemCell::OnReady() {
  SpineParent->Play();
  PlaySmook(true);
}

// The dust trails behind an advance, and ahead of a knock-back.
void PKItemCell::PlaySmook(bool isAttack) {
  const float side = isAttack ? -Forward() : Forward();
  SmookPS->node->SetLocalPosition({side * dustOffset, SmookPS->node->LocalPosition().y});
  SmookPS->node->SetScale(engine::Vector2{-side, 1} * (isAttack ? 1 : 1.5f));
  SmookPS->Play();
}

void PKItemCell::StartMove() {
  animator->SetTrigger("PlayEffect");
  Tween::MoveLocal(node, node->LocalPosition() + engine::Vector2{Forward() * advance, 0},
                   PKTimeCtrl::Instance->MoveTime);
  SpineParent->SetTime(0);
  SpineParent->Stop();
  SmookPS->Stop();
}

void PKItemCell::AttactAni() { spineSG->SetAnimation(0, "attack", false); }

void PKItemCell::Attack() { BeAttackCell->BeAttack(CurHP); }

void PKItemCell::BeAttack(int32_t hurt) {
  node->SetAsLastSibling();  // so that nobody who waits covers the number
  CreatBoom();
  hurt = std::min(hurt, player->HP);
  UIPKContorller& fight = UIPKContorller::Instance();
  player->IsPlayer ? fight.PlayerHP(hurt) : fight.OtherHP(hurt);
  player->HP -= hurt;
  ShowHP();
  HurtText->SetText(ToText(-hurt));
  animator->SetTrigger("Hurt");
  Sparks->Play();
  Tween::To<float>(
      this, [this] { return HPSlider_f->FillAmount(); }, [this](float fill) { HPSlider_f->SetFillAmount(fill); },
      HPSlider_t->FillAmount(), barSeconds)
      .OnComplete([this] { LeaveIfBeaten(); });
}

// One for each pair, between the two fighters.
void PKItemCell::CreatBoom() const {
  const auto& pictures = PKTimeCtrl::Instance->BoomSpriteList;
  if (!player->IsPlayer || pictures.empty()) return;
  engine::Node* const boom = engine::Node::Make("Boom", node->Parent());
  auto* const image = boom->Add<engine::Image>();
  image->SetSprite(RandomUtil::Pick(pictures));
  image->SetNativeSize();
  image->SetTakesTouches(false);
  boom->SetLocalPosition({0, node->LocalPosition().y + 100});
  boom->Add<BoomCtrl>();
  UIPKContorller::Instance().BoomList.emplace_back(boom);
}

void PKItemCell::LeaveIfBeaten() const {
  UIPKModel& model = UIPKContorller::Instance().model;
  if (player->HP <= 0) std::erase(player->IsPlayer ? model.PlayerList : model.OtherList, player);
}

void PKItemCell::AttackBack() {
  engine::Vector2 way{-Forward() * knockBack, 0};
  float seconds = PKTimeCtrl::Instance->BackMoveTime;
  if (player->HP > 0) {
    PlaySmook(false);
    spineSG->SetAnimation(0, "back", false);
  } else {
    way = {-Forward() * flight.x, flight.y};
    seconds = PKTimeCtrl::Instance->AttackFlyTime;
    SideRing->node->SetActive(false);
    HPSlider_f->node->Parent()->SetActive(false);
    Tween::Rotate(SpineParent->node->Parent(), Forward() * flightSpin, seconds);
  }
  Tween::MoveLocal(node, node->LocalPosition() + way, seconds).OnComplete([this] { SmookPS->Stop(); });
}

void PKItemCell::EndMove() {
  if (player->HP <= 0) return;
  spineSG->SetAnimation(0, "walk", true);
  Tween::MoveLocal(node, *normalPos, PKTimeCtrl::Instance->BackTime).OnComplete([this] {
    spineSG->SetAnimation(0, "idle", true);
  });
}

void PKItemCell::ChangeSkins(const std::string& skinName, engine::Figure& graphic) {
  if (graphic.SetSkin(skinName)) graphic.ResetSlots();
}

void PKItemCell::DelayAction(std::function<void()> action, float delayTime) {
  delayActionsQueue.push_back({std::move(action), delayTime});
  if (!delayJob.Running()) delayJob = StartJob(DelayInvoke());
}

engine::Job PKItemCell::DelayInvoke() {
  while (!delayActionsQueue.empty()) {
    const Delayed next = std::move(delayActionsQueue.front());
    delayActionsQueue.pop_front();
    co_await engine::Seconds(next.DelayTime);
    next.Action();
  }
}
