/*
 * Simulates particles and writes them out as quads. Play starts a clock that runs below zero
 * during the delay; Advance moves the live particles through Fly and adds new ones through
 * GiveBirth, which counts what is due and lets Born make it. EmitAt goes straight to Born and
 * needs no Play. Fly restarts the bounds and Born widens them, and Bounds reads the result. Size
 * and color over life come from tables that ReadOverLife fills.
 */
#include "engine/particles/particle_emitter.h"

#include "engine/object/game.h"
#include "engine/particles/particles.h"

namespace engine {
namespace {

// Multiplies two packed colors byte by byte, with 255 as one. The shifts divide by 255 with
// rounding: 255 * 200 + 128 is 51128, plus its high byte 199 is 51327, and >> 8 leaves 200.
uint32_t Multiplied(uint32_t a, uint32_t b) {
  uint32_t product = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const uint32_t part = ((a >> shift) & 255) * ((b >> shift) & 255) + 128;
    product |= ((part + (part >> 8)) >> 8) << shift;
  }
  return product;
}

}  // namespace

// --- Playing ---

void ParticleEmitter::Created() { ReadOverLife(); }
void ParticleEmitter::Enabled() {
  Particles::Made().Join(*this);
  if (playsWhenEnabled) Play();
}
void ParticleEmitter::Disabled() {
  Particles::Made().Leave(*this);
  emitting = false;
  particles.clear();
}

void ParticleEmitter::ReadOverLife() {
  for (int i = 0; i <= kSamples; ++i) {
    const float t = static_cast<float>(i) / kSamples;
    sizes[i] = sizeOverLife(t);
    colors[i] = Packed(colorOverLife.At(t));
  }
}

void ParticleEmitter::Play() {
  ReadOverLife();
  emitting = true;
  time = -delay.Pick(App().showRandom);
  owed = owedOverWay = 0;
  before = object->InWorld();
}

void ParticleEmitter::EmitAt(Vec3 inWorldAt, int count, float scale) {
  Affine at = object->InWorld();
  at.x *= scale, at.y *= scale;
  at.origin = inWorldAt;
  // The same Affine for both ends: there is no way to spread over, and Born tells by it that the
  // place was given.
  Born(count, at, at);
}

void ParticleEmitter::Advance(float passed) {
  passed *= pace;
  if (passed <= 0) return;
  // Flying first means that newborns neither age nor move in the tick of their birth.
  Fly(passed);
  if (emitting) GiveBirth(passed);
}

// --- Birth ---

inline void ParticleEmitter::Cover(const Particle& p) {
  low = {std::min(low.x, p.at.x), std::min(low.y, p.at.y)};
  high = {std::max(high.x, p.at.x), std::max(high.y, p.at.y)};
  const float length = stretch > 0 ? std::sqrt(LengthSquared(p.flight)) * stretch / 2 : 0;
  largest = std::max(largest, p.size + length);
}

void ParticleEmitter::GiveBirth(float passed) {
  const Affine from = std::exchange(before, object->InWorld());
  const float start = time;
  time += passed;
  if (time <= 0) return;
  const float length = std::max(seconds, 1e-3f);
  const float until = loops ? time : std::min(time, length);
  float count = 0;
  for (const ParticleBurst& burst : bursts) {
    // Its turns that lie in this tick; the very first tick has those at 0.
    for (int turn = 0; turn < burst.times; ++turn) {
      const float at = burst.time + static_cast<float>(turn) * burst.every;
      // A loop that ends in this tick also owes the start of the next. With length 1 and time
      // going from 0.95 to 1.15, a burst at 0.1 fires now; time then wraps to 0.15, so it does not
      // fire twice.
      const bool isInNextLoop = loops && at < time - length;
      if (((at > start || (at == 0 && start <= 0)) && at <= until) || isInNextLoop) {
        count += static_cast<float>(burst.count.Pick(App().showRandom));
      }
    }
  }
  // Fractions are carried over: rate 30 and 0.02 seconds owe 0.6, which makes nothing; the next
  // tick has 1.2, makes one and keeps 0.2.
  owed += rate * std::max(0.f, until - std::max(start, 0.f));
  owedOverWay += rateOverWay * Distance(from.origin, before.origin);
  count += std::floor(owed) + std::floor(owedOverWay);
  owed -= std::floor(owed);
  owedOverWay -= std::floor(owedOverWay);
  Born(static_cast<int>(count), from, before);
  if (time < length) return;
  if (loops) {
    time = std::fmod(time, length);
  } else {
    emitting = false;
  }
}

// Spread evenly over the way that the emitter made.
void ParticleEmitter::Born(int count, const Affine& from, const Affine& to) {
  Random& random = App().showRandom;
  count = std::min(count, most - Count());
  // Particles in the world take the emitter's scale at birth; the others get it from the object's
  // transform in LayOut.
  const float scale = inWorld ? (Length(to.x) + Length(to.y)) / 2 : 1;
  const int frames = columns * rows;
  for (int i = 0; i < count; ++i) {
    Vec2 where;
    switch (place) {
      case BirthPlace::Point:
        break;
      case BirthPlace::Disc:
        where = random.InCircle(radius);
        break;
      case BirthPlace::Ring:
        where = random.OnCircle(radius);
        break;
      case BirthPlace::Box:
        where = {random.Range(-0.5f, 0.5f) * box.x, random.Range(-0.5f, 0.5f) * box.y};
        break;
    }
    // 90 degrees is the object's up; a birth at the very center has no outward direction and uses
    // it too. A spread of 30 then gives 75 to 105.
    const float middle = outward && where != Vec2{} ? AngleOf(where) : 90;
    Vec2 flight = Direction(middle + random.Range(-0.5f, 0.5f) * spread) * speed.Pick(random);
    Vec3 at = where;
    Vec2 turn = Direction(angle.Pick(random));
    if (inWorld) {
      // The first is born where the emitter is now, the others step back along its way: four of
      // them stand at 0, 1/4, 1/2 and 3/4 of it.
      at = to.Point(at) + (from.origin - to.origin) * (static_cast<float>(i) / static_cast<float>(count));
      flight = to.Vector(flight).XY();
      turn = Normalized(to.Vector(turn).XY());
    } else if (from.origin != object->InWorld().origin && &from == &to) {
      // EmitAt with particles that live in the emitter's own space: the given place has to be made
      // local.
      at += object->ToLocal(to.origin);
    }
    // The size becomes half a width, so 30 gives 0.15 before the scale. Braces evaluate from left
    // to right, which keeps the random draws in a fixed order.
    particles.push_back({at, flight, turn, spin.Pick(random) * kRadians, 0,
                         1 / std::max(life.Pick(random), 1e-3f), size.Pick(random) * 0.005f * scale,
                         Packed(color.At(random.Unit())),
                         sheets > 0 ? 0 : static_cast<float>(random.Below(frames))});
    Cover(particles.back());
  }
  spins = spin != FloatRange();
  tinted = color != Gradient();
}

// --- Flight ---

void ParticleEmitter::Fly(float passed) {
  // Clamped, since a strong drag over a long tick would otherwise turn the flight around.
  const float kept = std::max(0.f, 1 - drag * passed);
  const Vec2 pull = gravity * passed;
  low = {1e9f, 1e9f}, high = {-1e9f, -1e9f};
  largest = 0;
  size_t alive = 0;
  for (size_t i = 0; i < particles.size(); ++i) {
    Particle& p = particles[i];
    p.age += p.aging * passed;
    if (p.age >= 1) continue;
    p.flight = p.flight * kept + pull;
    p.at.x += p.flight.x * passed;
    p.at.y += p.flight.y * passed;
    if (spins) {
      // Rotates by (1, w) scaled back to length 1, which needs no sine or cosine. The angle is
      // atan(w), close to w for small steps: 0.1 gives 0.0997.
      const float w = p.spin * passed, back = 1 / std::sqrt(1 + w * w);
      p.turn = {(p.turn.x - p.turn.y * w) * back, (p.turn.y + p.turn.x * w) * back};
    }
    Cover(p);
    if (alive != i) particles[alive] = p;
    ++alive;
  }
  particles.resize(alive);
}

// --- Picture ---

Rect ParticleEmitter::Bounds() const {
  if (particles.empty()) return {};
  // A square's corner lies about 1.41 half widths from its center, so 1.5 covers it at any turn.
  const float around = largest * 1.5f * *std::max_element(sizes.begin(), sizes.end());
  const Rect area{low.x - around, low.y - around, high.x - low.x + 2 * around, high.y - low.y + 2 * around};
  if (inWorld) return area;
  const Affine& at = object->InWorld();
  const Vec2 middle = at.Point(area.Center());
  return Rect::Around(middle, {std::abs(at.x.x) * area.width + std::abs(at.y.x) * area.height,
                               std::abs(at.x.y) * area.width + std::abs(at.y.y) * area.height});
}

void ParticleEmitter::Draw(Batch& batch) {
  if (particles.empty()) return;
  const Picture& shown = Shown(picture);
  Vertex* to = batch.Quads(Count(), shown.texture, Use(&shown));
  const Affine at = inWorld ? Affine() : object->InWorld();
  if (stretch > 0 || alongFlight) {
    LayOut<true>(to, shown, at);
  } else {
    LayOut<false>(to, shown, at);
  }
}

template <bool kAlong>
void ParticleEmitter::LayOut(Vertex* to, const Picture& shown, const Affine& at) const {
  // Height of one frame for a width of 1: a 400 by 200 sheet with 4 columns and 1 row has frames
  // of 100 by 200, which gives 2.
  const float tall =
      shown.size.x > 0 ? shown.size.y / shown.size.x * static_cast<float>(columns) / static_cast<float>(rows)
                       : 1;
  const int frames = columns * rows;
  const float width = shown.uv.width / static_cast<float>(columns),
              height = shown.uv.height / static_cast<float>(rows);
  Rect uv{shown.uv.x, shown.uv.y, width, height};
  const uint32_t faded = Packed({1, 1, 1, fade});
  const bool plain = !tinted && fade >= 1;
  const float effects[4] = {flash, grey, freeze, glow};
  for (const Particle& p : particles) {
    // Fly removes particles that reach age 1, so the index stays below kSamples.
    const int sample = static_cast<int>(p.age * kSamples);
    const float half = p.size * sizes[sample];
    uint32_t color = colors[sample];
    if (!plain) color = Multiplied(Multiplied(color, p.color), faded);
    if (frames > 1) {
      // With 8 frames and 2 sheets, age 0.75 gives 12, which wraps to frame 4. With 0 sheets the
      // random frame from birth stays.
      const int frame = (static_cast<int>(p.sheet + p.age * sheets * static_cast<float>(frames))) % frames;
      uv.x = shown.uv.x + width * static_cast<float>(frame % columns);
      uv.y = shown.uv.y + height * static_cast<float>(frame / columns);
    }
    Vec2 right = p.turn, up{-p.turn.y, p.turn.x};
    float halfWidth = half, halfHeight = half * tall;
    if constexpr (kAlong) {  // the picture's upper side leads
      const float speed = std::sqrt(LengthSquared(p.flight));
      if (speed > 1e-5f) up = p.flight / speed, right = {up.y, -up.x};
      halfHeight += speed * stretch / 2;
    }
    const Vec3 x = (at.x * right.x + at.y * right.y) * halfWidth,
               y = (at.x * up.x + at.y * up.y) * halfHeight;
    const Vec3 middle = at.Point(p.at);
    const auto put = [&](Vertex& vertex, Vec3 place, float u, float v) {
      vertex.x = place.x, vertex.y = place.y, vertex.z = place.z;
      vertex.u = u, vertex.v = v;
      vertex.color = color;
      std::memcpy(vertex.effects, effects, sizeof effects);
    };
    put(to[0], middle - x - y, uv.x, uv.y + uv.height);
    put(to[1], middle + x - y, uv.x + uv.width, uv.y + uv.height);
    put(to[2], middle + x + y, uv.x + uv.width, uv.y);
    put(to[3], middle - x + y, uv.x, uv.y);
    to += 4;
  }
}

DESCRIBE(ParticleBurst, time, count, times, every);
DESCRIBE(ParticleEmitter, seconds, loops, delay, rate, rateOverWay, bursts, most, pace, realTime,
         playsWhenEnabled, place, radius, box, outward, spread, inWorld, picture, columns, rows, sheets, life,
         speed, size, angle, spin, color, gravity, drag, stretch, alongFlight, sizeOverLife, colorOverLife,
         Play, Stop, Clear);

}  // namespace engine
