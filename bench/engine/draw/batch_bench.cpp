#include <cstdio>

#include "bench/bench.h"
#include "engine/draw/sprite.h"
#include "engine/draw/stage.h"
#include "engine/object/game.h"

using namespace engine;

// Culling, order and vertices of sprites that all moved, against handing these vertices on as every picture
// does: copied to the next of three buffers.
BENCH(FillingTheBatch, 12) {
  constexpr int kSprites = 10'000;
  Game game;
  Stage stage("");
  std::vector<SceneObject*> objects;
  for (int i = 0; i < kSprites; ++i) {
    SceneObject& object =
        MakeObject("sprite", {.position = Vec3(i % 100 * 0.07f - 3.5f, i / 100 * 0.12f - 6, 0)});
    object.Add<Sprite>().picture.Set(Name("bullets/ember"));
    objects.push_back(&object);
  }
  std::vector<Vertex> copies[3];
  for (std::vector<Vertex>& copy : copies) copy.resize(kSprites * 4);
  using Clock = std::chrono::steady_clock;
  double filling = 1e9, copying = 1e9;
  for (int round = 0; round < 500; ++round) {
    for (SceneObject* object : objects) {
      object->SetPosition(object->Position() + Vec3(0, 0.0001f, 0));
      bench::Keep(object->InWorld());  // collisions ask for it before the picture does
    }
    const auto start = Clock::now();
    stage.Arrange();
    const auto filled = Clock::now();
    std::vector<Vertex>& copy = copies[round % 3];
    std::memcpy(copy.data(), stage.batch.Vertices(), sizeof(Vertex) * copy.size());
    bench::Keep(copy[0]);
    const auto copied = Clock::now();
    filling = std::min(filling, std::chrono::duration<double>(filled - start).count());
    copying = std::min(copying, std::chrono::duration<double>(copied - filled).count());
  }
  std::printf("  %d seen; filling %.0f us, copying %.0f us\n", stage.seen, filling * 1e6, copying * 1e6);
  return filling / copying;
}
