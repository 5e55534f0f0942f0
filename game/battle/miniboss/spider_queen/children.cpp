/*
 * Moves the children, counts them down to their blast, and releases them in counted waves. Spawn
 * puts a child in MOVE, the only state in which Step walks and Update can start the countdown. The
 * countdown and the ship's touch both end in the virtual Die, which takes effect once per life.
 * Die and Vanish report through callbacks, and the spawner passes the same one for both, so its
 * count falls either way. The wandering kind overrides Spawn, Update and Die to pick destinations,
 * leave after a time and, if so configured, refuse death outside its area.
 */
#include "game/battle/miniboss/spider_queen/children.h"

#include "engine/collision/collisions.h"
#include "engine/event/guard.h"
#include "engine/object/pool.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/fight/motion/areas.h"
#include "game/battle/miniboss/spider_queen/walking.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

namespace {
class MiniBoss004SpiderChildMoveForward : public MiniBoss004SpiderChild {};
DESCRIBE(MiniBoss004SpiderChildMoveForward);

// A child's place counts as this much nearer to the middle when it is asked whether it has left an area.
constexpr float kAreaLeniency = 0.9f;
}  // namespace

DESCRIBE(MiniBoss004SpiderChild, centerPoint, childHPScale, destination, stopDistance,
         minDurationCanChangeDirection, velocityXYRatioChangeAnimDirection, moveMaxSpeed, moveMaxSteering,
         animIdle, animMove, isExplodeWhenNearPlayer, distancePlayerToExplode, prepareExplodeDuration,
         explodeDuration, animPrepareExplode, animExploding, sfxPrepareExplode, prefabEffectPrepareExplode,
         explosionRange, affectedLayers, explodeDamageScale, damageAffectBossScale, sfxExplode,
         prefabEffectExploding, StartExplode, Vanish);
DESCRIBE(MiniBoss004SpiderChildMoveAround, isOnlyExplodeInsideMoveArea, moveAreaRelative, exitAreaRelative,
         changeDestinationIntervalOnMove, changeDestinationIntervalOnExit, moveDuration);
DESCRIBE(MiniBoss004SpiderChildSpawner, prefabSpiderChild, spawnAreaRelative, spawnPositionZ,
         childLeftCountAsFinished, timeout, effectStartWave, sfxStartWave, FinishWave, StopWave);

// --- A child walks ---

void MiniBoss004SpiderChild::Spawn(Vec3 position, float damage, float baseHP, engine::Callback<> onDead,
                                   engine::Callback<> onVanished) {
  baseDamage = damage;
  Health()->Setup(childHPScale * baseHP);
  skeletonAnimation = object->GetBelow<Skeleton>(true);
  object->SetWorldPosition(position);
  callbackOnDead = std::move(onDead), callbackOnVanished = std::move(onVanished);
  // Children are reused, so the last life is cleared here: its speed, a DEAD state that would make
  // Die return at once, and the animation Play would take for one already running.
  steering = {};
  lastTimeChangeDirection = Time().time;
  currentState = State::MOVE;
  prevAnim = nullptr;
  if (direction != Vec2()) Turn(direction);  // it sets out as its last life ended
}

void MiniBoss004SpiderChild::Step() {
  if (currentState != State::MOVE) return;
  const Vec2 way = destination - Center().XY();
  if (Length(way) < stopDistance) {
    direction = {};
    Play(animIdle);
  } else {
    const Vec2 axis = AxisAlong(way, velocityXYRatioChangeAnimDirection);
    // A leg lasts at least the minimum time, even when the other axis has become the better one:
    // with 0.5 and a turn at 10.0, the next comes after 10.5.
    if (axis != direction && Time().time > lastTimeChangeDirection + minDurationCanChangeDirection)
      Turn(axis);
    Play(animMove);
  }
  const Vec2 velocity = steering.Follow(direction * moveMaxSpeed, PerPhysicsStep(moveMaxSteering));
  object->SetWorldPosition(object->WorldPosition() + Vec3(velocity * Time().delta));
}

void MiniBoss004SpiderChild::Turn(Vec2 to) {
  direction = to;
  lastTimeChangeDirection = Time().time;
  // The added 90 makes zero mean facing down: a way of (0, -1) has the angle -90, so the skeleton
  // turns to 0.
  if (skeletonAnimation) Tween(skeletonAnimation->object).TurnTo(AngleOf(to) + 90, 0.15f);
}

// Stacks are compared by address, so pass members, not temporaries. Step calls this on every
// walking step, and the comparison keeps a running animation from restarting.
void MiniBoss004SpiderChild::Play(const TessarSkeletalAnimStack& stack) {
  if (std::exchange(prevAnim, &stack) != &stack && skeletonAnimation)
    SkeletonAnimationExtension::PlayAnimStack(*skeletonAnimation, stack);
}

// --- It goes off ---

void MiniBoss004SpiderChild::Update() {
  if (isExplodeWhenNearPlayer && currentState == State::MOVE &&
      Distance(ShipPosition().XY(), Center().XY()) < distancePlayerToExplode)
    StartExplode();
}

void MiniBoss004SpiderChild::Touched(const Contact& contact) {
  if (contact.object.tag == "Player") Die();
}

void MiniBoss004SpiderChild::StartExplode() {
  if (currentState != State::MOVE) return;
  currentState = State::PREPARE_EXPLODE;
  if (prefabEffectPrepareExplode)
    effectPrepareExplode = engine::Spawn(*prefabEffectPrepareExplode, {.inWorld = Center()}).Get<Effect>();
  Run(CountDown());
}

Routine MiniBoss004SpiderChild::CountDown() {
  Play(animPrepareExplode);
  sfxPrepareExplode.PlaySound();
  co_await Seconds(prepareExplodeDuration);
  Play(animExploding);
  co_await Seconds(explodeDuration);
  Die();
  if (currentState == State::DEAD) co_return;
  StopWarning();  // its kind refused to die here
  // Back in MOVE it walks on, and Update starts another countdown if the ship is still near.
  currentState = State::MOVE;
}

void MiniBoss004SpiderChild::StopWarning() { StopIfExisted(std::exchange(effectPrepareExplode, {}).Get()); }

void MiniBoss004SpiderChild::Die() {
  // The state changes before anything else, because the blast may kill a neighbour whose own blast
  // comes back to this child. That second Die ends here, so the callback runs once.
  if (std::exchange(currentState, State::DEAD) == State::DEAD) return;
  StopRoutines();
  callbackOnDead();
  Guarded(this, "Die", [this] { EnemyEntity::Die(); });
  MakeExplosion();
}

void MiniBoss004SpiderChild::MakeExplosion() {
  StopWarning();
  const Vec3 center = Center();
  // Gathered first: whoever the blast kills may explode too, and take others along.
  std::vector<LifeRef<EnemyEntity>> enemies;
  bool reachesShip = false;
  for (const Hit& hit : Colliders().All(Probe::Circle(center.XY(), explosionRange), affectedLayers)) {
    reachesShip |= hit->tag == "Player";
    EnemyEntity* enemy = hit->Get<EnemyEntity>();
    // A hit on a body part counts for the entity it belongs to. The search below drops repeats, so
    // an enemy with several colliders is hurt once.
    if (const auto* part = hit->Get<EnemyTakedDamage>(); part && !enemy) enemy = part->entity.Get();
    if (enemy && enemy != this &&
        std::ranges::none_of(enemies, [&](auto& one) { return one.Get() == enemy; }))
      enemies.emplace_back(enemy);
  }
  if (reachesShip && Ship()) Ship()->TakeHitInCollision(Rounded(baseDamage * explodeDamageScale));
  for (const LifeRef<EnemyEntity>& enemy : enemies) {
    // An earlier blast in this loop may already have finished this one off.
    if (enemy && enemy->object->Awake()) Blast(*enemy);
  }

  if (prefabEffectExploding) engine::Spawn(*prefabEffectExploding, {.inWorld = center});
  DoShakeCamera(0);
  sfxExplode.PlaySound();
  object->SetActive(false);
}

void MiniBoss004SpiderChild::Blast(EnemyEntity& enemy) const {
  // With the default scales, a base damage of 3 does 6 to an ordinary enemy and 45 to a boss.
  const float scale = IsBoss(enemy.enemyType) ? damageAffectBossScale : explodeDamageScale;
  const int damage = Rounded(baseDamage * scale);
  enemy.TakedDamage(static_cast<float>(damage), enemy.object->WorldPosition());
  // Told after the damage is dealt, so a stun it sets off follows this hit.
  if (auto* hears = enemy.Get<IHearsChildExplosion>()) hears->TakeDamageByExplosion();
}

void MiniBoss004SpiderChild::Vanish() {
  callbackOnVanished();
  object->SetActive(false);
}

void MiniBoss004SpiderChild::Disabled() {
  EnemyEntity::Disabled();
  StopWarning();
}

// --- The wandering kind ---

void MiniBoss004SpiderChildMoveAround::Spawn(Vec3 position, float damage, float baseHP,
                                             engine::Callback<> onDead, engine::Callback<> onVanished) {
  MiniBoss004SpiderChild::Spawn(position, damage, baseHP, std::move(onDead), std::move(onVanished));
  nextTimeChangeDestination = timeStartMove = Time().time;
}

void MiniBoss004SpiderChildMoveAround::Update() {
  MiniBoss004SpiderChild::Update();
  if (Time().time <= nextTimeChangeDestination) return;
  // Looked at only when a new destination is due, so leaving can begin up to one interval late.
  const bool leaves = Time().time > timeStartMove + moveDuration;
  // With the edge at x = 5, it counts as outside only beyond about 5.56, because 5.56 * 0.9 is
  // just over 5.
  if (leaves && !UIPosToWorld::Get().worldRect.Contains(Center().XY() * kAreaLeniency)) return Vanish();
  destination = RandomPlaceIn(leaves ? exitAreaRelative : moveAreaRelative);
  const FloatRange interval = leaves ? changeDestinationIntervalOnExit : changeDestinationIntervalOnMove;
  nextTimeChangeDestination = Time().time + interval.Pick(Rules());
}

void MiniBoss004SpiderChildMoveAround::Die() {
  // A refusal comes before the base Die, so the state, the callbacks and the wave's count all stay
  // as they were.
  const bool isInside = IsStrictlyInside(moveAreaRelative, object->WorldPosition().XY() * kAreaLeniency);
  if (isInside || !isOnlyExplodeInsideMoveArea) MiniBoss004SpiderChild::Die();
}

// --- A wave ---

void MiniBoss004SpiderChildSpawner::StartWave(int numOfSpiderChilds, FloatRange spawnInterval,
                                              float baseDamage, float baseHP, engine::Callback<> onFinished) {
  StopRoutines();
  callbackOnFinished = std::move(onFinished);
  spawnedChilds.clear();
  countChildAlive = 0;
  Run(Release(numOfSpiderChilds, spawnInterval, baseDamage, baseHP));
  const Vec2 middle = (spawnAreaRelative.Min() + spawnAreaRelative.Max()) * 0.5f;
  if (effectStartWave) Spawn(*effectStartWave, {.inWorld = UIPosToWorld::RelativeToWorldPosition(middle)});
  sfxStartWave.PlaySound();
}

Routine MiniBoss004SpiderChildSpawner::Release(int count, FloatRange interval, float baseDamage,
                                               float baseHP) {
  const engine::Callback<> onGone(this, &MiniBoss004SpiderChildSpawner::OnSpiderChildDeadOrVanished);
  // While this is set, deaths lower the count without ending the wave: if the first of 3 children
  // dies early the count is 0, yet two are still to come.
  isSpawning = true;
  for (int i = 0; i < count; ++i) {
    const Vec2 at = RandomPlaceIn(spawnAreaRelative);
    auto* const child = Spawn(*prefabSpiderChild).Get<MiniBoss004SpiderChild>();
    spawnedChilds.emplace_back(child);
    child->Spawn({at, spawnPositionZ}, baseDamage, baseHP, onGone, onGone);
    ++countChildAlive;
    co_await Seconds(interval.Pick(Rules()));
  }
  isSpawning = false;
  // With few enough left the wave ends at once. Otherwise it ends at the timeout, or sooner if a
  // death leads to FinishWave, which stops this wait.
  if (countChildAlive > childLeftCountAsFinished) co_await Seconds(timeout);
  FinishWave();
}

void MiniBoss004SpiderChildSpawner::OnSpiderChildDeadOrVanished() {
  if (--countChildAlive <= childLeftCountAsFinished && !isSpawning) FinishWave();
}

void MiniBoss004SpiderChildSpawner::FinishWave() {
  StopRoutines();
  // Emptied before it is called, so it reports once and may itself start a new wave without losing
  // the new callback.
  std::exchange(callbackOnFinished, {})();
}

void MiniBoss004SpiderChildSpawner::StopWave() {
  // Cleared first, because the deaths below can lower the count far enough to reach FinishWave,
  // which must then report nothing.
  callbackOnFinished = {};
  StopRoutines();
  for (const LifeRef<MiniBoss004SpiderChild>& child : std::exchange(spawnedChilds, {})) {
    if (child) child->Die();
  }
}

}  // namespace game::miniboss
