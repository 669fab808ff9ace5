#include "client/Scripts/UIScript/UIPK/UIPKView.h"

#include <stdexcept>
#include <utility>

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIPK/PKItemCell.h"
#include "client/Scripts/UIScript/UIPK/PKTimeCtrl.h"
#include "client/Scripts/UIScript/UIPK/UIPKContorller.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "engine/motion/Clip.h"
#include "engine/scene/Type.h"
#include "tables/BattleTables.h"
#include "tables/GeneralTables.h"

COMPONENT(UIPKView, UIBase, FIELD(cell), FIELD(parent), FIELD(Field), FIELD(PlayerHPIMG), FIELD(OtherHPIMG),
          FIELD(PlayerHPText), FIELD(OtherHPText), FIELD(RoundCount), FIELD(RoundText), FIELD(RoundTextBG),
          FIELD(SkipBtn), FIELD(PKEffect), FIELD(Knockout), FIELD(KnockoutStars), FIELD(OtherCoach), FIELD(rivalSprite))
COMPONENT(PKTimeCtrl, engine::Component, FIELD(ReadyTime), FIELD(RoundTextTime), FIELD(PetReadyTime), FIELD(MoveTime),
          FIELD(AttackTime), FIELD(HurtTime), FIELD(BackMoveTime), FIELD(AttackFlyTime), FIELD(BackTime),
          FIELD(BoomSpriteList))

namespace {

constexpr int slotsPerSide = 7;
constexpr int32_t firstStageID = 110001;

const QuenmarkConfig::PVEDefine* CurrentStage() {
  const auto& progress = UIPVEController::Instance().model;
  return progress ? progress->GetCurConfig() : nullptr;
}

void ShowTotal(engine::Image& bar, engine::Label& number, int32_t left, int32_t full) {
  bar.SetFillAmount(full > 0 ? static_cast<float>(left) / static_cast<float>(full) : 1);
  number.SetText(ToText(left));
}

}  // namespace

void UIPKView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(SkipBtn, [] { UIPKContorller::Instance().EndPK(); });
  PKEffect->SetActive(false);
}

void UIPKView::SetViewToControl() { UIPKContorller::Instance().view = this; }

void UIPKView::Refresh() {
  UIPKContorller& fight = UIPKContorller::Instance();
  OfferSkipLater();
  ShowOtherCoach();
  Knockout->SetActive(false);
  RoundText->SetActive(false);
  RoundCount->node->SetActive(false);
  MakeCells(PlayerObjList, fight.model.PlayerList, 0);
  MakeCells(OtherObjList, fight.model.OtherList, slotsPerSide);
  PlayerCurHP = PlayerHPValue = fight.model.SelfPower;
  OtherCurHP = OtherHPValue = fight.model.OtherPower;
  ShowTotals();
  PKEffect->SetActive(true);
  PlayShortSound("pk_start");
  PKJob.Stop();
  PKJob = engine::Job::StartNextFrame(fight.StartPK());
}

// Who hasn't won the map's first stage yet watches every fight to its end.
void UIPKView::OfferSkipLater() {
  SkipBtn->node->SetActive(false);
  Timer::Cancel(skipBtnDailyTimer);
  const QuenmarkConfig::PVEDefine* stage = CurrentStage();
  if (stage && stage->ID == firstStageID) return;
  const auto delay = static_cast<float>(ConfigHelper::General(QuenmarkConfig::GeneralType::PKData).Int_Arg0);
  skipBtnDailyTimer = Timer::Register(this, delay, [this] { SkipBtn->node->SetActive(true); });
}

void UIPKView::ShowOtherCoach() {
  const auto* stage = UIPKContorller::Instance().tmpPKType == PKType::PVE ? CurrentStage() : nullptr;
  OtherCoach->SetSprite(stage ? AtlasMgr::Instance().LoadSpriteByAtlas(stage->npc_head_pic) : rivalSprite);
}

void UIPKView::MakeCells(Cells& cells, const UIPKModel::Side& units, int firstSlot) {
  for (const auto& old : std::exchange(cells, {})) old->node->Destroy();
  if (std::ssize(units) > slotsPerSide) throw std::length_error("more fighters than slots");
  for (int i = 0; i < std::ssize(units); ++i) {
    engine::Node* const copy = cell->Clone(parent);
    copy->SetLocalPosition(parent->Child(firstSlot + i)->LocalPosition());
    cells.emplace_back(copy->Get<PKItemCell>());
  }
}

void UIPKView::ShowTotals() {
  ShowTotal(*PlayerHPIMG, *PlayerHPText, PlayerCurHP, PlayerHPValue);
  ShowTotal(*OtherHPIMG, *OtherHPText, OtherCurHP, OtherHPValue);
}

void UIPKView::ShowImpact() {
  PlayShortSound("pk_hit");
  Field->Play();
  Knockout->SetActive(PlayerCurHP <= 0 || OtherCurHP <= 0);
  KnockoutStars->SetActive(OtherCurHP <= 0);
}

void UIPKView::OnClosed() {
  UIBase::OnClosed();
  Timer::Cancel(skipBtnDailyTimer);
  AudioManager* const audio = AudioManager::Instance();
  if (audio && UIPKContorller::Instance().tmpPKType == PKType::PVE) audio->ChangePVEMusic();
}
