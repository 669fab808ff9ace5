#pragma once

#include <filesystem>
#include <vector>

#include "engine/Math.h"

namespace engine {

class Graphic;
class Node;
struct AppOptions;

// Draws the scene into a window, or into memory alone. The frame loop's own; the game never calls it.
class Renderer {
 public:
  static void Start(const AppOptions& options);
  static void Stop();

  // Something that is drawn has changed: the next Draw does its work. Without this it returns at once.
  static void MarkDirty();
  // The same, and it may be other things that are drawn, or another order or opacity.
  static void MarkTreeChanged();
  static void Draw();
  static void Repaint();          // the window has lost its picture
  static void SetOn(bool value);  // switched off, Draw prepares a frame and does not show it
  static void Save(const std::filesystem::path& png);

  static Vector2 Pixels();
  static Vector2 CanvasSize();  // 720 wide
  static void Resized(int width, int height);

  // Everything that the next frame draws, from back to front, each with the rectangle of the world that its
  // clip areas leave of it. Touches are tested against it from the end.
  struct Visible {
    Graphic* graphic;
    Rect clip;
    float opacity;
    int area;   // the innermost clip area, by number
    int order;  // of its canvases
  };
  static const std::vector<Visible>& VisibleGraphics();

 private:
  struct Screen;
  static Screen* screen;  // null before the start
  static void Collect(const Node& node, Visible found);
  static void PlaceClips();
  static bool ChangedSize(Graphic& graphic);
  static void Refill();
};

}  // namespace engine
