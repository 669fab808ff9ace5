/*
 * Puts a gate in front of a button's action and paints the look that goes with it. A click reaches
 * the base button only while selfInteractable is set and selfSelectedState is not. AllowClick,
 * PauseClick and SelectedClick switch between the three states and, if UsedBtnExpand is on,
 * recolour the child labels and change the image; AllowClick brings back the sprite and colour
 * recorded in Awake.
 */
#include "client/FrameWork/UIExtension/MyButton.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "engine/draw/Label.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Clip.h"
#include "engine/scene/Type.h"

COMPONENT(MyButton, engine::Button, FIELD(selfSelectedState), FIELD(UsedBtnExpand), FIELD(_DisableSprite),
          FIELD(_DisableColor), FIELD(_SelectedSprite), FIELD(_SelectedTextColor), FIELD(_DefeatTextColor),
          FIELD(_DisableTextColor), FIELD(clip), FIELD(isAddListener), FIELD(isPlayDefaultClip), FIELD(customAudioClip),
          OPTIONAL_FIELD(_Animation))
COMPONENT(MyToggle, engine::Toggle)

void MyButton::Awake() {
  Button::Awake();
  selfImage = node->Get<engine::Image>();
  if (const engine::Image* target = image ? image : selfImage) {
    _sourceSprite = target->Sprite();
    _sourceColor = target->Color();
  }
  if (!selfInteractable) PauseClick();  // paused before it woke: the look follows now
  if (isAddListener) EventCenter::AddListener<EventMsgType::ClickedEvent, &MyButton::OnMoveBackGroundClicked>(this);
}

void MyButton::OnPointerClick(const engine::PointerEvent& event) {
  // Sound and animation come before the gate, so a paused or selected button still responds to a
  // tap, just without its action.
  PlayClickSound();
  if (engine::Animator* animator = clip.empty() ? nullptr : node->Get<engine::Animator>()) animator->Play(clip);
  if (selfInteractable && !selfSelectedState) Button::OnPointerClick(event);
}

void MyButton::PlayClickSound() const {
  AudioManager* audio = AudioManager::Instance();
  if (!audio) return;
  // With the flag set, a customAudioClip that is empty or only whitespace makes the button silent.
  if (!isPlayDefaultClip) {
    audio->PlayShortSound("ui_btn");
  } else if (customAudioClip.find_first_not_of(" \t\r\n") != std::string::npos) {
    audio->PlayShortSound(customAudioClip);
  }
}

void MyButton::AllowClick() {
  selfInteractable = true;
  selfSelectedState = false;
  // The gate has changed by now; this flag decides only about the look.
  if (!UsedBtnExpand) return;
  if (selfImage) {
    selfImage->SetColor(_sourceColor);
    selfImage->SetSprite(_sourceSprite);
  }
  ColorChildTexts(_DefeatTextColor);
}

void MyButton::PauseClick() {
  selfInteractable = false;
  if (!UsedBtnExpand) return;
  // The picture takes precedence: the grey tint is used only where no disabled sprite is set.
  if (selfImage && _DisableSprite) {
    selfImage->SetSprite(_DisableSprite);
  } else if (selfImage) {
    selfImage->SetColor(_DisableColor);
  }
  ColorChildTexts(_DisableTextColor);
}

void MyButton::SelectedClick() {
  // Selected is not paused: this stays true, and selfSelectedState alone holds the click back.
  selfInteractable = true;
  selfSelectedState = true;
  if (!UsedBtnExpand) return;
  if (selfImage) selfImage->SetColor({});
  if (_Animation) _Animation->Play();
  if (selfImage && _SelectedSprite) selfImage->SetSprite(_SelectedSprite);
  ColorChildTexts(_SelectedTextColor);
}

// Sets the picture whatever UsedBtnExpand says, and leaves the label colours as they are.
void MyButton::NotClick_Done(std::shared_ptr<const engine::Sprite> sprite) {
  selfInteractable = false;
  if (selfImage) selfImage->SetSprite(std::move(sprite));
}

// False shuts the gate, so clicks run no action until it is opened again; true opens it and also
// clears a selection.
void MyButton::OnMoveBackGroundClicked(bool moveClicked) {
  if (moveClicked) {
    AllowClick();
    return;
  }
  ShowReleased();
  PauseClick();
}

// Reaches direct children only; labels deeper down keep their colour.
void MyButton::ColorChildTexts(engine::Color color) {
  for (int i = 0; i < node->ChildCount(); ++i) {
    if (engine::Label* label = node->Child(i)->Get<engine::Label>()) label->SetColor(color);
  }
}
