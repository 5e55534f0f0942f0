// Minions: enemies that a boss keeps or sends out, with a share of its hit points and damage.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/enemies/entity/enemy_entity.h"

namespace game::fight {

class BossMinionSpawner;

// Rounded up.
inline int ShareOf(int whole, float ratio) {
  return static_cast<int>(std::ceil(static_cast<float>(whole) * ratio));
}

// The base of what moves a minion: it works while it is enabled.
class BossMinionMove : public Component {
 public:
  virtual void StartMoving() { SetEnabled(true); }
  virtual void StopMoving() { SetEnabled(false); }
};

class BossMinion : public EnemyEntity {
 public:
  Ref<BossMinionMove> minionMove;
  std::vector<Ref<ZedoBaseShot>> zedoShots;
  bool hasCollisionDamage = true;
  Event<SceneObject*> onSpawn, onDie;
  Ref<engine::Skeleton> skeAnim;
  Name arefSpawn, arefDie;  // animations
  bool loopAnimSpawn = false, loopAnimDie = false;
  Ref<engine::Effect> fxSpawn, fxDie;
  std::vector<Name> acSpawn;    // one of these sounds
  bool deactivateOnDes = true;  // off: its wreck stays
  bool disableColOnDes = true;
  float autoRespawnDur = 0;                              // seconds until the wreck lives again; 0: never
  float autoSpawnHpRatio = 0.1f, autoSpawnDmgRatio = 0;  // shares of the boss's, for its `permaMinions`
  Ref<BossMinionSpawner> parentSpawner;

  virtual void Spawn(int hp, int damage);
  void Revive();  // if it is dead
  void Die() override;

  void Touched(const engine::Contact& contact) override;
  void Touching(const engine::Contact&) override {}

 protected:
  void FinishDeath() override;
};

class BossMinionSpawner : public Component {
 public:
  TemplateRef prefabMinion;
  int minionsPerSpawn = 1;
  Vec3 minionScale{1, 1, 1};
  int minionHealth = 500, minionDamage = 5;
  float minionHealthRatio = 0.006f, minionDamageRatio = 0.5f;  // of the boss's
  float spawnDelay = 0;
  float spawnGap = 0;  // seconds between minions; below 0 all come at once, without the effect
  bool useOriginRotation = true;
  Ref<engine::Effect> fxSpawn;
  std::vector<Name> acSpawn;
  Event<SceneObject*> onSpawn;

  void Setup(int hp, int damage);
  void SpawnMinion() { Run(SpawnAll()); }
  void SpawnMinionAt(SceneObject* origin);  // the spawner goes there first

 private:
  engine::Routine SpawnAll();
  void ShowSpawn();
};

}  // namespace game::fight
