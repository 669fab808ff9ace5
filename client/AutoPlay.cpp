/*
 * Finds nodes in the live scene by name or path, and taps a list of them in turn. Both public
 * lookups share one recursive search and differ only in the condition they hand it. The tapping
 * runs as a job that repeats the pressable lookup each frame until its node turns up or its time
 * is over.
 */
#include "client/AutoPlay.h"

#include "engine/App.h"
#include "engine/Job.h"
#include "engine/Log.h"
#include "engine/Pointer.h"
#include "engine/Time.h"

namespace {

bool IsNamed(const engine::Node& node, const std::string& name) {
  if (node.name == name) return true;
  // The slash put before both sides keeps the match to whole names: "Panel/CloseBtn" fits
  // "UI/Panel/CloseBtn" but not "UI/MyPanel/CloseBtn".
  return name.find('/') != std::string::npos && ("/" + node.Path()).ends_with("/" + name);
}

template <class Condition>
engine::Node* Find(const engine::Node& below, const Condition& isWanted) {
  // Last child first, and descendants before the child itself, so the match furthest to the front
  // wins. An inactive node hides all that is below it.
  for (int i = below.ChildCount(); i-- > 0;) {
    engine::Node* const child = below.Child(i);
    if (!child->ActiveSelf() || !child->Alive()) continue;
    if (engine::Node* const found = Find(*child, isWanted)) return found;
    if (isWanted(*child)) return child;
  }
  return nullptr;
}

engine::Job TapAll(std::vector<std::string> names) {
  constexpr double patience = 60;
  for (const std::string& name : names) {
    // Each name gets the full wait anew.
    const double end = engine::Time::Now() + patience;
    engine::Node* node = nullptr;
    while (!(node = AutoPlay::FindPressable(name))) {
      if (engine::Time::Now() > end) {
        engine::Log(engine::LogKind::Error, "Nothing that is called " + name + " could be pressed");
        engine::App::Quit(1);
        co_return;
      }
      co_await engine::NextFrame();
    }
    engine::Pointer::Tap(*node);
    // Without this frame the next name would be sought in the same frame as the tap.
    co_await engine::NextFrame();
  }
}

}  // namespace

engine::Node* AutoPlay::Find(const std::string& name) {
  return ::Find(engine::Scene::Root(), [&](const engine::Node& node) { return IsNamed(node, name); });
}

engine::Node* AutoPlay::FindPressable(const std::string& name) {
  return ::Find(engine::Scene::Root(),
                [&](const engine::Node& node) { return IsNamed(node, name) && engine::Pointer::CanReach(node); });
}

void AutoPlay::Tap(std::vector<std::string> names) { engine::Job::Start(TapAll(std::move(names))); }
