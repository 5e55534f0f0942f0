// Bullets of the turrets' skills that have a will of their own.
#include "engine/draw/sprite.h"
#include "game/battle/enemies/older/async_behaviour.h"
#include "game/battle/enemies/turrets/turret.h"
#include "game/core/util/geometry.h"
#include "game/core/util/random_utility.h"

namespace game {

// Jerks to a point near by, curves to one beside the ship, and darts away in a line. It ignores how it is
// launched. Its right side leads.
class Skill3BulletSpiderElectricMove : public ZedoBullet {
 public:
  void Shot(const BulletLaunch&) override {
    if (flight.Running()) return engine::LogInfo("=============== errror " + Describe() + " already flies");
    flight = Run(MoveRoutine());
  }

 private:
  static constexpr float kLastSpeed = 10;

  engine::Routine MoveRoutine() {
    const float step = engine::Time().delta;  // of a curve, in each tick
    const Vec2 from = object->WorldPosition().XY();
    const Vec2 aside =
        from + Vec2{static_cast<float>(Rules().Range(-3, 3)), static_cast<float>(Rules().Range(-3, 3))};
    const std::vector<Vec2> first = VelmUtil::BezierPath2(from, aside, step, 1);
    const Vec2 near = GetPosAround();
    const std::vector<Vec2> second = VelmUtil::BezierPath2(aside, near, step, 1);
    co_await Move(first);
    co_await Move(second);
    // From the end to the point before it; the curve's last sample may lie on the end itself.
    const auto before = std::find_if(second.rbegin(), second.rend(),
                                     [&](Vec2 point) { return Distance(point, near) > 1e-3f; });
    co_await LastMove(before == second.rend() ? Vec2{0, -1} : Normalized(*before - near));
  }

  static Vec2 GetPosAround() {  // beside the ship
    return ShipPosition().XY() + Vec2{Rules().Range(-2.f, 2.f), Rules().Range(-2.f, 2.f)};
  }

  engine::Routine LastMove(Vec2 way) {
    Face(way);
    while (true) {
      object->SetWorldPosition(object->WorldPosition().XY() + way * (kLastSpeed * engine::Time().delta));
      co_await engine::NextTick();
    }
  }

  engine::Routine Move(const std::vector<Vec2>& points) {
    for (size_t i = 0; i + 1 < points.size(); ++i) {
      object->SetWorldPosition(points[i]);
      Face(points[i + 1] - points[i]);
      co_await engine::Until([] { return !engine::Time().Paused(); });
    }
    object->SetWorldPosition(points.back());
  }

  void Face(Vec2 way) { object->SetAngle(MathExtension::AngleDownTo(way) - 90); }

  engine::RunningRoutine flight;
};
DESCRIBE(Skill3BulletSpiderElectricMove);

// Stops at the height where the ship was when it was fired, swells, and bursts into a ring.
class BeeCannonSkill2BulletExploise : public AsyncBehaviour {
 public:
  std::vector<engine::PictureRef> sprBulllet;  // whole, then two stages of swelling
  Ref<engine::Sprite> spriteBullet;
  Ref<ZedoBaseShot> circleShot;
  Ref<ZedoBullExtMoveWithCondition> zedoBullExtMoveWithCondition;

  void Enabled() override {
    AsyncBehaviour::Enabled();
    spriteBullet->picture = sprBulllet.at(0);
    Run(Burst(ShipPosition().y));
  }

 private:
  static constexpr int kSwellTicks = 20, kTicksAStage = 5;

  engine::Routine Burst(float height) {
    co_await engine::Until([&] { return std::pow(object->WorldPosition().y - height, 2) < 0.5; });
    zedoBullExtMoveWithCondition->StopMove();
    for (int tick = 1; tick <= kSwellTicks; ++tick) {
      co_await engine::Until([] { return !engine::Time().Paused(); });
      object->SetScale(object->Scale() + Vec3{1, 1, 1} * engine::Time().delta);
      if (tick % kTicksAStage == 0 && tick < kSwellTicks)
        spriteBullet->picture = sprBulllet.at(tick / kTicksAStage - 1);
    }
    circleShot->Shot();
    object->SetActive(false);
  }
};
DESCRIBE(BeeCannonSkill2BulletExploise, sprBulllet, spriteBullet, circleShot, zedoBullExtMoveWithCondition);

// Gives the shots that a bullet carries the turrets' damage.
class GetDamageBeeCannon : public Component {
 public:
  std::vector<Ref<ZedoBaseShot>> zedoBaseShots;

  void Enabled() override {
    for (const Ref<ZedoBaseShot>& shot : zedoBaseShots) shot->SetDamage(SpecialTurrentBase::SharedDamage());
  }
};
DESCRIBE(GetDamageBeeCannon, zedoBaseShots);

}  // namespace game
