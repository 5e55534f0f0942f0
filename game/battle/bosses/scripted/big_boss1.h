// Lycarus: a body and two wings, each of which can be shot away, in one form more for each step of
// difficulty. Form 1 throws fireballs, form 2 adds lasers, form 3 flames. The tutorial meets form 3 alone.
// Its attacks, in big_boss1_attacks.cpp, run on countdowns and may overlap.
#pragma once

#include "engine/asset/config.h"
#include "game/battle/bosses/framework/boss_parts.h"
#include "game/battle/bosses/scripted/scripted_boss.h"
#include "game/battle/bullets/plain/beams.h"
#include "game/battle/bullets/plain/contact_damage.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"

namespace game::bosses {

class EnemyPartBoss;

class BigBoss1 : public ScriptedBoss {
 public:
  enum class PartType { Body, Left, Right };
  struct PartTransform {
    Ref<EnemyPartBoss> main, left, right;
  };
  template <class T>
  using ByPart = std::array<Ref<T>, 3>;  // right wing, left wing, body

  Ref<SceneObject> lBigFirePos, rBigFirePos;
  TemplateRef expEffPrefab;  // of a part
  Ref<SceneObject> reviveEffPrefab, shieldEffPrefab, appearEffPrefab;
  ConfigRef<BossInfoSO> infoDataSO;
  std::vector<PartTransform> transformParts;  // one for each form
  Name prepareSfx, prepareExpSfx;
  Ref<RandomBullCtrl> bulletHells;
  Ref<KtShakeCamera> cameraShake;  // its attacks set how long and how strong
  // --- Form 1. All "TimeCD" are seconds. ---
  TemplateRef fireballPrefab;
  float fireballTimeCD = 0, bulletHellForm1TimeCD = 0, fireballScaleOrigin = 0.65f;
  // --- Form 2 ---
  ByPart<SceneObject> preparePrefabs;
  ByPart<LineRendererRaycast> lasers;
  float laserTimeCD = 0, bulletHellForm2TimeCD = 0;
  // --- Form 3 ---
  ByPart<SceneObject> flamePrepareEffs, flameObjs;
  std::array<Ref<SceneObject>, 2> flameParents;  // the pivots of the wings' flames
  ByPart<KtShipTakeDamage> flameColls;
  float flameTakeDmgTimeCD = 0, flameTimeCD = 0, bulletHellForm3TimeCD = 0;

  // --- Of the fight ---
  int damageCurrent = 0, hpBase = 0, bossType = 0, transformIndex = 0;

  void Setup(int hp, int dmg, int type) override;
  void StartFSM(bool isSetHealth);  // lets it fight
  void Die() override;              // ends the form
  bool PartIsDie(PartType part) const;
  bool AllPartsAreDead() const;

  // --- For its parts ---
  void DecreaseFormHealth(float val) { TakedDamageOnEntity(val); }
  void TakedDamageAnim(PartType part);
  void ExplosionAnim(PartType part);
  void ClearEXPAnims();

  // --- Attacks. Each sets the countdown to the next one ---
  void FireBallAction();
  void ShotLaser();
  void Flame(bool leftIsDead, bool rightIsDead, bool bodyIsDead);
  // Each form's choice among these attacks.
  void Form2Attack();
  void Form3Attack();
  void FormTutorialAttack();

  // --- The steps of these attacks. Run a routine on the boss, so that it ends with the boss's death ---
  void FireBall1();
  void FireBall2() { Run(SubFireBall()); }
  Routine SubFireBall();
  Routine FireBall3(bool isExp2Part);  // with a volley of bullets in place of the fireballs
  Routine ShotLaserIE();
  void LaserTakeDmg();
  Routine AttackFlame1();  // of the wings
  Routine AttackFlame2();  // of the body
  Routine FlameRotate();
  Routine MovementOneCircle(float time, float circleRange);
  Routine MoveDown(float delay, float moveUpTime);
  Routine AllowBulletHell(float time);  // after so many seconds

  void Enabled() override;
  void Start() override { Run(Begin()); }
  void Step() override;
  void LateUpdate() override;

 private:
  static constexpr float kHomeY = 0.5f;
  static int IndexOf(PartType part) { return 2 - static_cast<int>(part); }  // the part's index in a ByPart

  std::array<EnemyPartBoss*, 3> Parts() const;  // of this form, by PartType
  Routine Begin();
  Routine Appear();
  void SetTransformInfo();
  void SetMainSkillInfo();
  Routine EndForm();
  void Transformer();
  Routine Revive();
  void DieForGood();
  DeathHabits HowItDies() const override { return {.isQuiet = true}; }
  void FinishDeath() override { dieFX->Show(); }
  Routine FleeFromTutorial();

  void ThrowPair(Vec2 leftTarget, float seconds, float size);
  void Throw(PartType wing, Vec2 target, float seconds, float size);
  void PlayShot();
  Routine FireLasers(std::vector<PartType> parts, float seconds, bool circles);
  template <class T>
  void Switch(const ByPart<T>& things, const std::vector<PartType>& parts, bool on);

  void (BigBoss1::*mainSkillAction)() = nullptr;
  bool canAttack = false, allowBulletHell = false;
  bool isTransforming = false;      // from a form's end until the next one fights
  bool isFirstTransformer = false;  // the next main attack opens with the new form's own
  float mainSkillTimeCDRuntime = 0, bulletHellTimeCDRuntime = 0, bulletHellTimeCD = 0;
  float homeX = 0;    // a twin stands beside the other one
  int dieNumber = 1;  // forms in this fight
  int counterTrackAnim = 0, tutCounter = 0;
};
ENUM_NAMES(BigBoss1::PartType, Body, Left, Right);

// Things whose part has been shot away are never switched on.
template <class T>
void BigBoss1::Switch(const ByPart<T>& things, const std::vector<PartType>& parts, bool on) {
  for (const PartType part : parts) {
    if (on && PartIsDie(part)) continue;
    if constexpr (std::is_same_v<T, SceneObject>) {
      things[IndexOf(part)]->SetActive(on);
    } else {
      things[IndexOf(part)]->object->SetActive(on);
    }
  }
}

}  // namespace game::bosses
