/*
 * Emits, moves and draws short-lived sprites. Begin resets the clock and emits the burst; Update
 * then ages and moves what is flying, removes what has outlived its time and emits new ones at the
 * given rate until the duration is over. Stopping only ends the emission, and Update goes on while
 * something flies.
 */
#include "engine/motion/Particles.h"

#include <algorithm>
#include <numbers>

#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(engine::Particles, engine::Graphic, FIELD(duration), FIELD(loop), FIELD(rate), FIELD(burst), FIELD(lifetime),
          FIELD(speed), FIELD(angle), FIELD(spread), FIELD(spin), FIELD(gravity), FIELD(size), FIELD(endSize),
          FIELD(colors), FIELD(sprite), FIELD(playsByItself))

namespace engine {

namespace {
constexpr float radians = std::numbers::pi_v<float> / 180;
}

template <class Call>
void Particles::ForAllBelow(Call call) {
  for (Particles* one : node->GetAllInChildren<Particles>()) call(*one);
}

void Particles::Play() {
  ForAllBelow([](Particles& one) { one.Begin(); });
}

void Particles::Stop() {
  ForAllBelow([](Particles& one) { one.playing = false; });
}

void Particles::Clear() {
  ForAllBelow([](Particles& one) {
    one.playing = false;
    one.flying.clear();
    one.MarkDirty();
  });
}

void Particles::Begin() {
  // An inactive one is skipped; with playsByItself it begins when it is enabled.
  if (!ActiveAndEnabled()) return;
  flying.clear();
  playing = true;
  time = owed = 0;
  Emit(burst);
}

void Particles::Emit(int count) {
  const Rect place = node->LocalRect();
  for (int i = 0; i < count; ++i) {
    // Angle 90 with spread 60 gives directions between 60 and 120 degrees.
    const float direction = (angle + Random::Range(-spread / 2, spread / 2)) * radians;
    const float pace = speed * Random::Range(0.5f, 1.0f);
    flying.push_back(
        {{place.x + place.width * Random::Range(0.0f, 1.0f), place.y + place.height * Random::Range(0.0f, 1.0f)},
         {std::cos(direction) * pace, std::sin(direction) * pace},
         colors.empty() ? engine::Color{} : colors[Random::Range(0, static_cast<int>(colors.size()))],
         Random::Range(-spin, spin),
         0});
  }
  MarkDirty();
}

void Particles::OnEnable() {
  Graphic::OnEnable();
  if (playsByItself) Begin();
}

void Particles::OnDisable() {
  Graphic::OnDisable();
  playing = false;
  flying.clear();
}

void Particles::Update() {
  if (!Playing()) return;
  const float seconds = Time::Delta();
  for (Particle& one : flying) {
    one.age += seconds;
    // Velocity changes before position: from rest, gravity 100 over 0.1 seconds gives -10, and a
    // move of -1.
    one.velocity.y -= gravity * seconds;
    one.position += one.velocity * seconds;
  }
  std::erase_if(flying, [&](const Particle& one) { return one.age >= lifetime; });
  // Comes before the return below, so that the disappearance of the last particle is drawn too.
  MarkDirty();
  if (!playing) return;
  time += seconds;
  // Fractions carry over: rate 20 at 0.016 seconds a frame adds 0.32, so the fourth frame reaches
  // 1.28, emits one and keeps 0.28.
  owed += rate * seconds;
  const int due = ToInteger<int>(owed);
  owed -= static_cast<float>(due);
  Emit(due);
  if (time < duration) return;
  time = 0;
  playing = loop;
  if (loop) Emit(burst);
}

void Particles::Fill(Mesh& mesh) {
  mesh.Use(sprite);
  for (const Particle& one : flying) {
    const float t = one.age / lifetime;
    const float edge = Lerp(size, endSize, t);
    engine::Color shade = one.color * color;
    // Full until two thirds of the lifetime, then down to 0: t = 0.9 gives 0.3.
    shade.a *= std::min(1.0f, 3 * (1 - t));
    const float angle = one.turn * one.age * radians;
    const float c = std::cos(angle);
    const float s = std::sin(angle);
    mesh.AddQuad({-edge / 2, -edge / 2, edge, edge}, shade, {0, 0, 1, 1},
                 {c, s, -s, c, one.position.x, one.position.y});
  }
}

}  // namespace engine
