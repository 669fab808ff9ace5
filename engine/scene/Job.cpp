/*
 * Keeps started coroutines and delayed calls in two lists and moves both on in Tick. A co_await
 * leaves its condition in the coroutine's promise; Tick asks it from the next frame on and resumes
 * the job through Step once it holds. Stopping only marks a job that is busy, and the list is
 * cleared of stopped jobs after the pass, before due calls are made.
 */
#include "engine/scene/Job.h"

#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Object.h"
#include "engine/base/Time.h"
#include "engine/scene/Component.h"
#include "engine/scene/JobRunner.h"

namespace engine {

struct JobHandle::State {
  Job::Handle handle;
  Ref<Component> owner;
  uint64_t waitsSince = 0;  // the frame in which the present wait began
  bool busy = false;        // it runs, or its wait is asked: not the moment to free it
  bool stopped = false;

  ~State() {
    if (handle) handle.destroy();
  }
  // A coroutine must not be destroyed while it runs, so a busy job is only marked; Step and
  // IsReady call this again when busy is false.
  void Free() {
    stopped = true;
    if (handle && !busy) std::exchange(handle, nullptr).destroy();
  }
};

namespace {

struct DelayedCall {
  double time;
  Ref<Component> owner;
  std::function<void()> call;
};

std::vector<std::shared_ptr<JobHandle::State>>& Jobs() {
  static auto& jobs = *new std::vector<std::shared_ptr<JobHandle::State>>;
  return jobs;
}

std::vector<DelayedCall>& DelayedCalls() {
  static auto& calls = *new std::vector<DelayedCall>;
  return calls;
}

void MakeDueCalls() {
  auto& calls = DelayedCalls();
  // The count is taken once: calls added by a call wait for the next Tick. Indices stay good when
  // the vector grows, iterators would not.
  for (size_t i = 0, count = calls.size(); i < count; ++i) {
    if (!calls[i].call || calls[i].time > Time::Now()) continue;
    // Moved out before it runs, because a call that adds another may move the entries. The emptied
    // entry is erased below, also when its owner is gone.
    const auto call = std::exchange(calls[i].call, nullptr);
    if (calls[i].owner) Guard("delayed call", call);
  }
  std::erase_if(calls, [](const DelayedCall& call) { return !call.call; });
}

}  // namespace

JobHandle Job::Start(Job job) { return JobRunner::Start(std::move(job), nullptr); }
JobHandle Job::StartNextFrame(Job job) { return JobRunner::StartNextFrame(std::move(job)); }

bool JobHandle::Running() const { return state && !state->stopped; }

void JobHandle::Stop() {
  if (state) state->Free();
}

JobWait NextFrame() {
  return {[] { return true; }};
}

JobWait Seconds(double seconds) {
  return {[end = Time::Now() + seconds] { return Time::Now() >= end - 1e-6; }};
}

JobWait Until(std::function<bool()> ready) { return {std::move(ready)}; }

JobWait Finished(JobHandle job) {
  return {[job] { return !job.Running(); }};
}

JobHandle JobRunner::Start(Job job, Component* owner) {
  JobHandle handle = StartNextFrame(std::move(job));
  handle.state->owner = owner;
  Step(*handle.state);
  return handle;
}

JobHandle JobRunner::StartNextFrame(Job job) {
  JobHandle handle;
  handle.state = std::make_shared<JobHandle::State>();
  handle.state->handle = std::exchange(job.handle, nullptr);
  // Counts as waiting since this frame, with a condition that holds at once, so Tick passes it
  // over now and takes its first step in the next frame.
  handle.state->waitsSince = Time::Frame();
  handle.state->handle.promise().ready = [] { return true; };
  Jobs().push_back(handle.state);
  return handle;
}

void JobRunner::StopAll(const Component& owner) {
  // Goes through a copy, since destroying a coroutine runs its guard objects, and these may start
  // jobs and change the list.
  for (const auto& job : std::vector(Jobs())) {
    if (job->owner.get() == &owner) job->Free();
  }
}

void JobRunner::CallLater(double time, Component* owner, std::function<void()> call) {
  DelayedCalls().push_back({time, owner, std::move(call)});
}

void JobRunner::Step(JobHandle::State& state) {
  state.waitsSince = Time::Frame();
  state.busy = true;
  try {
    state.handle.resume();
  } catch (const std::exception& error) {
    Log(LogKind::Exception, std::string("job: ") + error.what(), ThrowStackText());
  }
  state.busy = false;
  // A job that threw is done as well, because the promise rethrows and that leaves the coroutine
  // at its end.
  if (state.stopped || state.handle.done()) state.Free();
}

// What is asked may stop the job that asks.
bool JobRunner::IsReady(JobHandle::State& state) {
  bool ready = false;
  state.busy = true;
  const bool asked = Guard("job", [&] { ready = state.handle.promise().ready(); });
  state.busy = false;
  if (!asked || state.stopped) state.Free();
  return ready && !state.stopped;
}

void JobRunner::Tick() {
  auto& jobs = Jobs();
  for (size_t i = 0, count = jobs.size(); i < count; ++i) {
    const auto job = jobs[i];
    if (!job->stopped && job->waitsSince != Time::Frame() && IsReady(*job)) Step(*job);
  }
  std::erase_if(jobs, [](const auto& job) { return job->stopped; });
  MakeDueCalls();
}

}  // namespace engine
