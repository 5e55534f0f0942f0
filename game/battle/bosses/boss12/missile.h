// Optobuz's missile flies in two ways: out of a pod and off the screen, or as a strike that waits beside its
// warning, dashes onto it and explodes.
#pragma once

#include "engine/collision/contact.h"
#include "game/battle/bosses/boss12/artillery.h"

namespace game::bosses {

// Shows a crosshair, then the line that the missile will come along, then a mark that runs down that line.
class Boss12MissileTargetNotification : public Component {
 public:
  Ref<Sprite> rendererSmallCrosshair, rendererLargeCrosshair;  // the large one tells of a ring of bullets
  Ref<Sprite> lineDirectionFrom, lineCountdown;
  float durationShowSprite = 1, durationCountdown = 1, countdownStartDistance = 1;
  Easing easeBlinkSprite = Curve(1);
  SoundFxToPlay sfxStartNotify;

  RunningTween StartNotify(Vec2 position, Vec2 fromDirection, bool isShootBulletAfterExplode, float speed);
  void HideNotify() { object->SetActive(false); }  // which ends its tween too
};

class Boss12Missile : public Component, public IAffectedByBoosterBomb {
 public:
  // What all missiles of one attack share.
  struct GeneralConfig {
    // The launch. Offsets are from the right pod.
    TemplateRef prefabVfxStartFly, prefabVfxTurnFly;
    SoundFxToPlay sfxStartFly;
    Vec2 offsetToTurningPoint{0, -1}, offsetToVanishPoint{1, 0};
    float durationToTurningPoint = 1, durationToVanishPoint = 1;
    Easing easeMoveToTurningPoint = Ease::Linear, easeMoveToVanishPoint = Ease::Linear;

    // The strike.
    TemplateRef prefabTargetNotification, prefabVfxExplode;
    float distanceStartFromShootEnd = 5;
    float durationShoot = 0.1f;  // at any speed
    Easing easeShoot = Ease::Linear;
    float explodeRadius = 0.5f;
    LayerMask explodeCheckLayer;
    SoundFxToPlay sfxStartShoot, sfxExplode;
    ShakingConfig shakeOnExplode;

    // Its ring of bullets.
    float levelIncreaseRatePerDifficulty = 10, bulletDamageScale = 0.25f;
    std::vector<int> bulletNumEachLevel{4, 8, 8, 16};
    std::vector<float> bulletBaseSpeedEachLevel{1, 1, 1.2f, 1.2f, 1.5f, 1.5f};

    std::optional<size_t> BulletLevel(float difficulty) const {
      return RingLevel(difficulty, levelIncreaseRatePerDifficulty, bulletNumEachLevel);
    }
    bool CheckIsShootBullet(float difficulty) const { return BulletLevel(difficulty).has_value(); }
  };
  using SharedConfig = std::shared_ptr<const GeneralConfig>;  // a missile may outlive its boss

  Ref<ZedoNwayShot> shooter;
  Ref<Trail> trail;
  float delayDeactive = 0.1f;  // after its explosion

  void SetUpMetric(float newDamage, float newSpeed, float newDifficulty, SharedConfig newConfig);
  void StartFly(Vec2 startPosition, Vec2 turningPoint, Vec2 vanishPoint);
  // `onExploded` is told of an explosion and of a hit on the ship, not of Cancel.
  void StartAimShoot(Vec2 shootEndPosition, Vec2 shootFromDirection,
                     engine::Callback<Boss12Missile*> onExploded);
  void Cancel() { object->SetActive(false); }

  void OnBoosterBombExplodeHit() override { Cancel(); }
  void Touched(const Contact& contact) override;
  void Disabled() override;

 private:
  Routine Fly(Vec2 turningPoint, Vec2 vanishPoint);
  Routine Strike(Vec2 end, Vec2 direction);
  void Explode();
  void Place(Vec2 at, Vec2 heading);
  void ShowEffect(const TemplateRef& effect) const;
  void HideWarning();
  void StopTrail();

  float damage = 1, speed = 1, difficulty = 1;
  SharedConfig config;
  LifeRef<Boss12MissileTargetNotification> targetNotification;
  engine::Callback<Boss12Missile*> callbackOnExploded;
  bool isFlying = false;
};

}  // namespace game::bosses
