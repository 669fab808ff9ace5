#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/draw/Image.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/Toggle.h"

namespace engine {
class Animator;
class ClipPlayer;
}  // namespace engine

// The game's button: it sounds and moves at every click, and has a gate of its own in front of its action, with a look
// for each state of that gate.
class MyButton : public engine::Button {
 public:
  bool selfInteractable = true;
  bool selfSelectedState = false;
  std::function<void()> clickAction;  // what UIUtils::ButtonAddListener was given; the guide runs it without a click

  bool UsedBtnExpand = false;  // whether the looks below are shown
  std::shared_ptr<const engine::Sprite> _DisableSprite;
  engine::Color _DisableColor{0.5f, 0.5f, 0.5f, 1};  // where there is no such picture
  std::shared_ptr<const engine::Sprite> _SelectedSprite;
  engine::Color _SelectedTextColor{0.5f, 0.5f, 0.5f, 1};
  engine::Color _DefeatTextColor{0.5f, 0.5f, 0.5f, 1};
  engine::Color _DisableTextColor{0.5f, 0.5f, 0.5f, 1};
  std::string clip;                // a state of the button's animator, played at every click
  bool isAddListener = false;      // stands in the city: a drag of the city is no click
  bool isPlayDefaultClip = false;  // the other way round than it sounds: true plays customAudioClip
  std::string customAudioClip;
  engine::Ref<engine::ClipPlayer> _Animation;  // played when it is selected

  void AllowClick();
  void PauseClick();
  void AllowClickIf(bool isAllowed) { isAllowed ? AllowClick() : PauseClick(); }
  void SelectedClick();
  void NotClick_Done(std::shared_ptr<const engine::Sprite> sprite);
  void OnMoveBackGroundClicked(bool moveClicked);

  void Awake() override;
  void OnPointerClick(const engine::PointerEvent& event) override;

 private:
  friend class UIUtils;
  void PlayClickSound() const;
  void ColorChildTexts(engine::Color color);
  engine::Ref<engine::Image> selfImage;
  std::shared_ptr<const engine::Sprite> _sourceSprite;
  engine::Color _sourceColor;
  bool isListed = false;  // among those that can be paused together
};

class MyToggle : public engine::Toggle {
 public:
  void PauseClick() { SetInteractable(false); }
  void AllowClick() { SetInteractable(true); }
};
