/*
 * Turns three facts, whether the component is enabled, whether its node is active and whether it
 * is ending, into calls of its moments. Refresh compares them with what was last reported and
 * makes the calls still due; SetEnabled, the node and End all go through it, so it may run at any
 * time and does nothing when nothing changed.
 */
#include "engine/scene/Component.h"

#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/JobRunner.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Type.h"

namespace engine {

void Component::Report(const char* moment, const std::exception& error) {
  Log(LogKind::Exception, ClassName() + "::" + moment + ": " + error.what(), ThrowStackText());
}

const std::string& Component::ClassName() const { return TypeOf(*this).name; }

void Component::SetEnabled(bool value) {
  enabled = value;
  Refresh();
}

void Component::Refresh() {
  if (!node) return;
  if (!woken && !ending && node->ActiveInHierarchy()) {
    woken = true;
    Run("Awake", [&] { Awake(); });
  }
  // Worked out after Awake, which may itself disable or destroy this component; then no OnEnable
  // follows.
  const bool wanted = woken && enabled && !ending && node->ActiveInHierarchy();
  if (wanted == active) return;
  active = wanted;
  Scene::MarkTreeChanged();
  if (active) {
    Scene::Watch(*this);
    Run("OnEnable", [&] { OnEnable(); });
  } else {
    Scene::Unwatch(*this);
    Run("OnDisable", [&] { OnDisable(); });
  }
}

void Component::End() {
  if (!Alive()) return;
  // Set before Refresh, so that an active component gets OnDisable and one that never woke isn't
  // woken now.
  ending = true;
  Refresh();
  if (hasJobs) JobRunner::StopAll(*this);
  // A moment that destroys an ancestor comes here again.
  if (std::exchange(woken, false)) Run("OnDestroy", [&] { OnDestroy(); });
  EndLife();
}

void Component::Destroy() {
  if (!Alive()) return;
  End();
  Scene::Bury(*this);
}

JobHandle Component::StartJob(Job job) {
  if (!node || !node->ActiveInHierarchy()) return {};
  hasJobs = true;
  return JobRunner::Start(std::move(job), this);
}

void Component::Invoke(float seconds, std::function<void()> call) {
  JobRunner::CallLater(Time::Now() + seconds, this, std::move(call));
}

}  // namespace engine
