#pragma once

#include <memory>
#include <vector>

#include "engine/Asset.h"
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

// Pixels that the renderer can draw from.
class Texture : public Asset {
 public:
  // Straight 8-bit red, green, blue, opacity, the top row first.
  static std::shared_ptr<const Texture> FromPixels(int width, int height, std::vector<uint32_t> pixels);
  int width = 0;
  int height = 0;

 private:
  friend class Renderer;
  std::vector<uint32_t> pixels;
};

// A picture: a part of a texture. The border (left, bottom, right, top, in pixels) keeps its size when the
// picture is stretched.
class Sprite : public Asset {
 public:
  std::shared_ptr<const Texture> texture;
  Rect area;  // in pixels, the origin at the bottom left
  struct Border {
    float left = 0, bottom = 0, right = 0, top = 0;
  } border;
};

// A set of pictures on one texture, in the order of their names.
class Atlas : public Asset {
 public:
  std::vector<std::shared_ptr<const Sprite>> sprites;
  std::shared_ptr<const Sprite> Find(const std::string& sprite) const;  // null when there is none
};

struct Vertex {
  Vector2 position;  // in the node's space
  Color color;
  Vector2 texture;  // 0 to 1, the origin at the top left
};

// What a graphic draws: triangles, three indices each, and the texture that they share.
struct Mesh {
  std::shared_ptr<const Texture> texture;  // null: plain colour
  std::vector<Vertex> vertices;
  std::vector<int> indices;

  void Clear();
  void AddQuad(Rect place, Rect textureArea, Color color);  // texture area in 0..1, its origin at the top left
};

// Anything that is drawn.
class Graphic : public Component {
 public:
  engine::Color Color() const { return color; }
  void SetColor(engine::Color value);
  // Whether touches stop here; transparent graphics take them too.
  bool TakesTouches() const { return touchable; }
  void SetTakesTouches(bool value) { touchable = value; }
  // A last word on a touch inside the rectangle; false lets it go on to what lies below.
  virtual bool Hit(Vector2 /*world*/) const { return true; }

  // Fills the empty mesh; called only after MarkDirty, and when the node's size has changed.
  virtual void Fill(Mesh& mesh) = 0;
  void MarkDirty();

  void OnEnable() override;
  void OnDisable() override;

 protected:
  template <class>
  friend struct Fields;
  engine::Color color;
  bool touchable = true;

 private:
  friend class Renderer;
  Mesh mesh;
  bool dirty = true;
};

// Draws what lies below it apart from its surroundings: switched off it draws nothing and takes no touches,
// while everything below stays active and keeps running. Those with a higher order lie above all others.
class Canvas : public Component {
 public:
  int order = 0;
  void OnEnable() override;
  void OnDisable() override;
};

// Draws and touches only what lies within its own rectangle.
class ClipArea : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
