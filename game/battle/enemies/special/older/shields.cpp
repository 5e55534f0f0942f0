// Three kinds that stand behind a shield and shoot when it falls.
#include "engine/collision/contact.h"
#include "engine/tween/tween.h"
#include "game/battle/bullets/patterns/fan_shots.h"
#include "game/battle/bullets/patterns/stream_shots.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/special/older/special_enemy.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"

namespace game {

using engine::Seconds;
using engine::Tween;

// Its shield halves all damage and soaks up a budget of it. Only the broken shield starts an attack.
// Stats: ..., the budget, bullets, their speed.
class SpecialEnemyAbsorbAttack : public SpecialEnemyAttackBase {
 public:
  Ref<ZedoShotCtrl> shotCtrl;
  Ref<ZedoSpreadNwayShot> shot1, shot2;
  // Seconds of fire once the shield has fallen; the cooldown follows before it is raised again.
  float fireSeconds = 1.5f;
  Ref<engine::Sprite> shieldImg;
  Ref<engine::Collider> box;    // on while the shield is up
  engine::Gradient gradient;    // from a whole shield to a spent one
  float percentToShake = 0.3f;  // share of the budget from which on it smokes
  float vibrato = 40, shakeStrength = 0.05f;
  std::vector<Ref<SceneObject>> smoke;
  TemplateRef shieldBreakEff;
  Ref<EnemyHealthBarMini> healthBar;

  size_t OwnStats() const override { return 3; }

  void Enabled() override {
    SpecialEnemyAttackBase::Enabled();
    specialEnemy->onAttackedAction2.Add(this, &SpecialEnemyAbsorbAttack::AbsorbAttack);
  }

  // The base Update is not called, so no cooldown starts an attack here. `left` has to fall below
  // zero for that: a budget spent to exactly 0 still holds. With a budget of 100 and
  // percentToShake at 0.3, the smoke comes on at 30 left.
  void Update() override {
    if (!IsIdle() || !allowAttack) return;
    if (left < 0) StartAttack();
    if (box->IsEnabled() && left <= percentToShake * budget) SpecialEnemyHelper::Switch(smoke, true);
  }

  // Hits while the shield is down cost nothing of the budget. The running shake is completed
  // before the next one begins, so that quick hits don't pile up offsets on the image.
  void AbsorbAttack(float damage) {
    if (!box->IsEnabled()) return;
    engine::TweensOf(*shieldImg->object).Complete();
    left -= damage;
    shieldImg->color = ColorProcess();
    Tween(shieldImg->object).ShakePosition(shakeStrength, 0.1f, {.vibrato = vibrato});
  }

  // The box doubles as the flag that AbsorbAttack and Update read. A call with false also shows
  // the break effect, even when it comes from Disabled through ResetToDefaults.
  void SetShield(bool on) {
    shieldImg->object->SetActive(on);
    box->SetEnabled(on);
    specialEnemy->Health()->damagePercentTaked = on ? 0.5f : 1;
    healthBar->ChangeOffset({0, on ? -0.25f : 0.25f});
    Animate(on ? "idle" : "attack");
    if (on) {
      shieldImg->color = ColorProcess();
    } else {
      SpecialEnemyHelper::Show(shieldBreakEff, Body().WorldPosition() + Vec3{0, -1});
    }
  }

 protected:
  void SpecialStats(const Floats& stats) override {
    left = budget = FromEnd(stats, 3);
    const int bullets = WholeFromEnd(stats, 2);
    // One bullet to a line in both fans: 5 bullets make a fan of 4 and one of 5.
    for (const auto& [shot, count] : {std::pair{shot1, bullets - 1}, {shot2, bullets}}) {
      shot->wayNum = shot->bulletNum = count;
      shot->bulletSpeed = FromEnd(stats, 1);
      shot->SetDamage(Damage());
    }
    Run(DelayTurnOnShield());
  }

  // The budget is refilled as the shield falls, and no hit can lower it while the box is off, so
  // the shield returns whole. The cooldown is waited for in here because Update doesn't count it:
  // with fireSeconds at 1.5 and a cooldown of 6, the shield is down for 7.5 seconds.
  Routine Attack() override {
    left = budget;
    ResetToDefaults();
    shotCtrl->StartShotRoutine();
    co_await Seconds(fireSeconds);
    shotCtrl->StopShotRoutine();
    co_await Seconds(attackCdOri);
    SetShield(true);
  }

  void ResetToDefaults() override {
    SpecialEnemyHelper::Switch(smoke, false);
    SetShield(false);
  }

 private:
  // Waits out the fly-in path, if the record has one, then the start delay: a path of 2 seconds
  // and a delay of 1 raise the shield after 3. Without a record only the delay counts.
  Routine DelayTurnOnShield() {
    const auto& record = specialEnemy->enemyData;
    if (record && record->movementData && record->movementData->startMovePath)
      co_await Seconds(record->movementData->startMovePath->duration);
    co_await Seconds(specialEnemy->Controller().startDelayAttack);
    SetShield(true);
  }

  // The share of the budget that is spent: 25 left of 100 gives 0.75. A budget of zero counts as
  // spent, which avoids dividing by it.
  engine::Color ColorProcess() const { return gradient.At(budget > 0 ? 1 - left / budget : 1); }

  float budget = 100, left = 0;
};
DESCRIBE(SpecialEnemyAbsorbAttack, shotCtrl, shot1, shot2, fireSeconds, shieldImg, box, gradient,
         percentToShake, vibrato, shakeStrength, smoke, shieldBreakEff, healthBar, AbsorbAttack, SetShield);

// Takes no damage at all behind its shield, which it drops for one straight volley: a loop of its own from
// the end of its fly-in on. Stats: ..., the shield's seconds, bullets, their speed.
class SpecialEnemyImmortalShield : public SpecialEnemyAttackBase {
 public:
  Ref<engine::Collider> collider;
  Ref<ZedoLinearShot> baseShot;
  Ref<engine::Skeleton> anim;
  float rotateSpeed = 0.03f;

  size_t OwnStats() const override { return 3; }

  void Enabled() override {
    SpecialEnemyAttackBase::Enabled();
    SetShield(false);
    anim->Play("idle-noshield", {.loop = true});
    specialEnemy->Movement()->onDoneStartActionExtension.Add(this, [this] { Run(Loop()); });
  }

  // Only turns the body. The base class's cooldown is not counted, since Loop calls Attack itself.
  void Update() override {
    if (IsIdle()) specialEnemy->RotateToPlayerUpdate(ShipPosition(), rotateSpeed);
  }

  void Touched(const engine::Contact& contact) override {
    if (contact.object.tag == "bull") anim->Play("hit", {.track = 2});
  }

  void SetShield(bool on) {
    collider->SetEnabled(on);
    specialEnemy->isBlockDamage = on;
  }

 protected:
  void SpecialStats(const Floats& stats) override {
    shieldTime = FromEnd(stats, 3);
    baseShot->bulletNum = WholeFromEnd(stats, 2);
    baseShot->bulletSpeed = std::trunc(FromEnd(stats, 1));
    baseShot->SetDamage(Damage());
  }

  Routine Attack() override {
    anim->Play("transform");
    co_await Seconds(anim->Length("transform"));
    anim->Play("idle-shield2", {.loop = true});
    SetShield(true);
    co_await Seconds(shieldTime);

    SetShield(false);
    anim->Play("break");
    co_await Seconds(anim->Length("break"));
    anim->Play("shoot");
    baseShot->Shot();
    // Waits for the whole volley and 0.3 seconds more before the animations are cleared: 5 bullets
    // with 0.1 seconds between them take 0.8 seconds.
    co_await Seconds(baseShot->betweenDelay * static_cast<float>(baseShot->bulletNum) + 0.3f);
    anim->ClearAll();
    anim->Play("idle-noshield", {.loop = true});
  }

 private:
  Routine Loop() {
    SetShield(true);  // from the second round on, it goes up after the transformation
    while (true) {
      co_await Attack();
      // The shield stays down through this pause, so the enemy can be hurt from the shield's fall
      // to the end of the next "transform".
      co_await Seconds(attackCdOri);
    }
  }

  float shieldTime = 0;
};
DESCRIBE(SpecialEnemyImmortalShield, collider, baseShot, anim, rotateSpeed, SetShield);

// Raises a full shield for a time; empowered, it also fires from behind it. Stats: ..., the shield's seconds.
class SpecialEnemyShieldAttack : public SpecialEnemyAttackBase {
 public:
  Ref<engine::Collider> shieldCollider;
  std::vector<Ref<ZedoBaseShot>> baseShots;

  size_t OwnStats() const override { return 1; }

  void Update() override {
    if (SpecialEnemyKeyWentDown()) ShowHit();
    SpecialEnemyAttackBase::Update();
    if (!IsIdle() || !allowShotHard) return;
    shotCd -= engine::Time().delta;
    if (shotCd <= 0) Run(Volley());
  }

  void Touched(const engine::Contact& contact) override {
    if (contact.object.tag == "bull") ShowHit();
  }
  void Touching(const engine::Contact& contact) override { specialEnemy->Touching(contact); }

  void Shot() {
    shotCd = attackCdOri / 2;
    for (const Ref<ZedoBaseShot>& shot : baseShots) shot->Shot();
  }

 protected:
  void SpecialStats(const Floats& stats) override {
    shieldTime = FromEnd(stats, 1);
    shotCd = attackCdOri / 2;
    for (const Ref<ZedoBaseShot>& shot : baseShots) shot->SetDamage(Damage());
  }

  // allowShotHard is set before the "buff" animation, so volleys can come before the shield is up.
  // Damage is blocked only once that animation is over.
  Routine Attack() override {
    older::SkeletalAnimation& animation = *specialEnemy->skeletalAnimation;
    allowShotHard = IsEmpowerSkill();
    animation.PlayAnim("buff", {.track = 2, .setEmpty = true});
    co_await Seconds(animation.GetAnimDuration("buff"));
    animation.PlayAnim("idle-defend", {.loop = true, .track = 2});
    shieldCollider->SetEnabled(true);
    specialEnemy->isBlockDamage = true;
    co_await Seconds(shieldTime);
    ResetToDefaults();
    animation.PlayAnim("defend-break", {.track = 2, .setEmpty = true});
  }

  // Ends both the block and the volleys. Disabled calls it too, so an enemy that is disabled
  // behind its shield doesn't come back untouchable.
  void ResetToDefaults() override {
    shieldCollider->SetEnabled(false);
    specialEnemy->isBlockDamage = allowShotHard = false;
  }

 private:
  Routine Volley() {
    // Set before the turn, or Update would start another volley in each tick of it. Shot sets it
    // again after the 0.15 seconds of turning, so with a cooldown of 4 the volleys are about 2.15
    // seconds apart.
    shotCd = attackCdOri / 2;
    co_await specialEnemy->TweenRotateToTarget(ShipPosition(), 0.15f);
    Shot();
    Tween(Body()).TurnTo(0, 0.15f).Delay(0.2f);
  }

  void ShowHit() { specialEnemy->skeletalAnimation->PlayAnim("defend-hit", {.track = 1, .setEmpty = true}); }

  float shieldTime = 3, shotCd = 0;
  bool allowShotHard = false;
};
DESCRIBE(SpecialEnemyShieldAttack, shieldCollider, baseShots, Shot);

}  // namespace game
