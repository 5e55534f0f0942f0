/*
 * Runs a hive from its start to its end: it deals pooled missiles into rings, drifts along a
 * straight line and fires each ring once. StartMove builds the state the rest relies on, currentHP
 * and one missile group for each used layer, so it has to come before damage and breaking. Hits
 * lower currentHP until a layer counts as spent, while the end of the drift leads to Explosion,
 * after which the hive leaves or breaks its remaining layers on a timer. Both ways go through
 * Break, whose hasFired flag keeps a layer from firing twice.
 */
#include "game/battle/traps/hive/missile_hive.h"

#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/traps/trap_effects.h"
#include "game/core/play_area.h"
#include "game/core/pools/tessar_object_pool.h"
#include "game/core/util/effects.h"
#include "game/fx/shake.h"

namespace game::traps {

DESCRIBE(TrapMissileHive::Layer, hpScale, numOfMissiles, radius, colliderRadius, spreadAngle, angleOffset);
DESCRIBE(TrapMissileHive, prefabMissile, layers, shootDirections, numLayersToGenerate, missilesContainer,
         effectFalling, positionYBreakable, layerBreakShaking, sfxLayerBreak, prefabEffectLayerBreak,
         isAutoBreak, distanceAutoBreak, effectAutoBreak, durationPrepareBreak, delayBetweenLayerAutoBreak,
         hiveModeSpeed, numRotateStep, rotateStepDuration, rotateEase, durationMoveToIdlePosition,
         delayBeforeShoot, durationShootStraight, shootIdleDistance, missileSpeedMultiplier, collider);

// The base gets false for the start, which is made last here instead, because StartMove reads the
// position, the angle and baseHP. The collider stays off until StartMove sizes it.
void TrapMissileHive::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  baseHP = static_cast<float>(data.health);
  object->SetWorldPosition({data.pos.x, data.pos.y, data.pos.z});
  moveMainAngle = data.angle;
  collider->SetEnabled(false);
  if (start) StartMove();
}

// With 3 layers, a setting of 0 gives 3, 2 gives 2 and 5 gives 3. It is 0 only when there are no
// layers, which StartMove rejects before it uses this number minus one as an index.
int TrapMissileHive::NumGeneratedLayers() const {
  const int all = static_cast<int>(layers.size());
  return numLayersToGenerate < 1 ? all : std::min(numLayersToGenerate, all);
}

void TrapMissileHive::StartMove(const Drift& drift) {
  hiveModeSpeed = drift.speed;
  numLayersToGenerate = drift.numLayers;
  missileSpeedMultiplier = drift.missileSpeedMultiplier;
  shootDirections = drift.shootDirections;
  isAutoBreak = drift.isAutoBreak;
  distanceAutoBreak = drift.autoBreakDistance;
  durationPrepareBreak = drift.autoBreakDelay;
  // Seconds for one step: 4 steps at 90 degrees a second give 90 / 90 = 1. The -1 stands for no
  // turning, since StartMove runs Turn only for a duration above 0.
  rotateStepDuration =
      drift.rotationSpeed != 0 && numRotateStep >= 1 ? 360.f / numRotateStep / drift.rotationSpeed : -1;
  StartMove();
}

void TrapMissileHive::StartMove() {
  if (layers.empty()) return Reject("it has no layers");
  if (hiveModeSpeed <= 0 || missileSpeedMultiplier <= 0) return Reject("one of its speeds is not above 0");
  object->SetAngle(0);
  GenerateMissiles();
  // Health is the sum over the used layers: with baseHP 100 and scales 1 and 2 it is 300.
  currentHP = 0;
  for (int i = 0; i < NumGeneratedLayers(); ++i) currentHP += layers[i].hpScale * baseHP;
  UpdateSize(NumGeneratedLayers() - 1);
  const Vec2 end = EndOfDrift();
  // The time is the way divided by the speed, so 12 units at speed 3 take 4 seconds.
  engine::Tween(object)
      .MoveTo(Vec3(end), Distance(object->WorldPosition().XY(), end) / hiveModeSpeed)
      .Ease(engine::Ease::Linear)
      .OnEnd(this, &TrapGeneralBase::Explosion);
  if (numRotateStep > 0 && rotateStepDuration > 0) Run(Turn());
  ParticleSystemExtension::PlayIfExisted(effectFalling.Get());
}

// Without auto break the end lies beyond the screen by the outer collider's radius plus 1, so the
// whole hive is out of sight when the drift stops.
Vec2 TrapMissileHive::EndOfDrift() const {
  const Vec2 at = object->WorldPosition().XY(), way = engine::Direction(moveMainAngle);
  if (isAutoBreak) return at + way * distanceAutoBreak;
  const UIPosToWorld::Area& area = UIPosToWorld::Get();
  const float margin = layers[NumGeneratedLayers() - 1].colliderRadius + 1;
  const Vec2 low = area.worldRect.Min(), high = area.worldRect.Max();
  // Compares the slope of the way with the screen's to choose between a horizontal and a vertical
  // edge, by direction alone. In an area 10 wide and 20 high, the way (0.6, -0.8) gives 8 against
  // 12, so a side edge is used. The component divided by is never 0: a level way fails this test
  // and a vertical one passes it.
  if (std::abs(way.y) * area.width >= std::abs(way.x) * area.height)
    return at + way * (((way.y > 0 ? high.y + margin : low.y - margin) - at.y) / way.y);
  return at + way * (((way.x > 0 ? high.x + margin : low.x - margin) - at.x) / way.x);
}

// Has no end of its own and runs until the routine is stopped. With 4 steps each tween turns the
// hive by 90 degrees.
Routine TrapMissileHive::Turn() {
  while (true)
    co_await engine::Tween(object).TurnBy(360.f / numRotateStep, rotateStepDuration).Ease(rotateEase);
}

// An index of -1 means that no layer is left: the collider goes off and the effects shrink to
// nothing.
void TrapMissileHive::UpdateSize(int outerLayer) {
  const float radius = outerLayer < 0 ? 0 : layers[outerLayer].colliderRadius;
  collider->SetEnabled(outerLayer >= 0);
  collider->radius = radius;
  for (const Ref<Effect>& effect : {effectFalling, effectAutoBreak}) {
    if (effect) effect->object->SetScale(radius);
  }
}

// --- Its missiles ---

void TrapMissileHive::GenerateMissiles() {
  // Walks a copy of the list, as destroying a child may change the container's own.
  for (SceneObject* left : std::vector(missilesContainer->Children())) engine::Destroy(*left);
  // Also clears hasFired from an earlier run. It comes before the prefab test, so layers can break
  // even when there are no missiles to fire.
  missileGroups.assign(NumGeneratedLayers(), {});
  if (!prefabMissile) return;
  int total = 0;
  for (int i = 0; i < NumGeneratedLayers(); ++i) total += layers[i].numOfMissiles;
  // The total is exactly the room in all used layers, and Deal's search for a free layer relies on
  // that to stay in range. Missiles wait far above the screen until Deal places them.
  corGenerateMissile = TessarObjectPool::Instance()->GetSceneObjectsIterate(
      &*prefabMissile, total, 1, [this](SceneObject& missile) { Deal(*missile.Get<Missile>()); }, {},
      TessarObjectPool::Pose{{0, 9999, 0}, {}});
}

// Into the innermost layer that has room. One that comes too late for its layer goes back to the pool.
void TrapMissileHive::Deal(Missile& missile) {
  size_t i = 0;
  while (std::ssize(missileGroups[i].missiles) >= layers[i].numOfMissiles) ++i;
  MissileGroup& group = missileGroups[i];
  const Layer& layer = layers[i];
  // A full circle has as many gaps as missiles, because the last one neighbours the first: 3
  // missiles stand at 0, 120 and 240. An open fan has one gap fewer: 3 missiles over 90 degrees
  // stand at 0, 45 and 90. A single missile in a fan has no gap, hence the guard against dividing
  // by 0.
  const int gaps = layer.numOfMissiles - (layer.spreadAngle >= 360 ? 0 : 1);
  const float angle = (gaps > 0 ? layer.spreadAngle / gaps : 0) * group.missiles.size() + layer.angleOffset;
  // Added before the test for a fired layer, so a late missile still fills its slot and the ones
  // after it reach the right layers.
  group.missiles.emplace_back(&missile);
  if (group.hasFired) return missile.object->SetActive(false);

  missile.object->SetParent(missilesContainer.Get(), engine::KeepPlace::Local);
  // The 90 degrees put the missile where its own up axis points, so it faces outwards. Launch
  // relies on this when it takes Up() as the way out.
  missile.object->SetPosition(engine::Direction(angle + 90) * layer.radius);
  missile.object->SetAngle(angle);
  missile.object->SetScale(1);  // it may come from a hive of another size
  missile.SetActiveCollider(false);
  missile.SetEnableTrail(false);
  missile.SetUpDamage(damage);
  missile.durationMoveToIdlePosition = durationMoveToIdlePosition;
  missile.delayBeforeShoot = delayBeforeShoot;
  missile.durationShootStraight = durationShootStraight;
}

// The first call for a layer plays the effects and returns its missiles; later calls return an
// empty list and do nothing else.
std::vector<LifeRef<TrapMissileHive::Missile>> TrapMissileHive::Break(int layer) {
  if (std::exchange(missileGroups[layer].hasFired, true)) return {};
  PlayOnce(prefabEffectLayerBreak, object->WorldPosition());
  sfxLayerBreak.PlaySound();
  DoShakeCamera(layerBreakShaking);
  return missileGroups[layer].missiles;
}

void TrapMissileHive::ShootMissiles(int layer) {
  for (const LifeRef<Missile>& missile : Break(layer)) {
    if (missile) Launch(*missile, layer);
  }
}

Routine TrapMissileHive::ShootMissileIteratively(int layer, engine::Callback<> onFinished) {
  // A copy of its own, because the loop spans many ticks and a new StartMove would replace
  // missileGroups. If the layer has already fired, the list is empty and onFinished is called at
  // once.
  const std::vector<LifeRef<Missile>> missiles = Break(layer);
  for (const LifeRef<Missile>& missile : missiles) {
    if (missile) Launch(*missile, layer);
    co_await engine::NextTick();
  }
  onFinished();
}

void TrapMissileHive::Launch(Missile& missile, int layer) const {
  using enum ShootDirection;
  // With two rules, layers 0 and 1 take their own and layer 4 takes the second.
  const ShootDirection rule = shootDirections.empty()
                                  ? MISSILE_TO_PLAYER
                                  : shootDirections[std::min<size_t>(layer, shootDirections.size() - 1)];
  missile.object->SetParent(nullptr);
  missile.Get<IGetDamage>()->burst.Join(missile.object->WorldPosition().XY());  // all were made at one place
  missile.SetActiveCollider(true);
  missile.SetEnableTrail(true);
  const Vec2 outwards = missile.object->Up().XY();
  const Vec2 idle = missile.object->WorldPosition().XY() + outwards * shootIdleDistance;
  if (rule == MISSILE_TO_PLAYER && Ship())
    return missile.StartShoot(idle, Ship()->Object(), missileSpeedMultiplier);
  // Straight down serves DOWN, and also both rules that aim at the player when there is no ship.
  Vec2 way{0, -1};
  if (rule == ORIGIN_DIRECTION) way = outwards;
  // One direction for the whole ring, from the hive's centre, so its missiles fly parallel.
  if (rule == CENTER_HIVE_TO_PLAYER && Ship())
    way = Normalized((ShipPosition() - object->WorldPosition()).XY());
  missile.StartShoot(idle, way, missileSpeedMultiplier);
}

// --- Its end ---

float TrapMissileHive::TakedDamage(float amount, Vec3 at, float critRatio,
                                   const engine::Callback<SceneObject*>& onTargetKilled,
                                   const IDamageSourceInfo*) {
  const float top = UIPosToWorld::Get().height / 2, y = object->WorldPosition().y;
  // A hive whose centre is still above the top edge takes no damage.
  if (y > top) return 0;
  const float taken = TakeDamageUtility::ApplyCritAndShowDamageText(amount, critRatio, at);
  currentHP -= taken;
  bool isKill = false;
  // Above this height health still drops but no layer breaks, and the next hit below it settles
  // what has built up. With a height of 20 and a share of 0.5, the limit is y = 5.
  if (y < top * positionYBreakable) {
    // A broken layer counts as a kill too, so onTargetKilled can be called several times for one
    // hive. The call stands first so that it runs even when health is gone.
    isKill = BreakSpentLayers() || currentHP <= 0;
    if (currentHP <= 0) Explosion();
  }
  if (GameplayEnvironmentEffect::Exists())
    GameplayEnvironmentEffect::Instance()->OnEntityTakedDamage(*this, object->WorldPosition(), amount,
                                                               isKill);
  if (isKill) onTargetKilled(object);
  return taken;
}

// A layer is spent when no more health is left than the layers inside it have.
bool TrapMissileHive::BreakSpentLayers() {
  bool broke = false;
  float inside = 0;
  for (int i = 0; i < std::ssize(missileGroups); ++i) {
    // With baseHP 100 and scales 1 and 2, the outer layer is spent at 100 or less and the inner
    // one at 0.
    if (currentHP <= inside) {
      // Layers break from the outside, so those beyond a fired one have fired as well.
      if (missileGroups[i].hasFired) break;
      ShootMissiles(i);
      UpdateSize(i - 1);
      broke = true;
    }
    inside += layers[i].hpScale * baseHP;
  }
  return broke;
}

// The bullet is used up even when the hive is too high to take damage, as the result is ignored.
void TrapMissileHive::Touched(const engine::Contact& contact) {
  auto* bullet = contact.object.tag == "bull" ? contact.object.Get<IBulletInfo>() : nullptr;
  if (!bullet) return;
  TakedDamage(bullet->GetDamage(), object->WorldPosition(), bullet->GetCritRatio(), {}, nullptr);
  contact.object.SetActive(false);
  bullet->OnInteractive(contact.object.WorldPosition());
}

void TrapMissileHive::OnExplosion() {
  constexpr float kFurtherDrift = 50;
  ParticleSystemExtension::StopIfExisted(effectFalling.Get());
  // Clearing the flag makes a second Explosion, such as from a fatal shot during the timed break,
  // leave at once.
  if (!std::exchange(isAutoBreak, false)) return Leave();
  // The hive drifts on at its old speed meanwhile; BreakByItself, not this tween, decides when it
  // leaves.
  Run(BreakByItself());
  engine::Tween(object)
      .MoveBy(engine::Direction(moveMainAngle) * kFurtherDrift, kFurtherDrift / hiveModeSpeed)
      .Ease(engine::Ease::Linear);
}

Routine TrapMissileHive::BreakByItself() {
  ParticleSystemExtension::PlayIfExisted(effectAutoBreak.Get());
  co_await engine::Seconds(durationPrepareBreak);
  ParticleSystemExtension::StopIfExisted(effectAutoBreak.Get());
  // From the outside inwards. Layers already shot away are skipped without a delay, and the delay
  // after the last one passes before the hive leaves.
  for (int i = static_cast<int>(missileGroups.size()) - 1; i >= 0; --i) {
    if (missileGroups[i].hasFired) continue;
    ShootMissiles(i);
    co_await engine::Seconds(delayBetweenLayerAutoBreak);
  }
  Leave();
}

void TrapMissileHive::Disabled() {
  TrapGeneralBase::Disabled();
  // Otherwise missiles still on their way would be dealt into a hive that is switched off.
  corGenerateMissile.Stop();
  if (collider) collider->SetEnabled(false);
  SwitchOff({effectFalling.Get(), effectAutoBreak.Get()});
}

}  // namespace game::traps
