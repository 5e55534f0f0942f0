/*
 * Treats the particle emitters in its object's tree as one effect that is played, stopped and
 * changed together. While enabled it is joined to Particles. Look compares whether any emitter
 * plays now with what it saw last time, and so notices the end, which it reports through `ended`.
 */
#include "engine/particles/effect.h"

#include "engine/object/game.h"
#include "engine/particles/particles.h"

namespace engine {

void Effect::Enabled() { Particles::Made().Join(*this); }
void Effect::Disabled() {
  Particles::Made().Leave(*this);
  // Forgotten, so an effect switched off midway does not report an end later.
  played = false;
}

void Effect::Look() {
  const bool plays = Playing();
  // Goes on only when `played` was true and nothing plays now. A start is just remembered, and no
  // change returns as well.
  if (std::exchange(played, plays) == plays || plays) return;
  // Before the event, so a listener finds the object inactive and may activate it again.
  if (switchesOff) object->SetActive(false);
  ended.Raise();
}

// Effects play by the hundred, so this makes no list of their emitters.
template <class Visit>
static void EachEmitter(const SceneObject& object, const Visit& visit) {
  for (Component* component : object.Components()) {
    if (ParticleEmitter* emitter = component->As<ParticleEmitter>()) visit(*emitter);
  }
  for (const SceneObject* child : object.Children()) {
    // An inactive child is left out with all below it; the first object itself is not checked.
    if (child->IsActive()) EachEmitter(*child, visit);
  }
}

void Effect::Play() {
  EachEmitter(*object, [](ParticleEmitter& emitter) { emitter.Play(); });
}
void Effect::Stop() {
  for (ParticleEmitter* emitter : Emitters()) emitter->Stop();
}
void Effect::Clear() {
  for (ParticleEmitter* emitter : Emitters()) emitter->Stop(), emitter->Clear();
}
// Asked of every effect in every tick, so it makes no list of the emitters.
static bool AnyEmitterPlays(const SceneObject& object) {
  for (Component* component : object.Components()) {
    const ParticleEmitter* emitter = component->As<ParticleEmitter>();
    if (emitter && emitter->Playing()) return true;
  }
  return std::ranges::any_of(object.Children(), [](const SceneObject* child) {
    return child->IsActive() && AnyEmitterPlays(*child);
  });
}
bool Effect::Playing() const { return AnyEmitterPlays(*object); }

void Effect::ShowAt(Vec3 inWorld, float scale) {
  EachEmitter(*object, [&](ParticleEmitter& emitter) {
    // Emits all bursts at once without calling Play. The count is picked once per burst: 5 picked
    // with `times` 3 gives 15 particles.
    for (const ParticleBurst& burst : emitter.bursts)
      emitter.EmitAt(inWorld, burst.count.Pick(App().showRandom) * burst.times, scale);
  });
}

void Effect::SetLoops(bool loops) {
  for (ParticleEmitter* emitter : Emitters()) emitter->loops = loops;
}
void Effect::SetSeconds(float seconds) {
  for (ParticleEmitter* emitter : Emitters()) emitter->seconds = seconds;
}
void Effect::SetLife(float seconds) {
  for (ParticleEmitter* emitter : Emitters()) emitter->life = seconds;
}
void Effect::SetColor(Color color) {
  // Keeps each emitter's alpha at 0: with 0.5 there, an opaque color becomes half transparent. The
  // color it had at other points is replaced.
  for (ParticleEmitter* emitter : Emitters()) emitter->color = color.WithAlpha(emitter->color.At(0).a);
}
void Effect::SetPace(float pace) {
  for (ParticleEmitter* emitter : Emitters()) emitter->pace = pace;
}

DESCRIBE(Effect, switchesOff, ended, Play, Stop, Clear, SetLoops, SetSeconds, SetLife, SetPace);

}  // namespace engine
