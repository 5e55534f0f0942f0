/*
 * Moves the camera's depth directly under a finger, by a glide to a chosen point, or by a velocity
 * that Update spends after a fling or a wheel notch. Grasped ends the glide and the velocity and
 * notes where the drag starts, Dragged measures from there, and DragEnded makes the fling.
 */
#include "game/meta/campaign/heroic/scroll_3d.h"

#include "engine/draw/screen.h"
#include "engine/input/input.h"

namespace game::campaign {

DESCRIBE(KtScroll3D, from, to, speed, friction, lerpRatio, convertValue, maxVelocity, offsetWithSelectPoint);

engine::Block& KtScroll3D::isBlock() {
  static engine::Scoped<engine::Block> block(engine::Scope::App);
  return *block;
}

void KtScroll3D::ScrollToPoint(float z) {
  const float goal = z - offsetWithSelectPoint;
  glide.End();
  glide = engine::Tween(this).To(&KtScroll3D::depth, goal, std::clamp(goal / 5, 0.3f, 1.f));
}

bool KtScroll3D::Grasped(const engine::Touch& touch) {
  glide.End();
  startInputYPos = lerpInputYPos = currentInputYPos = touch.inWorld.y * 100;
  velocity = 0;
  startDepth = depth;
  return false;
}

void KtScroll3D::Dragged(const engine::Touch& touch) {
  constexpr float kDepthOfAScreen = 15;
  if (isBlock().On()) return;
  currentInputYPos = touch.inWorld.y * 100;
  // At 60 frames a second and a ratio of 12 the trailing finger closes a fifth of the gap each
  // frame, so the gap left at the end reflects the latest speed.
  lerpInputYPos = std::lerp(lerpInputYPos, currentInputYPos, engine::Time().delta * lerpRatio);
  depth = startDepth + (startInputYPos - currentInputYPos) / engine::Screen::Get().Size().y * kDepthOfAScreen;
}

void KtScroll3D::DragEnded(const engine::Touch&) {
  velocity = std::clamp((lerpInputYPos - currentInputYPos) * convertValue, -maxVelocity, maxVelocity);
}

bool KtScroll3D::Wheeled(engine::Vec2 notches) {
  constexpr float kPushOfANotch = 10;
  if (notches.y == 0 || isBlock().On()) return false;
  glide.End();
  velocity -= notches.y * kPushOfANotch;
  return true;
}

void KtScroll3D::Update() {
  constexpr float kMargin = 2, kSpring = 10;
  const float delta = engine::Time().delta;
  if (std::ranges::any_of(engine::Input::Get().Fingers(), &engine::Finger::held)) return;

  if (depth > to) {
    // Aims 2 units inside the range, since easing towards the end itself would only come near it.
    depth = std::lerp(depth, to - kMargin, delta * kSpring);
    velocity = -std::abs(velocity) / 3;
    return;
  }
  if (depth < from) {
    depth = std::lerp(depth, from + kMargin, delta * kSpring);
    velocity = std::abs(velocity) / 3;
  }
  if (velocity == 0) return;

  depth += speed * velocity * delta;
  offsetFriction += delta * 0.1f;
  const float loss = std::max(0.f, friction - offsetFriction) * delta;  // a long fling must not speed up
  const float slower = velocity - std::copysign(loss, velocity);
  // Friction would carry the velocity past zero, as from 0.3 by 0.5 to -0.2, so the fling ends
  // here instead of trembling around zero.
  if (slower * velocity <= 0) {
    velocity = offsetFriction = 0;
  } else {
    velocity = std::clamp(slower, -maxVelocity, maxVelocity);
  }
}

}  // namespace game::campaign
