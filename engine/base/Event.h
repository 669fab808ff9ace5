#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Object.h"

namespace engine {

// A list of listeners of one widget. A listener whose owner is destroyed is skipped; what one throws is logged
// and does not keep the others from their turn. They may add, remove and destroy while they are called.
template <class... Arguments>
class Event {
 public:
  using Listener = std::function<void(Arguments...)>;

  // `owner` null: belongs to nobody.
  void Add(Object* owner, Listener call) { listeners.push_back({owner, owner != nullptr, std::move(call)}); }
  void Remove(const Object* owner) {
    std::erase_if(listeners, [&](const Entry& entry) { return entry.owned && entry.owner.get() == owner; });
  }
  void Clear() { listeners.clear(); }
  bool Empty() const { return listeners.empty(); }

  void operator()(Arguments... arguments) {
    std::erase_if(listeners, [](const Entry& entry) { return entry.owned && !entry.owner; });
    const auto present = listeners;
    for (const Entry& entry : present) {
      if (entry.owned && !entry.owner) continue;
      Guard("listener", [&] { entry.call(arguments...); });
    }
  }

 private:
  struct Entry {
    Ref<Object> owner;
    bool owned;
    Listener call;
  };
  std::vector<Entry> listeners;
};

}  // namespace engine
