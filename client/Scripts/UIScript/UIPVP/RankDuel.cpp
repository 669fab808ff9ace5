/*
 * Plays the versus panel as a timed sequence. The two setters place the figures and names and
 * store the rival's power; Play then starts a job that reveals the parts one after another and
 * ends by starting the count-down, whose tween shows the winner when it completes. The village's
 * GDP is read afresh at each step and for the verdict, while the amount to count off is fixed at
 * the start. Floating labels are taken from a list of idle ones and put back after fading.
 */
#include "client/Scripts/UIScript/UIPVP/RankDuel.h"

#include <cstdint>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Type.h"

COMPONENT(RankDuel, engine::Component, FIELD(spineRootSelf), FIELD(spineRootOther), FIELD(playerNameTxt),
          FIELD(challengeNameTxt), FIELD(playerGDPTxt), FIELD(challengeGDPTxt), FIELD(leftAni), FIELD(rightAni),
          FIELD(VSAni), FIELD(Winner), FIELD(Effect2), FIELD(Effect3), FIELD(tmpTextObj), FIELD(pos1), FIELD(pos2),
          FIELD(shipBtn), FIELD(VS_Person), FIELD(VS_Wait), FIELD(GDP_Wait), FIELD(GDP_ing))

namespace {

TokenNum VillageGdp() { return SystemControl::Get<PlayerSystem>()->GetGdp(); }

// Null for a supervisor that doesn't exist.
engine::Figure* PlaceDuelist(int32_t avatar, engine::Node* root) {
  const engine::Node* prefab = SupervisorController::Instance().GetSpvsrAniPrefabByID(avatar);
  return prefab ? SpineAnimationTool::ChangeSpinePrefab(*prefab, root)->GetInChildren<engine::Figure>() : nullptr;
}

void ShowDuelResult(engine::Node& root, bool hasWon) {
  if (auto* figure = root.GetInChildren<engine::Figure>()) figure->SetAnimation(0, hasWon ? "win" : "lose", true);
}

}  // namespace

void RankDuel::Awake() {
  UIUtils::ButtonAddListener(shipBtn, [this] { charmcityRankPK.Stop(); });
}

void RankDuel::SetPKPlayerData(const PlayerCard& player) {
  // A player without a supervisor has avatar 0 and is shown with supervisor 2.
  PlaceDuelist(player.avatar ? player.avatar : 2, spineRootSelf);
  playerNameTxt->SetText(player.Name());
}

void RankDuel::SetPKChallengePlayerData(const PlayerCard& rival, TokenNum power) {
  otherPower = power;
  if (engine::Figure* figure = PlaceDuelist(rival.avatar, spineRootOther)) figure->startSkin = "normal";
  challengeNameTxt->SetText(rival.Name());
}

void RankDuel::Play() {
  PKGoInit();
  // Ends a run that is still waiting, so that two sequences don't reveal parts of the same panel.
  charmcityRankPK.Stop();
  charmcityRankPK = StartJob(CharmCityRankPK());
}

// Hides what the sequence turns on later, so that a second run begins like the first.
void RankDuel::PKGoInit() { UIUtils::SetActive(false, {Winner, VSAni, leftAni, rightAni}); }

engine::Job RankDuel::CharmCityRankPK() {
  // The count-down begins after VS_Person + VS_Wait + 0.2 + GDP_Wait seconds; values of 1, 0.5 and
  // 0.5 make that 2.2.
  co_await engine::Seconds(VS_Person);
  UIUtils::SetActive(true, {leftAni, rightAni});
  co_await engine::Seconds(VS_Wait);
  VSAni->SetActive(true);
  co_await engine::Seconds(0.2);
  Effect2->Play();
  co_await engine::Seconds(GDP_Wait);
  Effect3->Play();
  PlayShortSound("sound_number_chang_1");
  CountDown();
}

// Takes the smaller number off both. Every seventh step a pair of labels tells how much has gone since the last.
void RankDuel::CountDown() {
  // With a GDP of 300 and a power of 500 the count is 300: halfway the labels read 150 and 350, at
  // the end 0 and 200.
  const TokenNum count = VillageGdp() < otherPower ? VillageGdp() : otherPower;
  // The lambda is mutable because it keeps the number of steps and the share last told from one
  // call to the next.
  const auto step = [this, count, steps = 0, told = 0.0f](float share) mutable {
    challengeGDPTxt->SetText((otherPower - count * share).TokenCountText());
    playerGDPTxt->SetText((VillageGdp() - count * share).TokenCountText());
    if (++steps % 7 != 0) return;
    // With a count of 300 and shares of 0.1 at step 7 and 0.25 at step 14, the labels tell 30 and
    // then 45.
    const std::string gone = (count * (share - told)).TokenCountText();
    told = share;
    PopTextAni(gone, *pos1);
    PopTextAni(gone, *pos2);
  };
  // Runs the share from 0 to 1 in GDP_ing seconds. A tie goes to the player.
  engine::Tween::To<float>(
      this, [] { return 0.0f; }, step, 1, GDP_ing)
      .OnComplete([this] { SetSpineResultAni(VillageGdp() >= otherPower); });
}

void RankDuel::SetSpineResultAni(bool isWin) {
  VSAni->SetActive(false);
  Winner->SetActive(true);
  Winner->SetWorldPosition((isWin ? spineRootSelf : spineRootOther)->WorldPosition() + engine::Vector2{0, 25});
  ShowDuelResult(*spineRootSelf, isWin);
  ShowDuelResult(*spineRootOther, !isWin);
}

void RankDuel::PopTextAni(const std::string& text, const engine::Node& posObj) {
  constexpr float seconds = 0.8f;
  // Clones the pattern only when no label is idle, so the number of clones follows how many float
  // at once.
  if (tmpObjList.empty()) tmpObjList.emplace_back(tmpTextObj->Clone(tmpTextObj->Parent()));
  engine::Node* const label = tmpObjList.back();
  tmpObjList.pop_back();
  // A reused label was left hidden and fully faded, so both have to be undone.
  label->SetActive(true);
  label->SetOpacity(1);
  label->Get<engine::Label>()->SetText("-" + text);
  label->SetWorldPosition(posObj.WorldPosition());
  engine::Tween::MoveWorld(label, posObj.WorldPosition() + engine::Vector2{0, 10}, seconds);
  // Lasts as long as the move, and the label becomes idle only now, so no other text can take it
  // while it floats.
  engine::Tween::Fade(label, 0, seconds).OnComplete([this, label] {
    label->SetActive(false);
    tmpObjList.emplace_back(label);
  });
}
