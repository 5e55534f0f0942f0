// Mini rockets: a wave fans out away from the nearest enemy, curves round, and lands on marked spots.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/core/constants.h"
#include "game/core/util/random_utility.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

class SkillObjectMiniRocket : public Component {
 public:
  Ref<engine::Trail> trail;
  bool touched = false;

  // Rockets come from a pool, so a touch from the last flight must be wiped, or the next one could
  // blow up as it starts.
  void Enabled() override { touched = false; }
  void Touched(const engine::Contact&) override { touched = true; }
};
DESCRIBE(SkillObjectMiniRocket, trail);

// OnTriggerSkill launches the waves, and each rocket becomes a Flight; LateUpdate then moves the
// flights by formula and ends them with MakeExplosion. The routine learns through
// NumSpawnedRockets that a wave has come down.
class SkillControlMiniRocket : public SurvivorActiveSkillControlAbstract {
 public:
  Curve numRocketsPerLevel = OverLevel(5, 15), radiusPerLevel = OverLevel(1, 2);
  // The fans in which they land and leave, in degrees.
  Curve spreadShootAnglePerLevel = OverLevel(30, 60), spreadInitDirectionAnglePerLevel = OverLevel(60, 90);
  float delayBetweenShoot = 0.1f, delayBetweenWave = 1;
  // The launch loop takes a remainder by numBulletsShootEachFrame, so it must be at least 1.
  int numBulletsShootEachFrame = 3, maxDamageTargetAmountOnExplosion = 3;
  float angleRandomness = 0;  // in slots of the fan
  // A template must set durationFly above 0, as the acceleration is divided by its square.
  float initVelocitySpeed = 3, durationFly = 0;
  float maxShootDistance = 20;
  Vec2 defaultShootDistance{1, 1};  // least and most, where nothing is in the way
  int startAffectBulletFromLevel = 7;
  bool isAllowExplodeOnCollision = false;
  Vec2 scaleRangeByHeight{1, 1};  // they fly at height 0, so the first counts

  TemplateRef prefabRocket, prefabIndicator;
  bool isUseIndicator = true;
  float indicatorSizeScale = 1;
  engine::Color indicatorColor{0, 0, 1}, indicatorColorEvolved{1, 0, 1};
  engine::Gradient rocketTrailGradient, rocketTrailGradientEvolved;
  TemplateRef vfxShootRocket, vfxRocketExplode, vfxRocketExplodeEvolved;
  SoundFxToPlay sfxShoot, sfxExplode;

  float ModifiedRadius() const { return Range(At(radiusPerLevel)); }  // with the run's buffs
  int NumSpawnedRockets() const {
    return static_cast<int>(
        std::ranges::count_if(flights, [](const Flight& flight) { return flight.rocket.Get() != nullptr; }));
  }

  void LateUpdate() override {
    for (const Flight& flight : flights) Fly(flight);
    // Comes after the loop, since the list must not shrink while it is walked; a rocket switched
    // off in this tick leaves together with its flight.
    std::erase_if(flights, [](const Flight& flight) { return !flight.rocket; });
  }

 private:
  // A parabola that ends on its landing point after `durationFly`.
  struct Flight {
    LifeRef<SkillObjectMiniRocket> rocket;
    LifeRef<SceneObject> indicator;
    double launched;
    Vec2 start, velocity, acceleration;
  };

  void OnLevelChanged() override {
    // One wave is enough, because the next starts only when no rocket is left in the air.
    PrePool(prefabRocket, Count(numRocketsPerLevel));
    if (isUseIndicator) PrePool(prefabIndicator, Count(numRocketsPerLevel));
  }

  Routine OnTriggerSkill() override {
    const int count = Count(numRocketsPerLevel);
    markSize = indicatorSizeScale * ModifiedRadius();
    for (int wave = 0; wave < numWaves; ++wave) {
      const std::vector<int> slots = RandomUtility::GetShuffledIndexArray(count);
      // Taken once a wave, so its rockets share one aim even if the enemy moves on during the
      // launches.
      const float aim = engine::AngleOf(Aim(Position(), battleAnalyzer->GetNearestEnemy()));
      for (int i = 0; i < count; ++i) {
        // With 5 rockets, 3 at a time and a delay of 0.1, three leave after 0.1 seconds and two
        // after 0.2.
        if (i % numBulletsShootEachFrame == 0) co_await engine::Seconds(delayBetweenShoot);
        // The half puts a rocket in the middle of its slot. Of 5 slots without randomness, slot 0
        // gives 0.5 / 5 - 0.5 = -0.4, slot 2 gives 0 and slot 4 gives 0.4; the shuffle mixes the
        // order in which the fan fills.
        const float slot = static_cast<float>(slots[i]) + 0.5f + Rules().Unit() * 0.5f * angleRandomness;
        LaunchRocket(aim, slot / static_cast<float>(count) - 0.5f);
      }
      co_await engine::Seconds(delayBetweenWave);
      if (NumSpawnedRockets() > 0) co_await engine::Until([this] { return NumSpawnedRockets() == 0; });
    }
  }

  // `aside` is its place in the fan, from -0.5 to 0.5.
  void LaunchRocket(float aim, float aside) {
    const Vec2 start = Position(),
               landing = LandingPoint(engine::Direction(aim + At(spreadShootAnglePerLevel) * aside));
    const Vec2 velocity =
        engine::Direction(-aim - At(spreadInitDirectionAnglePerLevel) * aside) * initVelocitySpeed;
    auto& rocket = Launch<SkillObjectMiniRocket>(prefabRocket, start, velocity);
    rocket.object->SetScale(scaleRangeByHeight.x);
    rocket.trail->colors = ByForm(rocketTrailGradient, rocketTrailGradientEvolved);
    AddRocketData(rocket, isUseIndicator ? &Mark(landing) : nullptr, start, landing, velocity);
    PlayEffect(vfxShootRocket, start);
    sfxShoot.PlaySound();
  }

  void AddRocketData(SkillObjectMiniRocket& rocket, SceneObject* indicator, Vec2 start, Vec2 landing,
                     Vec2 velocity) {
    // From start + velocity * T + acceleration * T * T / 2 = landing follows acceleration = 2 *
    // left / (T * T). For T = 2, a landing at (10, 0) from the start and a velocity of (0, 3),
    // left is (10, -6) and the acceleration (5, -3); after 2 seconds (0, 6) + (10, -6) gives (10,
    // 0).
    const Vec2 left = landing - start - velocity * durationFly;  // what the acceleration must bring
    flights.push_back(
        {&rocket, indicator, engine::Time().time, start, velocity, left * (2 / (durationFly * durationFly))});
  }

  Vec2 LandingPoint(Vec2 way) const {
    const engine::Hit hit =
        engine::Colliders().First(Probe::Ray(Position(), way, maxShootDistance), Layers::EnemyAndTrapMask());
    return hit ? hit.point : Position() + way * Rules().Range(defaultShootDistance.x, defaultShootDistance.y);
  }

  SceneObject& Mark(Vec2 landing) {
    auto& indicator = Launch<engine::Sprite>(prefabIndicator, landing);
    indicator.color = ByForm(indicatorColor, indicatorColorEvolved);
    indicator.object->SetScale(markSize);
    return *indicator.object;
  }

  void Fly(const Flight& flight) {
    if (!flight.rocket) return;
    SceneObject& rocket = *flight.rocket->object;
    const auto age = static_cast<float>(engine::Time().time - flight.launched);
    // Held at durationFly so that a late tick still ends on the landing point: an age of 2.03 with
    // a duration of 2 counts as 2.
    const float t = std::min(age, durationFly);
    const Vec2 at = flight.start + flight.velocity * t + flight.acceleration * (t * t / 2);
    rocket.SetPosition(at);
    // The velocity at time t, so the rocket turns its nose along the curve.
    rocket.SetAngle(AngleOfUp(flight.velocity + flight.acceleration * t));
    // A touch ends the flight early only if allowed, and the explosion is then where the rocket
    // is, not at its mark.
    if (age <= durationFly && !(isAllowExplodeOnCollision && flight.rocket->touched)) return;
    rocket.SetActive(false);
    if (flight.indicator) flight.indicator->SetActive(false);
    MakeExplosion(at);
  }

  void MakeExplosion(Vec2 at) {
    const float radius = ModifiedRadius();
    // The one flag goes to the search and to the blow, since bullets must be found before they can
    // be cleared.
    const bool clearsBullets = Level() >= startAffectBulletFromLevel;
    PlayEffect(ByForm(vfxRocketExplode, vfxRocketExplodeEvolved), at, radius);
    sfxExplode.PlaySound();
    StrikeAll(TargetsIn(Probe::Circle(at, radius), maxDamageTargetAmountOnExplosion, clearsBullets),
              {.damage = Damage(), .clearsBullets = clearsBullets});
  }

  std::vector<Flight> flights;
  float markSize = 1;  // of the running attack
};
DESCRIBE(SkillControlMiniRocket, numRocketsPerLevel, radiusPerLevel, spreadShootAnglePerLevel,
         spreadInitDirectionAnglePerLevel, delayBetweenShoot, delayBetweenWave, numBulletsShootEachFrame,
         maxDamageTargetAmountOnExplosion, angleRandomness, initVelocitySpeed, durationFly, maxShootDistance,
         defaultShootDistance, startAffectBulletFromLevel, isAllowExplodeOnCollision, scaleRangeByHeight,
         prefabRocket, prefabIndicator, isUseIndicator, indicatorSizeScale, indicatorColor,
         indicatorColorEvolved, rocketTrailGradient, rocketTrailGradientEvolved, vfxShootRocket,
         vfxRocketExplode, vfxRocketExplodeEvolved, sfxShoot, sfxExplode);

}  // namespace game::skills
