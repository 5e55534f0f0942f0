/*
 * Compares advancing and drawing 20 emitters of 1000 particles with moving and drawing 20,000
 * single sprites. Both sides write into the same batch, so each clears it first and starts from an
 * empty one.
 */
#include "bench/bench.h"
#include "engine/draw/sprite.h"
#include "engine/object/game.h"
#include "engine/particles/particles.h"

using namespace engine;

// Stepping and laying out particles costs less than filling the batch with as many sprites.
BENCH(Particles, 1) {
  constexpr int kEmitters = 20, kEach = 1000;
  Game game;
  std::vector<ParticleEmitter*> emitters;
  std::vector<Sprite*> sprites;
  for (int i = 0; i < kEmitters; ++i) {
    ParticleEmitter& emitter = MakeObject("emitter").Add<ParticleEmitter>();
    emitter.most = kEach;
    // Far longer than the timing lasts: at 1e-3 a step, a life takes about 1e9 steps, so the
    // number of particles stays the same throughout.
    emitter.life = 1e6f;
    emitter.spin = {-90, 90};
    emitter.color = {{0, {1, 0, 0}}, {1, {0, 0, 1}}};
    emitter.colorOverLife = {{0, {1, 1, 1}}, {1, {1, 1, 1, 0}}};
    emitter.sizeOverLife = {{0, 1}, {1, 0}};
    emitter.Play();
    emitter.EmitAt({}, kEach);
    emitters.push_back(&emitter);
  }
  for (int i = 0; i < kEmitters * kEach; ++i) sprites.push_back(&MakeObject("sprite").Add<Sprite>());
  Batch batch;
  return bench::Ratio(
      [&] {
        batch.Clear();
        for (ParticleEmitter* emitter : emitters) emitter->Advance(1e-3f), emitter->Draw(batch);
        bench::Keep(batch);
      },
      [&] {
        batch.Clear();
        for (Sprite* sprite : sprites) {
          sprite->object->SetPosition({1, 1});  // it moves
          sprite->Draw(batch);
        }
        bench::Keep(batch);
      });
}
