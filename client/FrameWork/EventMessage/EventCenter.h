#pragma once

#include <memory>
#include <type_traits>
#include <vector>

#include "client/FrameWork/EventMessage/EventMsgType.h"
#include "engine/base/Object.h"

// What a method or a free function looks like as a listener.
template <auto Function>
struct ListenerTraits;
template <class Class, class... Arguments, void (Class::*Method)(Arguments...)>
struct ListenerTraits<Method> {
  using Receiver = Class;
  using Type = CallBack<std::decay_t<Arguments>...>;
  static void Call(void* receiver, const std::decay_t<Arguments>&... arguments) {
    (static_cast<Class*>(receiver)->*Method)(arguments...);
  }
};
template <class... Arguments, void (*Function)(Arguments...)>
struct ListenerTraits<Function> {
  using Type = CallBack<std::decay_t<Arguments>...>;
  static void Call(void*, const std::decay_t<Arguments>&... arguments) { Function(arguments...); }
};

// Tells whoever listens that something in the game has changed. Listeners are methods or free functions that take
// exactly what the event tells; they run inside Broadcast, in the order of their adding.
//
//   EventCenter::AddListener<EventMsgType::GoldChange, &UIMenu::RefreshGold>(this);
//   EventCenter::Broadcast<EventMsgType::TowerBuilding>(height, duration);
//
// One that was added twice is called twice. A component may forget to remove itself: it is skipped once it is
// destroyed; any other receiver has to live as long as it listens. To remove from an event that has no listener raises
// std::logic_error. What a listener throws ends the broadcast and reaches the broadcaster.
class EventCenter {
 public:
  template <EventMsgType event, auto Method, class Receiver>
  static void AddListener(Receiver* receiver) {
    Add(event, Make<event, Method>(receiver));
  }
  template <EventMsgType event, auto Function>
  static void AddListener() {
    Add(event, Make<event, Function>());
  }

  template <EventMsgType event, auto Method, class Receiver>
  static void RemoveListener(Receiver* receiver) {
    Remove(event, Make<event, Method>(receiver));
  }
  template <EventMsgType event, auto Function>
  static void RemoveListener() {
    Remove(event, Make<event, Function>());
  }

  // Who is added meanwhile is not called yet; who is removed meanwhile is still called.
  template <EventMsgType event, class... Arguments>
  static void Broadcast(const Arguments&... arguments) {
    Call(typename CallBackOf<event>::Type(), event, arguments...);
  }

 private:
  struct Listener {
    void* receiver = nullptr;
    const void* method;  // an address that no other method has
    void (*call)();      // stored without its arguments
    engine::Ref<engine::Object> owner = {};
    bool owned = false;

    bool Gone() const { return owned && !owner; }
  };
  using List = std::shared_ptr<const std::vector<Listener>>;  // replaced, never changed; null: no listener

  template <auto>
  static inline char identity = 0;

  template <EventMsgType event, auto Function>
  static Listener Make() {
    using Traits = ListenerTraits<Function>;
    static_assert(std::is_same_v<typename Traits::Type, typename CallBackOf<event>::Type>,
                  "the listener has to take exactly what the event tells");
    return {.method = &identity<Function>, .call = reinterpret_cast<void (*)()>(&Traits::Call)};
  }
  template <EventMsgType event, auto Method, class Receiver>
  static Listener Make(Receiver* receiver) {
    Listener listener = Make<event, Method>();
    listener.receiver = static_cast<typename ListenerTraits<Method>::Receiver*>(receiver);
    if constexpr (std::is_base_of_v<engine::Object, Receiver>) {
      listener.owner = receiver;
      listener.owned = true;
    }
    return listener;
  }

  template <class... Arguments>
  static void Call(CallBack<Arguments...>, EventMsgType event, const std::type_identity_t<Arguments>&... arguments) {
    const List listeners = ListOf(event);
    if (!listeners) return;
    for (const Listener& listener : *listeners) {
      if (listener.Gone()) continue;
      reinterpret_cast<void (*)(void*, const Arguments&...)>(listener.call)(listener.receiver, arguments...);
    }
  }

  static void Add(EventMsgType event, const Listener& listener);
  static void Remove(EventMsgType event, const Listener& listener);
  static List& ListOf(EventMsgType event);
};
