// Ring patterns, and patterns drawn as ASCII art.
#pragma once

#include "game/battle/bullets/patterns/zedo_pattern_shot.h"

namespace game {

class ZedoCircleShot : public ZedoPatternShot {
 public:
  bool useRandomAngle = false, useLocalAngle = false;
  float homingAngleSpeed = 0;  // 0: they fly straight

 protected:
  Volley Begin() override { return {.bullets = bulletNum, .ways = bulletNum, .overlaps = true}; }
  bool Lay(const Place& at, Laid& bullet) override;

 private:
  float firstAngle = 0;
};

class ZedoHoleCircleShot : public ZedoPatternShot {
 public:
  float holeCenterAngle = 180, holeSize = 20;
  bool useLocalAngle = false;
  float* Center() override { return &holeCenterAngle; }

 protected:
  Volley Begin() override;
  bool Lay(const Place& at, Laid& bullet) override;
};

// Rings with a gap at a random downward angle.
class BrinBhCircleHoleRandom : public ZedoPatternShot {
 public:
  float holeSize = 20, loopDelay = 1;
  int loopTimes = 2;

 protected:
  Volley Begin() override;
  bool Lay(const Place& at, Laid& bullet) override;

 private:
  float holeCenterAngle = 180;
};

// A pattern drawn as text: each "*" is a bullet, and the last line flies first. Lines that begin with "#"
// are comments.
class ZedoPaintShot : public ZedoPatternShot {
 public:
  std::vector<std::string> paintDataText;  // its lines
  float paintCenterAngle = 180, betweenAngle = 3, nextLineDelay = 0.1f;
  float* Center() override { return &paintCenterAngle; }
  std::vector<std::vector<int>> LoadPaintData() const;  // 1 for a bullet, 0 for a gap

 protected:
  Volley Begin() override;
  const char* Missing(const Volley&) const override;
  int Ways(int line, const Volley&) override;
  bool Lay(const Place& at, Laid& bullet) override;

 private:
  std::vector<std::vector<int>> rows;
};

// Fires no bullets; only its muzzle flash plays.
class ZedoRandomSpreadMultiShot : public ZedoBaseShot {};

}  // namespace game
