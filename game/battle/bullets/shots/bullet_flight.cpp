/*
 * Moves launched bullets tick by tick and ends their flight. A bullet keeps the index of its
 * record in inFlight, so a record may move only if that index is changed with it. Launch fills the
 * record and makes the first step; from then on Tick ages it, and Fly steers and moves it. Leave
 * only marks a record, and the next Tick closes the gap. Expired and outside bullets are collected
 * during the loop and dealt with after it, when the list is whole again.
 */
#include "game/battle/bullets/shots/bullet_flight.h"

#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"

namespace game {

using engine::Quat;

BulletFlight::BulletFlight() {
  // After the routines, so that a volley's first step and this one don't fall into one tick.
  engine::App().On(engine::Phase::Routines, Callback<>(this, &BulletFlight::Tick));
}
BulletFlight& BulletFlight::Made() { return Exists() ? Get() : engine::App().Add<BulletFlight>(); }

// Finds the bullet's record or appends a new one. The reference points into the vector, so it must
// not be kept past the next append.
BulletFlight::Record& BulletFlight::Of(ZedoBullet& bullet) {
  if (bullet.inFlight < 0) {
    bullet.inFlight = static_cast<int>(records.size());
    Record& record = records.emplace_back();
    record.bullet = &bullet;
    record.object = bullet.object;
    record.launched = engine::Time().tick;
    // A record made by ReleaseAfter before any launch ages but does not move; Launch clears this.
    record.stopped = true;
  }
  return records[bullet.inFlight];
}

void BulletFlight::Launch(ZedoBullet& bullet, const BulletLaunch& how) {
  Record& record = Of(bullet);
  record.stopped = false;
  record.speed = record.launchSpeed = how.speed;
  record.accelSpeed = how.accelSpeed;
  record.accelTurn = how.accelTurn;
  record.least = how.clampSpeed;
  record.added = bullet.extSpeedAdd;
  record.mutates = how.mutates;
  record.overridden = how.isOverrideMove;
  record.spins = bullet.visualContainer && bullet.visualTurnSpin != 0;
  record.inDepth = how.axis == ZedoUtil::AXIS::X_AND_Z;
  record.angle = how.angle;
  if (how.homing) {
    record.turn = Turn::Homing;
    record.target = how.homingTarget;
    record.homingSpeed = how.homingAngleSpeed;
  } else if (how.wave != BulletWave::None) {
    record.turn = how.wave == BulletWave::Sine ? Turn::Sine : Turn::Cosine;
    // From hundredths of a radian to radians: 50 becomes 0.5 a step.
    record.waveSpeed = how.waveSpeed / 100;
    // The range is the full width of the swing and half of it the amplitude: 40 swings 20 to
    // either side.
    record.waveRange = how.waveRangeSize / 2;
  } else {
    record.turn = how.accelTurn != 0 ? Turn::Steady : Turn::Straight;
  }
  // A pause that starts below 0 or does not end after it starts is ignored.
  record.pauses = how.pauseAndResume && how.pauseTime >= 0 && how.resumeTime > how.pauseTime;
  record.pauseTime = how.pauseTime;
  record.resumeTime = how.resumeTime;
  record.resets = how.resetOnResume;
  // Where both limits stay kNever, Tick skips the test for being outside.
  if (const auto* falling = bullet.object->GetBelow<EBull>()) {
    record.sideLimit = falling->SideLimit();
    record.heightLimit = falling->HeightLimit();
  }

  if (record.inDepth) {
    // Negated, because a positive angle leans towards negative x in both planes, as the headings
    // in Steer do.
    ZedoTransformExtention::SetEulerAnglesY(*bullet.object, -how.angle);
  } else {
    bullet.object->SetWorldRotation(Quat::Angle(how.angle));
  }
  if (how.parent) bullet.object->SetParent(how.parent);
  Fly(record, ZedoTimer::Instance()->DeltaTime());
}

void BulletFlight::ReleaseAfter(ZedoBullet& bullet, float seconds) {
  Record& record = Of(bullet);
  // Counted from now in the bullet's own age, which also runs while it pauses or is stopped. A
  // later call replaces an earlier one.
  record.releaseAt = record.age + seconds;
}
void BulletFlight::Stop(ZedoBullet& bullet) {
  if (bullet.inFlight >= 0) records[bullet.inFlight].stopped = true;
}
void BulletFlight::Leave(ZedoBullet& bullet) {
  if (bullet.inFlight < 0) return;
  // Erasing here would shift the records behind it and break their bullets' indexes. Until Tick
  // drops the record, `gone` keeps Count right.
  records[bullet.inFlight].bullet = nullptr;
  bullet.inFlight = -1;
  ++gone;
}

void BulletFlight::Tick() {
  if (records.empty()) return;
  const float delta = ZedoTimer::Instance()->DeltaTime();
  const int64_t tick = engine::Time().tick;
  size_t kept = 0;
  for (size_t i = 0; i < records.size(); ++i) {
    if (!records[i].bullet) continue;
    // Closes gaps in place and keeps the order: if record 1 of 0 to 3 is gone, 2 moves to 1 and 3
    // to 2, and both bullets learn their new index.
    if (kept != i) {
      records[kept] = records[i];
      records[kept].bullet->inFlight = static_cast<int>(kept);
    }
    Record& record = records[kept++];
    // Launch has already made this tick's step.
    if (record.launched == tick) continue;
    record.age += delta;
    if (record.pauses && record.age >= record.pauseTime && record.age < record.resumeTime) {
      // Without acceleration, the bullet goes on at its launch speed when the pause ends.
      if (record.resets) record.speed = record.launchSpeed, record.accelSpeed = 0;
    } else if (!record.stopped) {
      Fly(record, delta);
    }
    if (record.age >= record.releaseAt) {
      // Cleared so that a bullet that stays active for a while, as one that shrinks does, is not
      // queued again.
      record.releaseAt = kNever;
      due.push_back(record.bullet);
    } else if (record.sideLimit != kNever && IsOutside(record)) {
      outside.push_back(record.bullet);
    }
  }
  // Shortened before the calls below, so that a bullet fired from them is appended behind the live
  // records.
  records.resize(kept);
  gone = 0;
  // Releasing calls others, who may fire again.
  for (size_t i = 0; i < due.size(); ++i) {
    const LifeRef<ZedoBullet> bullet = due[i];
    if (bullet) engine::Guarded(bullet.Get(), "the end of its flight", [&] { bullet->TimeIsOver(); });
  }
  due.clear();
  for (const LifeRef<ZedoBullet>& bullet : outside) {
    // These are just switched off, without the TimeIsOver that expired bullets get.
    if (bullet) bullet->object->SetActive(false);
  }
  outside.clear();
}

bool BulletFlight::IsOutside(const Record& record) {
  return EBull::IsOutside(record.object->WorldPosition(), record.sideLimit, record.heightLimit);
}

void BulletFlight::Steer(Record& record, float delta) {
  SceneObject& object = *record.object;
  // Sets an absolute heading. Below a parent it must be set in the world, or the parent's own
  // rotation would be added to it.
  const auto head = [&](float angle) {
    if (record.inDepth) return ZedoTransformExtention::SetEulerAnglesY(object, -angle);
    const Quat rotation = Quat::Angle(angle);
    object.Parent() ? object.SetWorldRotation(rotation) : object.SetRotation(rotation);
  };
  switch (record.turn) {
    case Turn::Straight:
      break;
    case Turn::Steady:
      if (record.inDepth) {
        ZedoTransformExtention::AddEulerAnglesY(object, -record.accelTurn * delta);
      } else {
        object.SetRotation(Quat::Angle(record.accelTurn * delta) * object.Rotation());
      }
      break;
    case Turn::Homing: {
      // Without a turning speed or a living target the bullet keeps its heading.
      const SceneObject* target = record.homingSpeed > 0 ? record.target.Get() : nullptr;
      if (!target) break;
      const Vec3 from = object.WorldPosition(), to = target->WorldPosition(),
                 ahead = record.inDepth ? object.Forward() : object.Up();
      const float way = record.inDepth ? to.z - from.z : to.y - from.y;
      // Exactly on the target there is no direction to turn to.
      if (to.x == from.x && way == 0) break;
      // Both angles are 0 straight ahead and 90 towards negative x. At 90 degrees a second and a
      // step of 0.02 s, the bullet turns by 1.8 degrees at most.
      head(engine::TurnTowards(std::atan2(-ahead.x, record.inDepth ? ahead.z : ahead.y) * engine::kDegrees,
                               std::atan2(from.x - to.x, way) * engine::kDegrees,
                               record.homingSpeed * delta));
      break;
    }
    case Turn::Sine:
      record.angle += record.accelTurn * delta;
      // The wave swings around record.angle, which itself turns by accelTurn. Its phase counts
      // steps and not seconds.
      if (record.waveSpeed != 0 && record.waveRange > 0)
        head(record.angle + record.waveRange * std::sin(record.waveSpeed * record.frame));
      ++record.frame;
      break;
    case Turn::Cosine:
      record.angle += record.accelTurn * delta;
      if (record.waveSpeed != 0)
        head(record.angle + record.waveRange * std::cos(record.waveSpeed * record.frame));
      ++record.frame;
      break;
  }
}

void BulletFlight::Fly(Record& record, float delta) {
  if (delta == 0) return void(++record.frame);  // in a pause only a wave's phase goes on
  Steer(record, delta);
  if (record.spins && record.bullet->visualContainer) {
    SceneObject& visuals = *record.bullet->visualContainer;
    visuals.SetRotation(visuals.Rotation() *
                        Quat::Angle(record.accelTurn * record.bullet->visualTurnSpin * delta));
  }

  record.speed += record.accelSpeed * delta;
  // Added once a step, without delta, and before the limits below.
  if (record.mutates) record.speed += record.bullet->speedMutation;
  if (record.least != 0) {
    // The upper limit applies only where a minimum is set. With a minimum of 2, a speed of 1
    // becomes 2, and 14 becomes 10 unless others may change the speed.
    const float most = record.mutates ? 100 : 10;
    record.speed = record.speed < record.least ? record.least : std::min(record.speed, most);
  }
  if (record.overridden) return;
  SceneObject& object = *record.object;
  // The added speed stays out of record.speed, so the limits don't touch it.
  const float way = (record.speed + record.added) * delta;
  const Quat q = object.Rotation();
  // A shortcut for a rotation about z alone, where local and world are the same: the vector is the
  // object's up. At 90 degrees w and z are about 0.707, which gives (-1, 0).
  if (!object.Parent() && !record.inDepth && q.x == 0 && q.y == 0) {
    object.SetPosition(object.Position() + Vec3{-2 * q.w * q.z * way, (1 - 2 * q.z * q.z) * way});
  } else {
    object.SetWorldPosition(object.WorldPosition() + (record.inDepth ? object.Forward() : object.Up()) * way);
  }
}

}  // namespace game
