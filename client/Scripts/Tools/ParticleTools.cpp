#include "client/Scripts/Tools/ParticleTools.h"

#include "engine/scene/Type.h"

COMPONENT(ParticleTools, engine::Component, FIELD(particles), FIELD(delays), FIELD(playCount), FIELD(playDelayTime))

namespace {

// Belongs to the component, and ends with it or when it is hidden.
engine::Job PlayParticle(const ParticleTools* tools) {
  for (int played = 0; played == 0 || played < tools->playCount; ++played) {
    for (size_t i = 0; i < tools->particles.size(); ++i) {
      co_await engine::Seconds(i < tools->delays.size() ? tools->delays[i] : 0);
      if (tools->particles[i]) tools->particles[i]->Play();
    }
    co_await engine::Seconds(tools->playDelayTime);
  }
}

}  // namespace

void ParticleTools::OnEnable() {
  if (!particles.empty()) StartJob(PlayParticle(this));
}
