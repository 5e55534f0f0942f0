/*
 * Advances the joined emitters in the animation phase and then lets the effects look, so that an
 * effect judges emitters already stepped in this tick.
 */
#include "engine/particles/particles.h"

#include "engine/object/game.h"

namespace engine {

Particles& Particles::Made() { return Exists() ? Get() : App().Add<Particles>(); }

Particles::Particles() {
  App().On(Phase::Animation, {this, &Particles::Tick});
  lastReal = Time().realTime;
}

void Particles::Tick() {
  const double real = Time().realTime, realDelta = real - std::exchange(lastReal, real);
  // Leave only puts null into a slot, so leaving during a loop shifts no index; the erasing waits
  // until both loops are done.
  for (size_t i = 0; i < emitters.size(); ++i) {
    if (ParticleEmitter* emitter = emitters[i]) {
      emitter->Advance(emitter->realTime ? static_cast<float>(realDelta) : Time().delta);
    }
  }
  for (size_t i = 0; i < effects.size(); ++i) {
    if (effects[i]) effects[i]->Look();
  }
  std::erase(emitters, nullptr);
  std::erase(effects, nullptr);
}

int Particles::Count() const {
  int count = 0;
  for (const ParticleEmitter* emitter : emitters) count += emitter ? emitter->Count() : 0;
  return count;
}

}  // namespace engine
