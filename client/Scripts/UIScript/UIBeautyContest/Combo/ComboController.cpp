/*
 * Counts cheers into a combo and runs the gun that the combo pays for. BeautyContestController
 * adds a strike for each accepted cheer, and MyUpdate breaks the combo when the next one takes too
 * long. StartGunFire loads the gun while the view slides its panel in; the view then calls
 * StartFireCountDown, and EndGunFire reverses it all. The end of the match can interrupt any of
 * these stages.
 */
#include "client/Scripts/UIScript/UIBeautyContest/Combo/ComboController.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyAI.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Combo/UIComboView.h"
#include "client/Scripts/UIScript/UIBeautyContest/UIBeautyContestView.h"
#include "engine/base/Time.h"

UIComboModel::UIComboModel() : ComboCfgList(ConfigHelper::tableConfig->ContestComboLevel) {
  for (const auto& gun : ComboCfgList) aniPrefabs.emplace_back(gun.image);
}

float UIComboModel::GetStrikeInterval() const { return ConfigHelper::tableConfig->BeautyContest.at(0).strikeInterval; }

void ComboController::Init() {
  // Needed for each match, since OnBeautyContestOver removes it. What follows the test runs once
  // only; otherwise the levels would be appended again and the handler added twice.
  AddUpdateEventListener();
  if (comboModel) return;
  EventCenter::AddListener<EventMsgType::BeautyContestOver, &ComboController::OnBeautyContestOver>(this);
  comboModel = std::make_unique<UIComboModel>();
  for (const auto& gun : comboModel->ComboCfgList) StrikeLevel.push_back(gun.comboStrike);
  comboView->SetComboTargetDisplay();
}

void ComboController::MyUpdate() {
  if (Strike == 0) return;
  comboTimer += engine::Time::Delta();
  if (comboTimer > comboModel->GetStrikeInterval()) ResetStrike();
}

void ComboController::AddStrike() {
  ++Strike;
  comboTimer = 0;
  // With levels 5, 10 and 20, a combo of 12 lights guns 0 and 1. Counting down leaves gun 0 for
  // last, so the hint that SetGunBtnState derives from gun 0 is decided on its new state.
  for (auto gun = static_cast<int32_t>(StrikeLevel.size()) - 1; gun >= 0; --gun) {
    comboView->SetGunBtnState(gun, Strike >= StrikeLevel[gun]);
  }
  comboView->RefreshComboCount(Strike, false);
}

void ComboController::ResetStrike() {
  MyLog::Log("连击中断！");
  Strike = 0;
  comboView->SetAllGunBtnFalse();
}

void ComboController::StartGunFire(int32_t gun) {
  currentGunIndex = gun;
  comboView->spineRoot->ClearChildren();
  if (const auto& prefab = comboModel->aniPrefabs.at(gun)) prefab->Instantiate(comboView->spineRoot);
  BeautyContestController::Instance().beautyView->ChangeStageBG(true);
  comboView->SetAllInteractBtnState(false);
  // The full time is written now, as the timer starts only when the panel has arrived.
  comboView->gunCountDownTime->SetText(ToText(comboModel->GetFireCountDownTime(gun)));
  comboView->SetGunFire(true);
  comboView->SetBanner(true);
}

void ComboController::StartFireCountDown() {
  const auto seconds = static_cast<float>(comboModel->GetFireCountDownTime(currentGunIndex));
  gunFireTimer = Timer::RegisterInterval(
      comboView, seconds, [this] { EndGunFire(); }, 1, [this] { RefreshCountDownTime(); });
}

void ComboController::RefreshCountDownTime() {
  comboView->gunCountDownTime->SetText(ToText(gunFireTimer->SecondsLeft()));
}

void ComboController::EndGunFire() {
  BeautyContestController::Instance().beautyView->ChangeStageBG(false);
  comboView->SetGunFire(false);
  comboView->PlayEmpty();
}

void ComboController::ShootBeauty(int32_t slot) {
  BeautyContestController& contest = BeautyContestController::Instance();
  BeautyAI& rival = *contest.beautyView->BeautyAIScripts.at(slot);
  // The crosshair can stop at an empty slot; a shot there takes nothing.
  if (!rival.aiBeauty) return;
  rival.PlayHurtAnim(currentGunIndex);
  contest.ShootBeauty(*rival.aiBeauty, comboModel->GetGunPower(currentGunIndex), slot);
}

void ComboController::OnBeautyContestOver() {
  RemoveUpdateEventListener();
  // Must precede the refresh below, which then writes 0 and puts the counter's clip at its faded
  // end.
  ResetStrike();
  comboView->RefreshComboCount(Strike, true);
  // Cancelled so that EndGunFire doesn't start another slide after the panels have been put back.
  Timer::Cancel(gunFireTimer);
  comboView->ResetGunFire();
  comboView->SetBanner(false);
}
