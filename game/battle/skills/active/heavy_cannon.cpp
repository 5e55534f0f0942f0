// Heavy cannon: a fan of balls that explode on the first enemy, and leave black holes where they end.
#include "engine/particles/effect.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/skills/active/fan.h"
#include "game/battle/skills/active/zones.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/core/play_area.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

// Fires a fan of balls and opens black holes where they end. A ball flies until it has met an
// enemy or its time is up, explodes, and reports to the control through its callback. The control
// then opens the hole, counts the ball and switches it off, and the skill's routine ends when the
// count reaches the number of balls. Holes live on apart from that routine: they pull and hurt
// enemies for their own duration and report their end through a second callback. Balls and holes
// get their fields before StartShoot or Spawn, which use them.
class SkillObjectCannonBall : public SkillProjectile {
 public:
  static constexpr int MAX_NUM_HIT_EXPLOSION = 15;

  // Set by the control.
  int level = 1;
  float damage = 0, pushForce = 1, size = 1, flySpeed = 5;

  float maxDurationFly = 1, explodeRadius = 1, durationPush = 0.1f, rotateSpeed = 30;
  bool isAffectEnemyBullet = true;  // such a ball also leaves a black hole
  bool isPush = true;
  int collisionCheckCountPerFrame = 10;
  Ref<SceneObject> vfxlFlying;  // all that is seen of it
  TemplateRef prefabVfxHit, prefabVfxHitEvolved;
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode;

  void StartShoot(Vec2 direction, engine::Callback<SkillObjectCannonBall*> onFinished) {
    object->SetScale(size);
    // Balls are reused: the last blast hid the picture and may have left hasMetEnemy set, which
    // would end the new flight on its first tick.
    vfxlFlying->SetActive(true);
    hasMetEnemy = false;
    Run(Fly(direction, std::move(onFinished)));
  }

  // Ends the flight or the blast where it is, and reports nothing.
  void Cancel() {
    vfxlFlying->SetActive(false);
    StopRoutines();
  }

  void Touched(const engine::Contact& contact) override {
    // Only leaves a note for Fly, so several contacts within one tick still make a single
    // explosion.
    if (contact.object.tag == "enemy" && contact.object.Get<ITakeDamage>()) hasMetEnemy = true;
  }

 private:
  Routine Fly(Vec2 direction, engine::Callback<SkillObjectCannonBall*> onFinished) {
    const double end = engine::Time().time + maxDurationFly;
    while (true) {
      co_await engine::NextTick();
      // Tested before the move, so the ball explodes where it met the enemy and not a step farther
      // on.
      if (hasMetEnemy) break;
      // The reach is speed times time: at speed 5 and 1 s, about 5.
      object->SetPosition(object->Position() + direction * (flySpeed * engine::Time().delta));
      if (engine::Time().time > end) break;
    }
    // A ball that runs out of time off the screen ends without a blast.
    if (hasMetEnemy || UIPosToWorld::IsInsideScreen2(object->WorldPosition())) co_await Explode(direction);
    // Called with or without a blast, since the control waits for each ball to report. It stays
    // the last step, because the callback switches the ball off.
    onFinished(this);
  }

  Routine Explode(Vec2 direction) {
    const Vec2 at = object->WorldPosition().XY();
    // The size scales the blast along with the ball: a radius of 1 at size 1.5 reaches 1.5.
    const float radius = explodeRadius * size;
    vfxlFlying->SetActive(false);
    PlayEffect(ActiveSkill::IsEvolved(level) ? prefabVfxHitEvolved : prefabVfxHit, at, radius, direction);
    sfxExplode.PlaySound();
    shakeOnExplode.StartShake();
    co_await engine::NextTick();
    const Blow blow{.damage = damage,
                    .pushAway = pushForce,
                    .center = at,
                    .pushDuration = durationPush,
                    .clearsBullets = isAffectEnemyBullet};
    // Takes at most 15 targets and spreads them over ticks: with 10 a tick, 15 need two batches.
    // The ball reports only after the last of them.
    co_await StrikeEach(TargetsIn(Probe::Circle(at, radius), MAX_NUM_HIT_EXPLOSION, isAffectEnemyBullet),
                        blow, {.eachTick = collisionCheckCountPerFrame, .waitsFirst = true});
  }

  bool hasMetEnemy = false;
};
DESCRIBE(SkillObjectCannonBall, maxDurationFly, explodeRadius, durationPush, rotateSpeed, isAffectEnemyBullet,
         isPush, collisionCheckCountPerFrame, vfxlFlying, prefabVfxHit, prefabVfxHitEvolved, sfxExplode,
         shakeOnExplode);

// Pulls enemies to its center and hurts all inside it at an interval.
class SkillObjectBlackHole : public SkillProjectile {
 public:
  // Set by the control.
  float size = 1, force = 1, durationExist = 5, damagePerSecond = 10;

  float forceDuration = 0.15f, damageInteval = 0.5f;

  void Spawn(engine::Callback<SkillObjectBlackHole*> onEnded) {
    object->SetScale(size);
    Run(Exist(std::move(onEnded)));
  }

  void Touched(const engine::Contact& contact) override {
    auto* victim = contact.object.Get<ITakeDamage>();
    if (!victim) return;
    // Counted on contact. HurtOccupants sets countsAsHit to false, so its repeated strikes add no
    // hits.
    CountHit();
    // Even a force of zero would hold an enemy up for as long as it lasts.
    if (contact.object.Get<IEnemy>() && YieldsToZones(contact.object))
      victim->ApplyForce(PullOn(contact.object), forceDuration);
  }

 private:
  Vec2 PullOn(const SceneObject& target) const {
    // HurtOccupants calls this for each occupant, so one that doesn't yield gets a zero push and
    // still takes the damage.
    if (!YieldsToZones(target)) return {};
    // Normalized, so the pull is as strong at the rim as it is near the center.
    return Normalized((object->WorldPosition() - target.WorldPosition()).XY()) * force;
  }

  Routine Exist(engine::Callback<SkillObjectBlackHole*> onEnded) {
    const double end = engine::Time().time + durationExist;
    // Starting half an interval in centers the strikes within the hole's life. With 5 s and 0.5 s
    // they fall at about 0.25, 0.75 and so on up to 4.75: ten strikes, which add up to the full
    // damage per second over 5 s.
    double nextHurt = engine::Time().time + damageInteval / 2;
    while (engine::Time().time < end) {
      if (engine::Time().time > nextHurt) {
        HurtOccupants();
        nextHurt = engine::Time().time + damageInteval;
      }
      co_await engine::NextTick();
    }
    // The hole doesn't switch itself off; the control does that in the callback, after playing the
    // closing effect.
    onEnded(this);
  }

  void HurtOccupants() {
    for (const LifeRef<SceneObject>& one : OccupantsOf(*Get<engine::Collider>())) {
      if (!one) continue;
      // One interval's share: 10 a second at 0.5 s is 5 a strike.
      Strike(*one, {.damage = damagePerSecond * damageInteval,
                    .push = PullOn(*one),
                    .pushDuration = forceDuration,
                    .countsAsHit = false});
    }
  }
};
DESCRIBE(SkillObjectBlackHole, forceDuration, damageInteval);

class SkillControlHeavyCannon : public SurvivorActiveSkillControlAbstract {
 public:
  Curve spreadAnglePerLevel = OverLevel(10, 20), explodeForcePerLevel = OverLevel(1, 2);
  Curve bulletSizePerLevel = OverLevel(1, 1.5f), bulletFlySpeedPerLevel = OverLevel(1, 1.5f);
  Curve blackHoleForcePerLevel = OverLevel(1, 1.5f), blackHoleDurationPerLevel = OverLevel(3, 5);
  Curve blackHoleAtkPerSecondPerLevel = OverLevel(1, 2);
  float delayBetweenBullet = 0.1f;

  TemplateRef prefabCannonBall, prefabCannonBallEvolved, prefabBlackHole, prefabBlackHoleEvolved;
  TemplateRef vfxBlackHoleEnd;
  SoundFxToPlay sfxShoot;

  int NumBullets() const { return numWaves; }
  // With the run's buffs.
  float ModifiedBulletSize() const { return Range(At(bulletSizePerLevel)); }
  float ModifiedBulletSpeed() const { return Speed(At(bulletFlySpeedPerLevel)); }
  float ModifiedBlackHoleForce() const { return PushForce(At(blackHoleForcePerLevel)); }
  float ModifiedBlackHoleDuration() const { return Duration(At(blackHoleDurationPerLevel)); }
  // This is a factor on the base damage, not an amount of damage; OpenBlackHole multiplies the
  // two.
  float ModifiedBlackHoleAtkPerSec() const {
    return gameplaySurvivorStats->AllSkillAtkModifier.ApplyModifier(At(blackHoleAtkPerSecondPerLevel));
  }

 private:
  void OnLevelChanged() override {
    PrePool(prefabCannonBall, NumBullets());
    PrePool(prefabBlackHole, NumBullets());
  }

  // It ends with its last ball; the holes stay.
  Routine OnTriggerSkill() override {
    // Has to be reset before the first shot, or the balls of the last round would count towards
    // this one.
    countExploded = 0;
    const Vec2 aim = Aim(Position(), battleAnalyzer->GetNearestEnemy());
    for (int i = 0; i < NumBullets(); ++i) {
      if (i > 0) co_await engine::Seconds(delayBetweenBullet);
      // Two balls over 20 degrees leave at -10 and 10 degrees from the aim, which is taken once
      // for the whole fan.
      Shoot(WayInFan(aim, At(spreadAnglePerLevel), i, NumBullets()));
    }
    co_await engine::Until([this] { return countExploded == NumBullets(); });
  }

  void Shoot(Vec2 way) {
    auto& ball =
        Launch<SkillObjectCannonBall>(ByForm(prefabCannonBall, prefabCannonBallEvolved), Position(), way);
    ball.level = Level();
    ball.damage = Damage();
    ball.size = ModifiedBulletSize();
    ball.pushForce = At(explodeForcePerLevel);
    ball.flySpeed = ModifiedBulletSpeed();
    ball.StartShoot(way, {this, &SkillControlHeavyCannon::OnCannonBallExploded});
    sfxShoot.PlaySound();
  }

  void OnCannonBallExploded(SkillObjectCannonBall* ball) {
    // The hole takes the ball's position, so it is opened before the ball is switched off. It
    // doesn't depend on a blast: a ball that ended off the screen opens one too.
    if (ball->isAffectEnemyBullet) OpenBlackHole(ball->object->WorldPosition().XY());
    ++countExploded;
    ball->object->SetActive(false);
  }

  void OpenBlackHole(Vec2 at) {
    auto& hole = Launch<SkillObjectBlackHole>(ByForm(prefabBlackHole, prefabBlackHoleEvolved), at);
    hole.size = ModifiedBulletSize();
    hole.force = ModifiedBlackHoleForce();
    hole.durationExist = ModifiedBlackHoleDuration();
    // A base damage of 20 with a factor of 1.5 gives 30 a second, which the hole deals as 15 every
    // half second.
    hole.damagePerSecond = gameplaySurvivorStats->BaseDamage.ModifiedValue() * ModifiedBlackHoleAtkPerSec();
    hole.Spawn({this, &SkillControlHeavyCannon::OnBlackHoleEnded});
  }

  void OnBlackHoleEnded(SkillObjectBlackHole* hole) {
    PlayEffect(vfxBlackHoleEnd, hole->object->WorldPosition(), hole->size);
    hole->object->SetActive(false);
  }

  int countExploded = 0;
};
DESCRIBE(SkillControlHeavyCannon, spreadAnglePerLevel, explodeForcePerLevel, bulletSizePerLevel,
         bulletFlySpeedPerLevel, blackHoleForcePerLevel, blackHoleDurationPerLevel,
         blackHoleAtkPerSecondPerLevel, delayBetweenBullet, prefabCannonBall, prefabCannonBallEvolved,
         prefabBlackHole, prefabBlackHoleEvolved, vfxBlackHoleEnd, sfxShoot);

}  // namespace game::skills
