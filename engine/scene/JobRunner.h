#pragma once

#include <functional>

#include "engine/scene/Job.h"

namespace engine {

// Resumes jobs and makes delayed calls, once a frame. Internal: only the engine calls it.
class JobRunner {
 public:
  static JobHandle Start(Job job, Component* owner);
  static JobHandle StartNextFrame(Job job);
  static void StopAll(const Component& owner);
  static void CallLater(double time, Component* owner, std::function<void()> call);
  static void Tick();

 private:
  static bool IsReady(JobHandle::State& state);
  static void Step(JobHandle::State& state);
};

}  // namespace engine
