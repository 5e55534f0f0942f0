/*
 * Checks the small behaviours, pools and helpers that the rest of the game builds on, mostly by
 * counting ticks. Objects are described in JSON, built as templates and cloned into a fresh game
 * for each test. Game time moves only with Tick and Run, at 60 ticks to the second, so 0.1 seconds
 * are 6 ticks. The pools are reached through their Instance, so a pool keeps its objects from one
 * step of a test to the next.
 */
#include "engine/ui/frame.h"
#include "engine/value/format.h"
#include "game/core/behaviours/timed.h"
#include "game/core/outside/kt_extensions.h"
#include "game/core/outside/mg_extension_methods.h"
#include "game/core/outside/pre_pooling.h"
#include "game/core/outside/prefab_stack_pool.h"
#include "game/core/play_area.h"
#include "game/core/pools/pool_by_id.h"
#include "game/core/pools/tessar_object_pool.h"
#include "game/core/util/effects.h"
#include "game/core/util/motion.h"
#include "game/core/util/random_utility.h"

using namespace game;

namespace {

// The target for events named in JSON: ".:Counter.Call" means Call of the Counter on the same
// object. DESCRIBE makes the method known under that name.
struct Counter : engine::Component {
  int calls = 0;
  void Call() { ++calls; }
};
DESCRIBE(Counter, Call);

// Notes where it stands at the moment it wakes, which shows whether a pool sets the pose before or
// after activation.
struct Wanderer : engine::Component {
  MGProcRandom<engine::Ref<engine::SceneObject>> places;
  Vec3 wokeAt;
  void Enabled() override { wokeAt = object->WorldPosition(); }
};
DESCRIBE(Wanderer, places);

struct Behaviours : testing::Test {
  engine::Game game;
  // The template is kept in made until the test ends, and the clone that goes into the game is
  // what the test works with.
  engine::SceneObject& Make(const char* json) {
    made.push_back(engine::Templates::Get().Build("object", engine::Json::Parse(json)));
    return engine::Clone(*made.back());
  }
  ~Behaviours() override { made.clear(); }
  std::vector<std::unique_ptr<engine::SceneObject>> made;
};

TEST_F(Behaviours, CallsComeInTheirFrame) {
  const struct {
    const char* json;
    int atOnce, after3, after4;  // ticks; 0.04 s are 2.4 of them
  } cases[] = {
      {R"({"Counter": {}, "KtOnEnableInvoke": {"onEnable": ".:Counter.Call"}})", 1, 1, 1},
      {R"({"Counter": {}, "KtCallEventAfter": {"actions": ".:Counter.Call"}})", 0, 1, 1},
      {R"({"Counter": {}, "KtDisableAndEvent": {"delay": 0.04, "events": ".:Counter.Call"}})", 0, 0, 1},
  };
  for (const auto& c : cases) {
    // The count at once is read before any tick, so only a call made during activation can show in
    // it.
    engine::SceneObject& object = Make(c.json);
    const Counter& counter = *object.Get<Counter>();
    EXPECT_EQ(counter.calls, c.atOnce) << c.json;
    game.Run(3);
    EXPECT_EQ(counter.calls, c.after3) << c.json;
    game.Run(1);
    EXPECT_EQ(counter.calls, c.after4) << c.json;
  }
}

TEST_F(Behaviours, MovesRestSwingAndEnd) {
  // A step takes 6 ticks and the rest comes after every second one. The object moves at tick 9, in
  // the second step, rests from about 12 to 42, so stands still at 18, and moves again at 49.
  engine::SceneObject& resting =
      Make(R"({"TweenAnimation": {"to": [0.6, 0], "seconds": 0.1, "laps": -1, "ease": "Linear"},
                                          "PauseTweenAnimation": {"delayStepTime": 0.5, "odd": true}})");
  const auto moves = [&] {
    const Vec3 before = resting.Position();
    game.Tick();
    return resting.Position() != before;
  };
  game.Run(8);
  EXPECT_TRUE(moves()) << "not after the first step";
  game.Run(8);
  EXPECT_FALSE(moves());
  game.Run(30);
  EXPECT_TRUE(moves());

  // A frame has 100 pixels to the unit, so 50 pixels are half a unit. The swing goes left first,
  // gets there in 6 ticks and is back after 6 more.
  engine::SceneObject& swing = Make(R"({"Frame": {}, "TweenLoopX": {"tweenX": 50, "duration": 0.1}})");
  game.Run(7);
  EXPECT_NEAR(swing.Position().x, -0.5f, 0.1f);
  game.Run(6);
  EXPECT_NEAR(swing.Position().x, 0, 0.1f);

  // At 600 pixels a second it falls 0.1 units a tick. After 4 ticks it is near -0.4, and it passes
  // the limit of -50 pixels, or -0.5 units, soon after.
  engine::SceneObject& planet = Make(R"({"Planet2": {"speed": 600, "yDisable": -50}})");
  game.Run(4);
  EXPECT_NEAR(planet.Position().y, -0.4f, 0.11f);
  game.Run(3);
  EXPECT_FALSE(planet.IsActive());

  engine::SceneObject& smoke = Make(R"({"Counter": {}, "KtParticleEvent": {"events": ".:Counter.Call"},
                                        "Effect": {}, "ParticleEmitter": {"seconds": 0.1, "life": 0.1}})");
  // Emission and the last particle take 0.2 seconds, or 12 ticks, together. The rest of the 30
  // would reveal a second call.
  game.Run(30);
  EXPECT_EQ(smoke.Get<Counter>()->calls, 1);
}

TEST_F(Behaviours, PoolsHandOutWhatIsFree) {
  const auto source = engine::Templates::Get().Build("bullet", engine::Json::Parse(R"({"Counter": {}})"));
  TessarObjectPool& pool = *TessarObjectPool::Instance();
  engine::SceneObject* first = pool.GetSceneObject(source.get(), {1, 2}, {});
  engine::SceneObject* second = pool.GetSceneObject(source.get());
  EXPECT_NE(first, second);
  EXPECT_EQ(pool.GetSceneObject(nullptr), nullptr);
  pool.ReleaseSceneObject(first);
  // The second release must be ignored. Otherwise the object would be free twice and two callers
  // would get the same one.
  pool.ReleaseSceneObject(first);
  EXPECT_EQ(pool.GetSceneObject(source.get()), first);
  EXPECT_NE(pool.GetSceneObject(source.get()), first) << "given back twice, it is free once";

  int done = 0;
  // Three objects exist by now: two from the start and one made in the last check. Ten more in
  // steps of three, the first at once, give 6, 9, 12 and 13, and the callback comes with the last
  // step.
  pool.PrePooling(source.get(), 10, 3, [&] { ++done; });
  for (const int count : {6, 9, 12}) {
    EXPECT_EQ(pool.CountSpawnedObjects(source.get()), count);
    EXPECT_EQ(done, 0);
    game.Tick();
  }
  EXPECT_EQ(pool.CountSpawnedObjects(source.get()), 13);
  EXPECT_EQ(done, 1);
  // This asks for a total of 4, not for 4 more. With 13 there already it adds none and calls back
  // at once.
  pool.PrePoolingMax(source.get(), 4, -1, [&] { ++done; });
  EXPECT_EQ(done, 2);

  engine::SceneObject& timed = PoolByID::Instance()->GetInstance(*source);
  PoolByID::PushToPoolAfterTime(timed, 0.1f);
  // Switching off and on again stands for going back to the pool and being taken anew before the 6
  // ticks are over.
  timed.SetActive(false);
  timed.SetActive(true);
  game.Run(10);
  EXPECT_TRUE(timed.IsActive()) << "the timer belonged to the last use";

  PrefabStackPool<Counter> stack(source->Get<Counter>(), nullptr);
  Counter* a = stack.UseSceneObject();
  Counter* b = stack.UseSceneObject();
  stack.ReturnSceneObject(a);
  stack.ReturnSceneObject(b);
  // Last in, first out: b went back after a, so b comes first.
  EXPECT_EQ(stack.UseSceneObject(), b);
  EXPECT_EQ(stack.UseSceneObject(), a);
  // Fills up to 5 in all, one per frame, and not by 5. The two taken on the way are part of that
  // total.
  stack.IEPrePoolMaxIterate(5, 1);
  for (int i = 0; i < 2; ++i) stack.UseSceneObject();
  game.Run(5);
  EXPECT_EQ(stack.CountMaxSpawned(), 5) << "those that were taken meanwhile count too";
  // Destroying the pool clears its count and what lay in it. An instance in use survives, and can
  // be returned and handed out again.
  stack.DestroyPool();
  EXPECT_EQ(stack.CountMaxSpawned(), 0);
  stack.ReturnSceneObject(a);
  EXPECT_EQ(stack.UseSceneObject(), a) << "it was in use";
}

TEST_F(Behaviours, TemplatesAreSpawnedByNameAndGoBackOnce) {
  const auto spawn = [] { return &PoolUtils::Spawn("hit_spark", {1, 2}, {}, "effects"); };
  engine::SceneObject* spark = spawn();
  EXPECT_EQ(spark->WorldPosition(), Vec3(1, 2));
  EXPECT_TRUE(PoolUtils::Despawn(*spark));
  EXPECT_FALSE(PoolUtils::Despawn(*spark));
  EXPECT_EQ(spawn(), spark);
  PoolUtils::Despawn(*spark, 0.05f);
  // Goes back at once although a delayed return is still pending. That one must lapse, or it would
  // take the spark from its next user after 3 ticks.
  PoolUtils::Despawn(*spark);
  EXPECT_EQ(spawn(), spark);
  game.Run(5);
  EXPECT_TRUE(spark->IsActive()) << "the delay belonged to the last use";
}

TEST_F(Behaviours, PoolsAreFilledOneAfterAnotherOrAllAtOnce) {
  const struct {
    const char *atOnce, *first, *second;
    // The tick on which all pools are full. One after another the jobs need 1 and 3 ticks,
    // together 4, while side by side the longer one decides, with 3.
    int ticks;
  } cases[] = {{"false", "fire", "ice", 4}, {"true", "heal", "poison", 3}};
  // Each case uses effects of its own, since the pools of the first case would already be full for
  // the second.
  for (const auto& c : cases) {
    const std::string json = engine::Format(
        R"({{"PrePoolingHandler": {{"triggerPrepoolOnStart": false, "isPrePoolConcurrently": {0},
             "prePoolJobGroupsSequence": [{{"prefab": "effects/{1}", "amountSpawnEachFrame": 1}},
                                          {{"prefab": "effects/{2}", "amountSpawnEachFrame": 1, "amount": 3}}]}}}})",
        c.atOnce, c.first, c.second);
    PrePoolingHandler& handler = *Make(json.c_str()).Get<PrePoolingHandler>();
    int ended = 0;
    handler.StartPrePoolThen([&] { ++ended; });
    game.Run(c.ticks - 1);
    EXPECT_EQ(ended, 0) << c.atOnce;
    game.Tick();
    EXPECT_EQ(ended, 1) << c.atOnce;
    handler.StartPrePoolThen([&] { ++ended; });
    EXPECT_EQ(ended, 2) << "they are full";
    const SceneObject& last = *handler.prePoolJobGroupsSequence[1].prefab;
    EXPECT_EQ(TessarObjectPool::Instance()->CountSpawnedObjects(&last), 3);
  }
}

TEST_F(Behaviours, ThePlayAreaIsWiderThanTheScreen) {
  engine::SceneObject& screen = Make(R"({"Frame": {"size": [1000, 2000]}, "UIPosToWorld": {}})");
  game.Tick();
  using Area = UIPosToWorld;
  // The frame of 1000 by 2000 pixels is 10 by 20 units. The area has the same height but is 14
  // wide, and it stays so below, when the height grows to 2400.
  EXPECT_EQ(Area::Get().worldRect, (Rect{-7, -10, 14, 20}));
  EXPECT_TRUE(Area::IsInsideScreen({7, 0}));
  EXPECT_FALSE(Area::IsInsideScreen({7.01f, 0}));
  EXPECT_FALSE(Area::IsInsideScreen2({6.6f, 0}));
  for (int i = 0; i < 200; ++i) {
    // The margin of 2 is kept from the lower edge, so the range runs from -10 + 2 up to the middle
    // at 0.
    const float y = Area::RandomDropYHalfBottom(2);
    EXPECT_TRUE(y >= -8 && y <= 0);
    const Vec3 outside = Area::RandomOutsideHalfTop(1);
    EXPECT_TRUE(outside.y > 10 || std::abs(outside.x) >= 7);
  }
  Vec3 far{20, -20, 3};
  // Moves a point to the nearest place inside, leaving a margin: 20 becomes 7 - 0.5 and -20
  // becomes -10 + 1. The z of 3 is kept.
  Area::Claim(far, {0.5f, 1});
  EXPECT_EQ(far, (Vec3{6.5f, -9, 3}));
  EXPECT_EQ(Area::GetAreaEnemyFly({0.1f, 0.1f, 0.1f}, 0.5f),
            (std::array<Vec3, 4>{Vec3{-6, 0}, {-6, 8}, {6, 8}, {6, 0}}));
  EXPECT_EQ(Area::RelativeToWorldPosition({1, 1}), (Vec2{7, 10}));
  EXPECT_EQ(Area::WorldToRelativePosition({7, -10}), (Vec2{1, -1}));

  // The camera has taken the frame along when the window changes its height.
  screen.SetPosition({1.5f, 0.1f});
  screen.Get<engine::Frame>()->SetHeight(2400);
  game.Tick();
  EXPECT_EQ(Area::Get().worldRect, (Rect{-7, -12, 14, 24}));
}

TEST_F(Behaviours, ObjectsAreFoundByPartsOfTheirNames) {
  engine::SceneObject& root = Make(R"({"children": {
    "Left Gun": {"children": {"Gun": {}}}, "Off Gun": {"active": false}, "Hull": {}}})");
  // Only direct children are compared by their ending, inactive ones included, so the Gun inside
  // Left Gun isn't counted. FindDeepChildren goes down all levels but wants the whole name.
  EXPECT_EQ(MGUtils::FindChildrenEndWith(root, "Gun").size(), 2u);
  EXPECT_EQ(MGExtensionMethods::FindDeepChildren(root, "Gun").size(), 1u);
  EXPECT_EQ(MGUtils::FindChildEndsWith(root, "f Gun")->name, "Off Gun");
  MGUtils::ActivateOnlyOne(root.Find("Off Gun"), root.Children());
  EXPECT_TRUE(root.Find("Off Gun")->IsActive());
  EXPECT_FALSE(root.Find("Hull")->IsActive());
  // A name that the component doesn't have must be passed over without harm.
  MGUtils::SetVar(root.Add<ParentPool>(), "nothing", 1);
  // Left Gun has just been switched off, which makes it the first child that is free to be handed
  // out.
  EXPECT_EQ(root.Get<ParentPool>()->GetOneChild(), root.Find("Left Gun"));

  engine::SceneObject& other = engine::MakeObject("other", {.position = Vec3{0, 2}});
  EXPECT_FLOAT_EQ(MGUtils::GetFrontAngle2D(root, other), 0) << "it looks down";
  EXPECT_FLOAT_EQ(MGUtils::GetFrontAngle2D(root, other, {0, 1}), 180);
  // Pulls the object from a distance of 2 towards the given centre until it is 0.5 away, keeping
  // its direction.
  MGUtils::ClampDistance(other, {}, 0.5f);
  EXPECT_EQ(other.WorldPosition(), (Vec3{0, 0.5f}));
}

TEST_F(Behaviours, ValuesRunAndObjectsTurn) {
  engine::SceneObject& object = engine::MakeObject("object");
  std::vector<int> seen;
  BrinUtil::TweenInt(
      object, 0, 3, [&](int value) { seen.push_back(value); }, 0.1f);
  int turned = 0;
  // A duration of 0 turns the object and calls back at once, with no tick between. The next turn
  // takes 6 ticks.
  MathExtension::RotateTo2D(object, {1, 0}, 0, [&] { ++turned; });
  EXPECT_FLOAT_EQ(object.Angle(), 90);
  MathExtension::RotateTo2D(object, {0, -1}, 0.1f, [&] { ++turned; });
  game.Run(10);
  EXPECT_EQ(turned, 2);
  // Compared as a difference of angles, since a full turn and 0 are the same direction.
  EXPECT_NEAR(engine::AngleBetween(object.Angle(), 0), 0, 1e-3);
  ASSERT_FALSE(seen.empty());
  // A tween may skip values between two ticks, so only the final value and the rising order are
  // certain.
  EXPECT_EQ(seen.back(), 3);
  EXPECT_TRUE(std::is_sorted(seen.begin(), seen.end()));
}

TEST_F(Behaviours, InstancesStandInTheirPoseWhenTheyWake) {
  const auto source = engine::Templates::Get().Build("wanderer", engine::Json::Parse(R"({"Wanderer": {}})"));
  const Wanderer* model = source->Get<Wanderer>();
  TessarObjectPool& pool = *TessarObjectPool::Instance();
  const std::vector<Wanderer*> batch = pool.GetSceneObjects(model, 2, Vec3(1, 2), engine::Quat());
  EXPECT_EQ(batch.at(1)->wokeAt, Vec3(1, 2));
  // The newest instance comes first.
  EXPECT_EQ(pool.GetActiveObjects(source.get()), (std::vector{batch[1]->object, batch[0]->object}));

  // One of the two goes back, so of the next three one is reused at once and two are made, one per
  // frame. All must wake in the new pose, also the one that woke at (1, 2) before.
  pool.ReleaseSceneObject(batch[0]->object);
  std::vector<Vec3> woke;
  pool.GetSceneObjectsIterate(
      model, 3, 1, [&](Wanderer& one) { woke.push_back(one.wokeAt); }, {},
      TessarObjectPool::Pose{{3, 4}, {}});
  EXPECT_EQ(woke.size(), 1u) << "the free one comes at once";
  game.Run(3);
  EXPECT_EQ(woke, std::vector(3, Vec3(3, 4)));
}

TEST_F(Behaviours, ABagFromDataDrawsFromItsOwnCopy) {
  engine::SceneObject& object = Make(R"({"Wanderer": {"places": {"uniqueRolls": 2, "array": ["A", "B"]}},
                                         "children": {"A": {}, "B": {}}})");
  int first = 0;
  // Four draws from a bag of two are two full rounds, so A comes exactly twice. It is compared
  // with the clone's own child: if the bag still held the template's children, the count would be
  // 0.
  for (int i = 0; i < 4; ++i) first += object.Get<Wanderer>()->places.GetRandomValue() == object.Find("A");
  EXPECT_EQ(first, 2);
}

TEST_F(Behaviours, APlacedEffectPlaysAgainAfterItsEnd) {
  engine::SceneObject& object = Make(R"({"Effect": {}, "ParticleEmitter": {"seconds": 0.1, "life": 0.1},
                                         "children": {"Smoke": {"ParticleEmitter": {"seconds": 0.1, "life": 0.1}}}})");
  Effect* effect = object.Get<Effect>();
  TessarObjectPool& pool = *TessarObjectPool::Instance();
  // The effect needs 12 ticks to play out and then switches its object off. Playing it again has
  // to switch it on, too.
  game.Run(30);
  ASSERT_FALSE(object.IsActive());
  ParticleSystemExtension::PlayIfExisted(effect, {1, 2}, {1, 0}, 2);
  game.Tick();
  EXPECT_TRUE(effect->Playing());
  EXPECT_NEAR(object.Up().x, 1, 0.001f);

  game.Run(30);
  // Plays just the effects in the list. The emitter of the child is not started along with its
  // parent.
  KtGlobalExtendsionMethod::PlayPSs({effect});
  EXPECT_TRUE(effect->Playing());
  EXPECT_FALSE(object.Find("Smoke")->Get<engine::ParticleEmitter>()->Playing());

  EXPECT_EQ(pool.GetParticle(effect, Vec3(3, 4))->object->WorldPosition(), Vec3(3, 4));
  int copies = 0;
  pool.GetParticles(effect, 2, 1, [&](Effect&) { ++copies; });
  game.Run(3);
  EXPECT_EQ(copies, 2);
}

}  // namespace
