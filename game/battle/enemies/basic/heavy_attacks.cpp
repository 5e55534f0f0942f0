// The attacks of the basic family that have one trick each.
#include "engine/draw/line.h"
#include "engine/input/input.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/enemies/basic/basic_enemy.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/core/util/motion.h"

namespace game {

using engine::Seconds;

// The shot controllers below it do the firing. Each shot is a kick of its body.
class CannonEnemyAttack : public EAttackBase {
 public:
  void Initialize() override {
    isActive = true;
    for (ZedoShotCtrl* guns : object->AllBelow<ZedoShotCtrl>()) guns->StartShotRoutine();
  }
  void Kick() { PlayThenIdle("attack"); }
};
DESCRIBE(CannonEnemyAttack, Kick);

enum class LaserNumber { ONE, THREE };
ENUM_NAMES(LaserNumber, ONE, THREE);

struct LaserRef {
  Ref<SceneObject> container;  // the beam leaves its lower side
  Ref<engine::Line> notiLineRenderer;
  Ref<engine::Line> laserLineRenderer;  // what hurts lies below it
  Ref<SceneObject> flashEff;
  Ref<SceneObject> hitEff;  // stored only
};
DESCRIBE(LaserRef, container, notiLineRenderer, laserLineRenderer, flashEff, hitEff);

// Turns to the ship, warns with lines, then burns along them.
class LaserEnemyAttack : public EAttackBase {
 public:
  std::vector<LaserRef> lasers;
  LaserNumber laserNumber = LaserNumber::ONE;
  float timeCD = 6;  // from one attack's beginning to the next

  void Initialize() override {
    isActive = true;
    timeCDRuntime = Rules().Range(0.f, timeCD);
  }
  void Disablize() override {
    EAttackBase::Disablize();
    if (!engine::App().Closing()) Show(false, false);
  }
  void Update() override {
    if (!isActive || timeCDRuntime > 0) return;
    timeCDRuntime = timeCD;
    Run(Attack());
  }
  void LateUpdate() override { CountDown(timeCDRuntime); }

 private:
  static constexpr float kLength = 12.5f;

  std::span<const LaserRef> Beams() const {
    return std::span(lasers).first(std::min<size_t>(lasers.size(), laserNumber == LaserNumber::ONE ? 1 : 3));
  }

  Routine Attack() {
    HoldStill(true);
    RotateTo(0.25f, ToShip());
    co_await Seconds(0.25f);
    for (const LaserRef& beam : Beams()) {
      beam.container->SetActive(true);
      const Vec3 from = beam.notiLineRenderer->object->WorldPosition();
      const Vec3 end = object->WorldPosition() - beam.container->Up() * kLength;
      for (const Ref<engine::Line>& line : {beam.notiLineRenderer, beam.laserLineRenderer})
        line->points = {line->object->ToLocal(from), line->object->ToLocal(end)};
    }
    Show(true, false);
    co_await Seconds(anim->PlayAnimation("attack"));
    anim->PlayAnimation("attack-loop");
    Show(false, true);
    co_await Seconds(2);
    anim->PlayAnimation("idle");
    Show(false, false);
    HoldStill(false);
  }

  void Show(bool warnings, bool beams) {
    for (const LaserRef& beam : Beams()) {
      beam.notiLineRenderer->object->SetActive(warnings);
      SpecialEnemyHelper::Switch({beam.laserLineRenderer->object, beam.flashEff}, beams);
    }
  }

  float timeCDRuntime = 0;
};
DESCRIBE(LaserEnemyAttack, lasers, laserNumber, timeCD);

enum class TankerAttackType { NoAttack, ScatterBullet, MissileShooting };
ENUM_NAMES(TankerAttackType, NoAttack, ScatterBullet, MissileShooting);

// Stands behind its shield, and lowers it to fire: sweeping from edge to edge, or with missiles on the spot.
class TankerEnemyAttack : public EAttackBase {
 public:
  TankerAttackType attackType = TankerAttackType::NoAttack;
  float timeCD = 3;  // seconds of defense between two attacks
  float xMoveSpeed = 3;
  int flipCount = 2;  // turns at the edges before it heads home
  Ref<ZedoBaseShot> fireComponent;
  Ref<engine::Collider> shield;  // may be missing

  void Initialize() override {
    isActive = true;
    Run(attackType == TankerAttackType::NoAttack ? OnlyDefend() : DefendAndAttack());
  }
  void ActiveAttack() override {
    isActive = true;
    anim->PlayAnimation("defend");
    SetShield(true);
  }
  void Disablize() override {
    EAttackBase::Disablize();
    SetShield(false);
    moveDirType = MoveDirType::Idle;
  }
  void StartDefense() { Run(Defend()); }
  bool IsIdle() const { return moveDirType == MoveDirType::Idle; }

 private:
  enum class MoveDirType { Idle, Left, Right };

  static bool KeyWentDown() {
#ifdef STARVEIL_DEV
    return engine::Input::Get().KeyWentDown("Space");
#else
    return false;
#endif
  }

  Routine OnlyDefend() {
    co_await Seconds(2);
    co_await Defend();
  }

  Routine Defend() {
    co_await Seconds(anim->PlayAnimation("active-defend"));
    ActiveAttack();
  }

  Routine DefendAndAttack() {
    while (true) {
      const double due = engine::Time().time + timeCD;
      co_await engine::Until([due] { return engine::Time().time >= due || KeyWentDown(); });
      HoldStill(true);
      SetShield(false);
      co_await Seconds(anim->PlayAnimation("move"));
      fireComponent->ActualShot();
      if (attackType == TankerAttackType::ScatterBullet) {
        co_await Sweep();
      } else {
        co_await engine::Until([this] { return !fireComponent->Shooting(); });
      }
      fireComponent->CancelShot();
      co_await Seconds(0.5f);
      HoldStill(false);
      co_await Defend();
    }
  }

  // Towards the nearer edge first. The edges are the view's, which pans with the ship; a home that has left
  // the view counts as lying on its edge.
  Routine Sweep() {
    const float home = object->WorldPosition().x;
    moveDirType = home > 0 ? MoveDirType::Right : MoveDirType::Left;
    for (int flips = flipCount; !IsIdle();) {
      co_await engine::NextTick();
      const engine::Rect view = SpecialEnemyHelper::View();
      const float left = view.x + 0.01f, right = view.x + view.width - 0.01f;
      const bool toRight = moveDirType == MoveDirType::Right;
      const float step = (toRight ? xMoveSpeed : -xMoveSpeed) * engine::Time().delta;
      const Vec3 at = object->WorldPosition() + Vec3{step, 0};
      object->SetWorldPosition(at);
      if (toRight ? at.x >= right : at.x <= left)
        moveDirType = toRight ? MoveDirType::Left : MoveDirType::Right, --flips;
      if (flips <= 0 && std::abs(at.x - std::clamp(home, left, right)) < 0.1f)
        moveDirType = MoveDirType::Idle;
    }
  }

  void SetShield(bool up) {
    if (shield) shield->SetEnabled(up);
  }

  MoveDirType moveDirType = MoveDirType::Idle;
};
DESCRIBE(TankerEnemyAttack, attackType, timeCD, xMoveSpeed, flipCount, fireComponent, shield, StartDefense);

// Winds up, then rushes a fixed way towards where the ship was.
class RushInEnemyAttack : public EAttackBase {
 public:
  float attackTimeCD = 4, rushInDistance = 8;
  Ref<SceneObject> warning, thrust;  // shown while it winds up, and while it rushes

  void Initialize() override {
    isActive = true;
    timeCDRuntime = Rules().Range(0.f, attackTimeCD);
  }
  void Disablize() override {
    EAttackBase::Disablize();
    SpecialEnemyHelper::Switch({warning, thrust}, false);
  }
  void Update() override {
    if (!isActive || timeCDRuntime > 0) return;
    timeCDRuntime = attackTimeCD * Rules().Range(1.f, 1.5f);
    Run(Rush());
  }
  void LateUpdate() override { CountDown(timeCDRuntime); }
  void RushInComplete() { PlayThenIdle("attack-done"); }

 private:
  Routine Rush() {
    const Vec3 way = Normalized(ToShip()), target = object->WorldPosition() + way * rushInDistance;
    HoldStill(true);
    RotateTo(0.25f, way);
    co_await Seconds(0.25f);
    SpecialEnemyHelper::Switch({warning}, true);
    co_await Seconds(anim->PlayAnimation("attack2"));
    SpecialEnemyHelper::Switch({warning}, false);
    SpecialEnemyHelper::Switch({thrust}, true);
    anim->PlayAnimation("attack-loop");
    co_await engine::Tween(object).MoveTo(target, 0.8f).Ease(Ease::OutQuart);
    SpecialEnemyHelper::Switch({thrust}, false);
    RushInComplete();
    HoldStill(false);
  }

  float timeCDRuntime = 0;
};
DESCRIBE(RushInEnemyAttack, attackTimeCD, rushInDistance, warning, thrust, RushInComplete);

}  // namespace game
