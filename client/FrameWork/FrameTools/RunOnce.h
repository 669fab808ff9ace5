#pragma once

#include <utility>

// Runs a stored callback, if there is one. It is taken out first, so that it may store the next.
template <class Callback, class... Arguments>
void RunOnce(Callback& slot, const Arguments&... arguments) {
  if (const Callback callback = std::exchange(slot, nullptr)) callback(arguments...);
}
