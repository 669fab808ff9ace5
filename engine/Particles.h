#pragma once

#include <memory>
#include <vector>

#include "engine/Graphic.h"

namespace engine {

// Little pictures that fly about, drawn in the order of the tree. Shown, it plays from the start by itself.
class Particles : public Graphic {
 public:
  float duration = 1;     // how long new ones come
  bool loop = false;
  float rate = 20;        // a second
  int burst = 0;          // at the start
  float lifetime = 1;
  float speed = 200;      // at the start, in all directions within `spread` around `angle`
  float angle = 90;
  float spread = 360;
  float gravity = 0;
  float size = 24;
  float endSize = 0;
  std::vector<engine::Color> colors;
  std::shared_ptr<const Sprite> sprite;
  bool playsByItself = true;

  void Play();   // with those on the nodes below
  void Stop();   // those in the air fly on
  void Clear();  // stops, and nothing is left
  bool Playing() const;

  void OnEnable() override;
  void Update() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Particle {
    Vector2 position;
    Vector2 velocity;
    float age;
    engine::Color color;
  };
  std::vector<Particle> flying;
  bool playing = false;
  float time = 0;
  float owed = 0;
};

}  // namespace engine
