// What is left of killed split enemies: children on turning holders, all linked into one ring of lasers.
#pragma once

#include "engine/draw/line.h"
#include "engine/particles/effect.h"
#include "engine/skeleton/skeleton.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/core/singletons.h"

namespace game {

struct LaserRhythm {
  float onTime = 0, offTime = 0;  // seconds
};

// Its death gives nothing: no drop, and its template does not count it as a kill.
class SpecialEnemySplitChild : public EnemyEntity, public IGetDamage {
 public:
  struct Birth {
    Ref<SceneObject> holder;
    Vec3 landing;
    int hp = 1, damage = 1;  // of its link and of its body
    bool roams = false;
    LaserRhythm rhythm;
  };

  std::vector<Ref<SceneObject>> turnOn, turnOff;      // switched when it has landed
  Ref<SceneObject> particleLeader1, particleLeader2;  // markers of a leader; a split makes none
  Ref<engine::Effect> parLinking;
  Ref<engine::Line> lineRenderer;
  Ref<engine::Skeleton> skeletonAnimation;
  bool allowRotate = true;  // it keeps `myRotation` while its holder spins
  float myRotation = 0;
  std::vector<Ref<ZedoShotCtrl>> shotCtrls;  // stored only, like the next two: a child never shoots
  float shotCD = 0;
  int shotIndex = 0;

  void Init(const Birth& how);
  void ReApplySetLaser(LaserRhythm to);
  void StopAllCor();
  void MoveRandom();  // one step of its roaming
  void SetAllowRaycast(bool allow) { allowLaser = allow; }
  void SetBlockDmg(bool blocks);
  LaserRhythm Rhythm() const { return birth.rhythm; }
  int GetDamage() override { return birth.damage; }
  void Die() override;

  void Update() override;
  void LateUpdate() override;
  void Disabled() override;

 private:
  DeathHabits HowItDies() const override { return {.isQuiet = true}; }
  void FinishDeath() override;
  engine::Routine Arrive();
  engine::Routine Delay();
  engine::Routine SetLaser();
  void Link(bool on);

  Birth birth;
  Vec3 firstPos;  // the place that it roams around
  bool allowLaser = false;
  engine::RunningRoutine laser, delay;
};

class SpecialEnemySplitController : public Singleton<SpecialEnemySplitController> {
 public:
  using Children = std::vector<Ref<SpecialEnemySplitChild>>;

  std::vector<Ref<Component>> splits;  // the living split enemies, as they came
  Children specialEnemyChildrensList;
  bool allowAddMoreChild = true;  // not while all are being removed
  bool autoLink = false;          // stored only

  // Adds a group; the whole ring takes its rhythm.
  void Init(Children children, bool links) { Run(Join(std::move(children), links)); }
  // Adds them at once, each with its own rhythm.
  void SetChilds(const Children& children) {
    specialEnemyChildrensList.insert(specialEnemyChildrensList.end(), children.begin(), children.end());
  }
  SpecialEnemySplitChild* Following(const SpecialEnemySplitChild& child) const;  // none if it is alone
  void RemoveChild(const SpecialEnemySplitChild& child);
  void RemoveAll() { Run(DelayRemoveAll()); }  // one after the other
  void ClearList() { specialEnemyChildrensList.clear(); }

 private:
  engine::Routine Join(Children children, bool links);
  engine::Routine DelayRemoveAll();
};

// Spins a holder and sweeps it up and down.
class SpecialEnemySplitGOBChase : public Component {
 public:
  float moveSpeed = 2;
  Vec2 clampY{2, -2};  // where it turns: top, bottom

  void Init(float spin, float reach, bool childrenRoam);
  bool CastInnerCircle() const;  // whether the ship is within its radius

  void Start() override { movesFrom = engine::Time().time + 1; }
  void Update() override;

 private:
  float rotateSpeed = 0, myRadius = 0, way = 1;
  bool childRandomMove = false;
  double movesFrom = 0;
};

// For holders that templates place: after two seconds it spins and sinks, until it has left the play area.
class SpecialSplitGobChase : public Component {
 public:
  void Start() override { movesFrom = engine::Time().time + 2; }
  void Update() override;

 private:
  double movesFrom = 0;
};

}  // namespace game
