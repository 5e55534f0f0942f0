// Small visual behaviors: on/off sprites, pauses in a looping tween, a swing, a passing planet.
#pragma once

#include "engine/collision/contact.h"
#include "engine/draw/sprite.h"
#include "engine/tween/tween_animation.h"

namespace game {

using engine::Component;

// Raises an event for its collider's contacts, for a parent to listen to.
class Physic2DTriggerForward : public Component {
 public:
  engine::Event<engine::Collider*> onTriggerEnter;
  void Touched(const engine::Contact& contact) override { onTriggerEnter.Raise(&contact.other); }
};

// Lets a looping tween rest after every step, or after every second one.
class PauseTweenAnimation : public Component {
 public:
  float delayStepTime = 2;
  bool odd = false;
  void Created() override;
  void OnStepComplete();
  void Delay() { Get<engine::TweenAnimation>()->Play(); }

 private:
  int count = 0;
};

class OnOffSpriteController : public Component {
 public:
  std::vector<engine::PictureRef> on, off;
  std::vector<engine::Ref<engine::Sprite>> imgs;
  void SetSprite(bool isOn);
  void SetSpecificSprite(int index, bool isOn);
};

// Swings to the left and back for ever, in interface units.
class TweenLoopX : public Component {
 public:
  float tweenX = 0, duration = 0.5f;
  void Start() override;
};

// Drifts down the screen and is switched off below it. In interface units.
class Planet2 : public Component {
 public:
  float speed = 0, yDisable = -2500, minSize = 0.85f, maxSize = 1.35f;
  void SetSpeed(float to);  // also picks a random size
  void Update() override;
};

}  // namespace game
