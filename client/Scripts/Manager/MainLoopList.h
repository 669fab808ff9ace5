#pragma once

#include <algorithm>
#include <vector>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/TypeName.h"
#include "engine/base/Log.h"
#include "engine/base/Object.h"

// Those who want to be called at one of the main loop's moments, each once, in the order of their adding.
template <class Listener>
class MainLoopList {
 public:
  explicit MainLoopList(const char* name) : name(name) {}

  void Add(Listener* listener) {
    const auto isListener = [&](const Entry& entry) { return entry.listener == listener && !entry.Gone(); };
    if (std::ranges::any_of(entries, isListener)) {
      return MyLog::LogError("{0} 存在重复监听 请检查逻辑 {1}", name, TypeName(typeid(*listener)));
    }
    auto* const object = dynamic_cast<engine::Object*>(listener);
    entries.push_back({listener, object, object != nullptr});
  }

  void Remove(Listener* listener) {
    const auto found = std::ranges::find(entries, listener, &Entry::listener);
    if (found == entries.end()) {
      return MyLog::LogError("{0} 不存在监听 无法移除 请检查逻辑 {1}", name, TypeName(typeid(*listener)));
    }
    entries.erase(found);
  }

  bool Empty() const { return entries.empty(); }

  // Goes by index over the living list: who is added meanwhile still gets its turn, and where a listener removes
  // itself, the next one has to wait for the next walk.
  template <class Call>
  void Walk(const Call& call) {
    std::erase_if(entries, [](const Entry& entry) { return entry.Gone(); });
    for (size_t i = 0; i < entries.size(); ++i) {
      Listener* const listener = entries[i].listener;
      if (!entries[i].Gone()) engine::Guard(name, [&] { call(*listener); });
    }
  }

 private:
  struct Entry {
    Listener* listener;
    engine::Ref<engine::Object> object;  // the same one, when it is a component
    bool isObject;

    bool Gone() const { return isObject && !object; }
  };
  const char* name;
  std::vector<Entry> entries;
};
