#pragma once

#include <functional>
#include <memory>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "engine/draw/Label.h"

struct Explorer;

// An explorer's card, tinted by its quality.
class ExplorerCell : public engine::Component {
 public:
  engine::Ref<engine::Image> Mask;
  engine::Ref<engine::Image> Icon;
  engine::Ref<engine::Label> Name;
  engine::Ref<engine::Label> Grade;  // the quality in letters
  engine::Ref<MyButton> myButton;    // only where a card can be pressed
  std::function<void()> onClick;     // not called for an explorer who is working
  std::shared_ptr<::Explorer> Explorer;

  void Awake() override;
  void SetData(std::shared_ptr<::Explorer> explorer);  // null hides the card

 private:
  void OnBtnClick();
};
