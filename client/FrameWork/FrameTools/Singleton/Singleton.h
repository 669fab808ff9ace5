#pragma once

// The one object of a class: made at the first call, from whatever thread, and never torn down.
//
//   class RankController : public Singleton<RankController> { … };
//   RankController::Instance().Refresh();
template <class T>
class Singleton {
 public:
  static T& Instance() {
    static T* const instance = new T;
    return *instance;
  }

 protected:
  Singleton() = default;
  Singleton(const Singleton&) = delete;
  Singleton& operator=(const Singleton&) = delete;
};
