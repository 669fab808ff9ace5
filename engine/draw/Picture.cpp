#include <SDL_image.h>
#include <png.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <utility>

#include "engine/base/Archive.h"
#include "engine/draw/Graphic.h"

namespace engine {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

std::shared_ptr<const Texture> DecodeAnyFormat(const std::string& name, const std::string& bytes) {
  const auto fail = [&] { return std::runtime_error("\"" + name + "\" is no picture: " + SDL_GetError()); };
  Surface straight(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1), SDL_FreeSurface);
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

// A PNG tells its size in its first chunk, so the pixels can wait.
std::shared_ptr<Asset> DecodePicture(const std::string& name, std::string bytes) {
  if (bytes.size() > 24 && bytes.starts_with("\x89PNG")) {
    int32_t size[2];
    std::memcpy(size, &bytes[16], sizeof size);
    return std::make_shared<Sprite>(
        std::make_shared<Texture>(SDL_SwapBE32(size[0]), SDL_SwapBE32(size[1]), std::move(bytes)));
  }
  return std::make_shared<Sprite>(DecodeAnyFormat(name, bytes));
}

// An atlas is one line of JSON, {"name": [bytes, width, height, left, bottom, right, top], …}, and behind it a PNG of
// so many bytes for each picture, in the order of the names.
std::shared_ptr<Asset> DecodeAtlas(const std::string& name, std::string bytes) {
  size_t position = std::min(bytes.find('\n'), bytes.size() - 1) + 1;
  auto atlas = std::make_shared<Atlas>();
  try {
    const nlohmann::json pictures = nlohmann::json::parse(bytes.substr(0, position));
    for (const auto& [key, value] : pictures.items()) {
      const auto [length, width, height] = value.get<std::array<int, 3>>();
      if (length < 1 || width < 1 || height < 1) throw std::runtime_error("\"" + key + "\" is empty");
      auto sprite = std::make_shared<Sprite>(std::make_shared<Texture>(width, height, bytes.substr(position, length)));
      sprite->name = key;
      sprite->border = {value.at(3), value.at(4), value.at(5), value.at(6)};
      atlas->sprites.push_back(std::move(sprite));
      position += length;
    }
    if (position != bytes.size()) throw std::runtime_error("its length is wrong");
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

Texture::Texture(int width, int height, std::string png) : width(width), height(height), png(std::move(png)) {}

// With libpng itself, which writes straight into the pixels; SDL_image would need a second copy.
const std::vector<uint32_t>& Texture::Pixels() const {
  if (png.empty()) return pixels;
  png_image image{.version = PNG_IMAGE_VERSION};
  const std::unique_ptr<png_image, decltype(&png_image_free)> cleanUp(&image, png_image_free);
  const auto check = [&](bool isGood) {
    if (!isGood) throw std::runtime_error(std::string("a picture is damaged: ") + image.message);
  };
  check(png_image_begin_read_from_memory(&image, png.data(), png.size()));
  check(std::cmp_equal(image.width, width) && std::cmp_equal(image.height, height));
  image.format = PNG_FORMAT_RGBA;
  pixels.resize(static_cast<size_t>(width) * height);
  check(png_image_finish_read(&image, nullptr, pixels.data(), 0, nullptr));
  std::string().swap(png);
  return pixels;
}

Sprite::Sprite(std::shared_ptr<const Texture> whole)
    : texture(std::move(whole)), area{0, 0, static_cast<float>(texture->width), static_cast<float>(texture->height)} {}

std::shared_ptr<const Sprite> Atlas::Find(const std::string& sprite) const {
  const auto found = std::lower_bound(sprites.begin(), sprites.end(), sprite,
                                      [](const auto& one, const std::string& wanted) { return one->name < wanted; });
  return found != sprites.end() && (*found)->name == sprite ? *found : nullptr;
}

// Without row filters, which would double the time of decoding.
std::string PackPng(int width, int height, const std::vector<uint32_t>& pixels) {
  png_image image{.version = PNG_IMAGE_VERSION,
                  .width = static_cast<png_uint_32>(width),
                  .height = static_cast<png_uint_32>(height),
                  .format = PNG_FORMAT_RGBA,
                  .flags = PNG_IMAGE_FLAG_FAST};
  std::string bytes(PNG_IMAGE_PNG_SIZE_MAX(image), '\0');
  png_alloc_size_t length = bytes.size();
  if (!png_image_write_to_memory(&image, bytes.data(), &length, 0, pixels.data(), 0, nullptr)) {
    throw std::runtime_error(std::string("a picture can't be packed: ") + image.message);
  }
  return bytes.substr(0, length);
}

std::string PackAtlas(const std::map<std::string, AtlasPicture>& pictures) {
  nlohmann::json head = nlohmann::json::object();
  std::string body;
  for (const auto& [name, picture] : pictures) {
    const std::string png = PackPng(picture.width, picture.height, picture.pixels);
    const Sprite::Border& border = picture.border;
    head[name] = {png.size(), picture.width, picture.height, border.left, border.bottom, border.right, border.top};
    body += png;
  }
  return head.dump() + "\n" + body;
}

}  // namespace engine
