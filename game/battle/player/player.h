// The player's ship: takes hits, is shielded, dies, comes back, and leaves when the battle is won. It flies
// by its PlayerController, fires by its PlayerAttack, and is seen by its ShipModel; all of them stand on one
// object, assets/templates/player/ship.json. Other rooms of the battle know it as Ship() and ShipPowers().
#pragma once

#include "engine/event/token.h"
#include "engine/object/template.h"
#include "engine/particles/effect.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/field/warp.h"
#include "game/battle/player/look/effect_bonus_on_player.h"
#include "game/battle/player/look/player_item_collector_effect.h"
#include "game/battle/player/look/ship_model.h"
#include "game/battle/player/player_attack.h"
#include "game/battle/player/player_controller.h"
#include "game/battle/player/player_health.h"
#include "game/battle/player/player_magnetic_field.h"
#include "game/battle/player/ship_adverse_effect.h"
#include "game/core/singletons.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game {

class Player : public OSingeton<Player>, public IShip, public IShipPowers {
 public:
  static constexpr float kShieldAfterRevival = 3;

  bool canDie = true;  // off: it goes on with nothing left
  engine::Ref<ShipModel> model;
  engine::Ref<SceneObject> shieldEff, bombFX, shakeSign;  // active while their state lasts
  engine::Ref<engine::Effect> trailFX, transitionFX;
  engine::TemplateRef shieldExpEff, dieFX, reviveFX, vfxCollideEnemyBody, vfxHit;
  SoundFxToPlay flyWinClip, bombClip, sfxDie;
  ShakingConfig shakeHit, shakeDie;

  engine::Ref<PlayerHealth> Health;
  engine::Ref<PlayerController> playerController;
  engine::Ref<PlayerAttack> AttackComp;
  engine::Ref<PlayerMagneticField> playerMagnetField;
  engine::Ref<EffectBonusOnPlayer> vFxBonusOnPlayer;
  engine::Ref<PlayerItemCollectorEffect> playerCoinCollector;
  ShipAdverseEffect Adverse;

  engine::Event<int> StartShieldAction;  // for so many whole seconds
  engine::Event<> ReviveAction, DieAction, TakedHitInCollisionAction;

  engine::Event<> outcomeChanged;  // who counts what the battle pays keeps Outcome() on the disk

  // The ship is invulnerable while any token of this is held.
  engine::Block untouchable;
  bool CanTakeDamage() const { return !untouchable.On(); }
  void DisableTakeDmg() { takesNone = untouchable.Ask(); }  // for the rest of the battle

  void Die();
  void GiveUpHullAndGun();  // for good: another object is seen and fights in its place
  void ChangeShipMaxHp(ShipIndex ship);
  void RefreshShipMaxHP() { ChangeShipMaxHp(AttackComp->typeShip); }
  void ChangeShipArmor(ShipIndex ship);

  // Adds a listener for the ship being shaken from side to side; it gets the strength. A sign shows while
  // anybody listens.
  void AddShakeable(engine::Callback<float> handler);
  void RemoveShakeable(const engine::Referable* owner);
  void ShowShakeSign(bool on);
  void ShowTransitionFX();

  // --- IShip ---
  SceneObject& Object() override { return *object; }
  Vec2 Velocity() const override { return playerController->Velocity(); }
  bool IsDead() const override { return isDie; }
  std::optional<bool> Outcome() const override;
  bool TakesDamage() const override { return !isDie && CanTakeDamage(); }
  void TakeHit(float damage) override;
  void TakeHitInCollision(float damage) override;
  void EnableShield(float seconds) override;
  void SetIceAdverseEffect(float duration) override;
  void SetPoisonAdverseEffect(float duration, float triggerTime, engine::Callback<> onTrigger) override;

  // --- IShipPowers ---
  float HealthCurrent() const override { return Health->HealthCurrent(); }
  float HealthMax() const override { return Health->HealthMax(); }
  float Endurance() const override { return Health->Endurance(); }
  void ChangeHealthCurrent(float by) override { Health->ChangeHealthCurrent(by); }
  void ChangeHealthCurrentByRatio(float ofMax) override { Health->ChangeHealthCurrentByRatio(ofMax); }
  void Revival(float ofMax) override;
  bool HasGuns() const override { return !unarmed; }
  int PowerLevel() const override { return AttackComp->levelBullet; }
  int MaxPowerLevel() const override { return AttackComp->MaxLevelBullet(); }
  void LevelBullUp(int up) override { playerController->LevelBullUp(up); }
  void StartSuperMode() override { playerController->StartSuperMode(); }
  float SuperTime() const override { return playerController->SuperTime(); }
  void ActivateMagnet(float seconds) override { playerMagnetField->ActivateField(seconds); }
  bool IsMagnetOn() const override { return playerMagnetField->IsEnableField(); }
  void ShowBombFX() override;

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Start() override;
  void Update() override;
  void Touched(const engine::Contact& contact) override;

 private:
  void Hit(float taken);
  void ShowHit(const engine::TemplateRef& effect, double& nextTime);
  void TakeShipStats(ShipIndex ship);
  void TakeRunStats();
  void OutliveLastBoss();
  void BeginWin();
  void FlyOut();
  void HasFlownOut();
  void BeginWarp(Warp warp);
  void EndWarp();
  void AskForRescue();
  engine::Routine Shield();

  bool isDie = false, isLastBossDead = false;
  double shieldUntil = 0;
  double nextHitEffect = 0, nextCollisionEffect = 0;
  engine::RunningRoutine shield;
  bool won = false;
  engine::Token takesNone;               // DisableTakeDmg's
  engine::Token standsStill, holdsFire;  // while it is dead, or flies out
  engine::Token warps, unarmed;
};

}  // namespace game
