/*
 * Shows the combo counter and gun buttons, and swaps the cheering panel for the firing panel and
 * back. A tap on a gun goes to ComboController, which calls back into SetGunFire; once the firing
 * panel has arrived, its buttons are connected and the countdown starts. The crosshair steps
 * through the rivals' slots, and a shot is handed to ComboController with the slot it points at.
 */
#include "client/Scripts/UIScript/UIBeautyContest/Combo/UIComboView.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyAI.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Combo/ComboController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Combo/TargetController.h"
#include "client/Scripts/UIScript/UIBeautyContest/UIBeautyContestView.h"
#include "engine/app/Settings.h"
#include "engine/scene/Type.h"

COMPONENT(UIComboView, UIBase, FIELD(comboCount), FIELD(comboAni), FIELD(banner), FIELD(guns), FIELD(btnLight),
          FIELD(targetCombos), FIELD(bottomPanel), FIELD(callMoveStart), FIELD(callMoveEnd), FIELD(gunPanel),
          FIELD(fireMoveStart), FIELD(fireMoveEnd), FIELD(leftBtn), FIELD(fireBtn), FIELD(rightBtn),
          FIELD(gunCountDownTime), FIELD(spineRoot))

namespace {

constexpr float panelSlideSeconds = 0.4f;
constexpr int shootTrack = 1;
constexpr int aimTrack = 2;

}  // namespace

void UIComboView::Awake() {
  UIBase::Awake();
  for (int32_t gun = 0; gun < std::ssize(guns); ++gun) {
    UIUtils::ButtonAddListener(guns[gun], [this, gun] { OnGunClicked(gun); });
  }
}

void UIComboView::SetViewToControl() { ComboController::Instance().comboView = this; }

void UIComboView::SetComboTargetDisplay() {
  // Reads the levels from the controller, so Init has to fill StrikeLevel before calling this;
  // each level needs a label at the same index.
  const std::vector<int32_t>& levels = ComboController::Instance().StrikeLevel;
  for (size_t gun = 0; gun < levels.size(); ++gun) targetCombos.at(gun)->SetText(ToText(levels[gun]));
}

// The counter's clip ends faded out, so a broken combo needs no redrawing.
void UIComboView::RefreshComboCount(int32_t strike, bool endGame) {
  comboCount->SetText(ToText(strike));
  // Stopping first makes the clip start over with each cheer, so the number is fully shown again
  // while the combo grows.
  comboAni->Stop();
  if (strike > 0) comboAni->Play();
  if (endGame) comboAni->SetTime(comboAni->DefaultLength());
}

void UIComboView::SetGunBtnState(int32_t gun, bool state) {
  guns.at(gun)->SetInteractable(state);
  btnLight.at(gun)->SetActive(state);
  // The hint hangs on gun 0, whichever gun is being set: the hand points at it while it can be
  // tapped and the setting is still 0, which means that no gun has been used yet.
  const bool needsHint = guns[0]->Interactable() && engine::Settings::GetInt(UIBeautyContestView::HintSetting) == 0;
  BeautyContestController::Instance().ShowHand(needsHint, guns[0]->node->WorldPosition());
}

void UIComboView::SetAllGunBtnFalse() {
  for (int32_t gun = 0; gun < std::ssize(guns); ++gun) SetGunBtnState(gun, false);
}

void UIComboView::SetAllInteractBtnState(bool state) {
  for (MyButton* button : {leftBtn.get(), fireBtn.get(), rightBtn.get()}) button->SetInteractable(state);
}

void UIComboView::SetBanner(bool state) {
  banner->node->SetActive(state);
  // The banner takes itself down after one run of its clip.
  if (state) Invoke(banner->DefaultLength(), [this] { SetBanner(false); });
}

void UIComboView::OnGunClicked(int32_t gun) {
  MyLog::Log("激活枪的id为：{0}", gun);
  ComboController::Instance().StartGunFire(gun);
  // Firing spends the combo. This darkens the gun buttons and thereby hides the hand; the setting
  // below keeps it from coming back in later matches.
  ComboController::Instance().ResetStrike();
  engine::Settings::SetInt(UIBeautyContestView::HintSetting, 1);
}

void UIComboView::SetGunFire(bool state) {
  using enum engine::Ease;
  // Both panels are first put where their slides begin. For firing, the bottom panel goes from
  // callMoveStart to callMoveEnd, then the gun panel from fireMoveStart to fireMoveEnd; at the end
  // of firing both ways are reversed.
  bottomPanel->SetAnchoredPosition(state ? callMoveStart : callMoveEnd);
  gunPanel->SetAnchoredPosition(state ? fireMoveStart : fireMoveEnd);
  if (state) {
    SwapPanels({bottomPanel, callMoveEnd, InBack}, {gunPanel, fireMoveEnd, InOutQuart},
               [this] { OnFiringPanelInPlace(); });
    return;
  }
  if (targetController) targetController->skeletonGraphic->node->SetActive(false);
  SwapPanels({gunPanel, fireMoveStart, InOutQuint}, {bottomPanel, callMoveStart, OutBack}, nullptr);
  // OnFiringPanelInPlace adds these listeners for each gun fired; left in place, they would pile
  // up and one tap would act several times.
  for (MyButton* button : {leftBtn.get(), rightBtn.get(), fireBtn.get()}) UIUtils::ButtonRemoveListener(button);
}

void UIComboView::SwapPanels(const Slide& out, const Slide& in, std::function<void()> done) {
  // The second slide starts when the first completes, so a swap takes 0.8 seconds. _tweener holds
  // whichever half is running, which lets ResetGunFire stop it at any point.
  _tweener = engine::Tween::Move(out.panel, out.to, panelSlideSeconds).SetEase(out.ease);
  _tweener.OnComplete([this, out, in, done] {
    in.panel->SetActive(true);
    out.panel->SetActive(false);
    MyLog::Log("移动中途回调");
    _tweener = engine::Tween::Move(in.panel, in.to, panelSlideSeconds).SetEase(in.ease);
    _tweener.OnComplete([done] {
      MyLog::Log("移动完成回调");
      if (done) done();
    });
  });
}

void UIComboView::OnFiringPanelInPlace() {
  // Started only now, so that the slide doesn't use up firing time.
  ComboController::Instance().StartFireCountDown();
  UIUtils::ButtonAddListener(leftBtn, [this] { MoveCrosshair(-1); });
  UIUtils::ButtonAddListener(rightBtn, [this] { MoveCrosshair(1); });
  UIUtils::ButtonAddListener(fireBtn, [this] { OnFireBtnClicked(); });
  SetAllInteractBtnState(true);
  // Looked up for each gun, since StartGunFire replaces the children of spineRoot. It is null if
  // the gun's template didn't load, hence the tests wherever it is used.
  targetController = spineRoot->GetInChildren<TargetController>();
  // A step of 0 aims the new gun at the slot chosen last.
  MoveCrosshair(0);
  if (targetController) targetController->skeletonGraphic->SetAnimation(aimTrack, "aim", true)->mix = 0;
}

void UIComboView::ResetGunFire() {
  // Killed before the panels are placed, or a running slide would go on moving them.
  _tweener.Kill();
  bottomPanel->SetActive(true);
  bottomPanel->SetAnchoredPosition(callMoveStart);
  gunPanel->SetActive(false);
  gunPanel->SetAnchoredPosition(fireMoveStart);
}

void UIComboView::MoveCrosshair(int32_t steps) {
  const auto& rivals = BeautyContestController::Instance().beautyView->BeautyAIScripts;
  const auto count = static_cast<int32_t>(rivals.size());
  // Adding count keeps the left side from going negative, as % keeps the sign in C++. With 3
  // rivals, a step left from 0 gives (0 - 1 + 3) % 3 = 2, and a step right from 2 gives 0.
  currentBeautyIndex = (currentBeautyIndex + steps + count) % count;
  if (targetController) targetController->SetCrosshairPos(rivals[currentBeautyIndex]->GetBonePosition());
}

void UIComboView::OnFireBtnClicked() {
  if (targetController) {
    targetController->skeletonGraphic->SetAnimation(shootTrack, "shoot", false)->mix = 0;
    targetController->skeletonGraphic->AddAnimation(shootTrack, "", false, 0.1f)->mix = 0;
    targetController->ShowShot();
  }
  // Outside the test, so a gun without a figure still takes popularity.
  ComboController::Instance().ShootBeauty(currentBeautyIndex);
}

void UIComboView::PlayEmpty() {
  // Only the shooting track is cleared; the aim clip runs on a track of its own.
  if (targetController) targetController->skeletonGraphic->ClearTrack(shootTrack);
}
