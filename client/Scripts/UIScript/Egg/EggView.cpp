#include "client/Scripts/UIScript/Egg/EggView.h"

#include <algorithm>

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Egg/EggController.h"
#include "client/Scripts/UIScript/UICommon/ProgressBar.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "engine/scene/Type.h"
#include "tables/PetTables.h"

COMPONENT(EggView, engine::Component, FIELD(MyBtn), FIELD(LockObj), FIELD(UnlockObj), FIELD(group), FIELD(ProssImg),
          FIELD(ProssText), FIELD(dayTxt), FIELD(redDot), FIELD(eggSkeleton), FIELD(pigSpine))

namespace {

constexpr int32_t lastEggDay = 7;  // that has a name and a skin

EggModel& Egg() { return EggController::Instance().model; }

}  // namespace

void EggView::Awake() {
  EggController::Instance().view = this;
  UIUtils::ButtonAddListener(MyBtn, [this] { OnBtnClick(); });
}

void EggView::ShowIfUnlocked() {
  group->SetOpacity(0);
  node->SetActive(false);
  if (SystemControl::Get<PlayerSystem>()->GetGdp() >= QuenmarkConfig::eggUnlockGdp) ShowUnlockAni();
}

void EggView::ShowUnlockAni() {
  if (!Egg().eggData) return;
  node->SetActive(true);
  // The server may have said that what they still call for is done.
  eggSkeleton->ClearTracks();
  pigSpine->SetAnimation(0, "idle", true);
  ChangeSkins();
  UpdateUI();
}

void EggView::UpdateUI() {
  const bool isHatched = Egg().IsHatched();
  const bool isDone = Egg().IsDoneToday();
  LockObj->SetActive(!isHatched);
  UnlockObj->SetActive(isHatched);
  redDot->SetActive(!isDone);
  if (!isHatched) ShowProgress();
  if (isDone) return;
  isHatched ? pigSpine->SetAnimation(0, "gold", true) : eggSkeleton->SetAnimation(0, "move", true);
}

void EggView::ShowProgress() {
  const int32_t days = Egg().eggData->hatchCount;
  dayTxt->SetText(days >= 1 && days <= lastEggDay ? Localization::Get(FormatText("EggDay{0}", days)) : "");
  ShowProgressBar(*ProssText, *ProssImg, days, Egg().define->IshatchCount);
}

void EggView::OnBtnClick() {
  EggModel& model = Egg();
  if (!model.eggData) return;
  const auto whileAlive = [view = engine::Ref(this)](void (EggView::*step)()) {
    return [view, step] {
      if (view) (*view.*step)();
    };
  };
  if (model.IsDoneToday()) {
    model.IsHatched() ? PlayGoldOnce() : Wobble();
  } else if (model.IsHatched()) {
    model.GetEggReward(whileAlive(&EggView::OnGetRewardBtnBtnClick));
  } else {
    model.GetEggIncubation(whileAlive(&EggView::ClickEgg));
  }
  UpdateUI();
}

void EggView::ClickEgg() {
  PlayShortSound("sound_egg_2");
  ++Egg().eggData->hatchCount;
  Wobble();
  UpdateUI();
}

void EggView::Wobble() {
  eggSkeleton->SetAnimation(0, "move", false);
  ChangeSkins();
  SliderFead();
}

void EggView::OnGetRewardBtnBtnClick() {
  const auto& rewards = Egg().define->Rewards;
  ShowRewardPopUp<EggShowRewards>(rewards);
  SDKTool::OnPropOutPutEvent("发育蛋获得道具", rewards);
  PlayGoldOnce();
}

void EggView::PlayGoldOnce() {
  pigSpine->SetAnimation(0, "gold", false);
  pigSpine->AddAnimation(0, "idle", true);
}

void EggView::SliderFead() {
  tween.Kill();
  group->SetOpacity(1);
  tween = engine::Tween::Fade(group, 0, 1).SetDelay(3);
}

void EggView::ChangeSkins() {
  const int32_t days = std::min(Egg().eggData->hatchCount, lastEggDay);
  eggSkeleton->SetSkin(days > 0 ? FormatText("day{0}", days) : "defaultegg");
}
