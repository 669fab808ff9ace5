/*
 * Measures what is on the screen at this moment and returns the broken rules, keyed by the node's
 * path and the rule, with the measured size, place or text as the value; an empty map means none.
 * FindScreenFaults walks the graphics of the foreground and checks each visible label at once.
 * Controls have to wait until the walk is over, since several graphics can make up the touch area
 * of one.
 */
#include "tests/client/ScreenRules.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Screen.h"
#include "client/Scripts/Tools/Carousel.h"
#include "engine/app/App.h"
#include "engine/draw/Label.h"
#include "engine/draw/Renderer.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/ScrollView.h"

namespace screenRules {

using engine::Node;
using engine::Rect;
using Faults = std::map<std::string, std::string>;
using Visible = engine::Renderer::Visible;

constexpr float smallestLetter = 24;
constexpr float smallestButton = 88;
// Half a unit of slack keeps rounding in the world coordinates from counting as a fault, so a
// button of 87.5 still passes.
constexpr float tolerance = 0.5f;

static Rect CanvasRect() {
  const engine::Vector2 size = engine::App::ScreenSize();
  // The canvas has its origin in the middle: a size of 1000 x 2000 gives a rect from -500, -1000
  // to 500, 1000.
  return {-size.x / 2, -size.y / 2, size.x, size.y};
}

static bool Holds(Rect outer, Rect inner) {
  return inner.x >= outer.x - tolerance && inner.y >= outer.y - tolerance &&
         inner.Max().x <= outer.Max().x + tolerance && inner.Max().y <= outer.Max().y + tolerance;
}

static Rect Around(Rect a, Rect b) {
  const float x = std::min(a.x, b.x);
  const float y = std::min(a.y, b.y);
  return {x, y, std::max(a.Max().x, b.Max().x) - x, std::max(a.Max().y, b.Max().y) - y};
}

static std::string Rounded(float value) { return std::to_string(std::lround(value)); }

// From the frontmost graphic that takes the touches of the whole canvas.
static std::span<const Visible> Foreground() {
  const auto& all = engine::Renderer::VisibleGraphics();
  // Searched from the back, as the frontmost graphic comes last in the list.
  const auto mask = std::find_if(all.rbegin(), all.rend(), [](const Visible& one) {
    return one.graphic->TakesTouches() && Holds(one.clip, CanvasRect()) &&
           Holds(one.graphic->node->WorldRect(), CanvasRect());
  });
  // The base of a reverse iterator points one past its element, so the step back includes the mask
  // itself. Without a mask everything counts as foreground.
  return {mask == all.rend() ? all.begin() : mask.base() - 1, all.end()};
}

static void CheckLabel(const engine::Label& label, Faults& faults) {
  const engine::Matrix& world = label.node->World();
  // The length of (c, d) is the scale of the letters' height, also for turned text: size 40 at
  // scale 0.5 is drawn at 20 and reported.
  const float size = label.DrawnFontSize() * std::hypot(world.c, world.d);
  if (size < smallestLetter - tolerance) {
    faults[label.node->Path() + ": letters under 24"] = Rounded(size) + ", \"" + label.Text() + "\"";
  }
  if (label.LostText()) faults[label.node->Path() + ": the text is cut"] = label.Text();
  const Rect rect = label.node->WorldRect();
  const Rect canvas = CanvasRect();
  // Only the left and right edges are checked. Text in a scroll view or carousel may hang over
  // them, as it can be moved into view.
  if ((rect.x < canvas.x - tolerance || rect.Max().x > canvas.Max().x + tolerance) &&
      !label.node->GetInParents<engine::ScrollView>() && !label.node->GetInParents<Carousel>()) {
    faults[label.node->Path() + ": the screen's edge cuts the text"] = label.Text();
  }
  for (const char* placeholder : {"{0}", "{1}", "{2}", "{3}"}) {
    if (label.Text().find(placeholder) == std::string::npos) continue;
    faults[label.node->Path() + ": a placeholder is left"] = label.Text();
  }
}

static bool Scrolls(const Node& control) {
  const auto* button = control.Get<MyButton>();
  const bool standsInTheCity = button && button->isAddListener;
  return standsInTheCity || control.GetInParents<engine::ScrollView>() || control.GetInParents<Carousel>();
}

struct TouchArea {
  Rect rect;
  Rect clip;
};

static void CheckControl(const Node& control, TouchArea area, Faults& faults) {
  const Rect rect = area.rect;
  if (std::min(rect.width, rect.height) < smallestButton - tolerance) {
    faults[control.Path() + ": a button under 88"] = Rounded(rect.width) + " x " + Rounded(rect.height);
  }
  const std::string place = "at " + Rounded(rect.Center().x) + ", " + Rounded(rect.Center().y);
  // A control that scrolls and is partly clipped isn't judged by its place. Its size has already
  // been checked above.
  if (Scrolls(control) && !Holds(area.clip, rect)) return;
  if (!Holds(CanvasRect(), rect)) {
    faults[control.Path() + ": off the canvas"] = place;
  } else if (!engine::Pointer::CanReach(control)) {
    const Node* above = engine::Pointer::At(engine::Pointer::WorldToScreen(rect.Center()));
    faults[control.Path() + ": out of reach"] = place + (above ? ", beneath " + above->Path() : "");
  }
}

}  // namespace screenRules

std::map<std::string, std::string> FindScreenFaults() {
  using namespace screenRules;
  Faults faults;
  std::map<const Node*, TouchArea> controls;
  for (const Visible& one : Foreground()) {
    const Node& node = *one.graphic->node;
    const Rect rect = node.WorldRect();
    const auto* label = dynamic_cast<const engine::Label*>(one.graphic);
    // A label that is fully transparent, or whose middle is clipped away, isn't held to the rules
    // for text.
    const bool isSeen = one.opacity * one.graphic->Color().a > 0 && one.clip.Contains(rect.Center());
    if (label && isSeen && !label->Text().empty()) CheckLabel(*label, faults);
    const Node* control = one.graphic->TakesTouches() ? Screen::ControlOf(node) : nullptr;
    if (!control) continue;
    // The first graphic of a control sets the area and the clip; later ones only widen the area,
    // and the clip stays that of the first.
    TouchArea& area = controls.try_emplace(control, TouchArea{rect, one.clip}).first->second;
    area.rect = Around(area.rect, rect);
  }
  // This map is ordered by address, but the faults are sorted by their text, so the result reads
  // the same in each run.
  for (const auto& [control, area] : controls) CheckControl(*control, area, faults);
  return faults;
}
