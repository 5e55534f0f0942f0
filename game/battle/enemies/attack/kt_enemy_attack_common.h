// Fires for all wave enemies. None has a gun of its own: periodic attacks and single requests stand in plain
// lists, and a few shared shots fire them from wherever the attacker is.
//
//   KtEnemyAttackCommon::Instance()->AddEnemyAttack(*object, {.damage = 5, .timeCD = 3, .timeCurrent = 1});
#pragma once

#include "game/battle/bullets/patterns/lock_on.h"
#include "game/core/singletons.h"

namespace game {

class KtEnemyAttackCommon : public OSingeton<KtEnemyAttackCommon> {
 public:
  enum AttackType { Linear, LinearAtShip, Target };  // as numbered in level files; other numbers mean Target
  struct Attack {
    int attackType = Linear;
    int damage = 0;
    int wayNumber = 1, bulletNumber = 1;  // bullets in all ways together
    int betweenAngle = 15;
    float speed = 6;
  };
  struct EnemyAttackData : Attack {
    float timeCD = 0, timeCurrent = 0;  // seconds between two attacks, and until the next one
  };
  struct EnemyAttackDataExternal : Attack {
    float betweenDelayMult = 1, nextLineDelay = 0.1f;
  };

  // Shared shots; more are cloned when all are busy.
  std::vector<Ref<ZedoNwayShot>> linearShots;
  std::vector<Ref<ZedoLinearLockOnShot>> targetShots;

  void AddEnemyAttack(SceneObject& enemy, const EnemyAttackData& data);  // at intervals, until its life ends
  void RemoveEnemyAttack(const SceneObject& enemy);
  bool Has(const SceneObject& enemy) const;
  // One request is fired each tick.
  void AddAtkFromAtkToQueue(SceneObject& enemy, const EnemyAttackDataExternal& data);
  ZedoNwayShot& GetLinearShot() { return Next(linearShots, linearCounter); }

  void Update() override;
  int Count() const { return static_cast<int>(attacks.size()); }

 private:
  struct Attacker {
    LifeRef<SceneObject> enemy;
    EnemyAttackData data;
  };
  struct Request {
    LifeRef<SceneObject> enemy;
    EnemyAttackDataExternal data;
  };
  struct Volley {  // a volley that takes longer than a tick to fire
    LifeRef<SceneObject> enemy;
    Ref<ZedoBaseShot> shot;
  };
  template <class Shot>
  Shot& Next(std::vector<Ref<Shot>>& shots, int& counter);
  // A periodic attack sets no pauses: its shot keeps those of the latest request.
  void Fire(SceneObject& enemy, const Attack& data, const EnemyAttackDataExternal* request = nullptr);

  std::vector<Attacker> attacks;
  std::deque<Request> requests;
  std::vector<Volley> volleys;
  int linearCounter = 0, targetCounter = 0;
};

}  // namespace game
