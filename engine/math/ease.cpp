/*
 * Computes easing values. Eased settles the ends, maps the named ease to a family and a form, and
 * Of builds every form from the family's way in.
 */
#include "engine/math/ease.h"

#include "engine/math/vec.h"

namespace engine {
namespace {

// Each family is written once, as its way in. Out is that backwards, in-out one half of each.
enum Family { kSine, kQuad, kCubic, kQuart, kQuint, kExpo, kCirc, kElastic, kBack, kBounce };

float In(int family, float t) {
  switch (family) {
    case kSine:
      return 1 - std::cos(t * kPi / 2);
    case kQuad:
      return t * t;
    case kCubic:
      return t * t * t;
    case kQuart:
      return t * t * t * t;
    case kQuint:
      return t * t * t * t * t;
    case kExpo:
      return std::exp2(10 * (t - 1));
    case kCirc:
      return 1 - std::sqrt(1 - t * t);
    case kElastic:
      return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * kPi / 0.3f);
    case kBack:
      return t * t * (2.70158f * t - 1.70158f);
    case kBounce: {
      // Four parabolas, each touching the ground where the next begins.
      float u = 1 - t, lift = 0;
      // The thresholds are where a parabola reaches 1 and the next begins: at u = 2 / 2.75 the
      // second term is 0.0625, plus 0.9375.
      if (u >= 2.5f / 2.75f) {
        u -= 2.625f / 2.75f, lift = 0.984375f;
      } else if (u >= 2 / 2.75f) {
        u -= 2.25f / 2.75f, lift = 0.9375f;
      } else if (u >= 1 / 2.75f) {
        u -= 1.5f / 2.75f, lift = 0.75f;
      }
      return 1 - (7.5625f * u * u + lift);
    }
  }
  return t;
}

enum Form { kIn, kOut, kInOut };
float Of(int family, int form, float t) {
  if (form == kIn) return In(family, t);
  if (form == kOut) return 1 - In(family, 1 - t);
  // Quad at 0.25 gives In(0.5) / 2 = 0.125, and at 0.75 the mirrored 0.875.
  return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
}

}  // namespace

float Eased(Ease ease, float t) {
  // Written this way, NaN gives 0 too. The early returns make the ends exact; expo alone would
  // start at about 0.001.
  if (!(t > 0)) return 0;
  if (t >= 1) return 1;
  switch (ease) {
    case Ease::Unset:
      return Of(kQuad, kOut, t);
    case Ease::Linear:
      return t;
    case Ease::Flash:
      return Of(kSine, kInOut, t);
    case Ease::InFlash:
      return Of(kQuad, kIn, t);
    case Ease::OutFlash:
      return Of(kQuad, kOut, t);
    case Ease::InOutFlash:
      return Of(kQuad, kInOut, t);
    default:
      break;
  }
  // Relies on the enum listing In, Out, InOut per family, in the order of Family. OutCubic is
  // place 7: 7 / 3 = 2 is kCubic, 7 % 3 = 1 is kOut.
  const int place = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
  return Of(place / 3, place % 3, t);
}

}  // namespace engine
