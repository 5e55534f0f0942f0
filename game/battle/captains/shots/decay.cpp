// Captain 24's spores and acid clouds.
#include "engine/draw/sprite.h"
#include "engine/tween/tween.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/captains/shots/lasting_bullet.h"
#include "game/battle/captains/shots/play_box.h"
#include "game/battle/enemies/special/special_enemy_helper.h"

namespace game::captains {

using namespace engine;

// Fires its own pattern four seconds after it has been given its damage.
class BulletDecayCaptain24 : public LastingBullet {
 public:
  Ref<ZedoShotCtrl> zedoRandomShoot;

  BulletDecayCaptain24() : LastingBullet(0.3f) {}
  void Enabled() override {
    BulletEnemy::Enabled();
    Run(Burst());
  }

 private:
  Routine Burst() {
    co_await Until([this] { return damage > 0; });
    co_await Seconds(4);
    zedoRandomShoot->SetDamageForShotList(damage);  // only now: when it was enabled it had its last life's
    zedoRandomShoot->StartShotRoutine();
  }
};
DESCRIBE(BulletDecayCaptain24, zedoRandomShoot);

class CheckBulletOutScreen : public Component {
 public:
  void Update() override {
    if (IsOutOfPlayBox(object->WorldPosition())) object->SetActive(false);
  }
};
DESCRIBE(CheckBulletOutScreen);

// Stops its bullet at the edge, where it decays over a wider circle.
class CheckBulletOutScreenCaptain24 : public CheckBulletOutScreen {
 public:
  Ref<Sprite> spriteRenderer;
  Ref<Collider> colliderDecay;

  void Enabled() override {
    isLive = true;
    colliderDecay->SetEnabled(false);
    spriteRenderer->color = Color();
  }
  void Update() override {
    if (isLive && IsOutOfPlayBox(object->WorldPosition(), 0.1f)) Run(Decay());
  }

 private:
  Routine Decay() {
    isLive = false;
    co_await EndOfFrame();
    colliderDecay->SetEnabled(true);
    Get<ZedoBullet>()->Halt();
    co_await Seconds(0.3f);
    Tween(spriteRenderer).To(&Sprite::color, KtCommonDatas::WhiteAlphaZeroColor, 0.3f);
    co_await Seconds(1.5f);
    object->SetActive(false);
  }
  bool isLive = false;
};
DESCRIBE(CheckBulletOutScreenCaptain24, spriteRenderer, colliderDecay);

// Hurts the ship ten times a second while it is inside.
class EnemyBulletDecayArea : public BulletEnemy {
 public:
  float radius = 1;   // its scale, and so its diameter
  float timeOut = 3;  // seconds

  void Created() override { object->SetScale(radius); }
  void Enabled() override {
    StartAxit();
    Every(0.1f, &EnemyBulletDecayArea::StartAxit);
    After(timeOut, &EnemyBulletDecayArea::DisableMe);
  }
  void Disabled() override { CancelAll(); }

  void StartAxit() {
    SpecialEnemyHelper::HurtShipIn(Probe::Circle(object->WorldPosition().XY(), radius / 2),
                                   static_cast<float>(damage));
  }
  void DisableMe() { object->SetActive(false); }
};
DESCRIBE(EnemyBulletDecayArea, radius, timeOut);

}  // namespace game::captains
