#include "engine/base/MainQueue.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <vector>

#include "engine/base/Log.h"

namespace engine {

namespace {

struct Queue {
  std::mutex lock;
  std::condition_variable posted;
  std::vector<std::function<void()>> calls;
  std::atomic<bool> waiting{false};  // so that an idle frame takes no lock
  std::atomic<int> pending{0};
};

Queue& TheQueue() {
  static auto& queue = *new Queue;
  return queue;
}

}  // namespace

void MainQueue::Post(std::function<void()> call) {
  if (!call) return;
  Queue& queue = TheQueue();
  {
    const std::lock_guard guard(queue.lock);
    queue.calls.push_back(std::move(call));
    queue.waiting = true;
  }
  queue.posted.notify_one();
}

void MainQueue::Drain() {
  Queue& queue = TheQueue();
  if (!queue.waiting) return;
  std::vector<std::function<void()>> calls;
  {
    const std::lock_guard guard(queue.lock);
    calls.swap(queue.calls);
    queue.waiting = false;
  }
  for (const auto& call : calls) Guard("posted call", call);
}

void MainQueue::Pending::Change(int by) { TheQueue().pending += by; }

void MainQueue::WaitForPending() {
  Queue& queue = TheQueue();
  if (queue.pending <= 0 || queue.waiting) return;
  std::unique_lock guard(queue.lock);
  queue.posted.wait_for(guard, std::chrono::milliseconds(500), [&] { return !queue.calls.empty(); });
}

}  // namespace engine
