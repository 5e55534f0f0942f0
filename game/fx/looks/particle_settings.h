// Components that set the color or the duration of particle emitters.
#pragma once

#include "engine/particles/particle_emitter.h"

namespace game {

// One color for all.
class KtSetMainColorPS : public engine::Component {
 public:
  std::vector<engine::Ref<engine::ParticleEmitter>> pss;
  engine::Color color;
  bool isAutoSet = true;  // whenever it is enabled

  void SetColorRuntime(engine::Color to);
  void Enabled() override;
};

// A color for each.
class KtSetPSColorSequense : public engine::Component {
 public:
  struct Part {
    engine::Ref<engine::ParticleEmitter> ps;
    engine::Color color;
  };
  std::vector<Part> parts;
  bool isAutoSet = false;

  void Enabled() override;
};

// Lets emitters run for a given time, then switches its object off; at once if it was given none.
class KtSetPSDuration : public engine::Component {
 public:
  std::vector<engine::Ref<engine::ParticleEmitter>> pss;
  float disableOffset = 0;  // seconds for the last particles to die

  void SetDuration(float duration, bool isActive);
  void Update() override;

 private:
  float timelife = 0;
};

}  // namespace game
