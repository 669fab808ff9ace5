#pragma once

#include <cstdint>
#include <memory>
#include <type_traits>
#include <vector>

#include "client/FrameWork/EventMessage/EventMsgType.h"
#include "engine/base/Object.h"

enum class ProtoBufType : std::uint16_t;
namespace google::protobuf {
class Message;
}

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
    Add(ListOf(event), Make<CallBackOf<event>, Method>(receiver));
  }
  template <EventMsgType event, auto Function>
  static void AddListener() {
    Add(ListOf(event), Make<CallBackOf<event>, Function>());
  }

  template <EventMsgType event, auto Method, class Receiver>
  static void RemoveListener(Receiver* receiver) {
    Remove(event, Make<CallBackOf<event>, Method>(receiver));
  }
  template <EventMsgType event, auto Function>
  static void RemoveListener() {
    Remove(event, Make<CallBackOf<event>, Function>());
  }

  // Who is added meanwhile is not called yet; who is removed meanwhile is still called.
  template <EventMsgType event, class... Arguments>
  static void Broadcast(const Arguments&... arguments) {
    Call(typename CallBackOf<event>::Type(), ListOf(event), arguments...);
  }

  // The same for the server's messages, by their id. These listeners take a `const google::protobuf::Message&` and hear
  // it after its handler (NetWorkRespond.h) has applied it.
  template <auto Method, class Receiver>
  static void AddListener(ProtoBufType id, Receiver* receiver) {
    Add(ListOf(id), Make<MessageCallBack, Method>(receiver));
  }
  template <auto Function>
  static void AddListener(ProtoBufType id) {
    Add(ListOf(id), Make<MessageCallBack, Function>());
  }
  template <auto Method, class Receiver>
  static void RemoveListener(ProtoBufType id, Receiver* receiver) {
    Remove(id, Make<MessageCallBack, Method>(receiver));
  }
  template <auto Function>
  static void RemoveListener(ProtoBufType id) {
    Remove(id, Make<MessageCallBack, Function>());
  }
  static void Broadcast(ProtoBufType id, const google::protobuf::Message& message);

 private:
  struct MessageCallBack {
    using Type = CallBack<google::protobuf::Message>;
  };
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

  template <class Expected, auto Function>
  static Listener Make() {
    using Traits = ListenerTraits<Function>;
    static_assert(std::is_same_v<typename Traits::Type, typename Expected::Type>,
                  "the listener has to take exactly what the event tells");
    return {.method = &identity<Function>, .call = reinterpret_cast<void (*)()>(&Traits::Call)};
  }
  template <class Expected, auto Method, class Receiver>
  static Listener Make(Receiver* receiver) {
    Listener listener = Make<Expected, Method>();
    listener.receiver = static_cast<typename ListenerTraits<Method>::Receiver*>(receiver);
    if constexpr (std::is_base_of_v<engine::Object, Receiver>) {
      listener.owner = receiver;
      listener.owned = true;
    }
    return listener;
  }

  template <class... Arguments>
  static void Call(CallBack<Arguments...>, const List listeners, const std::type_identity_t<Arguments>&... arguments) {
    if (!listeners) return;
    for (const Listener& listener : *listeners) {
      if (listener.Gone()) continue;
      reinterpret_cast<void (*)(void*, const Arguments&...)>(listener.call)(listener.receiver, arguments...);
    }
  }

  static void Add(List& list, const Listener& listener);
  static void Remove(EventMsgType event, const Listener& listener);
  static void Remove(ProtoBufType id, const Listener& listener);
  static void Remove(List& list, const char* key, const Listener& listener);
  static List& ListOf(EventMsgType event);
  static List& ListOf(ProtoBufType id);
};
