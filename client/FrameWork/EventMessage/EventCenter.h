#pragma once

#include <type_traits>

#include "client/FrameWork/EventMessage/EventMsgType.h"
#include "client/FrameWork/EventMessage/ListenerTable.h"

// Tells whoever listens that something in the game has changed. Listeners run inside Broadcast, one after the other.
//
//   EventCenter::AddListener<EventMsgType::GoldChange, &UIMenu::RefreshGold>(this);
//   EventCenter::Broadcast<EventMsgType::TowerBuilding>(height, duration);
//
// A view may forget to remove its listeners: they are skipped once it is destroyed. A listener that takes something
// else than its event tells doesn't compile. Removing from an event that nobody listens to raises std::logic_error.
class EventCenter {
 public:
  template <EventMsgType event, auto Method, class Receiver>
  static void AddListener(Receiver* receiver) {
    CheckArguments<event, Method>();
    Table().Add<Method>(static_cast<int32_t>(event), receiver);
  }
  template <EventMsgType event, auto Function>
  static void AddListener() {
    CheckArguments<event, Function>();
    Table().Add<Function>(static_cast<int32_t>(event));
  }

  template <EventMsgType event, auto Method, class Receiver>
  static void RemoveListener(Receiver* receiver) {
    CheckArguments<event, Method>();
    Table().Remove<Method>(static_cast<int32_t>(event), receiver);
  }
  template <EventMsgType event, auto Function>
  static void RemoveListener() {
    CheckArguments<event, Function>();
    Table().Remove<Function>(static_cast<int32_t>(event));
  }

  template <EventMsgType event, class... Arguments>
  static void Broadcast(const Arguments&... arguments) {
    Send(typename CallBackOf<event>::Type(), event, arguments...);
  }

 private:
  template <EventMsgType event, auto Function>
  static void CheckArguments() {
    static_assert(std::is_same_v<typename ListenerTraits<Function>::Type, typename CallBackOf<event>::Type>,
                  "the listener has to take exactly what the event tells");
  }
  template <class... Declared>
  static void Send(CallBack<Declared...>, EventMsgType event, const std::type_identity_t<Declared>&... arguments) {
    Table().Broadcast<Declared...>(static_cast<int32_t>(event), arguments...);
  }
  static ListenerTable& Table();
};
