/*
 * Draws the match from the contest model and turns button presses into calls to the controller.
 * The model's broadcasts drive the redraws: new contestants replace figures and names, and new
 * slider values replace bars and numbers and may move the crown. The clock, bubbles, floating
 * texts and flying effects are shown through the public methods. Short-lived nodes come from pools
 * and go back after the length of their effect. The controller reaches this view through the
 * pointer set in SetViewToControl.
 */
#include "client/Scripts/UIScript/UIBeautyContest/UIBeautyContestView.h"

#include <algorithm>
#include <cmath>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyAI.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "engine/app/Settings.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Type.h"

COMPONENT(UIBeautyContestView, UIBase, FIELD(BeautyAIScripts), FIELD(AISilders), FIELD(AIPops), FIELD(AIPopPos),
          FIELD(playerSpineRoot), FIELD(playerSlider), FIELD(playerPop), FIELD(playerName), FIELD(playerPopPos),
          FIELD(dialogue), FIELD(keepTime), FIELD(supportBtn), FIELD(presentBtn), FIELD(adsBtn), FIELD(additionText),
          FIELD(timerText), FIELD(readyAni), FIELD(HandObj), FIELD(popTintPool), FIELD(supportPool), FIELD(heartRect),
          FIELD(mouthRect), FIELD(sceneries), FIELD(gunLight), FIELD(crown), FIELD(crownPos))

namespace {

UIBeautyContestModel& MatchModel() { return *BeautyContestController::Instance().beautyModel; }

// Sets the range on each call, so a bar needs no set-up of its own before its first score.
void ShowScore(engine::Slider& bar, engine::Label& number, int32_t score) {
  bar.SetMax(static_cast<float>(MatchModel().popularity.Max));
  bar.SetMin(static_cast<float>(MatchModel().popularity.Min));
  bar.SetValue(static_cast<float>(score));
  number.SetText(ToText(score));
}

}  // namespace

void UIBeautyContestView::Awake() {
  using View = UIBeautyContestView;
  UIBase::Awake();
  additionText->SetText(ToText(MatchModel().adsAddition));
  UIUtils::ButtonAddListener(adsBtn, [this] { AdsReward(); });
  UIUtils::ButtonAddListener(supportBtn, [this] { Support(); });
  UIUtils::ButtonAddListener(presentBtn, [] { UIManager::Instance().ShowUIForms("UIPresentView"); });
  EventCenter::AddListener<EventMsgType::BeautyContestOver, &View::ResetTimeCountDown>(this);
  EventCenter::AddListener<EventMsgType::PlayerDataChanged, &View::OnPlayerDataChanged>(this);
  EventCenter::AddListener<EventMsgType::PlayerSlider, &View::OnPlayerSliderChanged>(this);
  EventCenter::AddListener<EventMsgType::AIDataChanged, &View::OnAIDataChanged>(this);
  EventCenter::AddListener<EventMsgType::AISlider, &View::OnAISliderChanged>(this);
  // Gives the clock a value before any tick; the same method puts it back when a match is over.
  ResetTimeCountDown();
  HandObj->SetActive(false);
}

void UIBeautyContestView::SetViewToControl() { BeautyContestController::Instance().beautyView = this; }

void UIBeautyContestView::Refresh() {
  // Any value but 0 means that the hint has done its work. Otherwise the hand is placed on the
  // support button each time the view is refreshed.
  if (engine::Settings::GetInt(HintSetting) != 0) return;
  BeautyContestController::Instance().ShowHand(true, supportBtn->node->WorldRect().Center());
}

void UIBeautyContestView::OnClosed() {
  UIBase::OnClosed();
  // Texts still floating would otherwise stay out of the pool and could be seen when the view
  // opens again.
  popTintPool->DespawnAll();
}

// Stages count from 1 and the list from 0, so stage 2 shows `sceneries[1]`. A stage outside the
// list hides them all. The gun's darkening is taken off too, in case it was left on.
void UIBeautyContestView::ResetBG(int32_t stage) {
  for (int32_t i = 0; i < std::ssize(sceneries); ++i) sceneries[i]->SetActive(i + 1 == stage);
  ChangeStageBG(false);
}

void UIBeautyContestView::Support() {
  engine::Node* hearts = supportPool->SpawnLike(*heartRect);
  hearts->SetWorldPosition(heartRect->WorldPosition());
  // The hearts go back to the pool once their particles have run for their full duration.
  supportPool->Despawn(hearts, hearts->Get<engine::Particles>()->duration);
  BeautyContestController::Instance().Support(false, nullptr);
}

void UIBeautyContestView::AdsReward() {
  // The pause comes before the form, so the match stands still while the player decides.
  // UIBeautyContestAds lifts it again when it closes.
  BeautyContestController::Instance().SetGamePause(true);
  UIManager::Instance().ShowUIForms("UIBeautyContestAds");
}

// Keeps the seconds for ShowGiftEffect as well as showing them. From the limit downwards each call
// plays the pulse: with a limit of 10, it plays at 10, 9 and so on.
void UIBeautyContestView::RefreshTimeCountDown(int32_t seconds) {
  _timeRemained = seconds;
  timerText->SetText(Localization::Get("Seconds", seconds));
  auto* pulse = timerText->node->Get<engine::ClipPlayer>();
  if (pulse && seconds <= MatchModel().leftTimeLimit) pulse->Play();
}

void UIBeautyContestView::ResetTimeCountDown() { RefreshTimeCountDown(MatchModel().GetContestTime(1)); }

void UIBeautyContestView::OnPlayerDataChanged() {
  const Supervisor& player = MatchModel().player;
  if (player.aniPrefab) SpineAnimationTool::ChangeSpinePrefab(*player.aniPrefab, playerSpineRoot);
  playerName->SetText(player.Name);
}

void UIBeautyContestView::OnPlayerSliderChanged() {
  ShowScore(*playerSlider, *playerPop, MatchModel().slider);
  CrownLeader();
}

// Hands each slot a pointer into the model's list, so this has to run after every new draw. Slots
// beyond the number of rivals get null, which clears out a contestant of an earlier match.
void UIBeautyContestView::OnAIDataChanged() {
  std::vector<Supervisor>& rivals = MatchModel().AIBeautyList;
  for (size_t slot = 0; slot < BeautyAIScripts.size(); ++slot) {
    BeautyAIScripts[slot]->SetContestant(slot < rivals.size() ? &rivals[slot] : nullptr);
  }
}

void UIBeautyContestView::OnAISliderChanged() {
  const std::vector<int32_t>& scores = MatchModel().AISliders;
  // The scores set the number of slots, so there must be at least as many bars and labels as
  // rivals.
  for (size_t slot = 0; slot < scores.size(); ++slot) ShowScore(*AISilders[slot], *AIPops[slot], scores[slot]);
  CrownLeader();
}

// Compares the shown bar values, not the scores, so the crown changes hands when the bars do. The
// player wins a tie, and among equal rivals the lowest slot wins. With the player at 300 and
// rivals at 250, 420 and 420, the best slot is 1 and the crown goes to `crownPos[2]`, as entry 0
// is the player's.
void UIBeautyContestView::CrownLeader() {
  const std::vector<int32_t>& rivals = MatchModel().AISliders;
  const auto best = std::ranges::max_element(rivals);
  // The test for an empty list must come first, because its end can't be dereferenced.
  const bool playerLeads = best == rivals.end() || MatchModel().slider >= *best;
  engine::Node* leader = crownPos.at(playerLeads ? 0 : 1 + (best - rivals.begin()));
  // This runs on every change of a bar. Without the early return, each one would start the flight
  // anew even though the leader is the same.
  if (leader == crowned.get()) return;
  crowned = leader;
  engine::Tween::MoveWorld(crown, leader->WorldPosition(), 0.4f).SetEase(engine::Ease::OutBack);
}

// Opens the bubble and starts a timer of random length between the two `keepTime` values. The
// timer only runs the callback, so hiding the bubble is up to the caller, through HideDialogue.
void UIBeautyContestView::ShowDialogue(const std::string& content, std::function<void()> callBack) {
  dialogueTimer = Timer::Register(this, RandomUtil::RandomFloat(keepTime.x, keepTime.y), std::move(callBack));
  dialogue->SetText(content);
  dialogue->node->Parent()->SetActive(true);
}

void UIBeautyContestView::HideDialogue() { dialogue->node->Parent()->SetActive(false); }

// The format adds the sign, so the amount is passed without one: 20 shows as +20 for the player
// and as -20 for a rival. The slot is read only for rivals.
void UIBeautyContestView::PopTextAni(int32_t amount, bool isPlayer, int32_t slot) {
  engine::Node* text =
      popTintPool->Spawn(isPlayer ? "GainText" : "LossText", isPlayer ? playerPopPos : AIPopPos.at(slot));
  // A node from the pool may still have the place and scale of its last use.
  UIUtils::TransformReset(text);
  text->Get<engine::Label>()->SetText(FormatText(isPlayer ? "+{0}" : "-{0}", amount));
  popTintPool->Despawn(text, text->Get<engine::ClipPlayer>()->DefaultLength());
}

// The player's figure throws a kiss.
void UIBeautyContestView::ShowAdsEffect() {
  auto* figure = playerSpineRoot->GetInChildren<engine::Figure>();
  if (!figure) return;
  // The kiss plays once. At its end the mouth effect starts and the looping idle animation takes
  // over again.
  figure->SetAnimation(0, "kiss", false)->onComplete = [this, figure] {
    if (FXManager* effects = FXManager::Instance()) effects->DoFlyMouth(mouthRect->WorldPosition());
    figure->SetAnimation(0, "idle", true);
  };
}

void UIBeautyContestView::ShowGiftEffect(const QuenmarkConfig::RewardItem& gift) {
  FXManager* effects = FXManager::Instance();
  if (!effects) return;
  const float flight = effects->giftTime;
  // Leaves out a gift that couldn't land before the end. The clock has whole seconds, so the
  // flight is rounded up: a flight of 1.5 seconds needs more than 2 on the clock, and the gift
  // flies from 3 on.
  if (static_cast<float>(_timeRemained) <= std::ceil(flight)) return;
  effects->DoFlyGift(presentBtn->node->WorldRect().Center(), gift);
  // The player's figure answers with the kiss when the gift arrives, not when it is sent.
  Invoke(flight, [this] { ShowAdsEffect(); });
}

void UIBeautyContestView::ShowRewardEffect(const std::vector<QuenmarkConfig::RewardItem>& rewards) {
  if (FXManager* effects = FXManager::Instance()) effects->ShowRewardEffect(rewards, node->Parent()->WorldPosition());
}
