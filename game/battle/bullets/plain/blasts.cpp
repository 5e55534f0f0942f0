/*
 * Deals area damage around an object. BlastEnemies and KtExplosion both gather their targets with
 * Around and check each reference again before use, because an earlier hit may have removed it.
 * The two blast components wait for the end of the frame, so values set on them after enabling,
 * but within that frame, still count. KtTimeBomb computes no damage: it runs a timeline of effects
 * and switches a collider object on for a moment.
 */
#include "game/battle/bullets/plain/blasts.h"

#include "engine/collision/collisions.h"
#include "engine/draw/sprite.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/core/util/effects.h"
#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(KtCircleRaycast, radius, damage, alwayShowCritText);
DESCRIBE(KtExplosion, collWithPlayer, parent, radius, dmgCustom, Raycast);
DESCRIBE(KtTimeBomb, warningPSs, expPSs, coll, time);

namespace {
using Found = std::vector<engine::LifeRef<SceneObject>>;

// At most 20 objects, the nearest first. One that dies may take others along.
Found Around(const SceneObject& center, float radius, engine::LayerMask layers) {
  Found found;
  for (const engine::Hit& hit :
       engine::Colliders().All(engine::Probe::Circle(center.WorldPosition().XY(), radius), layers)) {
    if (found.size() < 20) found.push_back(hit.collider->object);
  }
  return found;
}
void ShowNumber(float damage, Vec3 at, bool critical = false) {
  if (DamageNumbers()) DamageNumbers()->SpawnTextDamage(static_cast<int>(damage), at, critical);
}
}  // namespace

// The critical damage is worked out once for the whole blast, while the chance is rolled per
// enemy. With yMax at 5, an enemy at height 5.4 is hurt and one at 5.5 is not.
void BlastEnemies(const SceneObject& center, float radius, float damage, float critChance,
                  bool alwayShowCritText) {
  const float critDamage = HitModifiers().CritDamage(damage);
  for (const engine::LifeRef<SceneObject>& enemy : Around(center, radius, engine::LayerMask::Of("Enemy"))) {
    auto* target = enemy ? enemy->Get<ITakeDamage>() : nullptr;
    if (!target) continue;
    const bool critical = Rules().Chance(critChance);
    const float dealt = critical ? critDamage : damage;
    const Vec3 at = enemy->WorldPosition();
    ShowNumber(dealt, at, critical || alwayShowCritText);
    // Whoever still waits above the screen is not hurt.
    if (at.y < UIPosToWorld::Get().yMax + 0.5f) target->TakedDamageOnEntity(dealt);
  }
}

// Its critical hits are rare: the rate counts as a percentage, not as a share.
engine::Routine KtCircleRaycast::Blast() {
  co_await engine::EndOfFrame();
  BlastEnemies(*object, radius, damage, HitModifiers().CritRate(0.05f) / 100, alwayShowCritText);
}

// --- KtExplosion ---

void KtExplosion::Created() {
  // Without a parent the damage sources stay as they are. Setup with an attack is the other way to
  // fill them, and a later call replaces what was found here.
  if (!parent) return;
  expDamage = parent->Get<IGetEXPDamage>();
  shipDamage = parent->Get<IGetDamage>();
}
void KtExplosion::Setup(Component& enemyAttack) {
  expDamage = enemyAttack.As<IGetEXPDamage>();
  shipDamage = enemyAttack.As<IGetDamage>();
}

engine::Routine KtExplosion::Blast() {
  co_await engine::EndOfFrame();
  const engine::LayerMask layers =
      collWithPlayer ? engine::LayerMask::Of("Enemy", "Player") : engine::LayerMask::Of("Enemy");
  for (const engine::LifeRef<SceneObject>& found : Around(*object, radius, layers)) {
    if (found) Hurt(*found);
  }
}
void KtExplosion::Hurt(SceneObject& found) {
  if (!collWithPlayer) return HurtEnemy(found, dmgCustom);
  if (found.tag != "Player") {
    if (expDamage) HurtEnemy(found, static_cast<float>(expDamage->GetEXPDamage()));
  } else if (shipDamage && Ship()) {
    // The ship gets double: a GetDamage of 12 shows 24 and passes 24 to TakeHit.
    const float damage = 2 * static_cast<float>(shipDamage->GetDamage());
    ShowNumber(damage, found.WorldPosition() + Vec3{0, 0.35f});
    Ship()->TakeHit(damage);
  }
}
// There is no height check as in BlastEnemies, so enemies above the screen are passed their damage
// too.
void KtExplosion::HurtEnemy(SceneObject& enemy, float damage) {
  auto* target = enemy.Get<ITakeDamage>();
  if (!target) return;
  ShowNumber(damage, enemy.WorldPosition() + Vec3{0, 0.35f});
  target->TakedDamageOnEntity(damage);
}

// --- KtTimeBomb ---

engine::Routine KtTimeBomb::Countdown() {
  // With time at 1, the warning runs for the first second and the collider is on from 1 to 1.5
  // seconds. The body is shown again here because the last run hid it.
  auto* body = Get<engine::Sprite>();
  if (body) body->SetEnabled(true);
  if (coll) coll->SetActive(false);
  ParticleSystemExtension::PlayParticlesGroup(warningPSs);
  co_await engine::Seconds(time);
  ParticleSystemExtension::StopParticlesGroup(warningPSs);
  ParticleSystemExtension::PlayParticlesGroup(expPSs);
  if (body) body->SetEnabled(false);
  if (coll) coll->SetActive(true);
  co_await engine::Seconds(0.5f);
  if (coll) coll->SetActive(false);
  // Empty entries count as finished and an empty list satisfies the wait, so a bomb without
  // effects still gets switched off.
  co_await engine::Until([this] {
    return std::ranges::none_of(expPSs,
                                [](const Ref<engine::Effect>& blast) { return blast && blast->Playing(); });
  });
  object->SetActive(false);
}

}  // namespace game
