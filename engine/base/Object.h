#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>

namespace engine {

// What a Ref can point at. Objects and their Refs belong to the main thread.
class Object {
 public:
  Object() : life(new Life{true, 1}) {}
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object() {
    EndLife();
    Release(life);
  }

  // False from the moment of its destruction, although its memory lives on to the end of the frame.
  bool Alive() const { return life->alive; }

 protected:
  void EndLife() { life->alive = false; }

 private:
  template <class T>
  friend class Ref;
  struct Life {
    bool alive;
    int holders;
  };
  static void Release(Life* life) {
    if (life && --life->holders == 0) delete life;
  }
  Life* life;
};

[[noreturn]] void ThrowNullRef();

// A reference that may die: it reads as null from the moment that its object is destroyed. Whatever
// outlives a call (caches, listeners, timers, jobs, tweens) holds a Ref, never a pointer. `->` and `*` on a null one
// throw.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object(object), life(object ? object->Object::life : nullptr) { Hold(); }
  Ref(const Ref& other) : object(other.object), life(other.life) { Hold(); }
  Ref(Ref&& other) noexcept : object(std::exchange(other.object, nullptr)), life(std::exchange(other.life, nullptr)) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(other.get()) {}
  ~Ref() { Object::Release(life); }
  Ref& operator=(Ref other) noexcept {
    std::swap(object, other.object);
    std::swap(life, other.life);
    return *this;
  }

  T* get() const { return life && life->alive ? object : nullptr; }
  operator T*() const { return get(); }
  T* operator->() const {
    if (!life || !life->alive) ThrowNullRef();
    return object;
  }
  T& operator*() const { return *operator->(); }

 private:
  void Hold() {
    if (life) ++life->holders;
  }
  T* object = nullptr;
  Object::Life* life = nullptr;
};

}  // namespace engine
