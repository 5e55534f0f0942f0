/*
 * Finds targets, hits them and keeps the score. TargetsIn gathers references that empty
 * themselves, StrikeAll or the paced StrikeEach passes those still awake to Strike, and Strike
 * adds damage, hits and kills to this dealer's counters. Launched objects come from the pool; a
 * SkillProjectile scores for itself and hands its counts to its dealer when switched off. A cancel
 * takes the same path, as ReturnAllInFlight just switches the objects off.
 */
#include "game/battle/survivor/skills/damage_dealer.h"

#include "engine/object/pool.h"
#include "game/battle/field/run_stats.h"
#include "game/core/constants.h"
#include "game/fx/looks/shared_effects.h"

namespace game {

Targets TargetsIn(const Probe& probe, int most, bool bulletsToo) {
  const engine::LayerMask layers =
      bulletsToo ? Layers::EnemyAndTrapAndEBulletMask() : Layers::EnemyAndTrapMask();
  Targets targets;
  for (const engine::Hit& hit : engine::Colliders().All(probe, layers)) {
    if (std::ssize(targets) >= most) break;
    targets.emplace_back(hit.collider->object);
  }
  return targets;
}

Routine HandleEach(Targets targets, HitPace pace, std::function<void(SceneObject&)> handle) {
  for (int i = 0; i < std::ssize(targets); ++i) {
    // With eachTick 10, targets 0 to 9 share a tick and target 10 waits for the next. With
    // firstAlone the count starts behind the first, so targets 1 and 11 wait instead.
    const int counted = pace.firstAlone ? i - 1 : i;
    const bool waits = i == 0 ? pace.waitsFirst : pace.eachTick > 0 && counted % pace.eachTick == 0;
    if (waits) co_await engine::NextTick();
    if (targets[i] && targets[i]->Awake()) handle(*targets[i]);
  }
}

void PlayEffect(const TemplateRef& effect, Vec3 at, float scale, Vec2 up) {
  if (!effect) return;
  // Spawned inactive, so that the scale is set before the effect starts.
  SceneObject& shown = engine::Spawn(*effect, {.angle = AngleOfUp(up), .active = false, .inWorld = at});
  shown.SetScale(effect->Scale() * scale);
  shown.SetActive(true);
}

bool DamageDealer::Strike(SceneObject& target, const Blow& blow) {
  auto* victim = target.Get<ITakeDamage>();
  if (!victim) {
    auto* bullet = blow.clearsBullets ? target.Get<IAffectedByBoosterBomb>() : nullptr;
    if (bullet) bullet->OnBoosterBombExplodeHit();
    return false;
  }
  // The damage may end the target or send it back to its pool, so this reference guards the push,
  // and the position for the effect is read beforehand.
  const LifeRef<SceneObject> life = &target;
  const Vec3 at = blow.point.value_or(target.WorldPosition());
  countTotalDamage += victim->TakedDamage(DamageAgainst(target, blow.damage), at, blow.critRatio,
                                          {this, &DamageDealer::CountKill}, this);
  if (blow.countsAsHit) CountHit();
  // The two pushes add up: push {0, 2} and pushAway 3, with the hit directly to the right of the
  // center, give {3, 2}.
  const Vec2 push = blow.push + Normalized(at.XY() - blow.center) * blow.pushAway;
  if (life && push != Vec2()) victim->ApplyForce(push, blow.pushDuration);
  if (blow.vfxHit && *blow.vfxHit) ShowShared(*blow.vfxHit, at, 1, blow.vfxHitUp);
  return true;
}

void DamageDealer::StrikeAll(const Targets& targets, const Blow& blow) {
  for (const LifeRef<SceneObject>& target : targets) {
    if (target && target->Awake()) Strike(*target, blow);
  }
}

Routine DamageDealer::StrikeEach(Targets targets, Blow blow, HitPace pace) {
  return HandleEach(std::move(targets), pace, [this, blow](SceneObject& target) { Strike(target, blow); });
}

SceneObject& DamageDealer::LaunchObject(const TemplateRef& prefab, Vec3 at, Vec2 up) {
  if (inFlight.size() == inFlight.capacity())
    InFlight();  // drops those that have ended before the list grows
  SceneObject& made = engine::Spawn(*prefab, {.angle = AngleOfUp(up), .inWorld = at});
  if (auto* projectile = made.Get<SkillProjectile>()) projectile->dealer = this;
  inFlight.emplace_back(&made);
  return made;
}

int DamageDealer::InFlight() {
  std::erase_if(inFlight, [](const LifeRef<SceneObject>& one) { return !one; });
  return static_cast<int>(inFlight.size());
}

void DamageDealer::ReturnAllInFlight() {
  // The list is emptied first, so whatever the switching off sets in motion cannot change the list
  // being walked.
  for (const LifeRef<SceneObject>& one : std::exchange(inFlight, {})) {
    if (one) one->SetActive(false);
  }
}

void SkillProjectile::Disabled() {
  // Handing over and then clearing keeps a pooled instance from reporting the same hits again
  // after its next flight.
  if (dealer) dealer->AddCounts(*this);
  ResetStatistic();
}

void DamageDealer::PrePool(const TemplateRef& prefab, int count) { Run(FillPool(prefab, count)); }

Routine DamageDealer::FillPool(TemplateRef prefab, int count) {
  // The pool is counted afresh each tick, so instances added by others in the meantime shorten the
  // work.
  while (engine::PoolOf(*prefab).Count() < count) {
    engine::PoolOf(*prefab).Add(1);
    co_await engine::NextTick();
  }
}

}  // namespace game
