/*
 * Keeps one active copy of each effect, found by its template's key; the first request makes it,
 * and later ones turn the same copy and show it elsewhere.
 */
#include "game/fx/looks/shared_effects.h"

#include "engine/particles/effect.h"
#include "game/core/singletons.h"

namespace game {

using engine::SceneObject;
using engine::Vec3;

namespace {

struct SharedEffects : Singleton<SharedEffects> {
  std::unordered_map<std::string, engine::Ref<SceneObject>> byKey;  // only ever looked up
};
DESCRIBE(SharedEffects);

SceneObject& MakeShared(const engine::TemplateRef& effect) {
  SceneObject& made = engine::Clone(*effect, {.position = Vec3{}, .active = false});
  // The clone is still inactive, so the flags are set before anything can start. The copy must
  // stay on between calls.
  for (auto* emitter : made.AllBelow<engine::ParticleEmitter>(true)) emitter->playsWhenEnabled = false;
  for (auto* particles : made.AllBelow<engine::Effect>(true)) particles->switchesOff = false;
  made.SetActive(true);
  return made;
}

}  // namespace

SceneObject& ShowShared(const engine::TemplateRef& effect, Vec3 at, float scale, engine::Vec2 up) {
  engine::Ref<SceneObject>& shown = SharedEffects::Instance()->byKey[effect.Key()];
  if (!shown) shown = &MakeShared(effect);
  // An `up` of (0, 1) lies at 90 degrees, so the default leaves the effect unturned.
  shown->SetAngle(engine::AngleOf(up) - 90);
  if (auto* particles = shown->Get<engine::Effect>()) particles->ShowAt(at, scale);
  return *shown;
}

}  // namespace game
