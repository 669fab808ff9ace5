#include <SDL_image.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/base/Archive.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/ShelfPacker.h"

namespace engine {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

std::shared_ptr<const Texture> Decode(const std::string& name, const char* bytes, size_t length) {
  const auto fail = [&] { return std::runtime_error("\"" + name + "\" is no picture: " + SDL_GetError()); };
  Surface straight(IMG_Load_RW(SDL_RWFromConstMem(bytes, static_cast<int>(length)), 1), SDL_FreeSurface);
  if (!straight) throw fail();
  if (straight->format->format != SDL_PIXELFORMAT_RGBA32) {
    straight.reset(SDL_ConvertSurfaceFormat(straight.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!straight) throw fail();
  }
  const int width = straight->w;
  const int height = straight->h;
  std::vector<uint32_t> pixels;
  pixels.reserve(static_cast<size_t>(width) * height);
  for (int y = 0; y < height; ++y) {
    const auto* row = reinterpret_cast<const uint32_t*>(static_cast<const char*>(straight->pixels) +
                                                        static_cast<size_t>(y) * straight->pitch);
    pixels.insert(pixels.end(), row, row + width);
  }
  return std::make_shared<Texture>(width, height, std::move(pixels));
}

std::shared_ptr<Asset> DecodePicture(const std::string& name, std::string bytes) {
  return std::make_shared<Sprite>(Decode(name, bytes.data(), bytes.size()));
}

// An atlas is one line of JSON, {"name": [x, y, width, height, left, bottom, right, top], …}, and a PNG behind it.
std::shared_ptr<Asset> DecodeAtlas(const std::string& name, std::string bytes) {
  const size_t head = std::min(bytes.find('\n'), bytes.size() - 1) + 1;
  const auto texture = Decode(name, bytes.data() + head, bytes.size() - head);
  auto atlas = std::make_shared<Atlas>();
  try {
    const nlohmann::json places = nlohmann::json::parse(bytes.substr(0, head));
    for (const auto& [key, value] : places.items()) {
      const auto numbers = value.get<std::array<float, 8>>();
      auto sprite = std::make_shared<Sprite>(texture);
      sprite->name = key;
      sprite->area = {numbers[0], numbers[1], numbers[2], numbers[3]};
      sprite->border = {numbers[4], numbers[5], numbers[6], numbers[7]};
      const Vector2 end = sprite->area.Max();
      if (numbers[0] < 0 || numbers[1] < 0 || numbers[2] < 1 || numbers[3] < 1 ||
          end.x > static_cast<float>(texture->width) || end.y > static_cast<float>(texture->height)) {
        throw std::runtime_error("\"" + key + "\" lies outside the texture");
      }
      atlas->sprites.push_back(std::move(sprite));
    }
  } catch (const std::exception& error) {
    throw std::runtime_error("\"" + name + "\" is no set of pictures: " + error.what());
  }
  return atlas;
}

[[maybe_unused]] const bool registered = RegisterDecoder(".png", DecodePicture) &&
                                         RegisterDecoder(".jpg", DecodePicture) &&
                                         RegisterDecoder(".atlas", DecodeAtlas);

}  // namespace

Texture::Texture(int width, int height, std::vector<uint32_t> pixels)
    : width(width), height(height), pixels(std::move(pixels)) {
  if (this->pixels.size() != static_cast<size_t>(width) * height) throw std::logic_error("a texture lacks pixels");
}

Sprite::Sprite(std::shared_ptr<const Texture> whole)
    : texture(std::move(whole)), area{0, 0, static_cast<float>(texture->width), static_cast<float>(texture->height)} {}

std::shared_ptr<const Sprite> Atlas::Find(const std::string& sprite) const {
  const auto found = std::lower_bound(sprites.begin(), sprites.end(), sprite,
                                      [](const auto& one, const std::string& wanted) { return one->name < wanted; });
  return found != sprites.end() && (*found)->name == sprite ? *found : nullptr;
}

std::string PackPng(int width, int height, const std::vector<uint32_t>& pixels) {
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(pixels.data()), width, height, 32,
                                                           width * 4, SDL_PIXELFORMAT_RGBA32),
                        SDL_FreeSurface);
  std::string bytes(static_cast<size_t>(width) * height * 5 + 100000, '\0');
  SDL_RWops* memory = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
  const bool written = surface && memory && IMG_SavePNG_RW(surface.get(), memory, 0) == 0;
  if (written) bytes.resize(static_cast<size_t>(SDL_RWtell(memory)));
  if (memory) SDL_RWclose(memory);
  if (!written) throw std::runtime_error(std::string("a picture can't be packed: ") + SDL_GetError());
  return bytes;
}

std::string PackAtlas(const std::map<std::string, AtlasPicture>& pictures) {
  std::vector<const std::pair<const std::string, AtlasPicture>*> order;
  int width = 1;
  int height = 0;
  double area = 0;
  for (const auto& entry : pictures) {
    order.push_back(&entry);
    width = std::max(width, entry.second.width);
    height += entry.second.height;
    area += static_cast<double>(entry.second.width) * entry.second.height;
  }
  width = std::max(width, static_cast<int>(std::sqrt(area * 1.1)));
  std::stable_sort(order.begin(), order.end(),
                   [](const auto* a, const auto* b) { return a->second.height > b->second.height; });
  std::vector<uint32_t> pixels;
  ShelfPacker shelves(width, height);
  nlohmann::json head = nlohmann::json::object();
  for (const auto* entry : order) {
    const auto& [name, picture] = *entry;
    int x = 0;
    int y = 0;
    shelves.Add(picture.width, picture.height, x, y);
    pixels.resize(static_cast<size_t>(width) * shelves.UsedHeight());
    for (int row = 0; row < picture.height; ++row) {
      std::copy_n(&picture.pixels[static_cast<size_t>(row) * picture.width], picture.width,
                  &pixels[static_cast<size_t>(y + row) * width + x]);
    }
    const Sprite::Border& border = picture.border;
    head[name] = {x, y, picture.width, picture.height, border.left, border.bottom, border.right, border.top};
  }
  const int used = std::max(shelves.UsedHeight(), 1);
  pixels.resize(static_cast<size_t>(width) * used);
  // From here on places count from the bottom, as they do everywhere else.
  for (auto& place : head) place[1] = used - place[1].get<int>() - place[3].get<int>();
  return head.dump() + "\n" + PackPng(width, used, pixels);
}

}  // namespace engine
