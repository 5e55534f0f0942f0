// An enemy's idle animation (sway, rock, spin) and its reactions to hits and ice. It moves only the body
// below the object; the object's position belongs to the mover.
#pragma once

#include "engine/draw/sprite.h"
#include "game/battle/field/damage.h"

namespace game {

using engine::Ref;

class EnemyLook : public Component {
 public:
  Ref<engine::Drawer> body;  // a sprite or a skeleton
  // Idle motion: amplitudes, each with its own pace in cycles a second.
  Vec2 sway;  // units to the side and up
  Vec2 swayPace{1, 1};
  float rock = 0, rockPace = 1;  // degrees to both sides
  float spin = 0;                // degrees a second
  Vec2 breathe;                  // shares by which it grows and shrinks in width and height
  float breathePace = 1;
  float lean = 0;        // degrees for each unit a second that it flies sideways
  float kick = 0.12f;    // squash on a hit, as a share of its size
  float whitens = 0.6f;  // how far a hit turns it white: less for those that stand long under fire

  void Flash();                // it was hit
  void Freeze(float seconds);  // covered with ice

  void Enabled() override;
  void LateUpdate() override;

 private:
  float time = 0, flash = 0, frozen = 0, leaning = 0, turned = 0;
  float lastX = 0;
};

// Colors of an enemy's special looks. Stored only: the templates' effects bring their own.
class EnemyBaseSpecialColor : public Component {
 public:
  engine::Color glow, golden, freeze;
};

}  // namespace game
