// Three kinds that throw their own body about: the rusher, the front shield and the bouncer.
#include "engine/collision/contact.h"
#include "engine/tween/tween.h"
#include "game/battle/bullets/patterns/ring_shots.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/special/newer/special_enemy_base.h"
#include "game/battle/enemies/special/rushing.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/core/util/geometry.h"
#include "game/core/util/random_utility.h"

namespace game {

using engine::Seconds;
using engine::Time;
using engine::Tween;

struct NewSpecialRushInConfig {
  float cooldown = 0;
  float rushInSpeed = 0;      // units a tick. That of the last record counts at every difficulty
  float timeBetweenShot = 0;  // while it rushes
  float damageCollideMultiplier = 1;
};
DESCRIBE(NewSpecialRushInConfig, cooldown, rushInSpeed, timeBetweenShot, damageCollideMultiplier);

// Aims, then rushes until it leaves the screen or meets another rusher. Hitting the ship costs its life.
class NewSpecialEnemyRushInAttack : public AttackByDifficulty<NewSpecialRushInConfig> {
 public:
  Ref<SceneObject> img, particle;  // while it aims; through the whole attack
  Name attackingAnim, attackingLoopAnim;
  Ref<ZedoBaseShot> shot1, shot2;  // while it rushes, from the second difficulty on
  Ref<engine::Collider> explosionColl;

  void Enabled() override {
    base->Movement()->onStartRandomMoveAction.Add(this, &NewSpecialEnemyRushInAttack::Alo);
  }
  bool CheckFrontHaveObject() const { return IsRusherAhead(*object, 0.7f); }

  void Touched(const engine::Contact& contact) override {
    if (contact.object.tag != "Player" || !Ship()) return;
    Ship()->TakeHit(Config().damageCollideMultiplier * static_cast<float>(bulletDamage));
    if (On()) base->Die();
  }

 protected:
  Habits AfterFlyIn() const override { return {.facesShip = true}; }

  Routine Attack() override {
    base->SetAllowRotateToPlayer(false);
    explosionColl->SetEnabled(true);
    SpecialEnemyHelper::Switch({img, particle}, true);
    PlayOver(attackingAnim, true);
    co_await base->TweenRotateToTarget(ShipPosition(), 0.25f);
    co_await Seconds(0.5f);

    PlayOver(attackingLoopAnim, true);
    img->SetActive(false);
    if (Difficulty() != SpecialEnemyDifficulty::One) shooting = Run(Shoot());
    const double mayLeave = Time().time + 0.1;
    do {
      co_await engine::NextTick();
      const float step = engine::Clamp01(configs.back().rushInSpeed * Time().delta * 60);
      Body().SetWorldPosition(Body().WorldPosition() - Body().Up() * step);
    } while ((Time().time < mayLeave || UIPosToWorld::IsInsideScreen(Position(), 1)) &&
             !CheckFrontHaveObject());
  }

  void EndAttack() override {
    shooting.Stop();
    explosionColl->SetEnabled(false);
    SpecialEnemyHelper::Switch({img, particle}, false);
    base->EmptyAnim(1);
    base->SetAllowRotateToPlayer(true);
  }

 private:
  // Without a speed the mover roams at its fallback speed.
  void Alo() { base->Movement()->roaming.speed = 0; }

  Routine Shoot() {
    while (true) {
      shot1->Shot();
      shot2->Shot();
      co_await Seconds(Config().timeBetweenShot);
    }
  }

  engine::RunningRoutine shooting;
};
DESCRIBE(NewSpecialEnemyRushInAttack, configs, img, particle, attackingAnim, attackingLoopAnim, shot1, shot2,
         explosionColl);

struct NewSpecialFrontShieldConfig : DifficultyConfig {
  float shieldTime = 0;
  float chancesRushIn = 0;  // percent
};
DESCRIBE(NewSpecialFrontShieldConfig, cooldown, timeBetweenShots, shieldTime, chancesRushIn);

// Raises a shield on its lower side. By chance it rams with it, and glides back in from above.
class NewSpecialEnemyFrontShieldAttack : public AttackByDifficulty<NewSpecialFrontShieldConfig> {
 public:
  Ref<engine::Collider> shieldCollider;
  Ref<SceneObject> rushWarning;
  Name openShieldAnim, closeShieldAnim, idleShieldAnim;

 protected:
  Habits AfterFlyIn() const override { return {.roams = true}; }

  Routine Attack() override {
    shieldCollider->SetEnabled(true);
    const float opens = PlayOver(openShieldAnim);
    base->skeleton->Queue(idleShieldAnim, {.track = 1, .loop = true, .delay = opens});
    if (Happens(Config().chancesRushIn)) {
      co_await RushIn();
    } else {
      co_await Seconds(Config().shieldTime);
    }
    const float closes = PlayOver(closeShieldAnim);
    base->skeleton->QueueFade(1, 0, closes);
  }

  void EndAttack() override {
    shieldCollider->SetEnabled(false);
    rushWarning->SetActive(false);
  }

 private:
  Routine RushIn() {
    const Vec3 origin = Position();
    co_await Seconds(Config().shieldTime - 1);
    rushWarning->SetActive(true);
    Roam(false);
    co_await base->TweenRotateToTarget(ShipPosition(), 0.25f);
    co_await Seconds(1);
    rushWarning->SetActive(false);
    co_await Tween(Body()).InWorld().MoveBy(Body().Up().XY() * -20, 2).Ease(engine::Ease::InBack);
    Body().SetWorldPosition(origin + Vec3{0, 10});
    Body().SetWorldAngle(0);
    Run(GlideBack(origin));
  }

  Routine GlideBack(Vec3 origin) {
    co_await Seconds(2);
    const bool arrived = co_await Tween(Body()).InWorld().MoveTo(origin, 1);
    if (arrived) Roam(true);
  }
};
DESCRIBE(NewSpecialEnemyFrontShieldAttack, configs, shieldCollider, rushWarning, openShieldAnim,
         closeShieldAnim, idleShieldAnim);

struct NewSpecialEnemyGreenConfig : DifficultyConfig {
  float speed = 0;
  bool shotBullet = false;  // a ring at each bounce
  int bulletNum = 0, bulletSpeed = 0;
};
DESCRIBE(NewSpecialEnemyGreenConfig, cooldown, timeBetweenShots, speed, shotBullet, bulletNum, bulletSpeed);

// Dives at a slant and bounces off the view's edges, until it has bounced enough and is as high as it began.
class NewSpecialEnemyGreenAttack : public AttackByDifficulty<NewSpecialEnemyGreenConfig> {
 public:
  Name attackAnim, flyAnim;
  Ref<ZedoCircleShot> circleShot;
  int maxBounce = 3;
  Ref<SceneObject> diveEffect;
  TemplateRef bounceEffect;

 protected:
  Habits AfterFlyIn() const override { return {.facesShip = true}; }

  Routine Attack() override {
    base->SetAllowRotateToPlayer(false);
    co_await Tween(Body()).TurnTo(Rules().Below(2) == 0 ? 45 : -45, 0.2f);
    const float startY = Position().y;
    PlayOver(attackAnim, true);
    base->PlayAnim(flyAnim, true, 0);
    diveEffect->SetActive(true);

    int bounces = 0;
    while (bounces < maxBounce || Position().y < startY) {
      co_await engine::NextTick();
      Body().SetWorldPosition(Body().WorldPosition() - Body().Up() * (Config().speed * Time().delta));
      const Vec2 course = -Body().Up().XY(), reflected = Reflected(course);
      if (reflected == course) continue;
      Bounce(reflected);
      ++bounces;
    }
    base->EmptyAnim(1);
    base->PlayAnim(idleAnim, true, 0);
    Tween(Body()).TurnTo(0, 0.5f);
    base->SetAllowRotateToPlayer(true);
  }

  void EndAttack() override { diveEffect->SetActive(false); }

 private:
  // The course, turned back from each edge that it is beyond and still heads out of. So it bounces once at
  // an edge, and a corner does not let it escape.
  Vec2 Reflected(Vec2 course) const {
    const engine::Rect view = SpecialEnemyHelper::View();
    const Vec2 away = Position().XY() - view.Center();
    if (std::abs(away.x) >= 0.49f * view.width && away.x * course.x > 0) course.x = -course.x;
    if (std::abs(away.y) >= 0.49f * view.height && away.y * course.y > 0) course.y = -course.y;
    return course;
  }

  void Bounce(Vec2 course) {
    Body().SetWorldAngle(MathExtension::AngleDownTo(course));
    SpecialEnemyHelper::Show(bounceEffect, Position());
    if (!Config().shotBullet) return;
    circleShot->bulletNum = Config().bulletNum;
    circleShot->bulletSpeed = static_cast<float>(Config().bulletSpeed);
    circleShot->Shot();
  }
};
DESCRIBE(NewSpecialEnemyGreenAttack, configs, attackAnim, flyAnim, circleShot, maxBounce, diveEffect,
         bounceEffect);

}  // namespace game
