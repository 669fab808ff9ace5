#pragma once

#include <optional>
#include <string>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Pointer.h"

class GuideMask;
class MyButton;
class UIOnPoint;
namespace engine {
class Label;
}
namespace QuenmarkConfig {
struct TutorialConfigDefine;
}

// The guide's overlay: a hand on the target, a speech bubble and a mask. It takes all touches, and turns a tap, a slide
// or a hold into the step's action. Opened with an argument it shows a hint of the weak guide.
class TutorialView : public UIBase, public engine::PointerDrag {
 public:
  engine::Ref<engine::Node> Hand;  // each hand is fitted over the target; its first child holds the picture
  engine::Ref<engine::Node> sliderHand;
  engine::Ref<engine::Node> staticHand;
  engine::Ref<engine::Node> Talk;
  engine::Ref<engine::Label> TalkText;
  engine::Ref<GuideMask> guideMask;
  engine::Ref<MyButton> button;    // fills the screen below the mask
  engine::Ref<UIOnPoint> onPoint;  // takes the button's place while a step asks for a hold

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void LateUpdate() override;

  void ShowHand(const QuenmarkConfig::TutorialConfigDefine& define);
  void ShowHand(MyButton* tmpButton, const std::optional<std::string>& talkInfo);
  void OnClose();

  bool TakesDrag(const engine::PointerEvent&) const override { return isOpenDrag; }
  void OnDrag(const engine::PointerEvent& event) override;

 private:
  void ShowMode(engine::Node* hand);  // null: no hand
  void ShowTalk(const std::string& text, float y);
  void PlaceHand(const MyButton* target);
  void OnButtonClick();

  engine::Ref<engine::Node> CurShowHand;
  bool isOpenDrag = false;  // a slide is awaited
};
