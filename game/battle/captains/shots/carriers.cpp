// The bullets of the captains 33 and 34 that spray, burst or grow.
#include "engine/tween/tween.h"
#include "game/battle/bullets/patterns/random_shots.h"
#include "game/battle/bullets/patterns/stream_shots.h"
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/captains/shots/play_box.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"

namespace game::captains {

using namespace engine;

namespace {

// A burst is an enemy bullet with a shot controller that starts a moment after it is enabled.
void ArmBurst(SceneObject* burst, int damage) {
  if (!burst) return;
  burst->Get<BulletEnemy>()->SetDamage(damage);
  burst->Get<ZedoShotCtrl>()->SetDamageForShotList(damage);
}

Vec2 WayToShip(const SceneObject& from) { return Normalized((ShipPosition() - from.WorldPosition()).XY()); }

void MoveAlongOwnAxes(SceneObject& object, Vec2 way) {
  object.SetWorldPosition(object.WorldPosition() + Vec3(Turned(way, object.WorldAngle())));
}

}  // namespace

// --- Captain 33 ---

// Sprays to both sides at a fixed rate.
class Bullet2Captain33 : public Component {
 public:
  Ref<ZedoRandomShot> zedoRandomShotL, zedoRandomShotR;
  std::array<float, 4> timecountDowns{};  // seconds between two bullets, by level

  void Enabled() override { Run(Spray()); }

 private:
  static constexpr int kLvIndex = 3;

  Routine Spray() {
    co_await Seconds(0.3f);
    for (const Ref<ZedoRandomShot>& shot : {zedoRandomShotL, zedoRandomShotR}) {
      // On a bullet: that has been given its damage only after it was enabled.
      if (auto* carrier = Get<IGetDamage>()) shot->SetDamage(carrier->GetDamage());
      shot->randomDelayMin = shot->randomDelayMax = timecountDowns[kLvIndex];
      shot->CancelShot();
      shot->Shot();
    }
  }
};
DESCRIBE(Bullet2Captain33, zedoRandomShotL, zedoRandomShotR, timecountDowns);

// The burst at the end of each bullet's life hits as hard as the bullet.
class Captain33ExtHomingShot : public ZedoHomingShot {
 public:
  void Created() override {
    ZedoHomingShot::Created();
    onReleaseBullet.Add(this, [this](SceneObject* burst) { ArmBurst(burst, static_cast<int>(damage)); });
  }
};
DESCRIBE(Captain33ExtHomingShot);

// --- Captain 34 ---

// Drifts down, turns to the ship two or three times and whenever it strays, then bursts.
class Bullet4Captain34RandomMove : public Component {
 public:
  TemplateRef gobExploise;
  int damage = 0;

  void Enabled() override {
    const int timeChange = 2 + Rules().Below(2);
    speed = {static_cast<float>(Rules().Below(4) - 2), -4.5f};
    Run(Hunt(timeChange));
  }
  void Update() override {
    MoveAlongOwnAxes(*object, speed * (Time().delta * 1.2f));
    if (IsOutOfPlayBox(object->WorldPosition())) GetSpeed();
  }

  void GetSpeed() { speed = WayToShip(*object) * 5; }
  void Exploise() {
    LogInfo("exploise " + object->Describe());
    speed = {};
    Tween(object).ScaleTo(2, 0.2f).OnEnd(this, [this] {
      object->SetActive(false);
      ArmBurst(SpecialEnemyHelper::Show(gobExploise, object->WorldPosition()), damage);
    });
  }

 private:
  Routine Hunt(int timeChange) {
    co_await Seconds(Rules().Range(1.5f, 2.5f));
    for (; timeChange > 0; --timeChange) {
      co_await Seconds(Rules().Range(1.f, 2.f));
      GetSpeed();
    }
    Exploise();
  }

  Vec2 speed;
};
DESCRIBE(Bullet4Captain34RandomMove, gobExploise);

class BulletEnemy4Captain34Extens : public BulletEnemy {
 public:
  Ref<Bullet4Captain34RandomMove> captain34RandomMove;

  void SetDamage(int to) override { damage = captain34RandomMove->damage = to; }
};
DESCRIBE(BulletEnemy4Captain34Extens, captain34RandomMove);

// Grows from nothing and spins. Its way turns with the spin, so by itself it flies a small loop.
class BulletWheelScale : public Component {
 public:
  void Enabled() override { dir = WayToShip(*object); }
  void Update() override {
    const float delta = Time().delta;
    object->SetScale(object->Scale() + Vec3{delta, delta, delta});
    object->SetAngle(object->Angle() + 300 * delta);
    MoveAlongOwnAxes(*object, dir * delta);
  }
  void Disabled() override { object->SetScale(0); }

 private:
  Vec2 dir;
};
DESCRIBE(BulletWheelScale);

}  // namespace game::captains
