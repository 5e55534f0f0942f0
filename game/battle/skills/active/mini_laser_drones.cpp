// Mini laser drones: a swarm circles the character, settles, and fires volleys of piercing shots.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/math/noise.h"
#include "engine/tween/tween.h"
#include "game/battle/skills/active/fan.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/core/util/random_utility.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

// Only a drone's look; its control moves it.
class MiniLaserDroneV2 : public Component {
 public:
  Ref<engine::Sprite> spriteRenderer;
  Ref<engine::Trail> trail;
};
DESCRIBE(MiniLaserDroneV2, spriteRenderer, trail);

// A drone that moves itself: it keeps its place beside a target.
class MiniLaserDrone : public Component {
 public:
  Ref<SceneObject> target;
  Ref<engine::Trail> trail;
  Vec3 followOffset;
  float shootAngle = 90;
  float lerpPositionRatio = 0.5f, lerpRotationRatio = 0.5f;  // of the way, each tick

  void Update() override {
    if (!target) return;
    // Each tick covers a share of the remaining way: at 0.5 a gap of 8 shrinks to 4, 2 and 1. The
    // pull thus depends on ticks, not on seconds.
    object->SetWorldPosition(
        Lerp(object->WorldPosition(), target->WorldPosition() + followOffset, lerpPositionRatio));
    object->SetWorldAngle(engine::LerpAngle(object->WorldAngle(), shootAngle - 90, lerpRotationRatio));
  }
};
DESCRIBE(MiniLaserDrone, target, trail, followOffset, shootAngle, lerpPositionRatio, lerpRotationRatio);

// How a swarm flies for a while; each value goes from x to y.
struct SwarmFlight {
  Vec2 pace{1, 1}, radiusScale{1, 1};
};

// The attack routine and LateUpdate share two values: Fly advances timeUpdateDrone and
// droneMoveRadiusScale, PlaceOf turns them into a place for each drone, and LateUpdate pulls the
// drones there. Orbits are drawn in OnLevelChanged, while Appear launches the objects anew for
// each attack, so it must run before any shot.
class SkillControlMiniLaserDroneV2 : public SurvivorActiveSkillControlAbstract {
 public:
  Curve numDronesPerLevel = OverLevel(1, 3), maxHitCountEachBulletPerLevel = OverLevel(100, 200);
  Curve droneFlyMinRadiusPerLevel = OverLevel(1, 3), droneFlyMaxRadiusPerLevel = OverLevel(1, 3);
  Curve shootIntervalPerLevel = OverLevel(100, 200);
  float delayShootBetweenDrone = 1, delayBetweenWave = 1;
  // maxShootDistance only sets how far a bullet flies when nothing is hit; the search for targets
  // reaches kRayLength.
  float maxShootDistance = 20, bulletSpeed = 15, bulletRayRadius = 0.1f;
  // The steps of an attack, in their order. The two delays both count from the halt.
  float durationAppear = 3, durationFirstFly = 3, durationStopMoveBeforeFirstShoot = 0.5f;
  float delayBeforeFirstShoot = 0.5f, delayStartShootFrequently = 0.5f;
  float flyDurationBeforeReturn = 1, durationReturn = 0.25f;
  float droneLerpPositionRatio = 0.5f;  // of the way to its place, each tick
  Vec2 droneFlySpeed{1, 1};             // through the noise, for the two angles of an orbit
  Vec2 droneFlyAngleScale{1, 1};        // turns for one unit of noise

  TemplateRef prefabDrone, prefabVfxBullet, prefabVfxBulletEvolved, vfxDroneAppear, vfxDroneDisappear;
  TemplateRef vfxShootBullet, vfxShootBulletEvolved, vfxBulletHit, vfxBulletHitEvolved;
  engine::Color droneColor{0.5f, 0.5f, 0.5f}, droneColorEvolved;
  engine::Gradient droneTrailGradient, droneTrailGradientEvolved;
  SoundFxToPlay sfxAppear, sfxShoot;

  int NumDrones() const { return Count(numDronesPerLevel); }
  int NumShootWaves() const { return numWaves; }
  int MaxHitCountEachBullet() const { return Count(maxHitCountEachBulletPerLevel); }
  float ShootInterval() const { return At(shootIntervalPerLevel); }  // the two delays time the shots instead
  Vec2 DroneFlyRadius() const { return {At(droneFlyMinRadiusPerLevel), At(droneFlyMaxRadiusPerLevel)}; }

  void LateUpdate() override {
    // The pull is a share per tick, so without the check for a delta of 0 the drones would keep
    // closing in while time stands still.
    if (!IsPerformingSkill() || engine::Time().delta == 0) return;
    for (const Drone& drone : drones) {
      if (drone.object)
        drone.object->SetPosition(Lerp(drone.object->Position(), PlaceOf(drone), droneLerpPositionRatio));
    }
  }

 private:
  static constexpr float kRayLength = 100;  // beyond all that lives

  struct Drone {
    LifeRef<SceneObject> object;  // during an attack
    float radius;
    Vec2 noiseOffset;
  };

  void OnLevelChanged() override {
    const int count = NumDrones();
    const Vec2 radius = DroneFlyRadius();
    PrePool(prefabDrone, count);
    PrePool(ByForm(prefabVfxBullet, prefabVfxBulletEvolved), count);
    drones.clear();
    for (int i = 0; i < count; ++i) {
      // Turns a place between -1 and 1 into a share between 0 and 1 for the radius: -1 gives the
      // least, 1 the greatest. A lone drone takes the least.
      const float outwards = count > 1 ? (PlaceInRow(i, count) + 1) / 2 : 0;
      // The offset gives each drone its own stretch of noise; with a shared one they would all lie
      // in the same direction from the character.
      drones.push_back({nullptr, engine::Lerp(radius.x, radius.y, outwards),
                        Vec2{Rules().Unit(), Rules().Unit()} * droneFlySpeed});
    }
    randomSeed = Rules().InCircle();
  }

  // A point on a sphere around the character, whose two angles wander with the swarm's clock.
  Vec3 PlaceOf(const Drone& drone) const {
    const Vec2 scrolled = drone.noiseOffset + droneFlySpeed * timeUpdateDrone;
    const Vec2 around =
        engine::Direction(engine::Noise(scrolled.x, randomSeed.y) * droneFlyAngleScale.x * 360);
    // The second angle tips the first out of the plane. With over at (0.6, 0.8) the drone keeps
    // 0.6 of its radius in x and y and gets 0.8 as z, and as 0.36 + 0.64 = 1 the distance stays
    // the full radius.
    const Vec2 over = engine::Direction(engine::Noise(randomSeed.x, scrolled.y) * droneFlyAngleScale.y * 360);
    return Vec3(Position()) + Vec3(around * over.x, over.y) * (drone.radius * droneMoveRadiusScale);
  }

  Routine OnTriggerSkill() override {
    Appear();
    co_await Fly(durationAppear, {.radiusScale = {0, 1}});
    co_await Fly(durationFirstFly);
    // The pace falls evenly to 0, so the swarm glides to rest: over 0.5 seconds its clock gains
    // only about 0.25.
    co_await Fly(durationStopMoveBeforeFirstShoot, {.pace = {1, 0}});
    const double halted = engine::Time().time;
    co_await engine::Seconds(delayBeforeFirstShoot);
    co_await Volley();
    // What is left of the delay since the halt. If the halt was at 10, the volley ended at 10.6
    // and the delay is 2, this flies for 1.4 seconds; a result of 0 or less passes at once.
    co_await Fly(static_cast<float>(halted + delayStartShootFrequently - engine::Time().time));

    for (int wave = 0; wave < NumShootWaves(); ++wave) {
      // Three drones fire six shots a wave: one each in turn while flying, then one each in the
      // volley, during which the swarm's clock stands.
      for (const Drone& drone : drones) {
        co_await Fly(delayShootBetweenDrone);
        StartDroneShoot(*drone.object);
      }
      co_await Volley();
      co_await Fly(delayBetweenWave);
    }

    co_await Fly(flyDurationBeforeReturn);
    co_await Fly(durationReturn, {.radiusScale = {1, 0}});
    // Gives LateUpdate one more pull towards the character at radius scale 0 before the drones
    // vanish.
    co_await engine::NextTick();
    for (const Drone& drone : drones) drone.object->SetActive(false);
    PlayEffect(vfxDroneDisappear, Position());
  }

  void Appear() {
    // Starting from the game's time rather than from 0 lets a later attack begin at another part
    // of the noise.
    timeUpdateDrone = static_cast<float>(engine::Time().time);
    droneMoveRadiusScale = 0;
    for (Drone& drone : drones) {
      auto& look = Launch<MiniLaserDroneV2>(prefabDrone, Position());
      look.spriteRenderer->color = ByForm(droneColor, droneColorEvolved);
      look.trail->colors = ByForm(droneTrailGradient, droneTrailGradientEvolved);
      drone.object = look.object;
    }
    PlayEffect(vfxDroneAppear, Position());
    sfxAppear.PlaySound();
  }

  // Only this advances the swarm's clock: in every other wait the drones hold still.
  Routine Fly(float seconds, SwarmFlight flight = {}) {
    // A duration of 0 or less skips the loop, so no tick passes and the division below is never
    // reached.
    for (float flown = 0; flown < seconds;) {
      co_await engine::NextTick();
      flown += engine::Time().delta;
      const float t = engine::Clamp01(flown / seconds);
      timeUpdateDrone += engine::Time().delta * engine::Lerp(flight.pace.x, flight.pace.y, t);
      droneMoveRadiusScale = engine::Lerp(flight.radiusScale.x, flight.radiusScale.y, t);
    }
    // Sets the end value even when the loop did not run, as with a duration of 0.
    droneMoveRadiusScale = flight.radiusScale.y;
  }

  Routine Volley() {
    for (const Drone& drone : drones) {
      StartDroneShoot(*drone.object);
      co_await engine::NextTick();
    }
  }

  // The ray starts at the character, and only the bullet that shows it at the drone.
  void StartDroneShoot(const SceneObject& drone) {
    const Vec2 from = drone.WorldPosition().XY(), up = drone.Up().XY();
    Targets hits =
        TargetsIn(Probe::Circle(Position(), bulletRayRadius).Moved(up, kRayLength), MaxHitCountEachBullet());
    const Vec2 to = hits.empty() ? from + up * maxShootDistance : hits.back()->WorldPosition().XY();
    PlayEffect(ByForm(vfxShootBullet, vfxShootBulletEvolved), from);
    sfxShoot.PlaySound();
    // Not awaited, so the attack goes on while the bullet flies. The list moves into the routine,
    // which outlives this call.
    Run(ShootBullet(from, to, std::move(hits)));
  }

  Routine ShootBullet(Vec2 from, Vec2 to, Targets hits) {
    const LifeRef<SceneObject> bullet =
        &LaunchObject(ByForm(prefabVfxBullet, prefabVfxBulletEvolved), from, to - from);
    co_await engine::Tween(bullet).MoveTo(to, Distance(from, to) / bulletSpeed).Ease(engine::Ease::Linear);
    // Built on arrival, so the damage is the one in force then, not at the shot.
    const Blow blow{
        .damage = Damage(), .vfxHit = &ByForm(vfxBulletHit, vfxBulletHitEvolved), .vfxHitUp = to - from};
    for (const LifeRef<SceneObject>& hit : hits) {
      // A target may have gone while the bullet was on its way; it is passed over and costs no
      // tick.
      if (!hit) continue;
      Strike(*hit, blow);
      co_await engine::NextTick();
    }
    if (bullet) bullet->SetActive(false);
  }

  std::vector<Drone> drones;
  Vec2 randomSeed;
  float timeUpdateDrone = 0, droneMoveRadiusScale = 0;
};
DESCRIBE(SkillControlMiniLaserDroneV2, numDronesPerLevel, maxHitCountEachBulletPerLevel,
         droneFlyMinRadiusPerLevel, droneFlyMaxRadiusPerLevel, shootIntervalPerLevel, delayShootBetweenDrone,
         delayBetweenWave, maxShootDistance, bulletSpeed, bulletRayRadius, durationAppear, durationFirstFly,
         durationStopMoveBeforeFirstShoot, delayBeforeFirstShoot, delayStartShootFrequently,
         flyDurationBeforeReturn, durationReturn, droneLerpPositionRatio, droneFlySpeed, droneFlyAngleScale,
         prefabDrone, prefabVfxBullet, prefabVfxBulletEvolved, vfxDroneAppear, vfxDroneDisappear,
         vfxShootBullet, vfxShootBulletEvolved, vfxBulletHit, vfxBulletHitEvolved, droneColor,
         droneColorEvolved, droneTrailGradient, droneTrailGradientEvolved, sfxAppear, sfxShoot);

}  // namespace game::skills
