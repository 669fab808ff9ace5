/*
 * Builds a small content package in a temporary folder, starts the app on it without a window and
 * tests the gallery's widgets by touch. SetUp runs from copied sources through the builder to the
 * instantiated prefab, and the tests share that one node tree. They tap or drag through Pointer
 * and then step the app, because input and layout only show their results as frames go by. Checks
 * read the widgets' state or compare whole screenshots.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/App.h"
#include "engine/base/Files.h"
#include "engine/draw/Label.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Particles.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Toggle.h"
#include "tests/TempFolder.h"
#include "tools/builder/Build.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

// The gallery on the screen, with the building blocks of all forms.
class GalleryTest : public testing::Test {
 protected:
  void SetUp() override {
    for (const char* feature : {"Common", "Gallery"}) {
      for (const char* part : {"pictures.json", "templates", "figures"}) {
        const fs::path source = fs::path("content") / feature / part;
        // A feature need not have all three parts.
        if (!fs::exists(source)) continue;
        // The folder has to exist first, since fs::copy creates no missing parents.
        fs::create_directories(folder / "content" / feature);
        fs::copy(source, folder / "content" / feature / part, fs::copy_options::recursive);
      }
    }
    const auto built = builder::Build(folder / "content", folder / "package");
    EXPECT_EQ(built.missing, std::vector<std::string>());

    AppOptions options;
    options.headless = options.fast = true;
    options.window = {720, 1280};
    options.dataFolder = folder / "data";
    options.packageFolder = folder / "package";
    App::Start(options);
    // Initialization goes on over several frames, so the app is stepped until the manifest is
    // done; the prefab can be asked for only then.
    const auto manifest = quor::Assets::Initialize();
    while (!manifest->IsDone()) App::Step();
    gallery = quor::Assets::InstantiateAssets("Assets/GameAssets/BundleRes/Prefab/UI/Gallery/Gallery.prefab", request);
    // A fatal failure here skips the test's body, while TearDown still ends the app.
    ASSERT_TRUE(gallery);
    App::Step();
  }
  void TearDown() override { App::End(); }

  Node* Find(const std::string& name) {
    // EXPECT rather than ASSERT, because gtest's fatal checks can't be used in a function that
    // returns a value. A wrong name is thus reported here by name, and null is returned.
    Node* found = gallery->FindDeep(name);
    EXPECT_TRUE(found) << name;
    return found;
  }
  void Open(const std::string& tab) {
    Pointer::Tap(*Find(tab));
    App::Step();
  }
  // Takes screen positions and spreads the way over five frames, so that widgets see a moving
  // finger and not a jump. A way of 150 gives moves to 30, 60, 90, 120 and 150, and the release is
  // at the last of them.
  static void Drag(Vector2 from, Vector2 way) {
    Pointer::Press(from);
    for (int i = 1; i <= 5; ++i) {
      Pointer::Move(from + way * (i / 5.0f));
      App::Step();
    }
    Pointer::Release(from + way);
    App::Step();
  }
  static Vector2 Middle(const Node* node) { return Pointer::WorldToScreen(node->WorldRect().Center()); }

  // Gives the bytes of the picture file, or an empty string if it can't be read. Each call
  // overwrites the same file, so keep the string to compare two moments.
  std::string Shot() {
    App::SaveScreenshot(folder / "shot.png");
    return ReadFile(folder / "shot.png").value_or("");
  }

  const TempFolder folder{"gallery"};
  std::shared_ptr<quor::AssetRequest> request;
  Ref<Node> gallery;
};

TEST_F(GalleryTest, EverythingCanBeReadAndPressed) {
  int pressed = 0;
  for (const char* tab : {"WidgetsTab", "ListsTab", "MotionTab"}) {
    Open(tab);
    // Small text and small targets are looked for on each tab, after it was opened.
    for (Label* label : gallery->GetAllInChildren<Label>()) {
      EXPECT_GE(label->FontSize(), 24) << label->node->Path();
    }
    for (Toggle* toggle : gallery->GetAllInChildren<Toggle>()) {
      const Vector2 size = toggle->node->WorldRect().Size();
      EXPECT_GE(std::min(size.x, size.y), 88) << toggle->node->Path();
    }
    for (Button* button : gallery->GetAllInChildren<Button>()) {
      const Vector2 size = button->node->WorldRect().Size();
      EXPECT_GE(std::min(size.x, size.y), 88) << button->node->Path();
      EXPECT_TRUE(Pointer::CanReach(*button->node)) << button->node->Path();
      int clicks = 0;
      // The handler holds a reference to a counter that lives for one round of the loop, so it
      // must be removed before the round ends.
      button->onClick.Add(button, [&] { ++clicks; });
      Pointer::Tap(*button->node);
      App::Step();
      button->onClick.Remove(button);
      // The bool counts as 0 or 1: an interactable button must report exactly one click, a
      // disabled one none.
      EXPECT_EQ(clicks, button->Interactable()) << button->node->Path();
      pressed += clicks;
    }
  }
  // Without this the test would also pass if no buttons were found.
  EXPECT_GE(pressed, 5);
}

TEST_F(GalleryTest, ControlsFollowTheFinger) {
  for (const char* name : {"Switch", "CheckBox"}) {
    auto* toggle = Find(name)->Get<Toggle>();
    const bool before = toggle->IsOn();
    // No frame is stepped after the tap, so the toggle has to change within the tap itself.
    Pointer::Tap(*toggle->node);
    EXPECT_NE(toggle->IsOn(), before) << name;
  }

  auto* slider = Find("Slider")->Get<Slider>();
  Drag(Middle(slider->node->Find("handle")), {150, 0});
  EXPECT_NEAR(slider->Value(), 65, 3);

  auto* input = Find("Input")->Get<InputField>();
  Pointer::Tap(*input->node);
  ASSERT_EQ(InputField::Focused(), input);
  input->Insert("小村");
  EXPECT_EQ(input->Text(), "小村");
}

TEST_F(GalleryTest, ListsScrollWithFewRows) {
  Open("ListsTab");
  auto* shelf = Find("Shelf")->Get<ScrollView>();
  Drag(Middle(shelf->node), {-200, 0});
  // Dragging the content to the left makes the offset grow.
  EXPECT_GT(shelf->Offset().x, 100);

  auto* tasks = Find("Tasks")->Get<ListView>();
  // Rows count from 0 and titles from 1, so row 9999 reads "任务 10000".
  tasks->Init(10000, [](ListView& list, int index) {
    ListItem* item = list.NewItem("Task");
    item->node->Find("Title")->Get<Label>()->SetText("任务 " + std::to_string(index + 1));
    item->node->Find("Text")->Get<Label>()->SetText("再收集" + std::to_string(100 * (index + 1)) + "金币");
    return item;
  });
  App::Step();
  // Taken before the jump, as the measure for the number of rows afterwards.
  const auto visible = tasks->ShownItems().size();
  EXPECT_GE(visible, 5u);
  tasks->MoveTo(9999);
  App::Step();
  ASSERT_TRUE(tasks->Shown(9999));
  EXPECT_EQ(tasks->Shown(9999)->node->Find("Title")->Get<Label>()->Text(), "任务 10000");
  // One more is allowed, as a different scroll position can cut rows at both edges. More would
  // mean that rows pile up instead of staying few among 10000.
  EXPECT_LE(tasks->ShownItems().size(), visible + 1);
}

TEST_F(GalleryTest, FiguresClipsAndParticlesMove) {
  Open("MotionTab");
  for (int i = 0; i < 30; ++i) App::Step();
  // The picture and the rotation are both taken before the next five frames, and both must differ
  // after them.
  const std::string before = Shot();
  const float turned = Find("Rays")->Rotation();
  for (int i = 0; i < 5; ++i) App::Step();
  EXPECT_NE(Find("Rays")->Rotation(), turned);
  EXPECT_NE(Shot(), before);
  EXPECT_TRUE(Find("Confetti")->Get<Particles>()->Playing());
  for (Figure* figure : Find("Stage")->GetAllInChildren<Figure>()) {
    ASSERT_TRUE(figure->data);
    EXPECT_TRUE(figure->Current(0)) << figure->node->name;
  }

  Open("WidgetsTab");
  // Changing the tab must also deactivate what the old one showed.
  EXPECT_FALSE(Find("Stage")->ActiveInHierarchy());
}

}  // namespace
