#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "client/FrameWork/EventMessage/EventMsgType.h"
#include "engine/Object.h"

// What a method or free function looks like as a listener.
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

// Keys, and the listeners of each in the order of their adding, all of one kind. A listener is a receiver together
// with one of its methods, or a free function; the same one may be added twice and is then called twice.
//
//   ListenerTable handlers([](int32_t id) { return std::to_string(id); });
//   handlers.Add<&NetWorkRespond::OnLogin>(6405);              // void OnLogin(const google::protobuf::Message&)
//   handlers.Broadcast<google::protobuf::Message>(6405, message);
//
// A receiver that is an engine::Object is skipped once it is destroyed; any other must outlive the table's use.
// Misuse raises std::logic_error and changes nothing. What a listener throws ends its broadcast.
class ListenerTable {
 public:
  explicit ListenerTable(std::string (*nameOfKey)(int32_t key)) : nameOfKey(nameOfKey) {}

  template <auto Method, class Receiver>
  void Add(int32_t key, Receiver* receiver) {
    Add(key, Make<Method>(receiver));
  }
  template <auto Function>
  void Add(int32_t key) {
    Add(key, Make<Function>());
  }

  template <auto Method, class Receiver>
  void Remove(int32_t key, Receiver* receiver) {
    Remove(key, Make<Method>(receiver));
  }
  template <auto Function>
  void Remove(int32_t key) {
    Remove(key, Make<Function>());
  }

  // Who is added meanwhile is not called yet; who is removed meanwhile is still called.
  template <class... Arguments>
  void Broadcast(int32_t key, const std::type_identity_t<Arguments>&... arguments) const {
    const auto listeners = Find(key, typeid(CallBack<Arguments...>));
    if (!listeners) return;
    for (const Listener& listener : *listeners) {
      if (listener.Gone()) continue;
      reinterpret_cast<void (*)(void*, const Arguments&...)>(listener.call)(listener.receiver, arguments...);
    }
  }

 private:
  struct Listener {
    void* receiver = nullptr;
    const void* method;  // an address that no other method has
    void (*call)();      // stored without its arguments
    const std::type_info* type;
    engine::Ref<engine::Object> owner = {};
    bool owned = false;

    bool Gone() const { return owned && !owner; }
  };
  using List = std::shared_ptr<const std::vector<Listener>>;

  template <auto>
  static inline char identity = 0;

  template <auto Function>
  static Listener Make() {
    using Traits = ListenerTraits<Function>;
    return {.method = &identity<Function>,
            .call = reinterpret_cast<void (*)()>(&Traits::Call),
            .type = &typeid(typename Traits::Type)};
  }
  template <auto Method, class Receiver>
  static Listener Make(Receiver* receiver) {
    Listener listener = Make<Method>();
    listener.receiver = static_cast<typename ListenerTraits<Method>::Receiver*>(receiver);
    if constexpr (std::is_base_of_v<engine::Object, Receiver>) {
      listener.owner = receiver;
      listener.owned = true;
    }
    return listener;
  }

  void Add(int32_t key, const Listener& listener);
  void Remove(int32_t key, const Listener& listener);
  List Find(int32_t key, const std::type_info& type) const;

  std::string (*nameOfKey)(int32_t key);
  std::unordered_map<int32_t, List> lists;
};
