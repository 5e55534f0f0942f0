#include "engine/object/world.h"
#include "engine/tween/tween.h"
#include "game/battle/bullets/patterns/fan_shots.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/special/older/special_enemy.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"

namespace game {

// Spits waving lines of acid at the ship, and sprays all around when it leaves the play area and when it
// dies. Stats: ..., bullets, lines, their speed.
class SpecialEnemyAxitAttack : public SpecialEnemyAttackBase {
 public:
  Ref<engine::Skeleton> anim;
  Ref<ZedoSinWaveBulletNwayShot> shot;
  TemplateRef bulletTemplate;  // stored only: the shot has its own

  size_t OwnStats() const override { return 3; }

  void Enabled() override {
    SpecialEnemyAttackBase::Enabled();
    hasLeft = false;
    anim->Play("move", {.loop = true});
    specialEnemy->Movement()->onDoneStartActionExtension.Add(
        this, [this] { anim->Play("idle", {.loop = true, .mix = 0.f}); });
    specialEnemy->onDieAction.Add(this, &SpecialEnemyAxitAttack::OnDieAction);
    specialEnemy->onAttackedAction.Add(this, &SpecialEnemyAxitAttack::OnHit);
  }

  void Update() override {
    if (IsIdle() && !hasLeft && !UIPosToWorld::IsInsideScreen(Position())) Run(Leave());
    SpecialEnemyAttackBase::Update();
  }

  // All around, and with as many bullets from then on.
  void InstantiateAxit() {
    shot->bulletNum = shot->wayNum = kSpray;
    shot->Shot();
  }

  // The spray outlives the enemy, so it is fired by an object of its own.
  void OnDieAction() {
    SceneObject& holder = engine::MakeObject("AxitSpray", {.inWorld = Position()});
    auto& spray = holder.Add<ZedoSinWaveBulletNwayShot>();
    spray.bulletNum = spray.wayNum = kSpray;
    spray.betweenAngle = 360.f / kSpray;
    spray.bulletTemplate = shot->bulletTemplate;
    spray.bulletSpeed = shot->bulletSpeed;
    spray.Shot();
    engine::Destroy(holder, spray.autoReleaseTime + 1);
  }

  void OnHit() { anim->Play("hit", {.track = 1}); }

 protected:
  void SpecialStats(const Floats& stats) override {
    shot->bulletNum = WholeFromEnd(stats, 3);
    shot->wayNum = WholeFromEnd(stats, 2);
    shot->bulletSpeed = FromEnd(stats, 1);
    shot->SetDamage(Damage());
  }

  Routine Attack() override {
    co_await SpecialEnemyHelper::RotateToPlayer(Body(), ShipPosition(), 0.2f);
    shot->Shot();
    co_await engine::Seconds(1);
    engine::Tween(Body()).TurnTo(0, 0.2f);
  }

 private:
  static constexpr int kSpray = 8;  // bullets and lines

  Routine Leave() {
    hasLeft = true;
    InstantiateAxit();
    co_await engine::Seconds(0.1f);
    if (specialEnemy->state != EnemyState::Die) specialEnemy->Die();
  }

  bool hasLeft = false;
};
DESCRIBE(SpecialEnemyAxitAttack, anim, shot, bulletTemplate, InstantiateAxit, OnDieAction, OnHit);

}  // namespace game
