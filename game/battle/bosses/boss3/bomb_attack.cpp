// From the center Death Blader throws mines that drift, then sets them off: those at its own height first,
// the farthest above and below last.
#include "game/battle/bosses/boss3/attack_base.h"
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/miniboss/faello/wandering_bomb.h"

namespace game::bosses {
namespace {

// The mines tie the steps of this attack together: ThrowAll stores each one in currentBombs, and
// the warning, the detonation and a cancel reach them through Bombs(), which skips those already
// gone.
class Boss3Attack3Bomb : public Boss3AttackBase {
 public:
  std::vector<miniboss::BombConfig> bombConfigs;
  float delayBetweenSpawn = 1;
  Ref<Effect> effectSpawnBomb;
  Ref<SceneObject> bombSpawnPoint;
  Vec3 bombSpawnAreaSize{1, 1, 1};
  SoundFxToPlay sfxShootBomb;
  Rect bombMovingArea{0, 0, 1, 1};  // in the world
  float bombMovingDuration = 5;

  SkeletalCustomEventsSequenceListener denonateAnimHandler;
  float delayExplosionByDistance = 0.1f;  // seconds for each unit of height between boss and bomb
  SoundFxToPlay sfxDenonate;
  Ref<Effect> effectDenonate;
  ShakingConfig shakeOnDenonate;
  float delayFinishDuration = 1;

 protected:
  Routine StartAttack() override {
    animManager->DoIdle();
    co_await bossMove->MoveToArea(MovePosition::CENTER);
    co_await ThrowAll();
    // Counts from the end of ThrowAll, which itself waits once more after the last mine. With the
    // defaults that mine gets 1 + 5 = 6 seconds of scaled time before the warning.
    co_await Scaled(bombMovingDuration);
    for (Bomb* bomb : Bombs()) bomb->NotifyDanger();
    co_await TriggerOnce(denonateAnimHandler, {this, &Boss3Attack3Bomb::Detonate});
    animManager->DoIdle();
    co_await Scaled(delayFinishDuration);
  }

  void OnCanceledAction() override {
    animManager->DoIdle();
    for (Bomb* bomb : Bombs()) bomb->Vanish();
    StopIfExisted(effectSpawnBomb.Get());
    StopIfExisted(effectDenonate.Get());
    aimToPlayerHelper->SetAimTarget();
  }

 private:
  using Bomb = miniboss::MiniBoss003StateAttack3Bomb;

  Routine ThrowAll() {
    PlayIfExisted(effectSpawnBomb.Get());
    // Mines of an earlier run are forgotten here, so a later cancel or detonation touches this
    // run's mines alone.
    currentBombs.clear();
    for (const miniboss::BombConfig& kind : bombConfigs) {
      // The amount is picked once for each kind, as the loop starts; a pick of 0 throws none of
      // that kind.
      for (int left = kind.spawnAmountRange.Pick(Rules()); left > 0; --left) {
        Bomb& bomb = kind.Take(bombSpawnPoint->WorldPosition(), bombSpawnAreaSize, bombMovingArea);
        bomb.SetUpMetric(damage, speed, difficulty);
        bomb.Activate();
        sfxShootBomb.PlaySound();
        if (auto* bullet = bomb.Get<BulletEnemy>()) bullet->SetDamage(Rounded(damage));
        // Stored before the wait below, so that a cancel during the delay also finds the newest
        // mine.
        currentBombs.emplace_back(&bomb);
        if (delayBetweenSpawn > 0) co_await Scaled(delayBetweenSpawn);
      }
    }
    StopIfExisted(effectSpawnBomb.Get());
  }

  void Detonate() {
    sfxDenonate.PlaySound();
    shakeOnDenonate.StartShake();
    PlayIfExisted(effectDenonate.Get());
    // The boss's height is read at the animation's trigger, not at the throw. At 0.1 a mine 3
    // units above or below it gets a delay of 0.3 seconds.
    for (Bomb* bomb : Bombs()) bomb->TriggerExplodeFrom(BodyPosition().y, delayExplosionByDistance);
  }

  // The plain pointers serve one loop and are not kept across a wait, as a mine may vanish in
  // between.
  std::vector<Bomb*> Bombs() const {  // those that no blast has cleared away
    std::vector<Bomb*> left;
    for (const LifeRef<Bomb>& bomb : currentBombs) {
      if (bomb) left.push_back(bomb.Get());
    }
    return left;
  }

  std::vector<LifeRef<Bomb>> currentBombs;
};
DESCRIBE(Boss3Attack3Bomb, bombConfigs, delayBetweenSpawn, effectSpawnBomb, bombSpawnPoint, bombSpawnAreaSize,
         sfxShootBomb, bombMovingArea, bombMovingDuration, denonateAnimHandler, delayExplosionByDistance,
         sfxDenonate, effectDenonate, shakeOnDenonate, delayFinishDuration);

}  // namespace
}  // namespace game::bosses
