// Components that only templates of bosses use: an enemy as a part, tints, an action of a behavior tree.
#pragma once

#include <map>

#include "engine/math/gradient.h"
#include "game/battle/bosses/framework/enemy_action.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/fight/body/boss_part.h"
#include "game/battle/fight/body/collider_control.h"

namespace game::bosses {

// A piece of a boss that is an enemy itself. Its hits reach the boss only if `parentEntity` names that.
class BossPartEntity : public EnemyEntity {
 public:
  bool isRedirectDamageToParentEntity = true;    // stored only
  Ref<MiniBossColliderControl> colliderControl;  // stored only
  float maxHealth = 10, damage = 1, speed = 1, difficulty = 1;
  Ref<EnemyEntity> owner;

  void SetUp(EnemyEntity& parent);
  void SetUpMetric(float newHealth, float newDamage, float newSpeed, float newDifficulty) {
    maxHealth = newHealth, damage = newDamage, speed = newSpeed, difficulty = newDifficulty;
  }
};

// Names the slots of a part, and what their flash at a hit is like. The flash itself is BossHitFlash's.
class BossPartNotifyTaskedHit : public Component {
 public:
  Ref<Skeleton> skeletonAnimation;
  std::vector<Name> skeletalSlotNames;
  Gradient colorWhenTakedHit;
  float durationFlash = 0.5f;
  std::vector<Slot*> skeletalSlots;
  // Stored only.
  float lastTimeTakedHit = 0;
  Color colorCache{1, 1, 1};

  void SetUp();
};

// Holds the tints that are laid over a skeleton's slots. It does not apply them.
class SkeletalSlotColorControl : public Component {
 public:
  Ref<Skeleton> skeletonAnimation;
  std::map<Slot*, std::vector<Color>> dictSlotTints;
};

// The numbers of a scripted boss, in assets/config/.
struct BossInfoSO {
  struct TransformInfo {
    std::vector<PartInfo> partInfos;
    float damageMutiply = 1;
  };
  float laserDamageRatio = 1, bombDamageRatio = 1, flameDamageRatio = 1;
  std::vector<TransformInfo> infos;  // one for each form
};

// An action of a behavior tree.
class EnemyActionBehaviorBase : public Component {
 public:
  virtual void ExitAction() { callbackOnFinished = {}; }
  virtual void StartAction(engine::Callback<> onFinished) { callbackOnFinished = std::move(onFinished); }
  virtual void FinishAction() { callbackOnFinished(); }

 private:
  engine::Callback<> callbackOnFinished;
};

}  // namespace game::bosses
