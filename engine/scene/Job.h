#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

namespace engine {

class Component;
class JobHandle;
class JobRunner;

// A routine that goes on over many frames: a function that returns Job and waits with
//
//   co_await NextFrame();
//   co_await Seconds(2);           // of game time; 0 lets one frame pass
//   co_await Until([&] { … });     // asked once a frame
//   co_await Finished(handle);     // another job
//
// It keeps its parameters, so pass state by value or as a Ref. What must happen in every case stands in a
// guard object inside the job: the frame is destroyed when the job is stopped.
class Job {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Job(Job&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
  Job& operator=(Job&&) = delete;
  ~Job() {
    if (handle) handle.destroy();
  }

  // Runs the first step at once. The job belongs to nobody and ends by itself.
  static JobHandle Start(Job job);
  // The same, with the first step in the next frame.
  static JobHandle StartNextFrame(Job job);

 private:
  friend class Component;
  friend class JobRunner;
  explicit Job(Handle handle) : handle(handle) {}
  Handle handle;
};

// Refers to a started job; harmless when that is over.
class JobHandle {
 public:
  explicit operator bool() const { return state != nullptr; }  // whether it was ever started
  bool Running() const;
  // Never resumed again; from inside itself the running step goes on to its next wait.
  void Stop();

  struct State;

 private:
  friend class JobRunner;
  std::shared_ptr<State> state;
};

struct JobWait {
  std::function<bool()> ready;  // asked once a frame, never in the frame that began the wait
  bool await_ready() const noexcept { return false; }
  void await_suspend(Job::Handle handle);
  void await_resume() const noexcept {}
};

JobWait NextFrame();
JobWait Seconds(double seconds);
JobWait Until(std::function<bool()> ready);
JobWait Finished(JobHandle job);

struct Job::promise_type {
  std::function<bool()> ready;

  Job get_return_object() { return Job(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { throw; }
};

inline void JobWait::await_suspend(Job::Handle handle) { handle.promise().ready = std::move(ready); }

}  // namespace engine
