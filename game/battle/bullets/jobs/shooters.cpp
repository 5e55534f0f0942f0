/*
 * Fires volleys and follows them until their last bullet is gone. StartShoot freezes the settings
 * in a thread and runs Shoot, a routine that lays out waves, ways and packs over several ticks and
 * hands the bullets to the thread's controller. Update moves them, LateUpdate collects the spent
 * ones. Hits come back through the hook that Fire puts on a bullet and add to the thread's totals.
 * A volley leaves the list when it has stopped shooting and has no bullets in flight.
 */
#include "game/battle/bullets/jobs/shooters.h"

#include <numeric>

#include "game/battle/field/run_stats.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/random_utility.h"

namespace game::bullet_hell {

DESCRIBE(JobShooter, damage, critRatio, pushForce, pushDuration, damageMulEachHit, maxCountHitAllows,
         vfxBulletHitTemplate, vfxMuzzle, sfxShoot, isPrePoolBulletOnStart);
DESCRIBE(GeneralShooterPlayer, shootConfig);
DESCRIBE(BouncingShooterPlayer, shootConfig);
DESCRIBE(GeneralShooterEnemy, shootConfig, isRotateVfxHit);

namespace {

// Settings only: nothing fires from them.
class SingleGeneralShooterAbstract : public Component {
 public:
  GeneralShootConfig shootConfig;
  int amountPrePoolingBullet = -1;
  Vec2 globalDirectionalForce;
};
DESCRIBE(SingleGeneralShooterAbstract, shootConfig, amountPrePoolingBullet, globalDirectionalForce);

class SingleGeneralShooterPlayer : public SingleGeneralShooterAbstract {
 public:
  float damage = 5, pushForce = 1, pushDuration = 0.25f;
  float countTotalDamage = 0;
  int countTotalHits = 0, countTotalKills = 0;
};
DESCRIBE(SingleGeneralShooterPlayer, damage, pushForce, pushDuration);

// Where item `index` of `total` lies, from 0 to 1.
float SpreadOf(int index, int total, float randomness) {
  // Four items lie at 0.125, 0.375, 0.625 and 0.875, a single one at 0.5. Full randomness shifts
  // an item by up to half a share. Without randomness no number is drawn, so the sequence of
  // Rules() stays as it was.
  const float jitter = randomness == 0 ? 0 : randomness * 0.5f * Rules().Range(-1.f, 1.f);
  return (static_cast<float>(index) + 0.5f + jitter) / static_cast<float>(total);
}

std::vector<int> FiringOrder(int count, bool shuffled) {
  // A negative count gives an empty order, so nothing is fired for it.
  std::vector<int> order(std::max(count, 0));
  std::iota(order.begin(), order.end(), 0);
  if (shuffled) Rules().Shuffle(order);
  return order;
}

// Which way the bullets of a way turn: 1, -1 or not at all.
float FlipOf(const ShootConfig& config, int way) {
  // With both flips on they multiply: four ways get -1, 1, 1, -1. With left and right alone, five
  // ways get -1, -1, 0, 1, 1.
  const float flip = config.isFlipTurnSpeedByOddWay && way % 2 == 1 ? -1 : 1;
  if (!config.isFlipTurnSpeedByLeftRight) return flip;
  if (config.numWays % 2 == 1 && way == config.numWays / 2) return 0;
  return way < config.numWays / 2 ? -flip : flip;
}

struct WaveValues {
  float aim, speed, accelerate, turn;
  Bounces bounces;
};

// Worked out once per wave, so its bullets share the same aim and the same random shifts.
WaveValues ValuesOfWave(const ShootConfig& config, int wave, float aim) {
  const auto along = [&](Vec2 range, float randomness) {
    return engine::Lerp(range.x, range.y, SpreadOf(wave, config.numWaves, randomness));
  };
  return {aim, along(config.speedRange, config.speedRandomness),
          along(config.accelerateRange, config.accelerateRandomness),
          along(config.turnAngleRange, config.turnAngleRandomness), config.BouncesOf(wave)};
}

// The bullet at `place` of its pack, which is fired as number `fired`. Its anchor counts from the shooter.
JobBullet BulletOfPack(const ShootConfig& config, const WaveValues& wave, float wayAngle, float flip,
                       int place, int fired) {
  const int pack = config.numBulletsInPack;
  // On a flipped way the pack is laid out in mirror image. `fired` is not mirrored, so speed and
  // acceleration still follow the order of firing.
  if (flip < 0) place = pack - 1 - place;
  const auto across = [pack](int index, float variance, float randomness) {
    // Centred on 0: a pack of three with a variance of 6 gets -2, 0 and 2.
    return variance * (SpreadOf(index, pack, randomness) - 0.5f);
  };
  const float aside = across(place, config.packSpacingVariance, config.packSpacingRandomness);
  const float angle =
      wayAngle + across(place, config.packSpreadAngleVariance, config.packSpreadAngleRandomness);
  // The offset runs at right angles to the way, not to the bullet's own spread angle, so the pack
  // starts on one straight line. A positive offset lies to the right of the flight.
  return {.anchor = engine::Direction(wayAngle - 90) * aside,
          .velocity = engine::Direction(angle) *
                      (wave.speed + across(fired, config.packSpeedVariance, config.packSpeedRandomness)),
          .accelerate =
              wave.accelerate + across(fired, config.packAccelerateVariance, config.packAccelerateRandomness),
          .turnAngle = flip * wave.turn +
                       across(place, config.packTurnAngleSpeedVariance, config.packTurnAngleSpeedRandomness),
          .initScale = config.initScale,
          .scaleSpeed = config.scaleSpeed,
          .bounces = wave.bounces};
}

}  // namespace

// --- Shooting ---

void JobShooter::SetUp() {
  // Asks early for what StartShoot asks for anyway; the second request changes nothing unless the
  // limit has grown.
  if (isPrePoolBulletOnStart && Config().bulletTemplate)
    BulletHellSharedPool::Instance()->PrePoolMaxIterate(*Config().bulletTemplate, Config().Limit());
}

void JobShooter::StartShoot(ShootThread::Report onFinishedShooting,
                            ShootThread::Report onAllBulletDisappeared) {
  // Config and rule are copied, so later changes to the shooter reach the next volley, not this
  // one. The template must be set, as it is dereferenced below.
  const Thread thread =
      threads.emplace_back(new ShootThread{.config = Config().Clone(),
                                           .controller = Config().MakeController(),
                                           .rule = Rule(),
                                           .onFinishedShooting = std::move(onFinishedShooting),
                                           .onAllBulletDisappeared = std::move(onAllBulletDisappeared)});
  // Needed before Shoot runs: at a limit of 0 the controller would turn all bullets away.
  thread->controller->limit = Config().Limit();
  thread->controller->localDirectionalForce = Config().localDirectionalForce;
  BulletHellSharedPool::Instance()->PrePoolMaxIterate(*Config().bulletTemplate, Config().Limit());
  thread->routine = Run(Shoot(thread));
  ParticleSystemExtension::PlayIfExisted(vfxMuzzle.Get());
  sfxShoot.PlaySound();
}

float JobShooter::AimAngle(const ShootConfig& config) const {
  // The target's place and the shooter's up axis are read live, even though the config is a copy.
  if (config.shootTarget)
    return engine::AngleOf((config.shootTarget->WorldPosition() - object->WorldPosition()).XY());
  return engine::AngleOf(config.isUseLocalShootDirection ? object->Up().XY() : config.shootDirection);
}

// Takes the thread by value, so that `config` stays valid across the waits even if the volley has
// left the list.
engine::Routine JobShooter::Shoot(Thread thread) {
  const ShootConfig& config = *thread->config;
  for (int waveIndex = 0; waveIndex < config.numWaves; ++waveIndex) {
    const WaveValues wave = ValuesOfWave(config, waveIndex, AimAngle(config));
    int sinceWait = 0;
    for (const int way : FiringOrder(config.numWays, config.isShuffleWayIndex)) {
      // Ways spread evenly around the aim: four ways over 360 degrees lie at -135, -45, 45 and 135
      // from it.
      const float angle = wave.aim + config.angleOffset +
                          config.angleRange * (SpreadOf(way, config.numWays, config.angleRandomness) - 0.5f);
      int fired = 0;
      for (const int place : FiringOrder(config.numBulletsInPack, config.isShuffleBulletIndex)) {
        Fire(thread, BulletOfPack(config, wave, angle, FlipOf(config, way), place, fired++));
        // With a cap of 10 and a pack of 25, it waits a tick after bullets 10 and 20.
        if (config.maxNumBulletShootPerFrame >= 1 && ++sinceWait % config.maxNumBulletShootPerFrame == 0)
          co_await engine::NextTick();
      }
      // Skipping the wait also skips the reset, so the ways of a wave share one cap.
      if (config.delayBetweenWays < 0) continue;
      co_await engine::Seconds(config.delayBetweenWays);
      sinceWait = 0;
    }
    // Also waits after the last wave, so onFinishedShooting comes that much later.
    co_await engine::Seconds(config.delayBetweenWaves);
  }
  FinishShooting(*thread);
  ReleaseIfDone(thread);
}

void JobShooter::Fire(const Thread& thread, JobBullet shot) {
  shot.anchor += object->WorldPosition().XY();
  auto& bullet = *engine::Spawn(*thread->config->bulletTemplate, {.position = Vec3(shot.anchor)})
                      .Get<BulletHellObjectBase>();
  OnPrepareShootBullet(*thread, bullet);
  // The hook shares ownership of the thread, which keeps the totals valid for late hits; Disabled
  // ends that. The shooter is held weakly, and once it is gone a contact no longer counts.
  bullet.onBulletCollided = [shooter = engine::Ref<JobShooter>(this), thread](BulletHellObjectBase& hitting,
                                                                              SceneObject& other) {
    return shooter && shooter->HandleOnBulletCollided(*thread, hitting, other);
  };
  shot.bullet = &bullet;
  // Comes last: if the controller is full it switches the bullet off, which clears the hook just
  // set.
  thread->controller->ShootBullet(shot);
}

// --- Flight and end. Callbacks may start and cancel volleys, hence the copies of the list ---

void JobShooter::Update() {
  for (const Thread& thread : threads) thread->controller->Move();
}

void JobShooter::LateUpdate() {
  // The copy also keeps the volleys alive while callbacks remove them from the list.
  for (const Thread& thread : std::vector(threads.rbegin(), threads.rend())) {
    thread->controller->RemoveSpent([&](BulletHellObjectBase& bullet) { OnBulletRemoved(*thread, bullet); });
    ReleaseIfDone(thread);
  }
}

void JobShooter::CancelAllShoot() {
  for (const Thread& thread : std::vector(threads.rbegin(), threads.rend())) CancelShoot(*thread);
}

void JobShooter::CancelShoot(const ShootThread& volley) {
  const auto found = std::ranges::find(threads, &volley, &Thread::get);
  if (found == threads.end()) return;
  // Its own share, since ReleaseIfDone erases the one in the list and `volley` may refer to the
  // same thread.
  const Thread thread = *found;
  thread->routine.Stop();
  // Clears isShooting, without which ReleaseIfDone would keep the volley. If shooting had already
  // ended, the callback is empty by now and nothing is reported twice.
  FinishShooting(*thread);
  thread->controller->RemoveAllBullets(
      [&](BulletHellObjectBase& bullet) { OnBulletRemoved(*thread, bullet); });
  ReleaseIfDone(thread);
}

void JobShooter::Disabled() {
  if (!engine::App().Closing()) CancelAllShoot();
}

void JobShooter::FinishShooting(ShootThread& thread) {
  thread.isShooting = false;
  // The callback is taken out before it is called, so a cancel from inside it cannot report again.
  std::exchange(thread.onFinishedShooting, {})(thread);
}

void JobShooter::ReleaseIfDone(const Thread& thread) {
  if (thread->isShooting || thread->controller->CountBulletActive() > 0) return;
  // `thread` must not be an element of `threads`, or erasing would destroy what the next line
  // uses. Erasing first means that Volleys() no longer counts this volley when the callback runs.
  std::erase(threads, thread);
  std::exchange(thread->onAllBulletDisappeared, {})(*thread);
}

// --- Hits ---

void JobShooter::OnPrepareShootBullet(const ShootThread& thread, BulletHellObjectBase& bullet) {
  // Disabled does not reset these two, so a reused bullet would carry over its last flight.
  bullet.countHits = 0;
  bullet.damageLeft = thread.rule.damage;
}

void JobShooter::ShowHit(const HitRule& rule, Vec3 at, float angle) {
  if (rule.vfxBulletHitTemplate) engine::Spawn(*rule.vfxBulletHitTemplate, {.angle = angle, .inWorld = at});
}

bool JobShooter::HandleOnBulletCollided(ShootThread& thread, BulletHellObjectBase& bullet,
                                        SceneObject& other) {
  auto* victim = other.Get<ITakeDamage>();
  if (!victim) return false;
  const HitRule& rule = thread.rule;
  // The damage may destroy the victim; the push below happens only if it is still there.
  const LifeRef<SceneObject> life = &other;
  ShowHit(rule, other.WorldPosition(), bullet.object->Angle());
  thread.countTotalDamage +=
      victim->TakedDamage(DamageAgainst(other, bullet.damageLeft), other.WorldPosition(), rule.critRatio,
                          {this, [&thread](SceneObject*) { ++thread.countTotalKills; }});
  if (life && rule.pushDuration > 0.01f)
    victim->ApplyForce(bullet.object->Up().XY() * rule.pushForce, rule.pushDuration);
  ++thread.countTotalHits;
  ++bullet.countHits;
  bullet.damageLeft *= rule.damageMulEachHit;
  // Damage 10, halved at each hit and without a limit of hits, deals from 10, 5, 2.5 and 1.25;
  // then 0.625 is left and the bullet is spent.
  return bullet.damageLeft < 1 || (rule.maxCountHitAllows >= 1 && bullet.countHits >= rule.maxCountHitAllows);
}

HitRule BouncingShooterPlayer::Rule() const {
  HitRule rule = *this;
  // Changes the volley's copy, not the field: -1 and 0 become 1, while 3 stays 3.
  rule.maxCountHitAllows = std::max(maxCountHitAllows, 1);
  return rule;
}

void BouncingShooterPlayer::OnBulletRemoved(const ShootThread& thread, BulletHellObjectBase& bullet) {
  // Runs before the bullet is switched off, also on a cancel. After a hit it comes on top of the
  // effect shown at the victim.
  ShowHit(thread.rule, bullet.object->WorldPosition(), bullet.object->Angle());
}

bool GeneralShooterEnemy::HandleOnBulletCollided(ShootThread& thread, BulletHellObjectBase& bullet,
                                                 SceneObject& other) {
  if (other.tag != "Player") return false;
  // Uses the rule's full damage rather than damageLeft. Crits, push and the volley's totals play
  // no part here.
  Ship()->TakeHit(std::round(thread.rule.damage));
  ShowHit(thread.rule, other.WorldPosition(), isRotateVfxHit ? bullet.object->Angle() : 0);
  return true;
}

}  // namespace game::bullet_hell
