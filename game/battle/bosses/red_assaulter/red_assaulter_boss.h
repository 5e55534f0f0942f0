// Red Falcon: three rounds of shots, then a fan of lasers, over and over, while it hops from side to side.
// Its template binds what follows its arrival and its death: see assets/templates/bosses/red_falcon.json.
#pragma once

#include "game/battle/bosses/red_assaulter/boss_movement.h"
#include "game/battle/bosses/scripted/scripted_boss.h"
#include "game/battle/bullets/plain/beams.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"

namespace game::bosses {

class RedAssaulterBoss : public ScriptedBoss {
 public:
  Event<> onShowDoneAction;       // it has arrived
  Event<> onAfterShowDoneAction;  // it has also shown itself off
  Event<> onDieActionEvents;
  Ref<SceneObject> colls;  // holds its body's colliders
  Ref<ZedoShotCtrl> atk1Guns, atk2Guns, atk3Guns;
  std::array<Ref<LineRendererRaycast>, 7> laserObjs;
  std::array<Ref<SceneObject>, 7> lines;  // the lasers' warnings
  Ref<SceneObject> shockwaveObj;
  Name clipLaserPrepare, clipLaser, clipStart;

  void Setup(int hp, int dmg, int bossType) override;
  void StartAttack() { Run(Rounds()); }
  // Each is done when its routine ends; its shots may go on for longer.
  Routine Attack1(int loop);
  Routine Attack2(int loop);
  Routine Attack3();
  Routine Attack4();
  Routine AttackLaser();
  void StopAllAttack();  // also stops its rounds, until StartAttack
  void Die() override;

  // --- What the attacks are made of ---
  Routine TypeAttack1(int loop);
  Routine TypeAttack2(int loop);
  Routine TypeAttack3();
  void SetLineByLaserNumber(int n);  // a fan of 3 to 7; the other lines go off
  void SetLaserByNumber(int n);
  void DisableLines();
  void DisableLasers();  // also switches their warning lines off
  void LaserDmg() { HitByLaser(static_cast<float>(entityDamageBase) / 3); }

  void Start() override;

 private:
  void FinishDeath() override;
  Routine Enter();
  Routine Rounds();
  Routine HopAfter(RunningRoutine attack);

  Ref<BossMovement> movement;
  int attackTypeIndex = 0;
  RunningRoutine laserSoundCoroutine;
};

}  // namespace game::bosses
