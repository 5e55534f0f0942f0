/*
 * Turns hits on an enemy into lost health and visible effects. Bullets come in through Touched and
 * other damage through calls to TakedDamage; both ways ask IsCanTakeDamage first and then meet in
 * Take, which scales the damage, rolls the critical hit and hands the result to the entity. A burn
 * is a routine that sends its damage back through TakedDamage bit by bit, while knockback, slow
 * and freeze are passed on to the entity. The two small components at the end work without
 * EnemyTakedDamage: one lowers the health directly, the other freezes what enters it.
 */
#include "game/battle/enemies/damage/enemy_taked_damage.h"

#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/run_stats.h"
#include "game/core/play_area.h"
#include "game/fx/looks/shared_effects.h"
#include "game/fx/shake.h"

namespace game {

DESCRIBE(EnemyTakedDamage, entity, takedDamageScale, look, vfxBurning, vfxHit, vfxFreeze, sfxHit);
DESCRIBE(KtFreezeEnemyEnterTrigger, freezeTime, freezeRatio, isShaking);
DESCRIBE(EnemyCollier, health);

void EnemyTakedDamage::Created() {
  if (!entity) entity = Get<EnemyEntity>();
}

bool EnemyTakedDamage::IsBlockDamage() const { return entity && entity->IsBlockDamage(); }

// An enemy can be hit until half a unit above the top of the play area: with yMax at 5, one at y
// 5.4 takes damage and one at 5.5 does not.
bool EnemyTakedDamage::IsCanTakeDamage() const {
  return entity && !entity->IsBlockDamage() && entity->state != EnemyState::Die &&
         object->WorldPosition().y < UIPosToWorld::Get().yMax + 0.5f;
}

void EnemyTakedDamage::Touched(const engine::Contact& contact) {
  if (IsBlockDamage() || contact.object.tag != "bull") return;
  if (auto* bullet = contact.object.Get<IBulletInfo>()) TakedDamage(contact.object.WorldPosition(), *bullet);
}

// The hit itself. Whether the enemy is still there afterwards, its caller asks.
float EnemyTakedDamage::Take(float damage, Vec3 at, float critRatio) {
  // The scale goes in before the critical roll, so the roll works on scaled damage. The result is
  // both what the entity loses and what the callers get back.
  damage = TakeDamageUtility::ApplyCritAndShowDamageText(damage * takedDamageScale, critRatio, at);
  if (look) look->Flash();
  entity->TakedDamageOnEntity(damage);
  return damage;
}

float EnemyTakedDamage::TakedDamage(Vec3 worldPositionHit, IBulletInfo& bullet) {
  if (!IsCanTakeDamage()) return 0;
  // Taken before the damage, because the hit may remove the enemy. One that is gone afterwards
  // counts as killed, just like one in the Die state.
  const engine::LifeRef<EnemyEntity> hit = entity.Get();
  if (vfxHit) ShowShared(vfxHit, worldPositionHit);
  sfxHit.PlaySound();
  // DamageAgainst is applied here and in IEBurn. The overload below takes its number as it is, so
  // its callers must pass damage that is already adjusted to the target.
  const float damage =
      Take(DamageAgainst(*object, bullet.GetDamage()), worldPositionHit, bullet.GetCritRatio());
  bullet.OnInteractive(worldPositionHit);
  bullet.OnInteractiveWithEntity(*entity);
  if (!hit || hit->state == EnemyState::Die) bullet.OnKill(worldPositionHit);
  return damage;
}

float EnemyTakedDamage::TakedDamage(float damage) { return TakedDamage(damage, object->WorldPosition()); }

float EnemyTakedDamage::TakedDamage(float damage, Vec3 worldPositionHit, float critRatio,
                                    const engine::Callback<SceneObject*>& onTargetKilled,
                                    const IDamageSourceInfo*) {
  if (!IsCanTakeDamage()) {
    // The exchange returns the old value, so only the first refusal in a row is logged. The next
    // hit that lands, or switching off, arms the message again; without this a burn on a blocking
    // enemy would log at each of its ticks.
    if (!std::exchange(isRefusing, true))
      engine::LogInfo("======Enemy can't take damage========== " + object->Root().Describe());
    return 0;
  }
  isRefusing = false;
  const engine::LifeRef<EnemyEntity> hit = entity.Get();
  damage = Take(damage, worldPositionHit, critRatio);
  if (!hit || hit->state == EnemyState::Die) onTargetKilled(object);
  return damage;
}

// The short way to the health: it applies the scale, but asks no IsCanTakeDamage and brings no
// critical roll, number or flash. With a scale of 0.5, a damage of 10 reaches the entity as 5.
float EnemyTakedDamage::TakedDamageOnEntity(float damage) {
  return entity ? entity->TakedDamageOnEntity(damage * takedDamageScale) : 0;
}

// One of a kind at a time; what it wears is taken off when it is switched off.
void EnemyTakedDamage::Wear(engine::LifeRef<SceneObject>& worn, const engine::TemplateRef& effect) {
  // An empty `effect` only takes the old one off, which is how StopBurn and StopFreeze use it.
  if (worn) worn->SetActive(false);
  worn = effect ? &engine::Spawn(*effect, {.parent = object, .position = Vec3{}}) : nullptr;
}

void EnemyTakedDamage::ApplyForce(Vec2 force, float forceDuration) {
  if (entity) entity->ApplyForce(force, forceDuration);
}
void EnemyTakedDamage::ApplySlow(float ratio, float duration) {
  if (entity) entity->AddSlow(ratio, duration);
}
void EnemyTakedDamage::ApplyFreeze(float duration) {
  if (entity) entity->AddFreeze(duration);
}

engine::Routine EnemyTakedDamage::IEFreeze(float duration) {
  Wear(ice, vfxFreeze);
  co_await engine::Seconds(duration);
  // StopFreeze may have cleared the ice during the wait.
  if (ice) ice->SetActive(false);
}

void EnemyTakedDamage::ApplyBurn(float damagePerSecond, float duration, float interval) {
  // The old burn ends even if the checks below keep a new one from starting.
  StopBurn();
  if (!object->Awake() || !entity || entity->state == EnemyState::Die) return;
  burning = Run(IEBurn(damagePerSecond, duration, interval));
}

void EnemyTakedDamage::StopBurn() {
  // Stopping the routine skips its last line, so the flames have to be taken off here.
  burning.Stop();
  Wear(flames, {});
}

engine::Routine EnemyTakedDamage::IEBurn(float damagePerSecond, float duration, float interval) {
  // A tick comes at most four times a second and is long enough for about one point of damage.
  // With an interval of 0, 2 damage per second gives ticks of 0.5 s with 1 damage each, and 10 per
  // second gives 0.25 s with 2.5 each.
  interval = std::max({interval, 0.25f, 1 / damagePerSecond});
  Wear(flames, vfxBurning);
  const double end = engine::Time().time + duration;
  double last = engine::Time().time;
  while (engine::Time().time < end) {
    co_await engine::NextTick();
    const double now = engine::Time().time;
    if (now <= last + interval || now >= end) continue;
    // Damage follows the time that really passed since the last tick, so a late frame costs
    // nothing: at 10 per second, a tick after 0.3 s instead of 0.25 s deals 3. A tick that would
    // fall on or after the end is left out.
    const auto burnt = static_cast<float>(now - std::exchange(last, now));
    TakedDamage(DamageAgainst(*object, damagePerSecond * burnt), object->WorldPosition());
  }
  if (flames) flames->SetActive(false);
}

// Uses the bullet's plain damage, without scale, critical roll or a test for blocking. The bullet
// gets no OnInteractive or OnKill from here.
void EnemyCollier::Touched(const engine::Contact& contact) {
  auto* bullet = contact.object.tag == "bull" ? contact.object.Get<IBulletInfo>() : nullptr;
  if (bullet && health) health->DecreaseHp(bullet->GetDamage());
}

void KtFreezeEnemyEnterTrigger::Touched(const engine::Contact& contact) {
  auto* enemy = contact.object.tag == "enemy" ? contact.object.Get<EnemyEntity>() : nullptr;
  // The limit is the top edge itself, without the half unit that IsCanTakeDamage allows.
  if (!enemy || enemy->state == EnemyState::Die ||
      contact.object.WorldPosition().y >= UIPosToWorld::Get().yMax)
    return;
  enemy->AddFreeze(freezeTime);
  if (isShaking && !std::exchange(shaked, true)) DoShakeCamera(0);
}

}  // namespace game
