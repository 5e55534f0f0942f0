// Particles: small pictures that are born, fly and fade.
//
//   "ParticleEmitter": { "picture": "fx/spark", "glow": 1, "seconds": 0.1,
//     "bursts": [{ "count": [12, 16] }],
//     "life": [0.3, 0.6], "speed": [2, 6], "size": [20, 40], "drag": 3, "stretch": 0.05,
//     "colorOverLife": [[0, "#FFFFFF"], [1, "#FF7A3C00"]] }
//
// Fields may be changed while it plays and apply to new particles; the over-life curves are read when it is
// played again. Particles are simulated also when headless or culled, and use Game::showRandom.
#pragma once

#include "engine/draw/drawer.h"
#include "engine/object/math_values.h"

namespace engine {

enum class BirthPlace { Point, Disc, Ring, Box };
ENUM_NAMES(BirthPlace, Point, Disc, Ring, Box);

struct ParticleBurst {
  float time = 0;
  IntRange count = 10;
  int times = 1;
  float every = 0.1f;
};

class ParticleEmitter : public Drawer {
 public:
  // Emission.
  float seconds = 1;  // how long it emits, or the length of a loop
  bool loops = false;
  FloatRange delay;
  float rate = 0;         // particles a second
  float rateOverWay = 0;  // particles for each unit that the emitter moves
  std::vector<ParticleBurst> bursts;
  int most = 1000;  // maximum of live particles
  float pace = 1;   // simulation speed
  bool realTime = false;
  bool playsWhenEnabled = true;

  // Emitter shape and direction.
  BirthPlace place = BirthPlace::Point;
  float radius = 0.5f;
  Vec2 box{1, 1};
  bool outward = false;  // away from the center; else along the object's up axis
  float spread = 360;    // degrees around that direction
  bool inWorld = true;   // world space: particles stay behind when the emitter moves

  // The particles' look and motion.
  PictureRef picture;
  int columns = 1, rows = 1;  // of a picture that is a sheet, row by row from the top
  float sheets = 1;           // sheet cycles in a lifetime; 0: each particle keeps one random frame
  FloatRange life = 1;
  FloatRange speed = 1;
  FloatRange size = 30;  // width in interface units; the emitter's scale counts too
  FloatRange angle, spin;
  Gradient color;  // each particle takes a random color from it
  Vec2 gravity;
  float drag = 0;     // share of the speed that is lost in a second
  float stretch = 0;  // stretches a particle by the distance it flies in this many seconds
  bool alongFlight = false;
  Curve sizeOverLife = 1;
  Gradient colorOverLife;

  void Play();                       // from the start; live particles go on
  void Stop() { emitting = false; }  // live particles go on
  void Clear() { particles.clear(); }
  void EmitAt(Vec3 inWorld, int count = 1, float scale = 1);
  bool Emitting() const { return emitting; }
  bool Playing() const { return emitting || !particles.empty(); }
  int Count() const { return static_cast<int>(particles.size()); }

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Draw(Batch& batch) override;
  Rect Bounds() const override;
  void Advance(float seconds);  // the engine calls it once a tick

 private:
  struct Particle {
    Vec3 at;
    Vec2 flight;
    Vec2 turn;         // its x axis
    float spin;        // radians a second
    float age, aging;  // 0 to 1, and what is added in a second
    float size;
    uint32_t color;
    float sheet;
  };
  static constexpr int kSamples = 64;

  void ReadOverLife();
  void Fly(float seconds);
  void GiveBirth(float seconds);
  void Cover(const Particle& particle);  // grows the bounds
  void Born(int count, const Affine& from, const Affine& to);
  template <bool kAlong>
  void LayOut(Vertex* to, const Picture& shown, const Affine& at) const;

  std::vector<Particle> particles;  // the oldest first
  std::array<float, kSamples + 1> sizes;
  std::array<uint32_t, kSamples + 1> colors;
  bool emitting = false, spins = false, tinted = false;
  float time = 0, owed = 0, owedOverWay = 0;
  Affine before;  // where the emitter was
  Vec2 low, high;
  float largest = 0;
};

}  // namespace engine
