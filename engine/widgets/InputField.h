#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Pointer.h"

namespace engine {

// A line of text that the player writes through the system's text input. Its label has to be rich.
class InputField : public Component, public PointerClick {
 public:
  Event<const std::string&> onChange;
  Event<const std::string&> onEnd;
  const std::string& Text() const { return text; }
  void SetText(std::string value);  // shown at once, read back unchanged
  void Focus();                     // takes the keyboard
  void OnPointerClick(const PointerEvent&) override { Focus(); }
  void Awake() override;
  void OnDisable() override;

  // The field that has the keyboard; null when none has. The system's events end here.
  static InputField* Focused();
  void Insert(const std::string& typed);        // in place of what is selected; what the field doesn't take is left out
  void Compose(const std::string& unfinished);  // shown at the cursor until it is inserted
  bool Composing() const { return !composing.empty(); }
  void Backspace();
  void Delete();
  void MoveCursor(int characters, bool select = false);
  void SelectAll();
  std::string Selected() const;
  void End();

 private:
  template <class>
  friend struct Fields;
  void Show();
  void Erase();  // what is selected
  std::string text;
  Ref<Label> label;
  Ref<Label> placeholder;  // shown while it is empty; may be missing
  int characterLimit = 0;  // 0: none
  bool digitsOnly = false;
  std::string composing;
  size_t cursor = 0;  // both in bytes; what lies between them is selected
  size_t anchor = 0;
};

}  // namespace engine
