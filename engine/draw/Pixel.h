#pragma once

#include <cstdint>

namespace engine {

// Between a Texture's byte order and SDL's ARGB8888, in either direction.
inline uint32_t SwapRedAndBlue(uint32_t pixel) {
  return (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff);
}

}  // namespace engine
