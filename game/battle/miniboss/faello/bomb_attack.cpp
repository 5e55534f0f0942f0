// Faello sows wandering bombs, waits, and sets them off: those at its own height first, the farthest above
// and below last.
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/miniboss/faello/wandering_bomb.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// Attack() goes through three stages that share currentBombs: Sow() adds to it, the last stage
// walks it twice, to warn and then to set off, and CleanUp() empties it. A bomb may be gone before
// its turn, so each use tests the reference first.
class MiniBoss003StateAttack3 : public MiniBossStateAttack {
 public:
  // Sowing.
  std::vector<BombConfig> bombConfigs;
  // Waited after each bomb, the last one too: five bombs at 1 put the waiting stage 5 seconds
  // after the first. At 0 they are all sown in one step.
  float delayBetweenSpawn = 1;
  Ref<Effect> effectSpawnBomb;
  Name animSpawnBomb;
  int animSpawnBombTrackIndex = 2;
  Ref<SceneObject> bombSpawnPoint;
  Vec3 bombSpawnAreaSize{1, 1, 1};
  SoundFxToPlay sfxShootBomb;
  float damageScale = 1;  // of bombs that are enemy bullets too
  // Waiting.
  Rect bombMovingArea{0, 0, 1, 1};
  float bombMovingDuration = 5;
  Name animWaiting;
  int animWaitingTrackIndex = 2;
  // Setting them off.
  Name animDenonate;
  int animDenonateTrackIndex = 2;
  // delayFinishDuration should outlast the latest explosion: 1 second at 0.1 a unit is enough for
  // bombs up to 10 units above or below.
  float animSpeedDenonate = 1, delayDenonateDuration = 1.2f, delayFinishDuration = 1;
  float delayExplosionByDistance = 0.1f;  // seconds for each unit of height between boss and bomb
  Ref<Effect> effectDenonate;
  SoundFxToPlay sfxDenonate;
  float vibrateDuration = 0.25f, vibrateStrength = 0.15f;
  int vibrateVibrato = 20;

  MiniBoss003StateAttack3() { raisesStartAttack = false; }

 protected:
  Routine Attack() override {
    Skeleton& skeleton = SkeletonAnimation();
    PlayLoop(animSpawnBomb, animSpawnBombTrackIndex);
    PlayIfExisted(effectSpawnBomb.Get());
    for (const BombConfig& config : bombConfigs) {
      // The amount is drawn once for each config; 0 sows none of it.
      for (int left = config.spawnAmountRange.Pick(Rules()); left > 0; --left) {
        Sow(config);
        if (delayBetweenSpawn > 0) co_await Seconds(delayBetweenSpawn);
      }
    }

    skeleton.Fade(animSpawnBombTrackIndex, kMix);
    StopIfExisted(effectSpawnBomb.Get());
    PlayLoop(animWaiting, animWaitingTrackIndex);
    co_await Seconds(bombMovingDuration);

    skeleton.Fade(animWaitingTrackIndex, kMix);
    skeleton.Play(animDenonate, {.track = animDenonateTrackIndex});
    // Queued behind the single play above, so the track empties after that animation and does not
    // cut it off.
    skeleton.QueueFade(animDenonateTrackIndex, kMix);
    // The speed belongs to the whole skeleton, not to one track, so it is set back after the
    // explosions, and in CleanUp() if the attack ends sooner.
    skeleton.speed = animSpeedDenonate;
    // The warning comes delayDenonateDuration ahead of the explosions, which leaves the player
    // that long to get clear.
    for (const LifeRef<Bomb>& bomb : currentBombs) {
      if (bomb) bomb->NotifyDanger();
    }
    PlayIfExisted(effectDenonate.Get());
    co_await Seconds(delayDenonateDuration);

    TessarCameraExtension::ShakePosition(nullptr, {0, vibrateDuration, vibrateStrength, vibrateVibrato},
                                         {.randomness = 360});
    sfxDenonate.PlaySound();
    for (const LifeRef<Bomb>& bomb : currentBombs) {
      // Height is measured from where the boss is now, not from where it sowed the bombs.
      if (bomb) bomb->TriggerExplodeFrom(BodyPosition().y, delayExplosionByDistance);
    }
    skeleton.speed = 1;
    co_await Seconds(delayFinishDuration);
  }

  // Repeats what Attack() undoes on its way, since the attack may be cut short at one of its
  // waits.
  void CleanUp() override {
    SkeletonAnimation().speed = 1;
    for (const int track : {animSpawnBombTrackIndex, animWaitingTrackIndex})
      SkeletonAnimation().Fade(track, kMix);
    // The list is taken out before the loop, so the member is already empty while the bombs
    // vanish, and the next attack starts without old ones.
    for (const LifeRef<Bomb>& bomb : std::exchange(currentBombs, {})) {
      if (bomb) bomb->Vanish();
    }
    StopIfExisted(effectSpawnBomb.Get());
    StopIfExisted(effectDenonate.Get());
  }

 private:
  using Bomb = MiniBoss003StateAttack3Bomb;
  static constexpr float kMix = 0.25f;

  void Sow(const BombConfig& config) {
    Bomb& bomb = config.Take(bombSpawnPoint->WorldPosition(), bombSpawnAreaSize, bombMovingArea);
    // Set before Activate(), so that the bomb does not start without its damage.
    bomb.SetUpDamage(static_cast<float>(context->BaseDamage()));
    bomb.Activate();
    sfxShootBomb.PlaySound();
    // Only some bombs carry a BulletEnemy; its damage is scaled by damageScale, apart from the
    // base damage given above.
    if (auto* bullet = bomb.Get<BulletEnemy>()) bullet->SetDamage(Damage(damageScale));
    currentBombs.emplace_back(&bomb);
  }

  std::vector<LifeRef<Bomb>> currentBombs;
};
DESCRIBE(MiniBoss003StateAttack3, bombConfigs, delayBetweenSpawn, effectSpawnBomb, animSpawnBomb,
         animSpawnBombTrackIndex, bombSpawnPoint, bombSpawnAreaSize, sfxShootBomb, damageScale,
         bombMovingArea, bombMovingDuration, animWaiting, animWaitingTrackIndex, animDenonate,
         animDenonateTrackIndex, animSpeedDenonate, delayDenonateDuration, delayFinishDuration,
         delayExplosionByDistance, effectDenonate, sfxDenonate, vibrateDuration, vibrateStrength,
         vibrateVibrato);

}  // namespace
}  // namespace game::miniboss
