// Fans: lines of bullets side by side. A subclass gives each line's center angle.
#pragma once

#include "game/battle/bullets/patterns/zedo_pattern_shot.h"

namespace game {

class ZedoFanShot : public ZedoPatternShot {
 public:
  int wayNum = 5;
  float betweenAngle = 10;
  float nextLineDelay = 0.1f;

 protected:
  Volley Begin() override { return {.bullets = bulletNum, .ways = wayNum, .pause = nextLineDelay}; }
  const char* Missing(const Volley& volley) const override {
    return volley.ways < 1 || ZedoPatternShot::Missing(volley) ? "BulletNum or BulletSpeed or WayNum"
                                                               : nullptr;
  }
  bool Lay(const Place& at, Laid& bullet) override {
    bullet.angle = ZedoUtil::GetShiftedAngle(at.way, Middle(at, bullet), betweenAngle);
    return true;
  }
  virtual float Middle(const Place& at, Laid& bullet) = 0;
};

class ZedoNwayShot : public ZedoFanShot {
 public:
  float centerAngle = 180, angleOffset = 0;
  bool useLocalAngle = false;  // centers the fan on the shot's own angle
  float* Center() override { return &centerAngle; }

 protected:
  float Middle(const Place& at, Laid&) override {
    return angleOffset + (useLocalAngle ? ZAngle() : FanBase(centerAngle, betweenAngle, at.ways));
  }
};

// All lines at once, each slower than the one before.
class ZedoSpreadNwayShot : public ZedoFanShot {
 public:
  float centerAngle = 180, diffSpeed = 0.5f;
  bool useLocalAngle = false;
  ZedoSpreadNwayShot() { wayNum = 8, nextLineDelay = 0; }
  float* Center() override { return &centerAngle; }

 protected:
  float Middle(const Place& at, Laid& bullet) override;

 private:
  float lineSpeed = 0;
};

// Each line faster than the one before, and turned.
class ZedoOverTakeNwayShot : public ZedoFanShot {
 public:
  float centerAngle = 180, diffSpeed = 0.5f, shiftAngle = 0;
  ZedoOverTakeNwayShot() { wayNum = 8; }
  float* Center() override { return &centerAngle; }

 protected:
  float Middle(const Place& at, Laid& bullet) override {
    bullet.speed += diffSpeed * at.line;
    return FanBase(centerAngle, betweenAngle, at.ways) + shiftAngle * at.line;
  }
};

// The fan sweeps to and fro.
class ZedoWavingNwayShot : public ZedoFanShot {
 public:
  float waveCenterAngle = 180, waveRangeSize = 40, waveSpeed = 5;
  bool useLocalAngle = false;
  ZedoWavingNwayShot() { betweenAngle = 5; }
  float* Center() override { return &waveCenterAngle; }

 protected:
  float Middle(const Place& at, Laid& bullet) override;
};

// The bullets themselves fly in waves.
class ZedoSinWaveBulletNwayShot : public ZedoFanShot {
 public:
  float centerAngle = 180, angleOffset = 0, waveRangeSize = 40, waveSpeed = 10;
  bool useLocalAngle = false, flipAll = false, flipHalf = false;  // mirrored waves: all, or the later half
  std::vector<int> numRandomOffset;  // [min, max] of a random number added to bullets and ways
  ZedoSinWaveBulletNwayShot() { wayNum = 4; }
  float* Center() override { return &centerAngle; }

 protected:
  Volley Begin() override;
  float Middle(const Place& at, Laid& bullet) override;

 private:
  int half = 0;  // of the running volley's bullets
};

// Each line turned a step further.
class ZedoSpiralNwayShot : public ZedoFanShot {
 public:
  float startAngle = 180, shiftAngle = 5;
  ZedoSpiralNwayShot() { betweenAngle = 5; }

 protected:
  float Middle(const Place& at, Laid&) override {
    return FanBase(startAngle, betweenAngle, at.ways) + shiftAngle * at.line;
  }
};

// Several such fans around the circle.
class ZedoSpiralMultiNwayShot : public ZedoFanShot {
 public:
  int spiralWayNum = 4;
  float startAngle = 180, shiftAngle = 5;
  ZedoSpiralMultiNwayShot() { betweenAngle = 5; }

 protected:
  Volley Begin() override;
  const char* Missing(const Volley& volley) const override;
  bool Lay(const Place& at, Laid& bullet) override;
  float Middle(const Place&, Laid&) override { return startAngle; }
};

// --- Brin variants. Other components may change their bullets' speed in flight. ---

class BrinBhNWayShot : public ZedoNwayShot {
 public:
  bool isOverrideMove = false;
  bool setParent = false;  // bullets move with the object three levels above

 protected:
  bool Lay(const Place& at, Laid& bullet) override;
};

// Lines of W and W + 1 ways by turns, so that each fills the gaps of the one before.
class BrinBhNWayShowInterLeaved : public ZedoNwayShot {
 public:
  void Start() override { bulletNum = (2 * wayNum + 1) * (WholeShare(bulletNum, wayNum) / 2); }

 protected:
  int Ways(int line, const Volley& volley) override { return volley.ways + line % 2; }
};

class BrinBhSpecialDelivery : public ZedoOverTakeNwayShot {
 protected:
  bool Lay(const Place& at, Laid& bullet) override {
    bullet.mutates = true;
    return ZedoOverTakeNwayShot::Lay(at, bullet);
  }
};

// A whole ring that swings. A changed `waveCenterAngle` holds for one volley.
class BrinBhWavingShot : public ZedoWavingNwayShot {
 public:
  void Start() override { startAngleOri = waveCenterAngle; }

 protected:
  Volley Begin() override {
    betweenAngle = static_cast<float>(WholeShare(360, wayNum));
    return ZedoWavingNwayShot::Begin();
  }
  void PassEnded() override { waveCenterAngle = startAngleOri; }

 private:
  float startAngleOri = 180;
};

class BrinBhCosWave : public ZedoSinWaveBulletNwayShot {
 protected:
  float Middle(const Place& at, Laid& bullet) override;
};

}  // namespace game
