// Null-safe helpers for particle effects, and helpers for lines and vectors.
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
inline Vec2 ToVec2(Vec3 v) { return v.XY(); }
inline Vec3 ToVec3(Vec2 v) { return v; }
inline Vec3 ResetZAxis(Vec3 v) { return v.XY(); }
int GetActiveChildCount(const engine::SceneObject& parent);
// For the emitters on the effect's own object; `withChildren` also for the active ones below it.
void SetLoopPS(Effect& effect, bool isLoop, bool withChildren = false);
void SetDuration(Effect& effect, float seconds, bool withChildren = false);
void SetStartTimelife(Effect& effect, float seconds, bool withChildren = false);
void PlayPSs(const std::vector<engine::Ref<Effect>>& effects);  // each without its children
// Moves one point of a line, or sets it at once, after the delay.
void SetIndexPosLRByTime(engine::Line& line, int index, Vec3 newPos, float duration = 0,
                         engine::Ease ease = engine::Ease::Linear, float delay = 0);
void SetWidthLRByTime(engine::Line& line, float newWidth, float duration,
                      engine::Ease ease = engine::Ease::Linear, float delay = 0);
}  // namespace KtGlobalExtendsionMethod

}  // namespace game
