// All pattern bullets in flight. A bullet is an ordinary pooled object; its flight state is a plain record
// here, and one loop a tick moves them all and releases the expired ones. A record is dropped when its
// bullet returns to the pool, so no state leaks into the next flight.
#pragma once

#include "game/battle/bullets/shots/zedo_services.h"

namespace game {

class ZedoBullet;

enum class BulletWave : uint8_t { None, Sine, Cosine };

// How a bullet is launched.
struct BulletLaunch {
  float speed = 5;  // units a second
  float angle = 0;
  float accelSpeed = 0, accelTurn = 0;  // what speed and angle gain in a second
  float clampSpeed = 0;                 // minimum speed; 0: none
  bool homing = false;                  // turns to the target, and to nothing else
  LifeRef<SceneObject> homingTarget = {};
  float homingAngleSpeed = 0;  // degrees a second
  BulletWave wave = BulletWave::None;
  float waveSpeed = 0, waveRangeSize = 0;  // in hundredths of a radian a tick, and in degrees
  bool pauseAndResume = false;             // stands still between these ages
  float pauseTime = 0, resumeTime = 0;
  bool resetOnResume = false;  // and flies on as it was launched, without gaining speed
  ZedoUtil::AXIS axis = ZedoUtil::AXIS::X_AND_Y;
  // Others may change its speed as it flies, by ZedoBullet::speedMutation, and up to a higher limit.
  bool mutates = false;
  bool isOverrideMove = false;  // something else moves it; it only turns
  SceneObject* parent = nullptr;
};

class BulletFlight : public engine::Service<BulletFlight> {
 public:
  BulletFlight();
  static BulletFlight& Made();  // the game's instance, created on first use

  void Launch(ZedoBullet& bullet, const BulletLaunch& how);  // its first step is made at once
  void ReleaseAfter(ZedoBullet& bullet, float seconds);      // by the shot that owns it
  void Stop(ZedoBullet& bullet);                             // it stays where it is until it is released
  void Leave(ZedoBullet& bullet);
  int Count() const { return static_cast<int>(records.size()) - gone; }

 private:
  enum class Turn : uint8_t { Straight, Steady, Homing, Sine, Cosine };
  struct Record {
    ZedoBullet* bullet = nullptr;  // null: a removed record
    SceneObject* object = nullptr;
    int64_t launched = 0;  // the tick
    Turn turn = Turn::Straight;
    bool stopped = false, pauses = false, resets = false, mutates = false, overridden = false;
    bool inDepth = false, spins = false;
    float sideLimit = kNever, heightLimit = kNever;  // beyond them it is gone
    float age = 0, releaseAt = kNever;
    float speed = 0, accelSpeed = 0, accelTurn = 0, least = 0, added = 0;
    float angle = 0, waveSpeed = 0, waveRange = 0, frame = 0;
    float homingSpeed = 0;
    LifeRef<SceneObject> target;
    float pauseTime = 0, resumeTime = 0, launchSpeed = 0;
  };
  static constexpr float kNever = 1e30f;

  void Tick();
  static void Steer(Record& record, float delta);
  static void Fly(Record& record, float delta);
  static bool IsOutside(const Record& record);
  Record& Of(ZedoBullet& bullet);

  std::vector<Record> records;  // in the order of their launch
  std::vector<LifeRef<ZedoBullet>> due, outside;
  int gone = 0;
};

}  // namespace game
