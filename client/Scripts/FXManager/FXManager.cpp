/*
 * Turns a reward into a sound and a flight of pictures to its counter in the top bar. Awake looks
 * up the target nodes, Init creates the effect that holds the ResEffect, and the DoFly methods
 * pass their calls on to it. ShowRewardEffect picks the flights by item id through ShowEffect. The
 * callbacks given to ResEffect come back here to pulse or shake the icon. Until Init has
 * succeeded, flights are dropped silently, though the sounds of gold, diamonds and GDP still play.
 */
#include "client/Scripts/FXManager/FXManager.h"

#include <utility>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/EffectScript/ResEffect.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/motion/Tween.h"
#include "tables/ServiceTables.h"

using engine::Node;
using engine::Tween;
using engine::Vector2;
using QuenmarkConfig::FXType;

COMPONENT(FXManager, engine::Component)

namespace {

constexpr float scaleTime = 0.15f;
constexpr Vector2 expandScale{1.1f, 1.1f};
constexpr Vector2 narrowScale{0.8f, 0.8f};

// Gives null when the type has no row in the table or its asset cannot be loaded; only the second
// case is logged.
Node* MakeEffect(FXType type) {
  const auto* row = ConfigHelper::tableConfig->GetFXEffectConfigByFX_Type(type);
  if (!row) return nullptr;
  std::shared_ptr<quor::AssetRequest> request;  // kept for the whole run
  Node* effect = quor::Assets::InstantiateAssets(row->FX_Path, request);
  if (!effect) {
    MyLog::LogError("资源飞行特效加载为空!!  path:" + row->FX_Path);
    return nullptr;
  }
  UIUtils::SetFXEffectToEffectLayer(effect);
  return effect;
}

}  // namespace

void FXManager::Awake() {
  MonoSingleton::Awake();
  if (!Alive()) return;
  // The nodes are looked up just this once. Without a bar the points stay empty, and flights to
  // them are skipped.
  const UITopInfoView* bar = TopInfoController::Instance().UITopInfoView;
  if (!bar) return;
  // The child is the spot flown to; its parent, the image's node, is what Fly lets pulse.
  GoldPoint = bar->goldImage->node->Child(0);
  DiamondPoint = bar->diamondImage->node->Child(0);
  GdpPoint = bar->gdpImage->node->Child(0);
  RafflePoint = bar->luckDrawBtn->node;
}

void FXManager::Init() {
  if (const Node* effect = MakeEffect(FXType::FlyGold)) ResEfx = effect->Get<ResEffect>();
}

void FXManager::Fly(const char* objName, Vector2 startPos, Node* point) {
  if (!ResEfx || !point) return;
  // The pulse begins with the first landing and ends with the last. ResEffect also tells 1 when it
  // is disabled, so the pulse does not outlive a flight that was cut short. The count of 0 leaves
  // the number of pictures to chance.
  const auto pulse = [this](int32_t state, Node* icon) { state == 0 ? Jitter(icon) : StopJitter(icon); };
  ResEfx->Play(startPos, point->WorldPosition(), objName, pulse, point->Parent(), 0, false);
}

void FXManager::DoFlyGold(Vector2 startPos) {
  PlayShortSound("get_cash");
  Fly("gold", startPos, GoldPoint);
}

void FXManager::DoFlyDiamond(Vector2 startPos) {
  PlayShortSound("get_diamond");
  Fly("diamond", startPos, DiamondPoint);
}

void FXManager::DoFlyGdp(Vector2 startPos) {
  PlayShortSound("get_GDP");
  Fly("gdp", startPos, GdpPoint);
}

void FXManager::DoFlyRaffle(Vector2 startPos) {
  if (!ResEfx || !RafflePoint) return;
  // One picture flies, so both states arrive together and state 0 can be ignored. As a raffle
  // flight it takes 1.2 seconds whatever the distance.
  const auto shake = [this](int32_t state, Node* icon) {
    if (state == 1) Shake(icon);
  };
  ResEfx->Play(startPos, RafflePoint->WorldPosition(), "raffle", shake, RafflePoint, 1, true);
}

void FXManager::DoFlyGift(Vector2 startPos, const QuenmarkConfig::RewardItem& reward) {
  if (!ResEfx) return;
  ResEfx->CreateGift(startPos, "gift", reward);
  // Copied after CreateGift, which may just have set it to the length of the clip it chose.
  giftTime = ResEfx->giftTime;
}

void FXManager::DoFlyMouth(Vector2 mouthPos) {
  if (ResEfx) ResEfx->CreateMouth(mouthPos, "mouth");
}

void FXManager::DoFlySpecialty(Node* startPos, Node* parent, Node* endPos, const std::string& name,
                               const std::string& lv, std::shared_ptr<const engine::Sprite> sprite) {
  if (ResEfx) ResEfx->CreateSpecialty(startPos, parent, endPos, name, lv, "Specialty", std::move(sprite));
}

void FXManager::DoFlyBuildTowerEffect(Vector2 startPos, Vector2 endTrans, std::function<void()> landed) {
  if (ResEfx) ResEfx->CreatBuildTowerEffect(startPos, endTrans, "BuildTowerEffect", std::move(landed));
}

void FXManager::ShowRewardEffect(const std::vector<QuenmarkConfig::RewardItem>& rewards, Vector2 startPos) {
  const ItemTool& items = ConfigTool::Instance().ItemTools;
  for (const auto& reward : rewards) {
    // An income item is shown as the item it maps to, since ShowEffect compares plain ids and
    // would find no flight for the income item's own.
    const bool isIncome = items.GetItemTypeByItemID(reward.ItemID) == QuenmarkConfig::ItemType::Income;
    ShowEffect(isIncome ? items.GetItemMapIDByItemID(reward.ItemID) : reward.ItemID, startPos);
  }
}

void FXManager::ShowEffect(int32_t id, Vector2 startPos) {
  using enum QuenmarkConfig::PropertyDefine;
  const auto property = static_cast<QuenmarkConfig::PropertyDefine>(id);
  if (property == Diamond) DoFlyDiamond(startPos);
  if (property == Gold) DoFlyGold(startPos);
  if (property == GDP) DoFlyGdp(startPos);
  const auto* ads = SystemControl::Get<AdsSystem>();
  const auto* luckDraw = ads ? ads->GetAdsConfigByAdsInfoType(QuenmarkConfig::AdsInfoType::LuckDraw) : nullptr;
  // The raffle item's id comes from the LuckDraw row, where Arg1 is compared as a float. An id
  // that matches neither this nor the three properties shows nothing.
  if (luckDraw && static_cast<float>(id) == luckDraw->Arg1) DoFlyRaffle(startPos);
}

void FXManager::Jitter(Node* resIcon) {
  if (!resIcon) return;
  Tween::Scale(resIcon, expandScale, scaleTime).SetEase(engine::Ease::OutCubic).SetLoops(-1);
}

void FXManager::StopJitter(Node* resIcon) {
  if (!resIcon) return;
  // The tweens have to go first, or a running one would overwrite the scale again. This stops
  // other tweens of the node as well.
  Tween::KillAll(resIcon);
  resIcon->SetScale(1);
}

void FXManager::Shake(Node* resIcon) {
  if (!resIcon) return;
  // The middle part gets double time because it goes all the way from 1.1 down to 0.8. The whole
  // takes 0.15 + 0.3 + 0.15 = 0.6 seconds.
  Tween::Sequence()
      .Append(Tween::Scale(resIcon, expandScale, scaleTime))
      .Append(Tween::Scale(resIcon, narrowScale, 2 * scaleTime))
      .Append(Tween::Scale(resIcon, {1, 1}, scaleTime));
}

Node* FXManager::UnlockChallengeEffect() { return MakeEffect(FXType::Challenge); }
