// An effect: emitters on this object and below it, played together. When the last particle has died it
// switches its object off, which gives it back to its pool:
//
//   Spawn(*explosion, {.inWorld = at});
#pragma once

#include "engine/particles/particle_emitter.h"

namespace engine {

class Effect : public Component {
 public:
  bool switchesOff = true;
  Event<> ended;

  void Play();
  void Stop();   // stops emitting; it ends with its last particle
  void Clear();  // stops and removes all particles
  bool Playing() const;
  // Emits all bursts at a world position without spawning an object: for hits that come by the hundred. Such
  // an effect needs { "switchesOff": false }.
  void ShowAt(Vec3 inWorld, float scale = 1);

  // These set all emitters. A pooled effect keeps the values when it is reused.
  void SetLoops(bool loops);
  void SetSeconds(float seconds);
  void SetLife(float seconds);
  void SetColor(Color color);  // each keeps its own alpha
  void SetPace(float pace);
  const std::vector<ParticleEmitter*> Emitters() const { return object->AllBelow<ParticleEmitter>(); }

  void Enabled() override;
  void Disabled() override;
  void Look();  // the engine calls it once a tick, after the emitters

 private:
  bool played = false;
};

}  // namespace engine
