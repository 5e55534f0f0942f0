/*
 * Builds particle emitters from inline JSON and counts their particles after a set number of
 * ticks. Ticks come 60 to a second, so delays, lives and loop lengths in seconds can be turned
 * into the tick by which something must have happened. Make builds a source from the text and
 * spawns a copy of it; spawning the same source again can return a pooled object.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/object/game.h"
#include "engine/particles/particles.h"

using namespace engine;

namespace {

struct Sparkling : testing::Test {
  Game game;
  std::unique_ptr<SceneObject> source;
  SceneObject& Make(const char* json, Placement where = {}) {
    source = Templates::Get().Build("effect", Json::Parse(json));
    return Spawn(*source, where);
  }
  ~Sparkling() override { source.reset(); }
};

TEST_F(Sparkling, BirthsFollowRateBurstsAndWay) {
  SceneObject& object = Make(R"json({"ParticleEmitter": {"rate": 30, "life": 100, "seconds": 1,
      "bursts": [{"count": 5}, {"time": 0.5, "count": 2, "times": 3, "every": 0.1}]}})json");
  ParticleEmitter& emitter = *object.Get<ParticleEmitter>();
  game.Tick();
  EXPECT_EQ(emitter.Count(), 5);
  game.Run(90);
  // After 1.5 s the one second of emission is over: 5 at the start, 3 bursts of 2 and 30 from the
  // rate. With a life of 100 s none has died.
  EXPECT_NEAR(emitter.Count(), 5 + 6 + 30, 1);
  EXPECT_FALSE(emitter.Emitting());

  emitter.bursts.clear();
  emitter.rate = 0;
  emitter.rateOverWay = 10;
  emitter.Clear();
  emitter.Play();
  for (int i = 0; i < 20; ++i) {
    object.SetPosition(object.Position() + Vec3{0.25f, 0});
    game.Tick();
  }
  // 20 steps of 0.25 are 5 units of way, at 10 particles each.
  EXPECT_NEAR(emitter.Count(), 50, 1);
  emitter.Stop();
  emitter.EmitAt({0, 0}, 3);
  EXPECT_NEAR(emitter.Count(), 53, 1);
}

TEST_F(Sparkling, AnEffectSwitchesItselfOffWithItsLastParticle) {
  SceneObject& object = Make(R"json({"Effect": {}, "children": {
      "Short": {"ParticleEmitter": {"seconds": 0.1, "life": 0.1, "bursts": [{"count": 5}]}},
      "Late": {"ParticleEmitter": {"seconds": 0.1, "life": 0.3, "delay": 0.2, "bursts": [{"count": 5}]}}}})json");
  // Late starts after 0.2 s and its particles live 0.3 s, so the last one dies at 0.5 s, or about
  // tick 30, between the two checks.
  game.Run(28);
  EXPECT_TRUE(object.IsActive());
  game.Run(6);
  EXPECT_FALSE(object.IsActive());
  SceneObject& again = Spawn(*source);
  EXPECT_EQ(&again, &object) << "it went back to its pool";
  game.Tick();
  // Only Short has burst so far; Late still waits out its delay.
  EXPECT_EQ(Particles::Get().Count(), 5);

  Effect& effect = *again.Get<Effect>();
  effect.SetLoops(true);
  game.Run(200);
  EXPECT_TRUE(effect.Playing());
  effect.Stop();
  game.Run(30);
  EXPECT_FALSE(again.IsActive());
}

TEST_F(Sparkling, ABurstAtTheStartComesInEveryLoop) {
  SceneObject& object = Make(
      R"json({"ParticleEmitter": {"loops": true, "seconds": 0.18, "life": 100, "bursts": [{"count": 1}]}})json");
  game.Run(60);
  // Loops start at 0, 0.18, 0.36, 0.54, 0.72 and 0.9 s: six bursts in one second, though 0.18 s is
  // not a whole number of ticks.
  EXPECT_EQ(object.Get<ParticleEmitter>()->Count(), 6);
}

TEST_F(Sparkling, ParticlesStayInTheWorldOrFollow) {
  for (const bool inWorld : {true, false}) {
    SceneObject& object =
        Make(R"json({"ParticleEmitter": {"speed": 0, "size": 100, "bursts": [{"count": 1}]}})json",
             {.active = false});
    ParticleEmitter& emitter = *object.Get<ParticleEmitter>();
    // The object is made inactive so that inWorld and the scale are set before the first particle
    // is born.
    emitter.inWorld = inWorld;
    object.SetScale(2);
    object.SetActive(true);
    game.Tick();
    object.SetPosition({5, 0});
    game.Tick();
    Batch batch;
    emitter.Draw(batch);
    ASSERT_EQ(batch.VertexCount(), 4);
    const Vertex* corner = batch.Vertices();
    EXPECT_NEAR((corner[0].x + corner[2].x) / 2, inWorld ? 0 : 5, 1e-4f);
    EXPECT_NEAR(corner[1].x - corner[0].x, 2, 1e-4f) << "100 units, scaled by 2";
    const Rect bounds = emitter.Bounds();
    EXPECT_TRUE(bounds.Contains({corner[0].x, corner[0].y}) && bounds.Contains({corner[2].x, corner[2].y}));
    object.SetActive(false);
  }
}

TEST_F(Sparkling, OneEffectServesManyPlaces) {
  SceneObject& object = Make(R"json({"Effect": {"switchesOff": false}, "ParticleEmitter": {
      "playsWhenEnabled": false, "speed": 0, "size": 100, "life": 0.2, "bursts": [{"count": 2}]}})json");
  object.Get<Effect>()->ShowAt({3, 0});
  object.Get<Effect>()->ShowAt({-3, 1}, 3);
  const ParticleEmitter& emitter = *object.Get<ParticleEmitter>();
  EXPECT_EQ(emitter.Count(), 4);
  // At size 1 the first square reaches 3.5, 0.5; at scale 3 the second reaches -4.5, 2.5.
  EXPECT_TRUE(emitter.Bounds().Contains({3.4f, 0.4f}) && emitter.Bounds().Contains({-4.4f, 2.4f}));
  game.Run(20);
  EXPECT_TRUE(object.IsActive());
}

TEST(Effects, ThatDoNotLoopGoBackToTheirPools) {
  Game game;
  std::vector<std::pair<std::string, SceneObject*>> effects;
  for (const auto& file : std::filesystem::directory_iterator("assets/templates/effects")) {
    const std::string name = file.path().stem();
    SceneObject& effect = Spawn(Templates::Get().Read("effects/" + name));
    const std::vector<ParticleEmitter*> emitters = effect.AllBelow<ParticleEmitter>();
    // Effects without a looping emitter must be off after 3 s, base excepted; none_of also lets in
    // an effect that has no emitters.
    if (std::none_of(emitters.begin(), emitters.end(), [](const auto* emitter) { return emitter->loops; })) {
      effects.emplace_back(name, &effect);
    }
  }
  game.Run(180);
  for (const auto& [name, effect] : effects) EXPECT_EQ(effect->IsActive(), name == "base") << name;
}

}  // namespace
