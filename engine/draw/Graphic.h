#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Asset.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

// Straight 8-bit red, green, blue and opacity, in this order in memory; the top row first.
class Texture : public Asset {
 public:
  Texture(int width, int height, std::vector<uint32_t> pixels);
  // Decodes the PNG when its pixels are first needed, so a picture that is never drawn costs little.
  Texture(int width, int height, std::string png);
  const int width;
  const int height;
  const std::vector<uint32_t>& Pixels() const;

 private:
  mutable std::string png;
  mutable std::vector<uint32_t> pixels;
};

// A picture: a part of a texture. The border (left, bottom, right, top, in pixels) keeps its size when the
// picture is stretched.
class Sprite : public Asset {
 public:
  Sprite() = default;
  explicit Sprite(std::shared_ptr<const Texture> whole);
  std::shared_ptr<const Texture> texture;
  Rect area;  // in pixels, the origin at the bottom left
  struct Border {
    float left = 0, bottom = 0, right = 0, top = 0;
  } border;

 private:
  // Where the renderer keeps it, in each size that it is drawn in; void as soon as that page is evicted.
  friend class TextureAtlas;
  struct Slot {
    int serial;  // of the page
    int page;
    int x;
    int y;
    int width;
    int height;
  };
  mutable std::vector<Slot> slots;
};

// A set of pictures, in the order of their names.
class Atlas : public Asset {
 public:
  std::vector<std::shared_ptr<const Sprite>> sprites;
  std::shared_ptr<const Sprite> Find(const std::string& sprite) const;  // null when there is none
};

// How pictures get into an archive: as a ".png", or many together as an ".atlas".
struct AtlasPicture {
  int width = 0;
  int height = 0;
  std::vector<uint32_t> pixels;  // like a texture's
  Sprite::Border border{};
};
std::string PackPng(int width, int height, const std::vector<uint32_t>& pixels);
std::string PackAtlas(const std::map<std::string, AtlasPicture>& pictures);

// What a graphic draws: triangles, three indices each, in the node's space.
struct Mesh {
  struct Vertex {
    Vector2 position;
    Vector2 texture;  // 0 to 1 within the picture, the origin at its top left
    Color color;
  };
  std::vector<Vertex> vertices;
  std::vector<int> indices;

  // The picture for all that is added from here on; null, and at the beginning: plain colour.
  void Use(std::shared_ptr<const Sprite> picture);
  // `part` is the part of the picture that is shown, in fractions of it, its origin at the top left.
  void AddQuad(Rect place, Color color = {}, Rect part = {0, 0, 1, 1}, const Matrix& turned = {});
  void Clear();

 private:
  friend class Renderer;
  struct Change {
    size_t vertex;  // the first vertex and the first of `indices` that draw from it
    size_t index;
    std::shared_ptr<const Sprite> picture;
  };
  std::vector<Change> pictures;
};

// Anything that is drawn.
class Graphic : public Component {
 public:
  engine::Color Color() const { return color; }
  void SetColor(engine::Color value);
  // How light it is drawn, whatever its colour: from 0, black, to 1. Widgets show their state by it.
  void SetShade(float value);
  // Whether touches stop here; transparent graphics take them too.
  bool TakesTouches() const { return touchable; }
  void SetTakesTouches(bool value) { touchable = value; }
  // A last word on a touch inside the rectangle; false lets it go on to what lies below.
  virtual bool Hit(Vector2 /*world*/) const { return true; }

  // Fills the empty mesh, in its colour; called only after MarkDirty, and when the node's size has changed.
  virtual void Fill(Mesh& mesh) = 0;
  void MarkDirty();

  void OnEnable() override;
  void OnDisable() override;

 protected:
  template <class>
  friend struct Fields;
  // How large a unit of the node is on the screen when it is at rest: what is drawn anew for each size, like
  // text, asks for it, and is filled again when that has changed.
  float PixelsPerUnit() const;
  engine::Color color;
  bool touchable = true;

 private:
  friend class Renderer;
  Mesh mesh;
  Rect filled;  // the rectangle that the mesh was made for
  float shade = 1;
  float restScale = 1;
  float lastScale = 1;
  bool dirty = true;
};

// Draws what lies below it apart from its surroundings: switched off it draws nothing and takes no touches,
// while everything below stays active and keeps running. Those with a higher order lie above all others.
class Canvas : public Component {
 public:
  int Order() const { return order; }  // added to that of the canvas it lies in
  void SetOrder(int value);

 private:
  template <class>
  friend struct Fields;
  int order = 0;
};

// Draws and touches only what lies within its own rectangle.
class ClipArea : public Component {};

}  // namespace engine
