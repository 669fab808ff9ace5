#pragma once

#include <memory>
#include <vector>

#include "engine/draw/Graphic.h"

namespace engine {

// Little pictures that fly about, drawn in the order of the tree. They begin anywhere in the node's rectangle, and
// fade at their end. Shown, it plays from the start by itself.
class Particles : public Graphic {
 public:
  float duration = 1;  // how long new ones come
  bool loop = false;
  float rate = 20;  // a second
  int burst = 0;    // at the start, and of each turn of a loop
  float lifetime = 1;
  float speed = 200;  // between half of it and all, in directions within `spread` around `angle`
  float angle = 90;
  float spread = 360;
  float spin = 0;     // degrees a second at most, to either side
  float gravity = 0;  // downwards, units a second faster each second
  float size = 24;
  float endSize = 0;
  std::vector<engine::Color> colors;  // one of them each, over the graphic's own
  std::shared_ptr<const Sprite> sprite;
  bool playsByItself = true;

  // All three also for those on the nodes below.
  void Play();   // from the start
  void Stop();   // those in the air fly on
  void Clear();  // stops, and nothing is left
  bool Playing() const { return playing || !flying.empty(); }

  Particles() { touchable = false; }
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void Fill(Mesh& mesh) override;

 private:
  struct Particle {
    Vector2 position;
    Vector2 velocity;
    engine::Color color;
    float turn;
    float age;
  };
  template <class Call>
  void ForAllBelow(Call call);
  void Begin();
  void Emit(int count);

  std::vector<Particle> flying;
  bool playing = false;
  float time = 0;
  float owed = 0;  // parts of a particle that are due
};

}  // namespace engine
