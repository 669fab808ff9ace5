#pragma once

#include <cstdint>

namespace quor {

// Counts who still needs something. What nobody needs goes with the next sweep, not at once.
class Reference {
 public:
  virtual ~Reference() = default;
  int32_t refCount = 0;

  void Retain() { ++refCount; }
  void Release() { --refCount; }
  bool IsUnused() const { return refCount < 1; }
};

}  // namespace quor
