#include "engine/base/Heap.h"

#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <thread>
#include <utility>

namespace engine {

#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)

void PrefaultHeap(size_t) {}  // the sanitizers have heaps of their own

#else

void PrefaultHeap(size_t reserve) {
  constexpr size_t pageSize = 4096;
  constexpr size_t worthAThread = 1 << 20;
  // Large blocks come from the heap too, and what is freed stays in it.
  static const bool keepsMemory = mallopt(M_MMAP_THRESHOLD, 32 << 20) && mallopt(M_TRIM_THRESHOLD, -1);
  static uintptr_t touchedEnd = 0;
  static unsigned frame = 0;
  if (!keepsMemory || frame++ % 4 != 0) return;  // mallinfo2 walks all free blocks
  // The gaps between used blocks count towards the reserve.
  const auto heap = mallinfo2();
  const size_t wanted = reserve - std::min(heap.fordblks - heap.keepcost, reserve / 2);
  void* const probe = malloc(wanted);  // grows the heap if need be, and tells where the reserve lies
  const auto start = reinterpret_cast<uintptr_t>(probe);
  const uintptr_t end = start + wanted;
  free(probe);
  // Only the top of the C library's own heap is sure to stay mapped.
  const auto top = reinterpret_cast<uintptr_t>(sbrk(0));
  if (end > top || end + reserve < top || end < touchedEnd + worthAThread) return;
  // An atomic write of what is there changes nothing, so the main thread may take these pages meanwhile.
  std::thread([from = std::max(start, std::exchange(touchedEnd, end)), end] {
    for (uintptr_t at = from; at < end; at += pageSize) reinterpret_cast<volatile std::atomic_char*>(at)->fetch_or(0);
  }).detach();
}

#endif

}  // namespace engine
