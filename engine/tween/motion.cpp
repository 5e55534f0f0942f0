/*
 * Turns a progress t into an offset from the start value. Begin must run before At, since it works
 * out what At reads, such as the way, the path's start or the places of a shake.
 */
#include "engine/tween/motion.h"

#include "engine/object/game.h"

namespace engine {

void Straight::Begin(Vec4 from, float) {
  way = how == kBy ? end : end - from;
  if (how != kShortestTurn) return;
  for (float* part : {&way.x, &way.y, &way.z}) *part = AngleBetween(0, *part);
}

Vec4 Jump::At(float t) const {
  // With count 2, t = 0.25 gives place 0.5, the top of the first arc: 4 * 0.5 * 0.5 = 1 times
  // power.
  const float place = Repeat(t * static_cast<float>(count), 1);
  Vec4 at = way * t;
  at.y += power * 4 * place * (1 - place);
  return at;
}

Vec4 AlongPath::At(float t) const {
  const Vec3 at = path.At(t);
  // Path points are absolute, so the start is taken off to get an offset.
  return Vec4{at.x, at.y, at.z, 0} - start;
}

void Shaking::Begin(Vec4, float seconds) {
  Random& random = App().showRandom;
  // At least 2, so that even a very short shake has a place between its two ends at rest.
  const int count = std::max(2, static_cast<int>(std::lround(style.vibrato * seconds)));
  float angle = random.Range(0.f, 360.f);
  places.assign(1, {});
  for (int i = 1; i < count; ++i) {
    angle += 180 + random.Range(-style.randomness, style.randomness);
    const float size = style.fadeOut ? 1 - static_cast<float>(i) / static_cast<float>(count) : 1;
    const Vec2 to = Direction(angle) * size;
    places.push_back({strength.x * to.x, strength.y * to.y, strength.z * to.x, strength.w * to.y});
  }
  places.emplace_back();
}

Vec4 Shaking::At(float t) const {
  const float place = Clamp01(t) * static_cast<float>(places.size() - 1);
  // At t = 1 the place is the last index; the cap keeps i + 1 inside and u becomes 1.
  const size_t i = std::min(static_cast<size_t>(place), places.size() - 2);
  const float u = place - static_cast<float>(i);
  return places[i] + (places[i + 1] - places[i]) * (u * u * (3 - 2 * u));
}

Vec4 Punching::At(float t) const {
  const float swing = std::sin(kPi * swings * t) * (1 - t);
  return strength * (swing < 0 ? swing * elasticity : swing);
}

}  // namespace engine
