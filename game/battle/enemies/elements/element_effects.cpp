/*
 * Gives enemies their elemental extras: lightning that accompanies a dash, a thrown fire bomb, and
 * rings of ice or poison orbs. Setup has to come first, as it stores the owner that the other
 * methods work with and reads the settings by their position in a list of numbers. LateUpdate then
 * keeps the effect on its owner. For ice and poison, Killed lets the orbs go and calls GoOn, after
 * which the effect stays in place for a while and switches itself off.
 */
#include "game/battle/enemies/elements/element_effects.h"

#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/enemies/elements/hazards.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/ship_facts.h"
#include "game/fx/sound_manager.h"

namespace game {

DESCRIBE(ElementEffect, dmg, glow);
DESCRIBE(ElementLightningEffect, lightningTrailEff, lightningExplodeTrailEff, lightningStartMoveEff,
         lightningNotiLine, lightningSFX);
DESCRIBE(ElementFireEffect, bomb, marker);
DESCRIBE(ElementOrbitEffect, orb, distanceOrbToCenter);
DESCRIBE(ElementIceEffect);
DESCRIBE(ElementPoisonEffect);

using EnemyExtension::At;
using EnemyExtension::WholeAt;

void ElementEffect::Setup(EnemyEntity& owner, const Floats&, float) {
  enemy = &owner;
  if (glow) glow->SetActive(true);
}

float ElementEffect::Damage(float ofLevel) const {
  const Ref<EnemyManager> manager = EnemyManager::Instance();
  return manager && manager->IsTrial() ? ofLevel * manager->modeData.AddAtk() : dmg;
}

void ElementEffect::LateUpdate() {
  if (!onItsOwn && enemy) object->SetWorldPosition(enemy->object->WorldPosition());
}

// The glow goes out at once, but the object stays active for `seconds`, because switching it off
// also switches off the orbs that still hang below it.
void ElementEffect::GoOn(float seconds) {
  onItsOwn = true;
  if (glow) glow->SetActive(false);
  After(seconds, &ElementEffect::Disable);
}

// --- Lightning ---

void ElementLightningEffect::Setup(EnemyEntity& owner, const Floats& datas, float attackDamage) {
  ElementEffect::Setup(owner, datas, attackDamage);
  SetTrail(false);
  if (lightningStartMoveEff) lightningStartMoveEff->SetActive(false);
  // An owner without movement simply gets no dash effects.
  if (owner.Movement()) owner.Movement()->onDash.Add(this, &ElementLightningEffect::GoWithDash);
}

void ElementLightningEffect::SetTrail(bool isShow) {
  for (const Ref<SceneObject>& trail : {lightningTrailEff, lightningExplodeTrailEff}) {
    if (trail) trail->SetActive(isShow);
  }
  // Drops a line that is still waiting; otherwise it could appear after the trail was switched
  // off.
  Cancel(&ElementLightningEffect::ShowLine);
  if (isShow) return After(0.1f, &ElementLightningEffect::ShowLine);
  if (lightningNotiLine) lightningNotiLine->SetActive(false);
}

void ElementLightningEffect::ShowLine() {
  if (!lightningNotiLine || !enemy) return;
  // The angle is read when the line appears, 0.1 s after the trail, and not when it was asked for.
  lightningNotiLine->SetWorldAngle(enemy->object->WorldAngle());
  lightningNotiLine->SetActive(true);
}

void ElementLightningEffect::TriggerStartEffect() {
  if (lightningStartMoveEff) lightningStartMoveEff->SetActive(true);
}
void ElementLightningEffect::EnterLightningEffect() { SoundManager::PlaySoundFx(lightningSFX, 0.7f, 0.1f); }

// Aiming shows the trail and the start effect. Setting off only plays the sound and leaves the
// trail on; any other step takes the trail away.
void ElementLightningEffect::GoWithDash(EnemyMovement::DashStep step) {
  if (step == EnemyMovement::DashStep::SetsOff) return EnterLightningEffect();
  const bool aims = step == EnemyMovement::DashStep::Aims;
  SetTrail(aims);
  if (aims) TriggerStartEffect();
}

// --- Fire ---

void ElementFireEffect::Setup(EnemyEntity& owner, const Floats& datas, float attackDamage) {
  ElementEffect::Setup(owner, datas, attackDamage);
  // The lower limit keeps the division in SkillAction away from zero.
  speed = std::max(At(datas, 1), 0.1f);
  bombDamage = Damage(At(datas, 2));
}
void ElementFireEffect::SkillAction() {
  if (!enemy) return;
  const Vec3 from = enemy->object->WorldPosition(), target = ShipPosition();
  // The flight time grows with the square of the distance. At speed 12, a ship 6 units away gives
  // 36 / 12 = 3 s, while one 3 units away gives 0.75 s, which is raised to 1.5 s.
  const float seconds = std::clamp(LengthSquared(target - from) / speed, 1.5f, 4.f);
  engine::Spawn(*bomb, {.inWorld = from})
      .Get<ElementFireBullet>()
      ->Throw(target, seconds, bombDamage, marker);
}

// --- What circles around ---

void ElementOrbitEffect::PlaceOrbs(int count, float first, float between) {
  // Undoes the turning of an earlier use, so that the first orb starts at the angle asked for.
  object->SetAngle(0);
  for (int i = 0; i < count; ++i) {
    // Four orbs from -90 with 90 between them stand at -90, 0, 90 and 180. Each is also turned by
    // its own angle, so that its upward axis points away from the centre.
    const float angle = first + between * static_cast<float>(i);
    orbs.emplace_back(&engine::Spawn(
        *orb,
        {.parent = object, .position = engine::Turned({0, distanceOrbToCenter}, angle), .angle = angle}));
  }
}

void ElementOrbitEffect::LateUpdate() {
  ElementEffect::LateUpdate();
  if (!onItsOwn) object->SetAngle(object->Angle() + rotateSpeed * engine::Time().delta);
}

void ElementOrbitEffect::Disabled() {
  for (const LifeRef<SceneObject>& one : orbs) {
    // An orb that has moved to another parent is on its own and is left alone; only those still in
    // the ring go off with it.
    if (one && one->Parent() == object) one->SetActive(false);
  }
  orbs.clear();
  ElementEffect::Disabled();
}

void ElementIceEffect::Setup(EnemyEntity& owner, const Floats& datas, float attackDamage) {
  ElementEffect::Setup(owner, datas, attackDamage);
  rotateSpeed = At(datas, 3);
  const int count = std::clamp(WholeAt(datas, 0), 0, 24);
  PlaceOrbs(count, -180, static_cast<float>(360 / std::max(count, 1)));
  for (const LifeRef<SceneObject>& one : orbs)
    one->Get<SplitIceObject>()->Setup(At(datas, 2), At(datas, 1), Damage(attackDamage / 2));
}
void ElementIceEffect::Killed() {
  for (const LifeRef<SceneObject>& one : orbs) {
    // An orb may be gone before its enemy is, so each one is checked.
    if (one) one->Get<SplitIceObject>()->StartFly();
  }
  GoOn(4);
}

void ElementPoisonEffect::Setup(EnemyEntity& owner, const Floats& datas, float attackDamage) {
  ElementEffect::Setup(owner, datas, attackDamage);
  rotateSpeed = At(datas, 5);
  poisonTime = At(datas, 4);
  // Keeps the count from the level's numbers between 0 and 24. With 0 no orb is placed, and the
  // max below avoids dividing by zero.
  const int count = std::clamp(WholeAt(datas, 2), 0, 24);
  PlaceOrbs(count, -90, 360.f / static_cast<float>(std::max(count, 1)));
  for (const LifeRef<SceneObject>& one : orbs)
    one->Get<PoisonOrb>()->Setup(Damage(At(datas, 3)), poisonTime, At(datas, 6), At(datas, 7));
}
void ElementPoisonEffect::Killed() {
  for (const LifeRef<SceneObject>& one : orbs) {
    if (one) one->Get<PoisonOrb>()->Drop();
  }
  // Outlasts the poison by half a second: with a poisonTime of 3 the effect is switched off after
  // 3.5 s.
  GoOn(poisonTime + 0.5f);
}

}  // namespace game
