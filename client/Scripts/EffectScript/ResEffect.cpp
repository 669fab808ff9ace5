/*
 * Sends pooled pictures across the screen and gives them back to the pool when their way is done.
 * Play builds a Flight and hands it to Advance, which has Emit set off pictures, moves them along
 * curves and reports landings through Tell; Update repeats this each frame until Advance returns
 * false. OnDisable cuts short the flights still in the list. Tower pieces, gifts, cards and mouths
 * do not use that list: each spawns a single node and leaves its return to a tween, a job or the
 * pool.
 */
#include "client/Scripts/EffectScript/ResEffect.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Tools/VectorTools.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/motion/Clip.h"
#include "engine/scene/Type.h"

using engine::Node;
using engine::Vector2;

COMPONENT(ResEffect, engine::Component, FIELD(pool), FIELD(rangeX), FIELD(rangeY), FIELD(randomDelayTime),
          FIELD(flyTime), FIELD(flyEase), FIELD(generateTime), FIELD(explosionRadius), FIELD(moveSpeed),
          FIELD(countRange))

void ResEffect::Awake() {
  // A pool set in the template wins over the one on the own node. The other methods use `pool`
  // without a check, so one of the two has to exist.
  if (!pool) pool = node->Get<engine::Pool>();
}

void ResEffect::Play(Vector2 origin, Vector2 target, const std::string& objName, FinishCall onFinish, Node* actionIcon,
                     int32_t count, bool isRaffle) {
  if (count <= 0) count = RandomUtil::RandomInt(static_cast<int32_t>(countRange.x), static_cast<int32_t>(countRange.y));
  const float distance = std::hypot(target.x - origin.x, target.y - origin.y);
  // At the default speed of 150, a way of 300 units takes 2 seconds and gives a progress of 0.5 a
  // second. The floor of 0.1 keeps 1 / seconds finite when origin and target coincide.
  const float seconds = isRaffle ? 1.2f : std::max(distance / moveSpeed, 0.1f);
  const auto flight = std::make_shared<Flight>(Flight{.origin = origin,
                                                      .target = target,
                                                      .objName = objName,
                                                      .onFinish = std::move(onFinish),
                                                      .actionIcon = actionIcon,
                                                      .count = std::max(count, 0),
                                                      .rate = generateTime / static_cast<float>(std::max(count, 1)),
                                                      .progress = 1 / seconds});
  // The first step is taken at once, so pictures can appear in the frame of the call. A flight
  // that is already over never enters the list.
  if (Advance(*flight)) flights.push_back(flight);
}

// What is told of a landing may begin the next flight.
void ResEffect::Update() {
  // The loop runs over a copy, because a callback that calls Play appends to `flights` and could
  // invalidate its iterators. The copied pointers also keep each flight alive while it is
  // advanced.
  for (const auto& flight : std::vector(flights)) {
    if (!Advance(*flight)) std::erase(flights, flight);
  }
}

// The list is emptied first, so a flight begun by a callback does not disturb this loop. State 1
// is told though pictures are still under way, so that the receiver can end what it began at state
// 0.
void ResEffect::OnDisable() {
  for (const auto& flight : std::exchange(flights, {})) {
    for (const Icon& icon : flight->icons) pool->Despawn(icon.node);
    Tell(*flight, 1);
  }
}

void ResEffect::Tell(const Flight& flight, int32_t state) {
  if (flight.onFinish) engine::Guard("ResEffect", [&] { flight.onFinish(state, flight.actionIcon); });
}

bool ResEffect::Advance(Flight& flight) {
  const float seconds = engine::Time::Delta();
  if (flight.geneCount < flight.count) {
    flight.geneTime += seconds;
    Emit(flight);
  }
  // Goes backwards because landed icons are erased on the way. An icon is placed before its time
  // is moved on, so a new one starts from moveTime 0.
  for (size_t i = flight.icons.size(); i-- > 0;) {
    Icon& icon = flight.icons[i];
    const Vector2 place = VectorTools::Bezier(flight.origin, icon.bend, flight.target, icon.moveTime);
    if (icon.node) icon.node->SetWorldPosition(place);
    icon.moveTime += flight.progress * seconds;
    if (icon.moveTime < 1) continue;
    pool->Despawn(icon.node);
    flight.icons.erase(flight.icons.begin() + static_cast<std::ptrdiff_t>(i));
    // Just the first landing tells 0. A flight with a single picture tells 0 here and 1 below
    // within the same call.
    if (!std::exchange(flight.isArriveFirst, true)) Tell(flight, 0);
  }
  if (flight.geneCount < flight.count || !flight.icons.empty()) return true;
  if (!flight.onFinish) MyLog::Log("飞行回调onFinish == null");
  Tell(flight, 1);
  return false;
}

// One picture sets off whenever a `rate` is due, and more in a frame that took long.
void ResEffect::Emit(Flight& flight) {
  // Rounding up lets a picture go as soon as geneTime is above zero, and geneTime then goes into
  // debt. With a rate of 0.2 and frames of 0.02 seconds, the first leaves at once, geneTime falls
  // to -0.18, and the next leaves when later frames have brought it above zero again.
  for (int i = 0; static_cast<float>(i) < std::ceil(flight.geneTime / flight.rate); ++i) {
    if (flight.geneCount >= flight.count) return;
    Node* icon = pool->Spawn(flight.objName, node);
    if (icon) {
      UIUtils::TransformReset(icon);
      icon->SetWorldPosition(flight.origin);
    }
    const float angle = RandomUtil::RandomFloat(0, 6.2831853f);
    // The square root spreads the bends evenly over the disc; without it they would crowd around
    // the middle. A draw of 0.25 gives half the radius, which encloses a quarter of the area.
    const float radius = explosionRadius * std::sqrt(RandomUtil::RandomFloat(0, 1));
    const Vector2 middle = VectorTools::GetBetweenPoint(flight.origin, flight.target, 0.5f);
    // An icon is entered even when the spawn failed and its node is null, so the count is still
    // reached and the flight ends.
    flight.icons.push_back({icon, {middle.x + radius * std::cos(angle), middle.y + radius * std::sin(angle)}});
    ++flight.geneCount;
    flight.geneTime -= flight.rate;
  }
}

// `landed` is not called when no piece could be spawned. Otherwise it runs after the piece has
// gone back, even if the pool has vanished by then.
void ResEffect::CreatBuildTowerEffect(Vector2 startPos, Vector2 endTrans, const std::string& objName,
                                      std::function<void()> landed) {
  Node* piece = pool->Spawn(objName, node);
  if (!piece) return;
  piece->SetWorldPosition(RandomUtil::RandomPosition(startPos, rangeX, rangeY));
  engine::Tween::MoveWorld(piece, endTrans, flyTime)
      .SetDelay(RandomUtil::RandomFloat(randomDelayTime.x, randomDelayTime.y))
      .SetEase(flyEase)
      .OnComplete([pool = pool, piece = engine::Ref<Node>(piece), landed = std::move(landed)] {
        if (pool) pool->Despawn(piece);
        if (landed) landed();
      });
}

// Waits for the length of the latest gift by then.
static engine::Job DespawnGift(engine::Ref<ResEffect> effect, engine::Ref<Node> gift) {
  if (!effect) co_return;
  co_await engine::Seconds(effect->giftTime);
  // The component may have been destroyed during the wait, so the reference is tested again.
  if (effect) effect->pool->Despawn(gift);
}

void ResEffect::CreateGift(Vector2 startPos, const std::string& objName, const QuenmarkConfig::RewardItem& reward) {
  Node* gift = pool->Spawn(objName, node);
  if (!gift) return;
  gift->SetWorldPosition(startPos);
  if (UIItem* item = gift->GetInChildren<UIItem>()) item->ItemSetReward(reward);
  auto* player = gift->GetInChildren<engine::ClipPlayer>();
  // Zero stands for a missing player, a missing list and an empty one alike. In these cases
  // giftTime keeps the value of the gift before.
  const int32_t clips = player && player->clips ? static_cast<int32_t>(player->clips->size()) : 0;
  if (clips > 0) {
    const engine::Clip& clip = player->clips->at(RandomUtil::RandomInt(0, clips));
    player->Play(clip.name, false);
    giftTime = clip.length;
  }
  engine::Job::StartNextFrame(DespawnGift(this, gift));
}

// Anchored positions are taken over without conversion, so both nodes should be laid out in the
// same way as the children of `parent`. The card's first three children must be the picture, the
// name and the level, in this order.
void ResEffect::CreateSpecialty(Node* startPos, Node* parent, Node* endPos, const std::string& name,
                                const std::string& lv, const std::string& objName,
                                std::shared_ptr<const engine::Sprite> sprite) {
  Node* card = pool->Spawn(objName, parent);
  if (!card) return;
  card->SetAnchoredPosition(startPos->AnchoredPosition());
  card->Child(0)->Get<engine::Image>()->SetSprite(std::move(sprite));
  card->Child(1)->Get<engine::Label>()->SetText(name);
  card->Child(2)->Get<engine::Label>()->SetText("LV" + lv);
  engine::Tween::Move(card, endPos->AnchoredPosition(), flyTime)
      .SetDelay(1.5f)
      .SetEase(flyEase)
      .OnComplete([pool = pool, card = engine::Ref<Node>(card)] {
        if (pool) pool->Despawn(card);
      });
}

void ResEffect::CreateMouth(Vector2 mouthPos, const std::string& objName) {
  Node* mouth = pool->Spawn(objName, node);
  if (!mouth) return;
  if (auto* player = mouth->GetInChildren<engine::ClipPlayer>()) player->Play({}, false);
  mouth->SetWorldPosition(mouthPos);
  pool->Despawn(mouth, 2);
}

void ResEffect::Clear() { pool->DespawnAll(); }
