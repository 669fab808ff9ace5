#include "tests/client/Tour.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <span>

#include "client/Screen.h"
#include "tests/client/FrameWork/Game.h"
#include "tests/client/ScreenRules.h"

namespace {

engine::Vector2 TourWindow() {
  const char* size = std::getenv("TOUR_SIZE");
  return Screen::ReadSize(size ? size : "360x640");
}

constexpr int sheetColumns = 5;
constexpr size_t picturesPerSheet = 2 * sheetColumns;

void SaveSheet(std::span<const std::filesystem::path> pictures, const std::filesystem::path& file) {
  using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
  constexpr int gap = 8;
  const int width = static_cast<int>(engine::App::ScreenPixels().x) + gap;
  const int height = static_cast<int>(engine::App::ScreenPixels().y) + gap;
  const auto count = static_cast<int>(pictures.size());
  const int rows = (count + sheetColumns - 1) / sheetColumns;
  const Surface sheet(SDL_CreateRGBSurfaceWithFormat(0, std::min(count, sheetColumns) * width + gap,
                                                     rows * height + gap, 24, SDL_PIXELFORMAT_RGB24),
                      SDL_FreeSurface);
  for (int i = 0; i < count; ++i) {
    const Surface picture(IMG_Load(pictures[i].c_str()), SDL_FreeSurface);
    SDL_Rect place{gap + i % sheetColumns * width, gap + i / sheetColumns * height};
    EXPECT_EQ(SDL_BlitSurface(picture.get(), nullptr, sheet.get(), &place), 0) << SDL_GetError();
  }
  EXPECT_EQ(IMG_SavePNG(sheet.get(), file.c_str()), 0) << SDL_GetError();
  std::cout << "A sheet of pictures: " << file.string() << std::endl;
}

}  // namespace

Tour::Tour()
    : Play({}, TourWindow()),
      pictureFolder(BuildFolder() / "tour" / testing::UnitTest::GetInstance()->current_test_info()->name()) {
  std::filesystem::remove_all(pictureFolder);
  std::filesystem::create_directories(pictureFolder);
}

Tour::~Tour() {
  for (size_t first = 0; first < pictures.size(); first += picturesPerSheet) {
    const std::string number = first ? "-" + std::to_string(first / picturesPerSheet + 1) : "";
    SaveSheet(std::span(pictures).subspan(first, std::min(picturesPerSheet, pictures.size() - first)),
              pictureFolder.string() + number + ".png");
  }
}

void Tour::Look(const std::string& name, const std::vector<std::string>& excused) {
  Run(0.7);
  pictures.push_back(pictureFolder / (std::to_string(pictures.size() + 1) + "-" + name + ".png"));
  engine::App::SaveScreenshot(pictures.back());

  auto faults = FindScreenFaults();
  std::erase_if(faults, [&](const auto& fault) {
    return std::ranges::any_of(excused, [&](const auto& part) { return fault.first.find(part) != std::string::npos; });
  });
  // What springs up, pulses or passes by is out of its shape for a moment only.
  for (int frame = 0; frame < 45 && !faults.empty(); ++frame) {
    Run(1.0 / 60);
    const auto later = FindScreenFaults();
    std::erase_if(faults, [&](const auto& fault) { return !later.contains(fault.first); });
  }
  std::string list;
  for (const auto& [fault, measure] : faults) list += "\n  " + fault + " (" + measure + ")";
  if (!faults.empty()) ADD_FAILURE() << pictures.back().string() << " breaks the rules of the look:" << list;
}
