#pragma once

#include <SDL_image.h>
#include <sys/resource.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <string>
#include <thread>
#include <vector>

// What the programs that draw the same scene share: its measures, its pictures and the way it is measured.
namespace scene {

constexpr int screenWidth = 720;
constexpr int screenHeight = 1280;
constexpr int cells = 200;
constexpr int cellsInRow = 10;
constexpr int cellWidth = 72;
constexpr int cellHeight = 64;
constexpr int pictureSize = 64;
constexpr int labels = 2000;
constexpr int labelsInCell = 10;
constexpr int columnWidth = 36;
constexpr int lineHeight = 12;
constexpr int letterSize = 10;
constexpr int way = 8;

inline int Setting(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  return value && *value ? std::atoi(value) : otherwise;
}

inline std::string LabelText(int label) {
  char text[16];
  std::snprintf(text, sizeof text, "n%04d", label);
  return text;
}

// Whether this one is among the moving labels, which lie evenly among all.
inline bool Moves(int label, int moving) {
  return static_cast<int64_t>(label + 1) * moving / labels > static_cast<int64_t>(label) * moving / labels;
}

// Red, green, blue and opacity of a picture: "N.png" of the folder that PICTURES names, or a coloured disc.
inline std::vector<uint32_t> Picture(int number) {
  std::vector<uint32_t> pixels(pictureSize * pictureSize);
  if (const char* folder = std::getenv("PICTURES")) {
    SDL_Surface* read = IMG_Load((std::string(folder) + "/" + std::to_string(number) + ".png").c_str());
    SDL_Surface* picture = read ? SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
    for (int y = 0; picture && y < std::min(picture->h, pictureSize); ++y) {
      std::memcpy(&pixels[y * pictureSize], static_cast<char*>(picture->pixels) + y * picture->pitch,
                  std::min(picture->w, pictureSize) * 4);
    }
    SDL_FreeSurface(picture);
    SDL_FreeSurface(read);
    return pixels;
  }
  const uint32_t color = (number * 41 % 200 + 30) | (number * 67 % 200 + 30) << 8 | (number * 97 % 200 + 30) << 16;
  for (int i = 0; i < pictureSize * pictureSize; ++i) {
    const double distance = std::hypot(i % pictureSize - 31.5, i / pictureSize - 31.5);
    pixels[i] = color | static_cast<uint32_t>(std::clamp(32 - distance, 0.0, 1.0) * 255) << 24;
  }
  return pixels;
}

// Runs frames as the environment asks, and tells at the end what they took.
template <class Frame>
void Run(const std::string& name, Frame frame) {
  const auto processorSeconds = [] {
    timespec time;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
  };
  const int frames = Setting("FRAMES", 0);
  const int framesASecond = Setting("FPS", 0);
  frame();
  std::fputs("FIRST FRAME\n", stderr);
  const double first = processorSeconds();
  auto next = std::chrono::steady_clock::now();
  for (int i = 1; frames == 0 || i < frames; ++i) {
    if (framesASecond > 0) {
      next += std::chrono::microseconds(1000000 / framesASecond);
      std::this_thread::sleep_until(next);
    }
    frame();
  }
  const double spent = processorSeconds() - first;
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  std::printf("%s.start %.1f ms\n", name.c_str(), first * 1e3);
  std::printf("%s.frame %.3f ms\n", name.c_str(), spent * 1e3 / std::max(frames - 1, 1));
  std::printf("%s.memory %.1f MB\n", name.c_str(), static_cast<double>(usage.ru_maxrss) / 1024);
}

}  // namespace scene
