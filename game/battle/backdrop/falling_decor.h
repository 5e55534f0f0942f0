// Background decoration that drifts down (planets, rocks) and its spawner. It uses Game::showRandom, so it
// never affects gameplay.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/math/range.h"
#include "engine/object/template.h"

namespace game {

using engine::Component;
using engine::SceneObject;

class ISetSpeed {
 public:
  virtual ~ISetSpeed() = default;
  virtual void SetSpeed(float speed) = 0;  // units a second, downwards
};

class Planet : public Component, public ISetSpeed {
 public:
  float speed = 0.2f;
  float yDisable = -25;  // below this height it is gone
  float minSize = 0.85f, maxSize = 1.35f;

  void SetSpeed(float to) override;
  void Update() override;
};

class Rock : public Component, public ISetSpeed {
 public:
  float speed = 1;
  std::vector<engine::PictureRef> sprites;
  bool isRotate = true, isRandomSize = true;
  float minSize = 0.7f, maxSize = 1.3f;

  void SetSpeed(float to) override { speed = to; }
  void Enabled() override;
  void Update() override;

 private:
  bool isRotateRight = false;
};

struct FallObject {
  engine::TemplateRef obj;  // needs an ISetSpeed component
  float minSpeed = 1, maxSpeed = 1;
  float minTimeCD = 1, maxTimeCD = 3;  // seconds between two drops
  int initNumber = 0;                  // there from the start
  bool isRandomAngle = false;
  int maxNumberActive = 0;  // 0: any number
};

class RandomFallObject : public Component {
 public:
  engine::Vec2 from, to;  // spawn range, in local coordinates
  std::vector<FallObject> fallObjs;

  void Start() override;
  void Update() override;

 private:
  void Drop(const FallObject& what, float y);
  int Active(const FallObject& what) const;
  std::vector<float> timeCDs;
};

}  // namespace game
