/*
 * Turns a bullet into an explosion, by timer or by a direct call. Enabling the bullet starts Wait,
 * which ends in MGEBull::Explode; that places the blast, calls its Explode and switches the bullet
 * off. The blast reads speed and bullet count from its owner, so the owner is set before the call.
 */
#include "game/battle/bullets/shots/explosive_bullet.h"

#include "engine/object/scoped.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/core/util/effects.h"

namespace game {

DESCRIBE(MGEBull, explodeDelayRange, templateExplosion, explosion, useDefRotation, reuseExp, speedMult,
         expBullNumOverride, Explode);
DESCRIBE(MGEBullExplosion, explosionId, explosionRotateStep, ctrl, shot, ps, aSrc, disableDelay, Explode);

// The shot writes the delay after it has taken the bullet, so a moment passes before it is read.
engine::Routine MGEBull::Wait() {
  co_await engine::Seconds(0.1f);
  // The timer needs the template even where the bullet carries its own explosion.
  if (explodeDelayRange.size() != 2 || explodeDelayRange[0] <= 0 || explodeDelayRange[1] <= 0 ||
      !templateExplosion)
    co_return;
  co_await engine::Seconds(explodeDelayRange[1]);
  Explode();
}

void MGEBull::SpawnExplosion() {
  if (!templateExplosion) return;
  const SceneObject& source = *templateExplosion;
  ZedoObjectPool::Instance()->GetObject(&source, object->WorldPosition(), source.Rotation());
}

void MGEBull::Explode() {
  if (!reuseExp || !explosion) SpawnExplosion();
  if (explosion) {
    explosion->owner = this;
    SceneObject& blast = *explosion->object;
    blast.SetWorldPosition(object->WorldPosition());
    blast.SetWorldRotation(useDefRotation ? Quat() : object->WorldRotation());
    // Off and on again, so that a blast still active from last time is enabled afresh.
    blast.SetActive(false);
    blast.SetActive(true);
    explosion->Explode();
    SpawnExplosion();
  }
  object->SetActive(false);
}

void MGEBullExplosion::Explode() {
  static engine::Scoped<std::unordered_map<std::string, float>> turns(engine::Scope::App);
  if (explosionRotateStep != 0 && !explosionId.empty()) {
    // The first explosion of an id is at angle 0 and later ones add the step: with 15 they go 0,
    // 15, 30.
    const auto [turn, first] = turns->try_emplace(explosionId, 0.f);
    if (!first) turn->second += explosionRotateStep;
    object->SetWorldAngle(turn->second);
  }
  if (ctrl) {
    ctrl->StartShotRoutine();
  } else if (shot) {
    // The shot's own speed is kept once, so that factors don't pile up: 4 at 1.5 gives 6 each
    // time, not 9 the second time.
    if (shotOriSpeed == 0) shotOriSpeed = shot->bulletSpeed;
    shot->bulletSpeed = shotOriSpeed * (owner ? owner->speedMult : 1);
    if (owner && owner->expBullNumOverride > 0) shot->bulletNum = owner->expBullNumOverride;
    shot->Shot();
  }
  if (aSrc) aSrc->Play();
  ParticleSystemExtension::PlayIfExisted(ps.Get());
  if (disableDelay > 0) {
    Run(Leave());
  } else {
    object->SetActive(false);
  }
}

engine::Routine MGEBullExplosion::Leave() {
  co_await engine::Seconds(disableDelay);
  object->SetActive(false);
}

}  // namespace game
