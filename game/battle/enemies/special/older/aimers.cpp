// Two kinds that aim their whole body at the ship: the laser and the rusher.
#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/special/older/special_enemy.h"
#include "game/battle/enemies/special/projectiles.h"
#include "game/battle/enemies/special/rushing.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"

namespace game {

using engine::Probe;
using engine::Seconds;
using engine::Tween;

// Warns, then fires a beam along the upper side of its own object. From hard trials on the beam follows the
// ship. Stats: ..., the beam's seconds, one that is not read.
class SpecialEnemyLaserAttack : public SpecialEnemyAttackBase {
 public:
  float notiTime = 0;  // seconds of warning; 0: as long as "transform"
  Ref<Laser> lineRendererLaser;
  Ref<SceneObject> notiLaserPar;  // its warning; lasts as long as the beam will
  Ref<SceneObject> extra, lightning;
  float speedMat = 1.5f, rotateSpeed = 0.01f;

  size_t OwnStats() const override { return 2; }

  void Update() override {
    SpecialEnemyAttackBase::Update();
    if (IsIdle() && allowRotate) specialEnemy->RotateToPlayerUpdate(ShipPosition(), rotateSpeed);
    if (IsIdle()) DOCast();
  }

  // One test of the beam, which hurts only in its windows.
  void DOCast() {
    if (!allowDealDamage) return;
    const Vec2 middle = (Position() + object->Up() * 15).XY();
    SpecialEnemyHelper::HurtShipIn(Probe::Box(middle, {0.2f, 30}, object->WorldAngle()),
                                   SpecialEnemyHelper::TickDamage(Damage(), 20));
  }

  void SetEffectLaser(bool on) {
    SpecialEnemyHelper::Switch({lineRendererLaser->object, extra, lightning}, on);
  }

 protected:
  void SpecialStats(const Floats& stats) override { laserExistTime = FromEnd(stats, 2); }

  Routine Attack() override {
    allowRotate = GameManager::Instance()->trialModePlay != TrialModePlay::NORMAL;
    HoldStill(true);
    notiLaserPar->SetActive(true);
    After(laserExistTime, &SpecialEnemyLaserAttack::EndNoti);
    const float transform = Animate("transform");
    co_await specialEnemy->TweenRotateToTarget(ShipPosition(), 0.25f);
    co_await Seconds(notiTime > 0 ? notiTime : transform);

    SetEffectLaser(true);
    ChangeOffsetLaserMaterial();
    Animate("attack");
    engine::RunningRoutine windows = Run(AllowDealDamage());
    co_await Seconds(laserExistTime);

    windows.Stop();
    Animate("idle");
    HoldStill(false);
    ResetToDefaults();
  }

  void ResetToDefaults() override {
    EndNoti();
    SetEffectLaser(false);
    allowDealDamage = false;
    allowRotate = true;
  }

 private:
  // The beam hurts in two ticks, then not for 0.05 seconds.
  Routine AllowDealDamage() {
    while (true) {
      allowDealDamage = true;
      co_await engine::NextTick();
      co_await engine::NextTick();
      allowDealDamage = false;
      co_await Seconds(0.05f);
    }
  }

  void EndNoti() { notiLaserPar->SetActive(false); }
  void ChangeOffsetLaserMaterial() { lineRendererLaser->SetScroll(speedMat); }

  float laserExistTime = 3;
  bool allowRotate = true, allowDealDamage = false;
};
DESCRIBE(SpecialEnemyLaserAttack, notiTime, lineRendererLaser, notiLaserPar, extra, lightning, speedMat,
         rotateSpeed, DOCast, SetEffectLaser);

// Aims at the ship's place and charges until it is there, meets another rusher, or leaves the inner play
// area.
class SpecialEnemyRushInAttack : public SpecialEnemyAttackBase {
 public:
  float rushInSpeed = 0.5f;
  std::vector<Ref<SceneObject>> turnOn;  // the last one only while it aims
  TemplateRef collisionEffect;
  float rotateSpeed = 0.02f;  // each life adds a little by chance
  Ref<engine::Collider> collider;
  Ref<engine::Trail> trail;
  float moveInScreenSpeed = 0.05f;  // share of the way to the ship in 1/50 s, while it is outside

  // For templates to bind: it bursts on the ship.
  void OnCol() {
    if (specialEnemy->state == EnemyState::Die) return;
    SpecialEnemyHelper::Show(collisionEffect, Position());
    collider->SetEnabled(false);
    specialEnemy->Die();
  }

  void Enabled() override {
    SpecialEnemyAttackBase::Enabled();
    turnShare = rotateSpeed + Rules().Range(0.f, 0.075f);
    lastEnd = {};
    trail->SetEnabled(false);
    After(0.2f, &SpecialEnemyRushInAttack::ShowTrail);
  }

  void Update() override {
    SpecialEnemyAttackBase::Update();
    if (IsIdle() && allowRotate) specialEnemy->RotateToPlayerUpdate(ShipPosition(), turnShare);
  }

  void Step() override {
    if (!IsIdle() || UIPosToWorld::IsInsideScreen(Position())) return;
    const float share = 1 - std::pow(1 - engine::Clamp01(moveInScreenSpeed), engine::Time().delta * 50);
    Body().SetWorldPosition(Lerp(Body().WorldPosition(), ShipPosition(), share));
  }

  void TurnOnOffEffect(bool on) { SpecialEnemyHelper::Switch(turnOn, on); }

 protected:
  Routine Attack() override {
    allowRotate = false;
    collider->SetEnabled(true);
    Animate("start-attack");
    const Vec3 aim = ShipPosition() - object->Up() * Rules().Range(-0.5f, 0.5f);
    co_await specialEnemy->TweenRotateToTarget(aim, 0.2f);
    TurnOnOffEffect(true);
    co_await Seconds(1.25f);

    Animate("attack");
    if (!turnOn.empty()) turnOn.back()->SetActive(false);
    co_await Rush(aim);

    Animate("transform-back");
    ResetToDefaults();
    Tween(Body()).TurnTo(0, 0.2f).Ease(engine::Ease::Linear);
    lastEnd = Position();
  }

  void ResetToDefaults() override {
    TurnOnOffEffect(false);
    collider->SetEnabled(false);
    allowRotate = true;
  }

 private:
  Routine Rush(Vec3 aim) {
    const double mayStop = engine::Time().time + 0.25;  // before that only at its aim
    while (true) {
      co_await engine::NextStep();
      if (!UIPosToWorld::IsInsideScreen(Position())) continue;  // it is being pulled back
      Body().SetWorldPosition(Body().WorldPosition() - object->Up() * (engine::Time().delta * rushInSpeed));
      if (CheckReachDes(aim)) co_return;
      if (engine::Time().time < mayStop) continue;
      if (IsRusherAhead(*object, 0.25f) || !UIPosToWorld::IsInsideScreen2(Position())) co_return;
    }
  }

  bool CheckReachDes(Vec3 point) const {
    return Distance(Position(), lastEnd) >= 0.5f && Distance(Position(), point) <= 0.1f;
  }
  void ShowTrail() { trail->SetEnabled(true); }

  float turnShare = 0;
  bool allowRotate = true;
  Vec3 lastEnd;  // of its last rush
};
DESCRIBE(SpecialEnemyRushInAttack, rushInSpeed, turnOn, collisionEffect, rotateSpeed, collider, trail,
         moveInScreenSpeed, OnCol, TurnOnOffEffect);

}  // namespace game
