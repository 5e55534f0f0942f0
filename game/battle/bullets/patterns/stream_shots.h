// Streams: one bullet after the other.
#pragma once

#include "game/battle/bullets/patterns/zedo_pattern_shot.h"

namespace game {

class ZedoStreamShot : public ZedoPatternShot {
 public:
  float betweenDelay = 0.1f;
  bool useLocalAngle = false;
  float angleOffset = 0;

 protected:
  Volley Begin() override { return {.bullets = bulletNum, .pause = betweenDelay}; }
};

class ZedoLinearShot : public ZedoStreamShot {
 public:
  float angle = 0;
  bool is3D = false;  // aiming turns the shot in space
  Vec3 angleOffset3D;
  float* Center() override { return &angle; }

 protected:
  bool Lay(const Place&, Laid& bullet) override;
};

class ZedoHomingShot : public ZedoStreamShot {
 public:
  float homingAngleSpeed = 20;

 protected:
  bool Lay(const Place&, Laid& bullet) override;
};

// Angles, speeds and pauses by chance.
class ZedoRandomShot : public ZedoPatternShot {
 public:
  std::vector<float> randomAccelTurn;  // two: bullets turn by something between them
  bool useLocalAngle = false;
  float angleOffset = 0;
  float randomCenterAngle = 180, randomRangeSize = 360;
  float randomSpeedMin = 1, randomSpeedMax = 3;
  float randomDelayMin = 0.01f, randomDelayMax = 0.1f;
  bool evenlyDistribute = true;  // a quarter of the bullets in each quarter of the range
  float* Center() override { return &randomCenterAngle; }

 protected:
  Volley Begin() override { return {.bullets = bulletNum}; }
  const char* Missing(const Volley&) const override { return nullptr; }
  float Pause(const Volley&) override;
  bool Lay(const Place& at, Laid& bullet) override;
  virtual float InNoQuarter() { return 0; }  // the angle where there are too few bullets for that

  std::vector<int> left;  // numbers of the bullets that are still to come
};

// --- The makers' own ---

class BrinBhLinear : public ZedoStreamShot {
 public:
  float angle = 0;
  bool isOverrideMove = true, setParent = false;
  float* Center() override { return &angle; }

 protected:
  bool Lay(const Place&, Laid& bullet) override;
};

// A ring, bullet by bullet. They move with `parent`, if there is one.
class BrinBhCircleLinear : public ZedoStreamShot {
 public:
  float angle = 0;
  Ref<SceneObject> parent;

 protected:
  bool Lay(const Place&, Laid& bullet) override;
};

// Waving bullets that a new object carries.
class BrinBhCircleNoWaving : public ZedoStreamShot {
 public:
  float angle = 0;
  engine::TemplateRef objectParent;

 protected:
  bool Lay(const Place& at, Laid& bullet) override;

 private:
  void NewCarrier();
  std::vector<Ref<SceneObject>> carriers;
};

// Four bullets in a small diamond.
class BrinBhPaintLinear : public ZedoStreamShot {
 public:
  float angle = 0;

 protected:
  Volley Begin() override { return {.bullets = bulletNum < 1 ? 0 : 4, .ways = 4}; }
  bool Lay(const Place& at, Laid& bullet) override;
};

class BrinBhRandomShot : public ZedoRandomShot {
 public:
  bool isOverrideMove = false;

 protected:
  const char* Missing(const Volley& volley) const override;
  bool Lay(const Place& at, Laid& bullet) override;
  float InNoQuarter() override;
};

}  // namespace game
