/*
 * Launches 10,000 pooled bullets at a ship's surroundings and times a whole game tick against a
 * plain loop over an array. HowToFly() and PlaceOf() give both sides the same launches from the
 * same index. The ship must exist before the bullets, because the homing ones are given it as
 * their target.
 */
#include "bench/bench.h"
#include "engine/collision/collisions.h"
#include "engine/object/template.h"
#include "game/battle/bullets/shots/zedo_bullet.h"

using namespace game;

// The game's own bullets, all over the screen, and a ship among them. A third turns, homes or waves. The
// reference flies the same ways with nothing but an array, and looks whether they touch a circle.
namespace {
constexpr int kBullets = 10'000;
constexpr float kTick = engine::Clock::kTick, kReach = 0.17f;
constexpr engine::Vec2 kShip{0, -4};

// Of nine bullets in a row one turns, one homes, one waves and six fly straight. As 37 and 360
// have no common divisor, 360 bullets in a row have 360 different angles.
BulletLaunch HowToFly(int i, SceneObject* ship) {
  BulletLaunch how{.speed = 0.05f + 0.01f * static_cast<float>(i % 7),
                   .angle = static_cast<float>(i * 37 % 360)};
  if (i % 9 == 0) how.accelTurn = 40;
  if (i % 9 == 1) how.homing = true, how.homingTarget = ship, how.homingAngleSpeed = 30;
  if (i % 9 == 2) how.wave = BulletWave::Sine, how.waveSpeed = 8, how.waveRangeSize = 60;
  return how;
}
// A grid of 100 by 100, from (-3.5, -6) to (3.43, 5.88).
engine::Vec2 PlaceOf(int i) {
  return {static_cast<float>(i % 100) * 0.07f - 3.5f, static_cast<float>(i / 100) * 0.12f - 6};
}

struct Bare {
  struct Bullet {
    engine::Vec2 at, way;  // units, and each tick
    // The constructor fills these by position, so their order must match the list there.
    float angle, speed, turn, homing, waveSpeed, waveRange, frame = 0;
  };
  std::vector<Bullet> bullets;
  int hits = 0;

  // Angle 0 flies up and 90 to the left.
  static void Head(Bullet& bullet, float angle) {
    const float radians = angle * engine::kRadians;
    bullet.way = engine::Vec2{-std::sin(radians), std::cos(radians)} * (bullet.speed * kTick);
  }
  Bare() {
    for (int i = 0; i < kBullets; ++i) {
      // No ship is needed: this side reads only the homing speed and aims at kShip.
      const BulletLaunch how = HowToFly(i, nullptr);
      bullets.push_back({PlaceOf(i),
                         {},
                         how.angle,
                         how.speed,
                         how.accelTurn,
                         how.homingAngleSpeed,
                         how.waveSpeed / 100,
                         how.waveRangeSize / 2});
      Head(bullets.back(), how.angle);
    }
  }
  void Tick() {
    for (Bullet& bullet : bullets) {
      if (bullet.homing > 0) {
        const engine::Vec2 way = kShip - bullet.at;
        // The inverse of Head(): a target straight up gives 0, one to the left 90. The new angle
        // is kept, so the turn goes on from it at the next tick.
        Head(bullet, bullet.angle = engine::TurnTowards(
                         bullet.angle, std::atan2(-way.x, way.y) * engine::kDegrees, bullet.homing * kTick));
      } else if (bullet.waveRange > 0) {
        // The kept angle stays as it is, so the bullet swings about its first course: 60 / 2 = 30
        // degrees to either side, at 0.08 radians a tick, about 79 ticks for a full swing.
        Head(bullet, bullet.angle + bullet.waveRange * std::sin(bullet.waveSpeed * bullet.frame++));
      } else if (bullet.turn != 0) {
        Head(bullet, bullet.angle += bullet.turn * kTick);
      }
      bullet.at += bullet.way;
      hits += LengthSquared(bullet.at - kShip) < kReach * kReach;
    }
  }
};
}  // namespace

BENCH(PatternBulletsInFlight, 10) {
  engine::Game game;
  game.Add<engine::Collisions>();
  SceneObject& ship = engine::MakeObject("ship", {.position = kShip, .active = false});
  ship.tag = "Player";
  ship.layer.number = static_cast<uint8_t>(engine::Layers::Get().Find("Player"));
  ship.Add<engine::CircleCollider>().radius = 0.1f;
  ship.SetActive(true);
  const engine::TemplateRef source("bullets/ember");
  for (int i = 0; i < kBullets; ++i) {
    ZedoObjectPool::Instance()
        ->GetObject(&*source, PlaceOf(i), {})
        ->Get<ZedoBullet>()
        ->Shot(HowToFly(i, &ship));
  }
  game.Run(10);

  Bare bare;
  const bench::Times times = bench::Compare([&] { game.Tick(); }, [&] { bare.Tick(); });
  bench::Keep(bare.hits);
  // Seconds times 6000 are percent of 1/60 s: 0.001 s gives 6 %.
  std::printf(
      "  a tick: %.0f us, %.1f %% of 1/60 s; with an array alone %.0f us; "
      "%d still fly\n",
      times.measured * 1e6, times.measured * 6000, times.reference * 1e6, BulletFlight::Get().Count());
  return times.Ratio();
}
