/*
 * Plays one rival of the beauty contest by weighted chance. Update runs while the match is on and
 * not paused: it lets the rival speak when its time has come, then draws whether to act and which
 * kind of gain to make. The gains go through BeautyContestController, which keeps the score; only
 * the figure, the bubble and the hurt clip are handled here.
 */
#include "client/Scripts/UIScript/UIBeautyContest/BeautyAI.h"

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Present/PresentController.h"
#include "engine/base/Time.h"
#include "engine/scene/Type.h"

COMPONENT(BeautyAI, engine::Component, FIELD(spineRoot), FIELD(dialogue), FIELD(nameTxt), FIELD(hurt), FIELD(hurtSound),
          FIELD(speakInterval), FIELD(keepTime))

void BeautyAI::OnEnable() {
  needAction = true;
  nextTalkTime = engine::Time::Now() + RandomUtil::RandomFloat(speakInterval.x, speakInterval.y);
}

void BeautyAI::SetContestant(Supervisor* rival) {
  aiBeauty = rival;
  spineRoot->ClearChildren();
  if (rival && rival->aniPrefab) SpineAnimationTool::ChangeSpinePrefab(*rival->aniPrefab, spineRoot);
  skeletonGraphic = spineRoot->GetInChildren<engine::Figure>();
  nameTxt->SetText(rival ? rival->Name : "");
}

engine::Vector2 BeautyAI::GetBonePosition() const { return spineRoot->WorldPosition() - engine::Vector2{0, 3}; }

void BeautyAI::Update() {
  const BeautyContestController& contest = BeautyContestController::Instance();
  if (!contest.isGameStart || contest.IsPausing || !aiBeauty) return;
  // Speech is tested before needAction, so a rival that has reached the cap still talks.
  if (engine::Time::Now() > nextTalkTime) ShowDialogue();
  if (!needAction) return;
  if (GetDoOrNot()) SimulateAction();
  // A later loss of popularity to shots doesn't set needAction again; only OnEnable does.
  if (aiBeauty->Popularity >= contest.beautyModel->GetAIPopularityMax()) needAction = false;
}

// With all weights 0 the draw would give the highest key, which means "act".
bool BeautyAI::GetDoOrNot() const {
  const auto& weights = temperament.actionWeights;
  // The draw is made anew in each frame: weights of 99 for key 0 and 1 for key 1 give about one
  // action in 100 frames.
  return weights.contains(1) && weights.at(1) > 0 && RandomUtil::From(weights).TakeOne() == 1;
}

void BeautyAI::SimulateAction() {
  BeautyContestController& contest = BeautyContestController::Instance();
  switch (RandomUtil::From(temperament.typeWeights).TakeOne()) {
    case ConstDefine::DoAds: return contest.AddPopularity(true, aiBeauty);
    case ConstDefine::DoSupport: return contest.Support(true, aiBeauty);
    case ConstDefine::DoGift:
      const int32_t gift = contest.beautyModel->GetRandomPresentID();
      return contest.AddPresentPop(UIPresentModel::GetPopularityAdditionByID(gift), true, aiBeauty);
  }
}

void BeautyAI::ShowDialogue() {
  const float duration = RandomUtil::RandomFloat(keepTime.x, keepTime.y);
  dialogue->SetText(BeautyContestController::Instance().GetNormalLine());
  dialogue->node->Parent()->SetActive(true);
  Timer::Register(this, duration, [this] { dialogue->node->Parent()->SetActive(false); });
  nextTalkTime = engine::Time::Now() + duration + RandomUtil::RandomFloat(speakInterval.x, speakInterval.y);
}

void BeautyAI::PlayHurtAnim(int32_t gun) {
  if (!skeletonGraphic) return MyLog::LogError("无法获取骨骼信息！");
  // A shot during a hurt clip doesn't restart it. The shot still scores, as
  // ComboController::ShootBeauty doesn't wait for the clip.
  if (isPlaying || gun < 0 || gun >= std::ssize(hurt)) return;
  isPlaying = true;
  if (!hurtSound.empty()) PlayShortSound(RandomUtil::Pick(hurtSound));
  const auto flinch = skeletonGraphic->SetAnimation(0, hurt[gun], false);
  flinch->mix = 0;
  flinch->onComplete = [this] { isPlaying = false; };  // the figure lies below this slot and ends with it
  // Queued behind the flinch, which doesn't loop, so that the figure goes back to idling.
  skeletonGraphic->AddAnimation(0, "idle", true);
}
