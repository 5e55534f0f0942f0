// A wave of sound that grows and gains speed with the way it has come, and bounces off the edges of the play
// area. The BulletEnemy beside it hurts. Its lower side leads.
#pragma once

#include "engine/particles/effect.h"
#include "game/battle/field/damage.h"
#include "game/fx/sound_fx.h"

namespace game::miniboss {

class MiniBoss005BulletSonicWave : public Component {
 public:
  // Whoever launches it may set these first. The increases are for each world unit.
  float initScale = 0.05f, increaseScaleOverDistance = 0.01f;
  float initSpeed = 3, increaseSpeedOverDistance = 0.1f;
  float existDistance = 30;  // the first bounce beyond it is its last
  engine::Ref<engine::Effect> effectCollideBound;
  SoundFxToPlay sfxStartShoot, sfxBounce;

  void SetUpDamage(int damage) { Get<ISetDamage>()->SetDamage(damage); }
  void StartShoot(Vec2 direction);
  void StartShoot() { StartShoot(shootDirection); }

  void Step() override;

 private:
  bool Reflect();  // false if it is not leaving the area
  void OnHitBoundary();
  void Fly();
  void FaceAhead();

  Vec2 shootDirection;
  float currentSpeed = 0, traveledDistance = 0;
  engine::Rect boundary;
};

}  // namespace game::miniboss
