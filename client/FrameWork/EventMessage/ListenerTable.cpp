/*
 * Keeps the listeners of each key and checks at run time that they agree on their argument types.
 * Lists are replaced and not edited, so a broadcast under way goes on with the one it fetched. A
 * key is stored only while its list has an entry, and the other steps rely on that when they look
 * at the first one.
 */
#include "client/FrameWork/EventMessage/ListenerTable.h"

#include <algorithm>
#include <stdexcept>

#include "client/FrameWork/FrameTools/FormatText.h"
#include "client/FrameWork/FrameTools/TypeName.h"

void ListenerTable::Add(int32_t key, const Listener& listener) {
  std::vector<Listener> listeners;
  if (const auto found = lists.find(key); found != lists.end()) {
    std::ranges::copy_if(*found->second, std::back_inserter(listeners),
                         [](const Listener& one) { return !one.Gone(); });
  }
  // Checked after the destroyed ones are left out, so a key whose listeners are all gone may take
  // up another type.
  if (!listeners.empty() && *listeners.front().type != *listener.type) {
    throw std::logic_error(
        FormatText("尝试为事件{0}添加不同类型的委托，当前事件所对应的委托是{1}，要添加的委托类型为{2}", nameOfKey(key),
                   TypeName(*listeners.front().type), TypeName(*listener.type)));
  }
  listeners.push_back(listener);
  lists[key] = std::make_shared<const std::vector<Listener>>(std::move(listeners));
}

void ListenerTable::Remove(int32_t key, const Listener& listener) {
  const auto found = lists.find(key);
  if (found == lists.end()) throw std::logic_error(FormatText("移除监听错误：没有事件码{0}", nameOfKey(key)));
  std::vector<Listener> listeners = *found->second;
  // The first entry speaks for all, as Add lets no second type in. It counts even if its owner has
  // been destroyed.
  if (*listeners.front().type != *listener.type) {
    throw std::logic_error(
        FormatText("移除监听错误：尝试为事件{0}移除不同类型的委托，当前委托类型为{1}，要移除的委托类型为{2}",
                   nameOfKey(key), TypeName(*listeners.front().type), TypeName(*listener.type)));
  }
  // Of equal listeners the one added last is removed.
  const auto last = std::find_if(listeners.rbegin(), listeners.rend(), [&](const Listener& one) {
    return one.receiver == listener.receiver && one.method == listener.method;
  });
  // The key is known but this listener is not: nothing changes and nothing is thrown.
  if (last == listeners.rend()) return;
  listeners.erase(std::next(last).base());
  if (listeners.empty()) {
    // An empty list left behind would break the calls to front() here and in Find.
    lists.erase(found);
  } else {
    found->second = std::make_shared<const std::vector<Listener>>(std::move(listeners));
  }
}

// Null means that nobody listens, which is no error; a wrong type is one.
ListenerTable::List ListenerTable::Find(int32_t key, const std::type_info& type) const {
  const auto found = lists.find(key);
  if (found == lists.end()) return nullptr;
  if (*found->second->front().type != type) {
    throw std::logic_error(FormatText("广播事件错误：事件{0}对应委托具有不同的类型", nameOfKey(key)));
  }
  // The returned pointer shares ownership, so the list outlives its replacement or the erasing of
  // its key.
  return found->second;
}
