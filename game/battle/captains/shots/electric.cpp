/*
 * Makes the balls that captain 23's shots send out, and the lightning between two objects. A shot
 * takes a ball from the pool, gives it its damage and then calls its Init, which sets it moving.
 * One kind flies to where the ship was at that moment, joins the captain's net on arrival, and
 * leaves it on touch, timeout or disabling. The other kind falls, shrinks and fires its patterns.
 * A lightning line follows its two ends by copying their positions at each update.
 */
#include "game/battle/captains/shots/electric.h"

#include "engine/tween/tween.h"
#include "game/battle/captains/kinds/captain_23.h"
#include "game/battle/captains/shots/lasting_bullet.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/pools/pool_by_id.h"
#include "game/core/util/geometry.h"

namespace game::captains {

using namespace engine;

DESCRIBE(LineElectricCaptain23, edgeCollider2D, lineRenderers);

void LineElectricCaptain23::AddLinePos(std::array<Ref<SceneObject>, 2> ends) {
  v = std::move(ends);
  // Places the line at once; otherwise it would keep its former points until the next update.
  Update();
}

void LineElectricCaptain23::Update() {
  if (!v[0] || !v[1]) return;
  const Vec3 from = v[0]->WorldPosition(), to = v[1]->WorldPosition();
  for (const Ref<Line>& line : lineRenderers) line->points = {from, to};
  edgeCollider2D->points = {from.XY(), to.XY()};
}

class BulletElectricCaptain23 : public LastingBullet {
 public:
  BulletElectricCaptain23() : LastingBullet(0.5f) {}
};
DESCRIBE(BulletElectricCaptain23);

// Flies to where the ship is, and is a knot of its captain's net until its time is over.
class ElectricBulletCaptain23 : public Component {
 public:
  Vec2 speed;  // stored only: all balls approach at one pace

  void Init(Captain23* owner) {
    captain = owner;
    // Balls are pooled, so the flags and the clock must be set anew for each life. The five
    // seconds include the flight.
    isLive = isMove = true;
    timeAlive = 5;
    Tween(object).ScaleTo(1, 0.1f);
    target = VelmUtil::GetPosOnScreenWithBasePos(ShipPosition());
  }

  void Update() override {
    if (!isLive || Time().Paused()) return;
    const Vec2 at = object->WorldPosition().XY(), distance = target - at;
    if (std::abs(distance.x) > 0.01f || std::abs(distance.y) > 0.01f) {
      // A step is at most 0.2 units per update and never longer than the way left: from 0.5 away
      // the steps are 0.2, 0.2 and 0.1.
      object->SetWorldPosition(at + Normalized(distance) * std::min(Length(distance), 0.2f));
    } else if (std::exchange(isMove, false) && captain) {
      captain->AddBulletLightning(*object);
    }
    if ((timeAlive -= Time().delta) > 0) return;
    LogInfo("time out " + object->Describe());
    BulletTimeOut();
  }
  void Touched(const Contact& contact) override {
    if (isLive && contact.object.tag == "Player") BulletTimeOut();
  }
  void Disabled() override { LeaveNet(); }  // a bomb or a shield has taken it

 private:
  void BulletTimeOut() {
    // The ball leaves the net at once, while it is still shrinking. Disabling it afterwards calls
    // LeaveNet again, which then does nothing because isLive is already false.
    Tween(object).ScaleTo(0, 0.1f).OnEnd(this, [this] { object->SetActive(false); });
    LeaveNet();
  }
  void LeaveNet() {
    if (std::exchange(isLive, false) && captain) captain->RemoveBulletLightning(*object);
  }

  LifeRef<Captain23> captain;
  bool isLive = false, isMove = false;
  float timeAlive = 0;
  Vec2 target;
};
DESCRIBE(ElectricBulletCaptain23, speed);

// Falls a random way and bursts. The burst's patterns must fire at once.
class ElectricBulletExploiseCaptain23 : public Component {
 public:
  Ref<CaptainAttackBase> captainAttackBase;

  void Init(Vec2 start) {
    object->SetScale(1);
    captainAttackBase->SetDamage(Get<IGetDamage>()->GetDamage());
    // Only the height is used. The fall goes at 10 units a second, so a drop of 5 takes half a
    // second.
    const Vec2 targetPos = VelmUtil::GetPosOnScreenWithBasePos(start - Vec2{0, Rules().Range(2.f, 10.f)});
    Run(Fall(targetPos.y, (start.y - targetPos.y) / 10));
  }

 private:
  Routine Fall(float y, float seconds) {
    co_await Tween(object).InWorld().MoveYTo(y, seconds);
    co_await Seconds(0.2f);
    co_await Tween(object).ScaleTo(0.2f, 0.1f);
    captainAttackBase->Fire();
    object->SetActive(false);
  }
};
DESCRIBE(ElectricBulletExploiseCaptain23, captainAttackBase);

// One ball for each shot; the ball moves by itself.
class BallShot : public ZedoBaseShot {
 protected:
  SceneObject& TakeBall() {
    ZedoBaseShot::ActualShot();
    SceneObject& ball = PoolByID::Instance()->GetInstance(*bulletTemplate, object->WorldPosition(), Quat());
    // This must come before the caller's Init, which may read the damage from the ball.
    if (auto* hurts = ball.Get<BulletEnemy>()) hurts->SetDamage(static_cast<int>(damage));
    return ball;
  }
};

class ZedoShootSkill2Captain23 : public BallShot {
  void ActualShot() override {
    TakeBall().Get<ElectricBulletCaptain23>()->Init(object->GetAbove<Captain23>());
  }
};
DESCRIBE(ZedoShootSkill2Captain23);

class ZedoShootSkill3Captain23 : public BallShot {
  void ActualShot() override {
    TakeBall().Get<ElectricBulletExploiseCaptain23>()->Init(object->WorldPosition().XY());
  }
};
DESCRIBE(ZedoShootSkill3Captain23);

}  // namespace game::captains
