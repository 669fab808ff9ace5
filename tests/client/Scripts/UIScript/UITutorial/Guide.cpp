#include "tests/client/Scripts/UIScript/UITutorial/Guide.h"

#include <stdexcept>

#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "client/Scripts/UIScript/UITalk/UITalkView.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialView.h"
#include "engine/widgets/Pointer.h"
#include "tables/StoryTables.h"

namespace guided {

using QuenmarkConfig::TutorialShowType;

static bool Overlap(engine::Rect a, engine::Rect b) {
  return a.x < b.Max().x && b.x < a.Max().x && a.y < b.Max().y && b.y < a.Max().y;
}

static void ExpectTargetInSight(const TutorialView& overlay, const engine::Node& target) {
  EXPECT_FALSE(Overlap(overlay.Talk->WorldRect(), target.WorldRect())) << "the bubble covers " << target.Path();
  const engine::Node* newcomer = Play::Find("UIShowRewardsView/Panel/titleRoot/roleNameText");
  EXPECT_FALSE(newcomer && Overlap(overlay.Talk->WorldRect(), newcomer->WorldRect())) << "the bubble covers a name";
  overlay.node->SetActive(false);
  EXPECT_TRUE(engine::Pointer::CanReach(target)) << "something covers " << target.Path();
  overlay.node->SetActive(true);
}

static engine::Vector2 TargetOnScreen() {
  return engine::Pointer::WorldToScreen(TutorialController::Instance().tmpMybutton->node->WorldRect().Center());
}

void EnterAsNewcomer(Play& game) {
  game.MeetGuide();
  game.EnterGame();
}

void Touch(Play& game, engine::Vector2 place, double seconds) {
  engine::Pointer::Press(place);
  game.Run(seconds);
  engine::Pointer::Release(place);
  game.Run(0.01);
}

void SkipTalk(Play& game) {
  game.RunUntilShown("UITalkView");
  game.Run(UITalkView::clickInterval + 0.1);
  game.Press("UITalkView/Content/skipBtn");
}

void AwaitStep(Play& game, int32_t step) {
  SCOPED_TRACE(step);
  const TutorialController& guide = TutorialController::Instance();
  game.RunUntil("step " + std::to_string(step) + " is shown", [&] { return guide.IsAt(step) && guide.IsStepOpen(); });
  if (guide.model.GetCurConfigDefine()->showType == TutorialShowType::DragPet) return;
  game.RunUntil("step " + std::to_string(step) + " has its target", [&] { return guide.tmpMybutton.get(); });
  game.Run(0.7);  // until the city rests and forms have opened
  if (!guide.IsAt(step) || !guide.tmpMybutton)
    throw std::runtime_error("step " + std::to_string(step) + " has ended or lost its target without a tap");
  if (guide.tmpMybutton != guide.view->button) ExpectTargetInSight(*guide.view, *guide.tmpMybutton->node);
}

void Follow(Play& game, int32_t step) {
  AwaitStep(game, step);
  switch (TutorialController::Instance().model.GetCurConfigDefine()->showType) {
    case TutorialShowType::DragPet: return;
    case TutorialShowType::SildeHand: return game.Drag("TutorialView/button", {-200, 0});
    case TutorialShowType::Continuity: return Touch(game, TargetOnScreen(), 3);
    default: return Touch(game, TargetOnScreen());
  }
}

void ClaimReward(Play& game) {
  const UIShowRewardsController& rewards = UIShowRewardsController::Instance();
  game.RunUntilShown("UIShowRewardsView");
  const UIShowRewardsView& view = *rewards.UIShowRewardsView;
  const auto shown = view.dataBase;
  game.RunUntil("the reward is claimed", [&] {
    for (MyButton* button :
         {view.buttons.normalBtn_Gray, view.buttons.normalBtn_Green, view.buttons.sureBtn, view.closeButton}) {
      if (!engine::Pointer::CanReach(*button->node)) continue;
      engine::Pointer::Tap(*button->node);
      break;
    }
    return view.dataBase != shown || !view.node->ActiveSelf();
  });
}

}  // namespace guided
