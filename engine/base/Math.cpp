#include "engine/base/Math.h"

namespace engine {

namespace {

int HexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return -1;
}

}  // namespace

bool ParseColor(std::string_view text, Color& color) {
  color = {0, 0, 0, 0};
  const bool brief = text.size() == 4;
  if (text.empty() || text[0] != '#' || !(brief || text.size() == 7 || text.size() == 9)) return false;
  float parts[4] = {0, 0, 0, 1};
  const size_t width = brief ? 1 : 2;
  for (size_t i = 0; 1 + i * width < text.size(); ++i) {
    const int high = HexDigit(text[1 + i * width]);
    const int low = HexDigit(text[i * width + width]);
    if (high < 0 || low < 0) return false;
    parts[i] = static_cast<float>(high * 16 + low) / 255.0f;
  }
  color = {parts[0], parts[1], parts[2], parts[3]};
  return true;
}

Matrix Matrix::Inverse() const {
  const float determinant = a * d - b * c;
  if (determinant == 0) return {0, 0, 0, 0, 0, 0};
  const float f = 1 / determinant;
  return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

}  // namespace engine
