// What Optobuz's missile attack and bomb attack share: it keeps away from the ship while one style after
// another decides where the shells fall.
#pragma once

#include "game/battle/bosses/boss10/swim.h"
#include "game/battle/bosses/framework/enemy_attack_base.h"
#include "game/battle/bullets/patterns/fan_shots.h"

namespace game::bosses {

// Places shells in routines of its own, which go on when the attack is canceled.
class Boss12StyleBase : public Component {
 public:
  float delayBetweenWave = 1;

  void SetUpMetric(float newDamage, float newSpeed, float newDifficulty) {
    damage = newDamage, speed = newSpeed, difficulty = newDifficulty;
  }
  virtual void DestroyShoots() = 0;  // ends its routines and takes back what has not gone off

 protected:
  Seconds Scaled(float seconds) const { return Seconds(seconds / speed); }
  Vec2 LockOn(const Rect& relativeLimit) const {
    return ClampToScreenArea(relativeLimit, target->WorldPosition().XY());
  }

  float damage = 1, speed = 1, difficulty = 1;
  Ref<SceneObject> target;
};

class Boss12ArtilleryAttack : public BossAttackGeneral {
 public:
  Ref<Boss10MoveSwim> bossMove;
  float offsetToTarget = 10;  // upwards
  AnimAssetGroupConfig animHold, animShoot;
  float delayBeforeShoot = 0, delayAfterShoot = 5;
  std::vector<Ref<Boss12StyleBase>> shootStyles;
  bool isShuffleStylesOnStart = true;

  void SetUp() override;
  void OnEndPhase() override;

 protected:
  Routine StartAttack() override;
  void OnCanceledAction() override { NextStyle(); }
  void CleanUp() override;

  template <class Style>
  Style& CurrentStyle() const {
    return dynamic_cast<Style&>(*shootStyles.at(shootStyleIndexPointer));
  }
  void NextStyle();  // shuffles them anew after the last

 private:
  size_t shootStyleIndexPointer = 0;
};

// Picks a random share of a grid's cells, and a place in each; at `randomness` 1 that may lie on the edge.
std::vector<Vec2> ScatterOverCells(const Rect& relativeArea, std::array<int, 2> division, float share,
                                   float randomness);

// The row of `bulletsEachLevel` for the ring of bullets that a shell leaves; none where it leaves no ring.
std::optional<size_t> RingLevel(float difficulty, float levelsPerDifficulty,
                                const std::vector<int>& bulletsEachLevel);
void FireRing(ZedoNwayShot& shooter, int bullets, float bulletSpeed, float damage);

// Hurts the ship once if it lies within the radius.
void BlastShip(Vec2 center, float radius, LayerMask layers, float damage);

}  // namespace game::bosses
