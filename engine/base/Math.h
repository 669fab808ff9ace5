#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>
#include <string_view>

namespace engine {

struct Vector2 {
  float x = 0;
  float y = 0;

  constexpr bool operator==(const Vector2&) const = default;
  constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
  constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
  constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
  float Length() const { return std::sqrt(x * x + y * y); }
};

constexpr float Lerp(float a, float b, float t) { return a + (b - a) * t; }
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }

// Left, bottom, width and height; y grows upwards.
struct Rect {
  float x = 0;
  float y = 0;
  float width = 0;
  float height = 0;

  constexpr bool operator==(const Rect&) const = default;
  constexpr Vector2 Min() const { return {x, y}; }
  constexpr Vector2 Max() const { return {x + width, y + height}; }
  constexpr Vector2 Size() const { return {width, height}; }
  constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  constexpr bool Contains(Vector2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
};

// Red, green, blue and opacity, each from 0 to 1.
struct Color {
  float r = 1;
  float g = 1;
  float b = 1;
  float a = 1;

  constexpr bool operator==(const Color&) const = default;
  constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
};
constexpr Color Lerp(Color a, Color b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

// Reads "#RGB", "#RRGGBB" or "#RRGGBBAA"; false, and `color` transparent black, for anything else.
bool ParseColor(std::string_view text, Color& color);

// A turn, a scale and a shift of the plane.
struct Matrix {
  float a = 1, b = 0, c = 0, d = 1;  // x' = a x + c y + tx, y' = b x + d y + ty
  float tx = 0, ty = 0;

  constexpr bool operator==(const Matrix&) const = default;
  constexpr Vector2 operator*(Vector2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  constexpr Matrix operator*(const Matrix& m) const {
    return {a * m.a + c * m.b, b * m.a + d * m.b,        a * m.c + c * m.d,
            b * m.c + d * m.d, a * m.tx + c * m.ty + tx, b * m.tx + d * m.ty + ty};
  }
  // All zeros when the matrix flattens the plane.
  Matrix Inverse() const;
};

// Truncates, stays within the range, and gives 0 for NaN, where a plain cast is undefined.
template <class Integer>
Integer ToInteger(double value) {
  if (std::isnan(value)) return 0;
  constexpr double low = static_cast<double>(std::numeric_limits<Integer>::min());
  constexpr double high = static_cast<double>(std::numeric_limits<Integer>::max());
  if (value <= low) return std::numeric_limits<Integer>::min();
  if (value >= high) return std::numeric_limits<Integer>::max();
  return static_cast<Integer>(value);
}

}  // namespace engine
