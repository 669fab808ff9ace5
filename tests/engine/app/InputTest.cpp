#include <SDL.h>

#include "engine/draw/Template.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Pointer.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;

namespace {

class InputTest : public TouchingTest {
 protected:
  static void Mouse(Uint32 type, int x, int y, Uint8 button) {
    SDL_Event event{};
    event.type = type;
    event.button.windowID = 1;
    event.button.button = button;
    event.button.x = x;
    event.button.y = y;
    SDL_PushEvent(&event);
  }
  static void Finger(Uint32 type, float x, float y, SDL_FingerID finger = 3) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = finger;
    event.tfinger.x = x;
    event.tfinger.y = y;
    SDL_PushEvent(&event);
  }
  static void Key(SDL_Keycode key, int modifiers = 0) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = key;
    event.key.keysym.mod = static_cast<Uint16>(modifiers);
    SDL_PushEvent(&event);
  }
  static void Text(const char* text) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    SDL_strlcpy(event.text.text, text, sizeof event.text.text);
    SDL_PushEvent(&event);
  }
};

}  // namespace

TEST_F(InputTest, MouseAndFingerPressTheSamePlace) {
  // In the top left quarter of the screen, of 540 x 960 pixels.
  Node* node = Box("node", nullptr, {-180, 320}, {40, 40});
  int clicks = 0;
  node->Add<Button>()->onClick.Add(nullptr, [&] { ++clicks; });
  Finger(SDL_FINGERDOWN, 0.25f, 0.25f);
  Finger(SDL_FINGERUP, 0.25f, 0.25f);
  Steps(1);
  EXPECT_EQ(clicks, 1);
  Mouse(SDL_MOUSEBUTTONDOWN, 135, 240, SDL_BUTTON_LEFT);
  Mouse(SDL_MOUSEBUTTONDOWN, 135, 240, SDL_BUTTON_RIGHT);
  Mouse(SDL_MOUSEBUTTONUP, 135, 240, SDL_BUTTON_RIGHT);
  Steps(1);
  EXPECT_EQ(clicks, 1);
  EXPECT_TRUE(Pointer::WentDown());
  EXPECT_EQ(Pointer::Position(), (Vector2{180, 960}));
  Mouse(SDL_MOUSEBUTTONUP, 135, 240, SDL_BUTTON_LEFT);
  Steps(1);
  EXPECT_EQ(clicks, 2);
  Mouse(SDL_MOUSEBUTTONDOWN, 135, 240, SDL_BUTTON_RIGHT);
  Mouse(SDL_MOUSEBUTTONUP, 135, 240, SDL_BUTTON_RIGHT);
  Steps(1);
  EXPECT_EQ(clicks, 2);
}

TEST_F(InputTest, SeveralFingersPressOneButtonAndLeaveTheLogFolded) {
  Node* node = Box("node", nullptr, {}, {400, 400});
  int clicks = 0;
  int gestures = 0;
  node->Add<Button>()->onClick.Add(node, [&] { ++clicks; });
  App::OnDebugGesture().Add(node, [&] { ++gestures; });
  const struct {
    int fingers;
    bool several;  // are followed
    int clicks;
    int gestures;
  } cases[] = {{3, true, 3, 0}, {4, true, 4, 0}, {3, false, 1, 0}, {4, false, 1, 1}};
  for (const auto& test : cases) {
    SCOPED_TRACE(std::to_string(test.fingers) + (test.several ? " followed" : ""));
    clicks = gestures = 0;
    Pointer::SetMultiTouch(test.several);
    for (int i = 0; i < test.fingers; ++i) Finger(SDL_FINGERDOWN, 0.4f + 0.05f * static_cast<float>(i), 0.5f, i);
    Steps(1);
    Finger(SDL_FINGERMOTION, 0.4f, 0.52f, 0);  // one slips
    for (int i = 0; i < test.fingers; ++i) Finger(SDL_FINGERUP, 0.4f + 0.05f * static_cast<float>(i), 0.52f, i);
    Steps(1);
    EXPECT_EQ(clicks, test.clicks);
    EXPECT_EQ(gestures, test.gestures);
  }
}

TEST_F(InputTest, KeysReachTheFieldThatIsWritten) {
  Node* node = Template::Parse("field", R"({"name": "field", "Image": {}, "InputField": {},
    "children": [{"name": "label", "Label": {}}]})")
                   ->Instantiate(nullptr);
  const InputField* field = node->Get<InputField>();
  Text("nobody");
  Steps(1);
  Pointer::Tap(*node);
  Text("新市");
  Text("长");
  Key(SDLK_LEFT);
  Key(SDLK_BACKSPACE);
  Key(SDLK_HOME);
  Key(SDLK_RIGHT, KMOD_SHIFT);
  Key(SDLK_x, KMOD_CTRL);
  Steps(1);
  EXPECT_EQ(field->Text(), "长");
  EXPECT_EQ(App::ClipboardText(), "新");
  Key(SDLK_END);
  Key(SDLK_v, KMOD_CTRL);
  Key(SDLK_RETURN);
  Text("!");
  Steps(1);
  EXPECT_EQ(field->Text(), "长新");
  EXPECT_FALSE(InputField::Focused());

  Text("late");  // what an input method commits after the end
  Pointer::Tap(*node);
  InputField::Focused()->Compose("cun");
  SDL_SetModState(KMOD_LCTRL);
  Key(SDLK_LCTRL);
  Steps(1);
  EXPECT_FALSE(SDL_GetModState() & KMOD_CTRL) << "no letter could be typed any more";
  InputField::Focused()->Compose("");
  EXPECT_EQ(field->Text(), "长新");
}
