#pragma once

#include <functional>
#include <string>

// One step of the start, which has a frame of its own.
struct LoadEngine {
  std::string name;
  std::function<void()> method;
};
