#pragma once

#include <cstddef>

namespace engine {

// Memory that is touched for the first time costs a page fault for each 4 KB, and a scene's pictures need thousands of
// pages in one frame. Called every frame, this keeps so many bytes of free heap that another thread has touched.
// The heap no longer shrinks then.
void PrefaultHeap(size_t reserve);

}  // namespace engine
