// The Spider Queen's children: walking bombs. They go off when the ship comes near, when it touches them and
// when they are killed; the blast hurts ship and enemies alike, and stuns their mother.
#pragma once

#include "engine/object/layers.h"
#include "game/battle/fight/machine/mini_boss_component.h"
#include "game/battle/fight/motion/steering.h"

namespace game::miniboss {

// Walks to its destination in straight legs along the axes.
class MiniBoss004SpiderChild : public EnemyEntity {
 public:
  enum class State { MOVE, PREPARE_EXPLODE, EXPLODE, DEAD };

  Ref<SceneObject> centerPoint;  // of distances and of the blast; default: its own place
  float childHPScale = 0.01f;
  // Walking.
  Vec2 destination;
  float stopDistance = 0.5f;
  float minDurationCanChangeDirection = 0.5f, velocityXYRatioChangeAnimDirection = 1;
  float moveMaxSpeed = 3, moveMaxSteering = 3;
  TessarSkeletalAnimStack animIdle, animMove;
  // The countdown, in two parts.
  bool isExplodeWhenNearPlayer = true;
  float distancePlayerToExplode = 1;
  float prepareExplodeDuration = 1, explodeDuration = 0.5f;
  TessarSkeletalAnimStack animPrepareExplode, animExploding;
  SoundFxToPlay sfxPrepareExplode;
  TemplateRef prefabEffectPrepareExplode;
  // The blast.
  float explosionRange = 3;
  engine::LayerMask affectedLayers;
  float explodeDamageScale = 2, damageAffectBossScale = 15;
  SoundFxToPlay sfxExplode;
  TemplateRef prefabEffectExploding;

  virtual void Spawn(Vec3 position, float damage, float baseHP, engine::Callback<> onDead,
                     engine::Callback<> onVanished);
  void StartExplode();
  void Die() override;  // explodes, even if it was never spawned
  void MakeExplosion();
  virtual void Vanish();  // without exploding
  State CurrentState() const { return currentState; }

  void Update() override;
  void Step() override;
  void Disabled() override;
  void Touched(const engine::Contact& contact) override;
  void Touching(const engine::Contact&) override {}

 protected:
  Vec3 Center() const { return (centerPoint ? *centerPoint : *object).WorldPosition(); }

 private:
  engine::Routine CountDown();
  void StopWarning();
  void Turn(Vec2 to);
  void Play(const TessarSkeletalAnimStack& stack);
  void Blast(EnemyEntity& enemy) const;

  State currentState = State::MOVE;
  float baseDamage = 1;
  engine::Callback<> callbackOnDead, callbackOnVanished;
  Ref<engine::Skeleton> skeletonAnimation;
  const TessarSkeletalAnimStack* prevAnim = nullptr;
  LifeRef<Effect> effectPrepareExplode;
  fight::Steering steering;
  Vec2 direction;  // zero while it stands
  double lastTimeChangeDirection = 0;
};

// Wanders in its area for a while, then leaves the field. Areas are in play-area units.
class MiniBoss004SpiderChildMoveAround : public MiniBoss004SpiderChild {
 public:
  bool isOnlyExplodeInsideMoveArea = false;  // elsewhere it refuses to die
  Rect moveAreaRelative, exitAreaRelative;
  engine::FloatRange changeDestinationIntervalOnMove{1, 2}, changeDestinationIntervalOnExit{1, 2};
  float moveDuration = 20;

  void Spawn(Vec3 position, float damage, float baseHP, engine::Callback<> onDead,
             engine::Callback<> onVanished) override;
  void Die() override;
  void Update() override;

 private:
  double nextTimeChangeDestination = 0, timeStartMove = 0;
};

// Releases one wave of pooled children at a time.
class MiniBoss004SpiderChildSpawner : public Component {
 public:
  TemplateRef prefabSpiderChild;
  Rect spawnAreaRelative;  // in play-area units
  float spawnPositionZ = -1;
  int childLeftCountAsFinished = 0;
  float timeout = 10;  // the longest wait for the survivors
  TemplateRef effectStartWave;
  SoundFxToPlay sfxStartWave;

  void StartWave(int numOfSpiderChilds, engine::FloatRange spawnInterval, float baseDamage, float baseHP,
                 engine::Callback<> onFinished);
  void FinishWave();  // reports, once; its children live on
  void StopWave();    // does not report; its children explode
  void OnSpiderChildDeadOrVanished();

 private:
  engine::Routine Release(int count, engine::FloatRange interval, float baseDamage, float baseHP);

  engine::Callback<> callbackOnFinished;
  std::vector<LifeRef<MiniBoss004SpiderChild>> spawnedChilds;
  int countChildAlive = 0;
  bool isSpawning = false;
};

// Beside an enemy: hears of a child's blast, for what that does to the enemy besides hurting it.
class IHearsChildExplosion {
 public:
  virtual ~IHearsChildExplosion() = default;
  virtual void TakeDamageByExplosion() = 0;
};

}  // namespace game::miniboss
