/*
 * Holds the listener lists of the game's events and of the server's messages, and changes them by
 * building a new list and swapping it in. A broadcast keeps the list it started with, so a
 * listener may add or remove others while it is being called.
 */
#include "client/FrameWork/EventMessage/EventCenter.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>
#include <string>
#include <unordered_map>

namespace {

// In the enum's order, since both expand GAME_EVENTS; an event's number is therefore its index
// here and in the array of lists.
constexpr const char* eventNames[] = {
#define EVENT(name, ...) #name,
    GAME_EVENTS(EVENT)
#undef EVENT
};

}  // namespace

EventCenter::List& EventCenter::ListOf(EventMsgType event) {
  // Never freed, so receivers destroyed at exit can still remove themselves.
  static List* const lists = new List[std::size(eventNames)];
  return lists[static_cast<size_t>(event)];
}

EventCenter::List& EventCenter::ListOf(ProtoBufType id) {
  static auto& lists = *new std::unordered_map<ProtoBufType, List>;
  // An id seen for the first time gets a null list.
  return lists[id];
}

void EventCenter::Broadcast(ProtoBufType id, const google::protobuf::Message& message) {
  Call(MessageCallBack::Type(), ListOf(id), message);
}

void EventCenter::Add(List& list, const Listener& listener) {
  std::vector<Listener> listeners;
  if (list) {
    // Destroyed owners are dropped only here, when the next listener is added.
    std::ranges::copy_if(*list, std::back_inserter(listeners), [](const Listener& one) { return !one.Gone(); });
  }
  listeners.push_back(listener);
  list = std::make_shared<const std::vector<Listener>>(std::move(listeners));
}

void EventCenter::Remove(EventMsgType event, const Listener& listener) {
  Remove(ListOf(event), eventNames[static_cast<size_t>(event)], listener);
}

void EventCenter::Remove(ProtoBufType id, const Listener& listener) {
  Remove(ListOf(id), std::to_string(static_cast<int>(id)).c_str(), listener);
}

void EventCenter::Remove(List& list, const char* key, const Listener& listener) {
  if (!list) throw std::logic_error(std::string("移除监听错误：没有事件码") + key);
  std::vector<Listener> listeners = *list;
  // From the back, so of two equal listeners the later one goes.
  const auto last = std::find_if(listeners.rbegin(), listeners.rend(), [&](const Listener& one) {
    return one.receiver == listener.receiver && one.method == listener.method;
  });
  if (last == listeners.rend()) return;
  // A reverse iterator's base lies one past its element, hence the step.
  listeners.erase(std::next(last).base());
  // Null again once empty, so a further removal throws.
  list = listeners.empty() ? nullptr : std::make_shared<const std::vector<Listener>>(std::move(listeners));
}
