// Null-safe helpers for particle effects, and moving the points of lines.
#pragma once

#include "engine/draw/line.h"
#include "engine/math/ease.h"
#include "engine/particles/effect.h"

namespace game {

using engine::Effect;
using engine::Vec2;
using engine::Vec3;

namespace ParticleSystemExtension {
void PlayIfExisted(Effect* effect);
void PlayIfExisted(Effect* effect, Vec3 position);
// Its upper side towards `lookDirection`.
void PlayIfExisted(Effect* effect, Vec3 position, Vec2 lookDirection);
void PlayIfExisted(Effect* effect, Vec3 position, Vec2 lookDirection, float scale);
void StopIfExisted(Effect* effect);
void PlayParticlesGroup(const std::vector<engine::Ref<Effect>>& effects);  // the last one first
void StopParticlesGroup(const std::vector<engine::Ref<Effect>>& effects);
}  // namespace ParticleSystemExtension

namespace KtGlobalExtendsionMethod {
int GetActiveChildCount(const engine::SceneObject& parent);
// Moves one point of a line, or sets it at once, after the delay.
void SetIndexPosLRByTime(engine::Line& line, int index, Vec3 newPos, float duration = 0,
                         engine::Ease ease = engine::Ease::Linear, float delay = 0);
}  // namespace KtGlobalExtendsionMethod

}  // namespace game
