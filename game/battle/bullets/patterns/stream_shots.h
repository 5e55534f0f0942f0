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

// --- Brin variants ---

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

// Waving bullets, parented to a newly spawned carrier object.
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

}  // namespace game
