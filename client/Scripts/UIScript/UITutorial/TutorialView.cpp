/*
 * Lays a hand, a speech bubble and a mask over the screen, and turns the player's tap, slide or
 * hold into the action of the current step or weak hint. Refresh hands control to
 * TutorialController, and ShowHand then picks the look through ShowMode, which hides the parts and
 * remembers the hand. LateUpdate fits that hand and the mask over the target in the frames that
 * follow. The target is shared through the controller's tmpMybutton, which is read anew wherever
 * it is needed and may be null.
 */
#include "client/Scripts/UIScript/UITutorial/TutorialView.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/UIOnPoint.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/UIScript/Building/ButtonContinuity.h"
#include "client/Scripts/UIScript/UITutorial/GuideMask.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"
#include "tables/StoryTables.h"

COMPONENT(TutorialView, UIBase, FIELD(Hand), FIELD(sliderHand), FIELD(staticHand), FIELD(Talk), FIELD(TalkText),
          FIELD(guideMask), FIELD(button), FIELD(onPoint))

namespace {

// Looked up again for press and release, because the target may have changed or gone in between;
// both callers test for null.
ButtonContinuity* RepeaterOfTarget() {
  const MyButton* target = TutorialController::Instance().tmpMybutton;
  return target ? target->node->Get<ButtonContinuity>() : nullptr;
}

void BeginHold() {
  if (ButtonContinuity* repeater = RepeaterOfTarget()) repeater->isDown = true;
}

// The repeater reports the end of the step.
void EndHold() {
  ButtonContinuity* repeater = RepeaterOfTarget();
  // Testing isDown keeps a pointer that merely leaves the area, without a press, from resetting
  // the repeater.
  if (repeater && repeater->isDown) repeater->Reset();
}

}  // namespace

void TutorialView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(button, [this] { OnButtonClick(); });
  onPoint->pointerDown = BeginHold;
  // Sliding off the area ends a hold just as lifting the finger does.
  onPoint->pointerUp = onPoint->pointerExit = EndHold;
}

void TutorialView::SetViewToControl() { TutorialController::Instance().view = this; }

void TutorialView::Refresh() {
  TutorialController& guide = TutorialController::Instance();
  guide.isTutorialing = true;
  // An argument marks a weak hint; both flags are set before OnStart runs.
  guide.isWeakGuide = data.has_value();
  guide.OnStart();
}

// Cases that return show no speech, while those that break go on to ShowTalk: Hand gives a hand
// alone, Talk a bubble alone, All both.
void TutorialView::ShowHand(const QuenmarkConfig::TutorialConfigDefine& define) {
  using Type = QuenmarkConfig::TutorialShowType;
  switch (define.showType) {
    case Type::Hand: return ShowMode(Hand);
    case Type::None: return ShowMode(nullptr);
    case Type::Talk: ShowMode(nullptr); break;
    case Type::All: ShowMode(Hand); break;
    case Type::SildeHand: ShowMode(sliderHand); break;
    case Type::Continuity: ShowMode(staticHand); break;
    // OnClose would also clear isTutorialing and broadcast the end of the guide, so the form is
    // closed directly.
    case Type::DragPet: return CloseUIBase();  // the player acts without the overlay
    default: return OnClose();
  }
  ShowTalk(define.talkInfo, define.TalkPosY);
}

void TutorialView::ShowHand(MyButton* tmpButton, const std::optional<std::string>& talkInfo) {
  constexpr float bubbleY = -230;
  if (!tmpButton) return OnClose();
  // A hint brings its own target, which LateUpdate and OnButtonClick then read from the
  // controller.
  TutorialController::Instance().tmpMybutton = tmpButton;
  EventCenter::Broadcast<EventMsgType::BackGroundMove>(true);
  ShowMode(Hand);
  if (talkInfo) ShowTalk(*talkInfo, bubbleY);
}

// The hand appears, and the hole opens, once the frame pass has found the target.
void TutorialView::ShowMode(engine::Node* hand) {
  CurShowHand = hand;
  isOpenDrag = hand == sliderHand;
  // The bubble is hidden here too, so ShowTalk has to come after ShowMode.
  for (engine::Node* part : {Hand.get(), sliderHand.get(), staticHand.get(), Talk.get()}) part->SetActive(false);
  // Button and onPoint exclude each other: a hold needs press and release, the other modes a tap
  // or a slide.
  button->node->SetActive(hand != staticHand);
  onPoint->node->SetActive(hand == staticHand);
  guideMask->node->SetActive(hand == Hand || hand == staticHand);
  guideMask->Play(nullptr);
}

void TutorialView::ShowTalk(const std::string& text, float y) {
  Talk->SetAnchoredPosition({0, y});
  Talk->SetActive(true);
  TalkText->SetText(text);
}

// Late, so that the hand doesn't trail a target that moves.
void TutorialView::LateUpdate() {
  TutorialController& guide = TutorialController::Instance();
  guide.FollowTarget();
  // A weak hint closes when its target is gone, whereas a step keeps the overlay up and only loses
  // its hand until there is a target again.
  if (guide.isWeakGuide && !guide.tmpMybutton) return OnClose();
  if (CurShowHand) PlaceHand(guide.tmpMybutton);
}

// The finger goes below the target if 130 units fit there. With the overlay's lower edge at 0, a
// target starting at 200 leaves 70, so it points from below; one starting at 100 gives -30, so it
// is turned by 180 degrees and put above.
void TutorialView::PlaceHand(const MyButton* target) {
  constexpr float handLength = 130;
  constexpr float overlap = 10;
  constexpr engine::Vector2 margin{16, 16};
  CurShowHand->SetActive(target);
  if (target) {
    const engine::Rect area = target->node->WorldRect();
    CurShowHand->SetWorldPosition(area.Center());
    CurShowHand->SetSize(area.Size() + margin);
    // The finger touches the target's edge, so that its words stay readable: the upper one low on the screen.
    const bool hasRoomBelow = area.y - handLength > node->WorldRect().y;
    // Measured from the target's centre: a height of 120 gives 50, so the finger reaches 10 units
    // into the target.
    const float edge = area.height / 2 - overlap;
    if (CurShowHand != sliderHand) {
      engine::Node* const pointer = CurShowHand->Child(0);
      pointer->SetRotation(hasRoomBelow ? 0 : 180);
      pointer->SetLocalPosition({0, hasRoomBelow ? -edge : edge});
    }
  }
  // The mask gets the hand, which by now has the target's place plus the margin, and not the
  // target itself.
  guideMask->Play(target ? CurShowHand.get() : nullptr);
}

void TutorialView::OnButtonClick() {
  TutorialController& guide = TutorialController::Instance();
  if (!guide.isWeakGuide) return guide.TutorialAction();
  // Once weakGuideFinish is set, this tap also ends the weak mode.
  if (guide.weakGuideFinish) guide.isWeakGuide = false;
  guide.isTutorialing = false;
  CloseUIBase();  // first, because the action may show the next hint
  // The overlay has taken the tap, so the target's own action is called from here, if there is
  // one.
  if (const auto click = guide.tmpMybutton ? guide.tmpMybutton->clickAction : nullptr) click();
}

void TutorialView::OnDrag(const engine::PointerEvent& event) {
  constexpr float slideDistance = 100;
  // Only a slide to the left counts: from x 500 to 400 is enough, to 401 is not.
  if (!isOpenDrag || event.pressPosition.x - event.position.x < slideDistance) return;
  // Cleared before the action, so that one slide fires once, and so that a next slide step set up
  // by the action keeps its own flag.
  isOpenDrag = false;
  TutorialController::Instance().TutorialAction();
}

void TutorialView::OnClose() {
  // Cleared before the broadcasts, so that listeners already find the guide ended.
  TutorialController::Instance().isTutorialing = false;
  CloseUIBase();
  EventCenter::Broadcast<EventMsgType::BackGroundMove>(false);
  EventCenter::Broadcast<EventMsgType::TutorialStatus>(false);
}
