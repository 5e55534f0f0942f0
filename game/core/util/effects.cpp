/*
 * Plays and stops particle effects that may be null, counts active children and moves points of
 * lines. The longer forms of PlayIfExisted set one property each and pass on to the next shorter
 * one, so scale, angle and position are in place before the shortest activates and plays the
 * effect. Each checks for null itself, as it uses the effect's object before passing it on.
 */
#include "game/core/util/effects.h"

#include "engine/tween/tween.h"
#include "engine/value/log.h"

namespace game {

void ParticleSystemExtension::PlayIfExisted(Effect* effect) {
  if (!effect) return;
  effect->object->SetActive(true);  // it switched itself off after its last time
  effect->Play();
}
void ParticleSystemExtension::PlayIfExisted(Effect* effect, Vec3 position) {
  if (!effect) return;
  effect->object->SetWorldPosition(position);
  PlayIfExisted(effect);
}
void ParticleSystemExtension::PlayIfExisted(Effect* effect, Vec3 position, Vec2 lookDirection) {
  if (!effect) return;
  // An angle of 0 points right, while an unturned object's upper side points up, at 90. So (0, 1)
  // gives a rotation of 0 and (1, 0) gives -90.
  effect->object->SetWorldAngle(engine::AngleOf(lookDirection) - 90);
  PlayIfExisted(effect, position);
}
void ParticleSystemExtension::PlayIfExisted(Effect* effect, Vec3 position, Vec2 lookDirection, float scale) {
  if (!effect) return;
  effect->object->SetScale(scale);
  PlayIfExisted(effect, position, lookDirection);
}
void ParticleSystemExtension::StopIfExisted(Effect* effect) {
  if (effect) effect->Stop();
}
void ParticleSystemExtension::PlayParticlesGroup(const std::vector<engine::Ref<Effect>>& effects) {
  // The index is tested before it is lowered, so an empty list does nothing and the unsigned value
  // isn't used after passing 0. Null entries are skipped.
  for (size_t i = effects.size(); i-- > 0;) PlayIfExisted(effects[i].Get());
}
void ParticleSystemExtension::StopParticlesGroup(const std::vector<engine::Ref<Effect>>& effects) {
  for (size_t i = effects.size(); i-- > 0;) StopIfExisted(effects[i].Get());
}

int KtGlobalExtendsionMethod::GetActiveChildCount(const engine::SceneObject& parent) {
  const auto& children = parent.Children();
  return static_cast<int>(
      std::count_if(children.begin(), children.end(), [](const auto* c) { return c->IsActive(); }));
}

void KtGlobalExtendsionMethod::SetIndexPosLRByTime(engine::Line& line, int index, Vec3 newPos, float duration,
                                                   engine::Ease ease, float delay) {
  // A wrong index is logged and changes nothing; let through, it would make at() throw later,
  // inside the tween.
  if (index < 0 || index >= static_cast<int>(line.points.size()))
    return engine::LogError("Error when set LR pos: " + line.Describe() + " has no point " +
                            std::to_string(index));
  // With neither duration nor delay the point has moved when the call returns. A delay alone still
  // needs the tween.
  if (duration <= 0 && delay <= 0) return void(line.points[index] = newPos);
  // The point is looked up by index on each access, so the vector may reallocate while the tween
  // runs, but it must not become too short.
  const engine::Property<engine::Line, Vec3> point{
      "point " + std::to_string(index), [index](engine::Line& l) { return l.points.at(index); },
      [index](engine::Line& l, Vec3 to) { l.points.at(index) = to; }};
  engine::Tween(line).To(point, newPos, duration).Ease(ease).Delay(delay);
}

}  // namespace game
