// Spirals: bullet after bullet, each turned a step further; some with several arms.
#pragma once

#include "game/battle/bullets/patterns/zedo_pattern_shot.h"

namespace game {

class ZedoTurningShot : public ZedoPatternShot {
 public:
  float startAngle = 180, shiftAngle = 5;
  float betweenDelay = 0.2f;

 protected:
  Volley Begin() override { return {.bullets = bulletNum, .pause = betweenDelay}; }
};

class ZedoSpiralShot : public ZedoTurningShot {
 public:
  bool useLocalAngle = false;  // begins at the shot's own angle
  float angleOffset = 0;

 protected:
  bool Lay(const Place& at, Laid& bullet) override {
    if (at.First()) actualStartAngle = FirstAngle();
    bullet.angle = actualStartAngle + shiftAngle * at.index;
    return true;
  }
  virtual float FirstAngle() { return (useLocalAngle ? ZAngle() : startAngle) + angleOffset; }

  float actualStartAngle = 0;
};

class ZedoSpiralMultiShot : public ZedoTurningShot {
 public:
  int spiralWayNum = 4;
  bool randomStartAngle = false;  // picked again for every bullet

 protected:
  Volley Begin() override { return {.bullets = bulletNum, .ways = spiralWayNum, .pause = betweenDelay}; }
  const char* Missing(const Volley& volley) const override {
    return spiralWayNum < 1 || ZedoPatternShot::Missing(volley) ? "BulletNum or BulletSpeed or SpiralWayNum"
                                                                : nullptr;
  }
  bool Lay(const Place& at, Laid& bullet) override;
};

// --- Brin variants ---

// A spiral whose arms are repeated, interleaved with the first ones.
class BrinBhFourLeef : public ZedoTurningShot {
 public:
  int spiralWayNum = 4, loopInterLeaved = 2;
  float timeInterLeaved = 0.1f;

 protected:
  Volley Begin() override;
  const char* Missing(const Volley& volley) const override {
    return spiralWayNum < 1 || ZedoPatternShot::Missing(volley) ? "BulletNum or BulletSpeed or SpiralWayNum"
                                                                : nullptr;
  }
  bool Lay(const Place& at, Laid& bullet) override;
};

// Arcs with gaps as wide as they are. The next pass is shifted by half a step.
class BrinBhSpiralDelayBreak : public ZedoSpiralShot {
 public:
  int loop = 2, num = 5, pieces = 8;  // passes, bullets in an arc, arcs and gaps around the circle
  float delay = 0.1f;
  void Start() override;

 protected:
  Volley Begin() override;
  bool Lay(const Place& at, Laid& bullet) override;

 private:
  float shiftBigAngle = 0;
};

// Opens to both sides, if it begins at a whole angle.
class BrinBhSpiralHeartLoopYoyo : public ZedoSpiralShot {
 protected:
  bool Lay(const Place& at, Laid& bullet) override;
};

// A spiral whose first bullet is aimed at the ship.
class BrinBhSpiralLockOn : public ZedoSpiralShot {
 public:
  ZedoUtil::AXIS defaultAxis = ZedoUtil::AXIS::X_AND_Y;  // for a shot without a controller

 protected:
  float FirstAngle() override;
};

// Sweeps between two angles.
class BrinBhSpiralQuaterLoopYoyo : public ZedoSpiralShot {
 public:
  int degreeToChangeLoop = 270;

 protected:
  bool Lay(const Place& at, Laid& bullet) override;

 private:
  float step = 0;
};

// Triples side by side, every other one slower by 1. The shot turns with them.
class BrinBhThreeSpiral : public ZedoSpiralShot {
 public:
  float distanceBetweenBulletThree = 0.3f, timeBetweenEachThree = 0.4f;
  int loopThree = 1;

 protected:
  Volley Begin() override;
  const char* Missing(const Volley&) const override {  // fewer than three bullets make an empty volley
    return bulletNum < 1 || bulletSpeed <= 0 ? "BulletNum or BulletSpeed" : nullptr;
  }
  bool Lay(const Place& at, Laid& bullet) override;
  void PassEnded() override { odd = !odd; }

 private:
  bool odd = false;
};

}  // namespace game
