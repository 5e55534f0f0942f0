// Steps all emitters once a tick, drawn or not.
#pragma once

#include "engine/event/service.h"
#include "engine/particles/effect.h"

namespace engine {

class Particles : public Service<Particles> {
 public:
  Particles();
  static Particles& Made();  // the game's instance, created on first use

  void Join(ParticleEmitter& emitter) { emitters.push_back(&emitter); }
  void Join(Effect& effect) { effects.push_back(&effect); }
  void Leave(ParticleEmitter& emitter) {
    std::replace(emitters.begin(), emitters.end(), &emitter, kNoEmitter);
  }
  void Leave(Effect& effect) { std::replace(effects.begin(), effects.end(), &effect, kNoEffect); }
  int Count() const;  // of living particles

 private:
  static constexpr ParticleEmitter* kNoEmitter = nullptr;
  static constexpr Effect* kNoEffect = nullptr;
  void Tick();

  std::vector<ParticleEmitter*> emitters;  // enabled ones; nulls are removed each tick
  std::vector<Effect*> effects;
  double lastReal = 0;
};

}  // namespace engine
