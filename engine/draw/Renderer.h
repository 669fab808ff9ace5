#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Graphic;
class Node;

struct WindowOptions {
  std::string title;
  std::string icon;  // an emoji; may be empty
  Vector2 size;      // in pixels; a window opens smaller where the desktop has less room
  bool headless;     // draws into memory alone
};

// Draws the scene into a window, or into memory alone. Internal: the game never calls it.
class Renderer {
 public:
  static void Start(const WindowOptions& options);
  static void Stop();

  static void Draw();             // returns at once unless the scene is dirty
  static void Repaint();          // the window has lost its picture
  static void SetOn(bool value);  // switched off, Draw only lays out and fills the meshes
  static void Save(const std::filesystem::path& png);

  // The canvas is 720 units wide and at least 1280 high. In a wider window it has margins at its sides.
  static Vector2 CanvasSize();
  static Rect Viewport();  // the canvas within the window, in pixels
  // From a place in the window, in fractions from its top left, to canvas units from the bottom left.
  static Vector2 WindowToCanvas(Vector2 fraction);
  static void Resized();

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
