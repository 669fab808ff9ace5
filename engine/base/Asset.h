#pragma once

#include <memory>
#include <string>

namespace engine {

// Something loaded that never changes and that many may share: a text, a picture, a template, a sound.
// Whoever shows it holds it, so nothing that is on the screen loses its data.
class Asset {
 public:
  virtual ~Asset() = default;
  std::string name;  // its path in the archive
};

class TextAsset : public Asset {
 public:
  explicit TextAsset(std::string bytes) : bytes(std::move(bytes)) {}
  const std::string bytes;
};

}  // namespace engine
