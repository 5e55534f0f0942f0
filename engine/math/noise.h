// Smooth two-dimensional noise: neighboring points have neighboring values, the same on every run.
#pragma once

#include "engine/math/vec.h"

namespace engine {

// About -1 to 1, and 0 at whole numbers.
float Noise(float x, float y);
inline float Noise(Vec2 at) { return Noise(at.x, at.y); }
// Repeats after so many whole units along each axis.
float NoiseRepeating(Vec2 at, int periodX, int periodY);
// The same, 0 to 1.
inline float Noise01(float x, float y) { return Clamp01(Noise(x, y) * 0.5f + 0.5f); }

}  // namespace engine
