/*
 * Fires rings of bullets and moves them from one central list. Gun checks its input and starts
 * Fire, which after the delay spawns the ring, hands each bullet its damage and registers a flight
 * for it. Update then carries the bullets outward and switches each off when its time is up.
 * KtForwardMoveBullet follows the same speed curve without the list.
 */
#include "game/battle/enemies/attack/kt_gun_common.h"

#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "engine/value/format.h"

namespace game {

DESCRIBE(KtGunCommon, bullets);
DESCRIBE(KtForwardBullet, timeLife);
DESCRIBE(KtForwardMoveBullet, speed, Setup);

namespace {
// Grows with the square of the age: with speed 2 a bullet does 2 units a second after one second
// and 18 after three.
float SpeedAt(float age, float speed) { return age * age * speed; }
}  // namespace

void KtForwardMoveBullet::Update() {
  const float delta = engine::Time().delta;
  age += delta;
  object->SetWorldPosition(object->WorldPosition() + object->Up() * (SpeedAt(age, speed) * delta));
}

void KtForwardBullet::Touched(const engine::Contact& contact) {
  if (contact.object.tag == "Player") object->SetActive(false);
}

void KtGunCommon::Gun(int index, int number, float speed, float damage, Vec3 pos, float delay) {
  if (index < 0 || index >= static_cast<int>(bullets.size()))
    return engine::LogWarning(
        engine::Format("Error index bullet!!! {0} has no bullet {1}", Describe(), index));
  Run(Fire(index, std::clamp(number, 2, 30), speed, damage, pos, delay));
}

engine::Routine KtGunCommon::Fire(int index, int number, float speed, float damage, Vec3 pos, float delay) {
  if (delay > 0) co_await engine::RealSeconds(delay);
  for (int i = 0; i < number; ++i) {
    // Divides by the count, so 4 bullets leave at 0, 90, 180 and 270 degrees and the last does not
    // cover the first.
    const float angle = static_cast<float>(i) * 360 / static_cast<float>(number);
    SceneObject& bullet = engine::Spawn(*bullets[index], {.angle = angle, .inWorld = pos});
    if (auto* hurts = bullet.Get<ISetDamage>()) hurts->SetDamage(static_cast<int>(damage));
    AddMoveData(bullet, {engine::Turned({0, 1}, angle), speed});
  }
}

void KtGunCommon::AddMoveData(SceneObject& bullet, const MoveData& moveData) {
  flights.push_back({&bullet, bullet.WorldPosition(), moveData});
}

void KtGunCommon::Update() {
  const float delta = engine::Time().delta;
  for (Flight& flight : flights) {
    if (!flight.bullet) continue;
    MoveData& way = flight.way;
    way.timelife -= delta;
    way.timeCounter += delta;
    flight.at += way.direct * (SpeedAt(way.timeCounter, way.speed) * delta);
    flight.bullet->SetWorldPosition(flight.at);
    if (way.timelife <= 0) flight.bullet->SetActive(false);
  }
  // Erasing waits until the loop is over, as it would invalidate the iteration.
  std::erase_if(flights, [](const Flight& flight) { return !flight.bullet; });
}

}  // namespace game
