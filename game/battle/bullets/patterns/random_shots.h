// Random patterns: speeds, pauses and turns are picked between two limits.
#pragma once

#include "game/battle/bullets/patterns/zedo_pattern_shot.h"

namespace game {

class ZedoChanceShot : public ZedoPatternShot {
 public:
  std::vector<float> randomAccelTurn;  // [min, max] of the bullets' random turn rate
  bool useLocalAngle = false;
  float randomRangeSize = 360;  // degrees
  float randomSpeedMin = 1, randomSpeedMax = 3;
  float randomDelayMin = 0.01f, randomDelayMax = 0.1f;

 protected:
  Volley Begin() override { return {.bullets = bulletNum}; }
  const char* Missing(const Volley& volley) const override;
  float Pause(const Volley&) override;
  void DrawFlight(Laid& bullet);  // picks a random speed, and the turn rate of all later bullets
};

class ZedoRandomShot : public ZedoChanceShot {
 public:
  float angleOffset = 0, randomCenterAngle = 180;
  bool evenlyDistribute = true;  // a quarter of the bullets in each quarter of the range
  float* Center() override { return &randomCenterAngle; }

 protected:
  const char* Missing(const Volley&) const override { return nullptr; }
  bool Lay(const Place& at, Laid& bullet) override;
  virtual float InNoQuarter() { return 0; }  // the angle if there are too few bullets for quarters

 private:
  std::vector<int> left;  // numbers of the bullets that are still to come
};

class ZedoRandomSpiralShot : public ZedoChanceShot {
 public:
  float startAngle = 180, shiftAngle = 5;
  ZedoRandomSpiralShot() { randomRangeSize = 30; }

 protected:
  bool Lay(const Place& at, Laid& bullet) override;
  virtual float Base(const Place& at);
};

class ZedoRandomSpiralMultiShot : public ZedoRandomSpiralShot {
 public:
  int spiralWayNum = 4;

 protected:
  Volley Begin() override { return {.bullets = bulletNum, .ways = spiralWayNum}; }
  const char* Missing(const Volley& volley) const override;
  float Base(const Place& at) override {
    return startAngle + Share(360, spiralWayNum) * at.way + shiftAngle * at.line;
  }
};

// The Brin variant of ZedoRandomShot.
class BrinBhRandomShot : public ZedoRandomShot {
 public:
  bool isOverrideMove = false;

 protected:
  const char* Missing(const Volley& volley) const override { return ZedoChanceShot::Missing(volley); }
  bool Lay(const Place& at, Laid& bullet) override;
  float InNoQuarter() override;
};

}  // namespace game
