// Two kinds whose attack ends in a blast around them: the egg layer and the teleporter.
#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/special/older/special_enemy.h"
#include "game/battle/enemies/special/projectiles.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"

namespace game {

using engine::Probe;
using engine::Seconds;
using engine::Tween;

// Lays falling eggs. Once its health's threshold is reached it warns, dives to the bottom of the view and
// explodes; in the dive it can't be killed, and its end earns nothing. Stats: ..., the eggs' speed.
class SpecialEnemyInstantiateAttack : public SpecialEnemyAttackBase, public IEnemyExplodeAttack {
 public:
  Ref<ZedoBaseShot> shotEgg, circleShot;
  TemplateRef blastEffect;
  float dieExplosionRadius = 1;
  Ref<SceneObject> dangerSign;
  bool allowShake = false;  // sways sideways, each tick by up to `amount`
  float speed = 1, amount = 1.05f;
  int listOfChildPosAfterBirth = 0;  // stored only

  size_t OwnStats() const override { return 1; }

  void Enabled() override {
    SpecialEnemyAttackBase::Enabled();
    specialEnemy->Health()->halfHpGone.Add(this, &SpecialEnemyInstantiateAttack::ThisDie);
  }

  void Update() override {
    SpecialEnemyAttackBase::Update();
    if (!allowShake || engine::Time().Paused()) return;
    const float sway = std::sin(static_cast<float>(engine::Time().time) * speed) * amount;
    Body().SetWorldPosition(Body().WorldPosition() + Vec3{sway, 0});
  }

  void Explode() override {
    SoundManager::PlaySoundFx("EnemySpecial_Die", 1);
    SpecialEnemyHelper::Show(blastEffect, Position());
    circleShot->Shot();
    SpecialEnemyHelper::HurtShipIn(Probe::Circle(Position().XY(), dieExplosionRadius),
                                   static_cast<float>(Damage()));
  }

  void ThisDie() {
    StopRoutines();
    allowAttack = false;
    Run(DelayDie());
  }

 protected:
  void SpecialStats(const Floats& stats) override {
    shotEgg->bulletSpeed = FromEnd(stats, 1);
    shotEgg->SetDamage(Damage());
    circleShot->SetDamage(Damage());
  }

  Routine Attack() override {
    co_await Seconds(Animate("attack"));
    shotEgg->bulletNum = IsEmpowerSkill() && Rules().Within(0, 100) > 65 ? 2 : 1;
    shotEgg->Shot();
    co_await Seconds(1);
  }

  void ResetToDefaults() override { dangerSign->SetActive(false); }

 private:
  Routine DelayDie() {
    HoldStill(true);
    co_await Tween(Body()).TurnTo(0, 0.2f);
    Animate("transform-back");
    dangerSign->SetActive(true);
    Tween(Body()).ShakePosition(Vec3{0.15f, 0}, 2, {.vibrato = 160}).Ease(engine::Ease::Linear);
    co_await Seconds(2);
    dangerSign->SetActive(false);
    const engine::RunningTween dive =
        Tween(Body()).InWorld().MoveYTo(SpecialEnemyHelper::View().y + 1, 1).OnEnd(this, [this] {
          Explode();
          specialEnemy->DieS();
        });
    specialEnemy->ChangeState(EnemyState::Die, {}, dive);
  }
};
DESCRIBE(SpecialEnemyInstantiateAttack, shotEgg, circleShot, blastEffect, dieExplosionRadius, dangerSign,
         allowShake, speed, amount, listOfChildPosAfterBirth, ThisDie);

// Vanishes, appears beside the ship, blasts what is around it, and goes back the same way.
class SpecialEnemyTPAttack : public SpecialEnemyAttackBase {
 public:
  static constexpr float kRadius = 1.65f;

  TemplateRef explosionPar;
  TemplateRef tpPar;            // where it is about to appear
  Ref<SceneObject> reach;       // shows the blast's circle from its arrival on
  Ref<ZedoBaseShot> shotCrazy;  // with the blast, in crazy trials and in Heroic
  Ref<ZedoBaseShot> shotHard;   // gets the damage, but is never fired

  void CircleCast() {
    SpecialEnemyHelper::HurtShipIn(Probe::Circle(Position().XY(), kRadius), static_cast<float>(Damage()));
  }

 protected:
  void SpecialStats(const Floats&) override {
    shotCrazy->SetDamage(Damage());
    if (shotHard) shotHard->SetDamage(Damage());
  }

  Routine Attack() override {
    const Vec3 home = Position();
    HoldStill(true);
    co_await Jump(SpecialEnemyHelper::FindRandomNear(ShipPosition(), 1.25f), "tp-in");
    reach->SetActive(true);
    co_await Seconds(specialEnemy->enemyAnimation->Length("tp-in"));
    co_await Seconds(Animate("attack"));
    Blast();
    Animate("idle");
    co_await Seconds(1);
    co_await Jump(home, "tp-out");
    HoldStill(false);
  }

  void ResetToDefaults() override { reach->SetActive(false); }

 private:
  Routine Jump(Vec3 to, Name vanish) {
    SpecialEnemyHelper::Show(tpPar, to);
    co_await Seconds(0.25f);
    co_await Seconds(Animate(vanish));
    Body().SetWorldPosition(to);
  }

  void Blast() {
    reach->SetActive(false);
    SpecialEnemyHelper::Show(explosionPar, Position());
    SoundManager::PlaySoundFx("Teleport", 0.5f);
    CircleCast();
    const Ref<GameManager> choice = GameManager::Instance();
    if (choice->trialModePlay == TrialModePlay::CRAZY || choice->modePlay == GamePlayMode::Heroic)
      shotCrazy->Shot();
  }
};
DESCRIBE(SpecialEnemyTPAttack, explosionPar, tpPar, reach, shotCrazy, shotHard, CircleCast);

}  // namespace game
