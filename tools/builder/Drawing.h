#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace builder {

using engine::Color;
using engine::Vector2;

// Pixels whose colours are already multiplied with their opacity; the top row first.
struct Canvas {
  Canvas(int width, int height)
      : width(width), height(height), pixels(static_cast<size_t>(width) * height, Color{0, 0, 0, 0}) {}
  int width;
  int height;
  std::vector<Color> pixels;

  Color& At(int x, int y) { return pixels[static_cast<size_t>(y) * width + x]; }
  const Color& At(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }
  // Between the pixels; nothing outside. In pixels from the top left corner.
  Color Sample(float x, float y) const;
};

// How far a point lies outside of a form, in pixels; less than 0 inside. The middle is (0, 0), y grows upwards.
using Distance = std::function<float(Vector2)>;

Distance Box(Vector2 half, float topLeft, float topRight, float bottomRight, float bottomLeft);
Distance Ellipse(Vector2 half);
Distance Polygon(std::vector<Vector2> points);
Distance Line(std::vector<Vector2> points, float width, bool closed);
// Around what a canvas shows.
Distance Around(const Canvas& canvas, float reach);

// The same curve through more points.
std::vector<Vector2> Smooth(const std::vector<Vector2>& points, bool closed);

// What is put onto a canvas in one go.
struct Stamp {
  Vector2 half;                         // nothing lies further out, outline and shadow aside
  Distance distance;                    // may be empty without outline and shadow
  std::function<Color(Vector2)> paint;  // multiplied with its opacity; may be empty
  Vector2 position;                     // from the middle of the canvas
  float rotation = 0;                   // in degrees, against the clock
  bool flip = false;
  float opacity = 1;
  bool inside = false;  // only where something was drawn before
  float outline = 0;
  Color outlineColor;
  float blur = 0;  // of the shadow
  Vector2 shadow;
  Color shadowColor{0, 0, 0, 0};
};
void Draw(Canvas& canvas, const Stamp& stamp);

// How much of the pixel at this distance the form covers.
inline float Coverage(float distance) { return std::clamp(0.5f - distance, 0.0f, 1.0f); }
inline Color Premultiplied(Color c) { return {c.r * c.a, c.g * c.a, c.b * c.a, c.a}; }

// A sign of the colour emoji font, as large as fits into the size, without its empty edges.
Canvas Glyph(const std::string& sign, Vector2 size);
// White letters, made smaller until they fit into the width.
Canvas Letters(const std::string& text, int height, bool bold, float width);

}  // namespace builder
