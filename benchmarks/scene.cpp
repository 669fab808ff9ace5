/*
 * Builds either a grid of pictures with labels or a long list, then hands scene::Run a step that
 * advances the engine by one frame. The environment chooses the scene, how many labels move,
 * whether there is a window and whether the renderer is on. Positions, texts and the choice of
 * moving labels come from the shared scene helpers, so the grid matches the one in bare.cpp. All
 * nodes are made after the engine starts and before the measuring begins.
 */
#include "benchmarks/Scene.h"

#include "engine/app/App.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Template.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/ListView.h"

// One scene by which engines can be compared: many small labels over pictures, a part of them on the move, or
// with SCENE=list a long list that scrolls.

namespace {

using namespace engine;

std::shared_ptr<const Sprite> MakeSprite(int number) {
  return std::make_shared<Sprite>(
      std::make_shared<Texture>(scene::pictureSize, scene::pictureSize, scene::Picture(number)));
}

// Moves right and down, since y grows upwards here, with the same easing that bare.cpp computes by
// hand.
void Fall(Node* node) {
  const Vector2 end = node->AnchoredPosition() + Vector2{scene::way, -scene::way};
  Tween::Move(node, end, 1).SetEase(Ease::InOutQuad).SetLoops(-1);
}

// Parses each template once and instantiates it for every cell and label. Labels are numbered
// through all cells, as in bare.cpp, so that the same ones move in both.
void MakeCells(int moving) {
  const auto cell = Template::Parse("cell", R"({"name": "Cell", "anchor": "topLeft", "size": [72, 64], "children": [
    {"name": "Picture", "size": [64, 64], "Image": {}}]})");
  const auto text = Template::Parse("text", R"({"name": "Text", "anchor": "topLeft", "size": [36, 12],
    "Label": {"fontSize": 10, "align": "Left", "verticalAlign": "Top", "wrap": false}})");
  for (int i = 0; i < scene::cells; ++i) {
    Node* node = cell->Instantiate(nullptr);
    node->SetAnchoredPosition({static_cast<float>(i % scene::cellsInRow * scene::cellWidth),
                               static_cast<float>(-(i / scene::cellsInRow) * scene::cellHeight)});
    node->Child(0)->Get<Image>()->SetSprite(MakeSprite(i));
    for (int j = 0; j < scene::labelsInCell; ++j) {
      const int number = i * scene::labelsInCell + j;
      Node* label = text->Instantiate(node);
      // Labels stand in two columns: j = 3 is in the second column of the second line, at
      // columnWidth and -lineHeight.
      label->SetAnchoredPosition(
          {static_cast<float>(j % 2 * scene::columnWidth), static_cast<float>(-(j / 2) * scene::lineHeight)});
      label->Get<Label>()->SetText(scene::LabelText(number));
      if (scene::Moves(number, moving)) Fall(label);
    }
  }
}

ListView* MakeList() {
  Node* node = Template::Parse("list", R"({"name": "List", "anchor": "stretch", "offsets": [0, 0, 0, 0], "Image":
    {"color": "#203040"}, "ClipArea": {}, "ListView": {}, "children": [{"name": "content", "anchor": "top", "size":
    [720, 1280], "children": [{"name": "Row", "size": [720, 100], "children": [
      {"name": "Picture", "pos": [-300, 0], "size": [64, 64], "Image": {}},
      {"name": "A", "pos": [-150, 0], "size": [200, 40], "Label": {"fontSize": 20}},
      {"name": "B", "pos": [50, 0], "size": [200, 40], "Label": {"fontSize": 20}},
      {"name": "C", "pos": [250, 0], "size": [200, 40], "Label": {"fontSize": 20}}]}]}]})")
                   ->Instantiate(nullptr);
  // Static, because the list keeps asking for rows after this function has returned, and the
  // callback captures nothing.
  static std::vector<std::shared_ptr<const Sprite>> sprites;
  for (int i = 0; i < scene::cells; ++i) sprites.push_back(MakeSprite(i));
  auto* list = node->Get<ListView>();
  // An index outside the list gets no row. The others take a row from NewItem and must set its
  // picture and all its texts, so that nothing of an earlier use could remain.
  list->Init(10000, [](ListView& view, int index) -> ListItem* {
    if (index < 0 || index >= view.Count()) return nullptr;
    ListItem* row = view.NewItem("Row");
    row->node->Child(0)->Get<Image>()->SetSprite(sprites[index % scene::cells]);
    // Child 0 is the picture, children 1 to 3 are the labels: row 7 shows 22, 23 and 24.
    for (int i = 1; i < 4; ++i) row->node->Child(i)->Get<Label>()->SetText(std::to_string(index * 3 + i));
    return row;
  });
  return list;
}

}  // namespace

int main() {
  AppOptions options;
  // Headless unless WINDOW is set to something other than 0; results with a window get a prefix,
  // so the two aren't mixed up.
  options.headless = !scene::Setting("WINDOW", 0);
  options.window = {scene::screenWidth, scene::screenHeight};
  App::Start(options);
  Renderer::SetOn(scene::Setting("DRAW", 1) != 0);

  const char* name = std::getenv("SCENE");
  const bool scrolling = name && std::string(name) == "list";
  const int moving = scene::Setting("MOVING", 500);
  ListView* list = scrolling ? MakeList() : nullptr;
  if (!scrolling) MakeCells(moving);
  const std::string measure = scrolling ? "scene.list" : moving ? "scene.busy" : "scene.still";
  scene::Run(options.headless ? measure : "window." + measure, [list] {
    // Scrolls before the step, so each measured frame has a new offset. At 25 units a frame, a row
    // 100 high passes its own height in four frames.
    if (list) list->SetOffset(list->Offset() + Vector2{0, 25});
    App::Step();
  });
  // Taken after the measuring, so it can't affect the times, and before the engine ends.
  if (const char* shot = std::getenv("SHOT")) App::SaveScreenshot(shot);
  App::End();
}
