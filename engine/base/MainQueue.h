#pragma once

#include <functional>
#include <utility>

namespace engine {

// Hands whole values from other threads to the main one. Calls run in the order of their posting, once a frame;
// those posted meanwhile run in the next frame.
class MainQueue {
 public:
  static void Post(std::function<void()> call);  // from any thread, at any time
  static void Drain();                           // internal: only the frame loop calls it

  // While one exists, something is on its way from outside: where game time doesn't follow the real one, a frame
  // waits for the next post, half a second at most.
  class Pending {
   public:
    Pending() { Change(1); }
    Pending(Pending&& other) noexcept : counted(std::exchange(other.counted, false)) {}
    Pending& operator=(Pending&& other) noexcept {
      std::swap(counted, other.counted);
      return *this;
    }
    ~Pending() {
      if (counted) Change(-1);
    }

   private:
    static void Change(int by);
    bool counted = true;
  };
  // Waits as told above; returns at once when nothing is pending or something is already posted.
  static void WaitForPending();
};

}  // namespace engine
