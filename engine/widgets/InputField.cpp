#include "engine/widgets/InputField.h"

#include <SDL.h>

#include <algorithm>

#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"

COMPONENT(engine::InputField, engine::Component, FIELD(label), OPTIONAL_FIELD(placeholder), FIELD(characterLimit),
          FIELD(digitsOnly), FIELD(text))

namespace engine {

namespace {

Ref<InputField> focused;

bool BeginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

size_t NextCharacter(const std::string& text, size_t at) {
  if (at < text.size()) ++at;
  while (at < text.size() && !BeginsCharacter(text[at])) ++at;
  return at;
}

size_t CharacterBefore(const std::string& text, size_t at) {
  if (at > 0) --at;
  while (at > 0 && !BeginsCharacter(text[at])) --at;
  return at;
}

// The system shows its suggestions beside the field, in pixels from the top left.
void TellPlace(const Node& node) {
  const float scale = Renderer::Viewport().width / Renderer::CanvasSize().x;
  const Rect field = node.WorldRect();
  const Vector2 corner = Vector2{field.x, -field.Max().y} + Renderer::CanvasSize() / 2;
  const SDL_Rect place{ToInteger<int>(Renderer::Viewport().x + corner.x * scale), ToInteger<int>(corner.y * scale),
                       ToInteger<int>(field.width * scale), ToInteger<int>(field.height * scale)};
  SDL_SetTextInputRect(&place);
}

}  // namespace

InputField* InputField::Focused() { return focused; }

void InputField::Awake() { Show(); }

void InputField::SetText(std::string value) {
  if (text == value) return;
  text = std::move(value);
  cursor = anchor = text.size();
  Show();
  onChange(text);
}

void InputField::Focus() {
  if (focused == this) return;
  if (focused) focused->End();
  focused = this;
  cursor = anchor = text.size();
  TellPlace(*node);
  SDL_StartTextInput();
  // Some input methods also commit what the field before has taken from them; SDL delivers that only now.
  SDL_PumpEvents();
  SDL_FlushEvents(SDL_TEXTEDITING, SDL_TEXTINPUT);
  Show();
}

void InputField::End() {
  if (focused != this) return;
  if (!composing.empty()) Insert(std::string(composing));  // the player sees it as part of the text
  focused = nullptr;
  SDL_StopTextInput();
  Show();
  onEnd(text);
}

void InputField::OnDisable() { End(); }

void InputField::Insert(const std::string& typed) {
  composing.clear();
  const std::string before = text;
  Erase();
  auto length = std::count_if(text.begin(), text.end(), BeginsCharacter);
  for (size_t at = 0; at < typed.size() && (characterLimit == 0 || length < characterLimit);) {
    const size_t next = NextCharacter(typed, at);
    const unsigned char first = typed[at];
    if (first >= ' ' && first != 0x7F && (!digitsOnly || (first >= '0' && first <= '9'))) {
      text.insert(cursor, typed, at, next - at);
      cursor += next - at;
      ++length;
    }
    at = next;
  }
  anchor = cursor;
  Show();
  if (text != before) onChange(text);
}

void InputField::Compose(const std::string& unfinished) {
  composing = unfinished;
  Show();
}

void InputField::Backspace() {
  if (anchor == cursor) anchor = CharacterBefore(text, cursor);
  Insert("");
}

void InputField::Delete() {
  if (anchor == cursor) anchor = NextCharacter(text, cursor);
  Insert("");
}

void InputField::Erase() {
  const size_t first = std::min(anchor, cursor);
  text.erase(first, std::max(anchor, cursor) - first);
  anchor = cursor = first;
}

void InputField::MoveCursor(int characters, bool select) {
  for (; characters > 0 && cursor < text.size(); --characters) cursor = NextCharacter(text, cursor);
  for (; characters < 0 && cursor > 0; ++characters) cursor = CharacterBefore(text, cursor);
  if (!select) anchor = cursor;
  Show();
}

void InputField::SelectAll() {
  anchor = 0;
  cursor = text.size();
  Show();
}

std::string InputField::Selected() const {
  return text.substr(std::min(anchor, cursor), std::max(anchor, cursor) - std::min(anchor, cursor));
}

void InputField::Show() {
  const bool writing = focused == this;
  if (placeholder) placeholder->node->SetActive(text.empty() && !writing);
  if (!label) return;
  if (!writing) {
    label->SetText(Label::Escape(text));
    return;
  }
  const size_t first = std::min(anchor, cursor);
  const std::string selected = Selected();
  const bool isReplaced = !composing.empty();
  std::string shown = Label::Escape(text.substr(0, first));
  if (!selected.empty() && !isReplaced) shown += "<color=#FF9020>" + Label::Escape(selected) + "</color>";
  shown += Label::Escape(composing) + "|" + Label::Escape(text.substr(first + selected.size()));
  label->SetText(shown);
}

}  // namespace engine
