#pragma once

#include <cstdint>

namespace engine {
class Image;
class Label;
}  // namespace engine

// "7/10" and the bar that goes with it, which is full when nothing is asked for.
void ShowProgressBar(engine::Label& count, engine::Image& bar, int64_t reached, int64_t total);
