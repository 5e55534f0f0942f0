// A carrier. It drops small beetles while it flies in, throws volleys of them once it hovers, and sets free
// the enemies that it holds when it is killed. Which ones, say the eight `otherDatas` of its record: see
// EnemyExtension in level/enemy_utils.h.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/battle/enemies/entity/enemy_entity.h"

namespace game {

class BeetleContainerEnemy : public EnemyEntity, public IGetDamage, public ISetDamage {
 public:
  static constexpr const char* kBullet = "b_Beetle";  // the key of its bullets' pool

  TemplateRef bullet;
  std::vector<TemplateRef> sparks;  // by skin, from 1: what each held enemy flies out as
  Ref<engine::Skeleton> skeleton;
  Ref<SceneObject> firePos;
  float timeAttackCD = 4, timeFallCD = 0.2f;  // seconds between volleys, and between drops
  int bulletNumberMax = 5;                    // of a volley

  void Setup(std::shared_ptr<const EnemyData> data,
             engine::Callback<EnemyEntity*> onDisappeared = {}) override;
  // `onChild` gets each enemy that it sets free.
  void Setup(std::shared_ptr<const EnemyData> data, engine::Callback<EnemyEntity*> onDisappeared,
             engine::Callback<EnemyEntity*> onChild);
  void Attack() { Run(Volley()); }
  void SetSkin(int number) { skeleton->SetSkin(Name(std::to_string(number))); }
  void Die() override;

  int GetDamage() override { return damage; }
  void SetDamage(int to) override { damage = to; }

  void Enabled() override;
  void Start() override;
  void Update() override;
  void Disabled() override;

 private:
  void FinishDeath() override { Run(Release()); }
  void StartAttack();
  void Throw(bool falls);
  engine::Routine Volley();
  engine::Routine Release();
  void SetEnemiesToLastPos(Vec3 at);
  void DropWaitingBullets();

  int damage = 0;
  bool isAutoFall = true;
  float timeDeltaCD = 0, timeFireFall = 0, xPosTemp = 0;
  engine::Callback<EnemyEntity*> onSpawnChild;
  std::vector<LifeRef<SceneObject>> fxList;  // sparks in the air
};

}  // namespace game
