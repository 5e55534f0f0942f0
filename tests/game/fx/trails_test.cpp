/*
 * Moves objects step by step and checks the ribbons, points and colliders that their trails make
 * of it. Mesh sizes are compared exactly, since a row has a fixed number of points and the number
 * of rows follows from the way covered or the angle turned. The other tests are about when a trail
 * begins, becomes solid, ends or is emptied, mostly after its object or component was switched off
 * and on.
 */
#include <gtest/gtest.h>

#include "engine/collision/collisions.h"
#include "engine/object/template.h"
#include "game/fx/trails/blade_trails.h"
#include "game/fx/trails/trail_controls.h"

namespace game {
namespace {

struct Trails : testing::Test {
  engine::Game game;
  // Initialised from game, which must therefore be declared first.
  engine::Collisions& collisions = game.Add<engine::Collisions>();
  std::unique_ptr<engine::SceneObject> source;

  // Looks for T on the root of the clone, so the JSON must put the component there and not on a
  // child.
  template <class T>
  T& Make(const char* json) {
    source = engine::Templates::Get().Build("trail", engine::Json::Parse(json));
    return *Clone(*source).Get<T>();
  }
};

TEST(GrowingRingBuffer, KeepsItsOrderWhenItGrowsWhileWrappedAround) {
  GrowingRingBuffer<int> ring;
  for (int i = 0; i < 4; ++i) ring.Add(i);
  // Taking one out before adding more lets the contents wrap around the end of the storage before
  // it has to grow. Six values are then held, 1 to 6, so index 6 is the first outside.
  EXPECT_EQ(ring.Pop(), 0);
  for (int i = 4; i < 7; ++i) ring.Add(i);
  EXPECT_EQ(ring.Capacity(), 8);
  EXPECT_THROW(ring[6], std::out_of_range);
  for (int i = 1; i < 7; ++i) EXPECT_EQ(ring.Pop(), i);
  EXPECT_THROW(ring.Pop(), std::out_of_range);
}

TEST_F(Trails, AStickRibbonHasExtraRowsOnlyWhereTheBladeTurns) {
  auto& trail =
      Make<StickWeaponTrailEffect>(R"({ "StickWeaponTrailEffect": { "top": "Top", "bottom": "Bottom" },
      "children": { "Top": { "position": [0, 1] }, "Bottom": { "position": [0, -1] } } })");
  // A row has three points. The first step gives no row, as a ribbon needs two positions.
  const auto rowsAfterTick = [&] { return game.Tick(), trail.mesh.points.size() / 3; };
  EXPECT_EQ(rowsAfterTick(), 0u);
  trail.object->SetPosition({1, 0});
  EXPECT_EQ(rowsAfterTick(), 2u);
  EXPECT_EQ(trail.object->ToWorld(trail.mesh.points[2].at), Vec3(0, 1)) << "it stays where it was laid";
  // The turn adds 11 rows to the two that lie there, 13 in all. Between them are 12 gaps, and each
  // takes 12 indices: two quads of two triangles.
  trail.object->SetAngle(9.5f);
  EXPECT_EQ(rowsAfterTick(), 1 + 11 + 1u);
  EXPECT_EQ(trail.mesh.indices.size(), 12 * 12u);
  trail.emitting = false;
  EXPECT_EQ(rowsAfterTick(), 0u);
}

TEST_F(Trails, ASwordRibbonGrowsWithTheWayAndAgesOut) {
  auto& trail = Make<SwordTrailRenderer>(R"({ "SwordTrailRenderer": { "time": 0.5 } })");
  game.Run(3);
  EXPECT_EQ(trail.mesh.points.size(), 2 * 2u);
  // Three moves add two rows, as the last one is just 0.05 long.
  for (const float x : {0.3f, 0.6f, 0.65f}) trail.object->SetPosition({x, 0}), game.Tick();
  EXPECT_EQ(trail.mesh.points.size(), 4 * 2u);
  trail.emitting = false;
  // 32 steps are 0.53 s, a little over the ribbon's time of 0.5 s, so its last row has aged out
  // too.
  game.Run(32);
  EXPECT_TRUE(trail.mesh.points.empty());
}

TEST_F(Trails, ACollideableTrailIsSolidFromItsFirstIntervalUntilItIsStopped) {
  auto& trail = Make<CollideableTrail>(R"({ "EdgeCollider": {}, "position": [5, 5],
      "CollideableTrail": { "collider": ".", "head": "Head", "trail": "Head" }, "children": { "Head": { "Trail": {} } } })");
  trail.StartEffect(1, {});
  game.Run(2);
  EXPECT_FALSE(trail.collider->IsEnabled());
  trail.head->SetPosition({2, 0});
  game.Run(8);
  EXPECT_TRUE(trail.collider->IsEnabled());
  // The points are relative to the trail's object, so its own place (5, 5) does not appear in
  // them. The first was laid before the head moved.
  EXPECT_EQ(trail.collider->points, (std::vector<Vec2>{{0, 0}, {2, 0}, {2, 0}}));
  trail.StopEffect();
  game.Run(8);
  EXPECT_FALSE(trail.collider->IsEnabled());
}

TEST_F(Trails, AReusedObjectsTrailBeginsAFrameLateAndAsWideAsItIsScaled) {
  auto& trail = Make<engine::Trail>(R"({ "Trail": {}, "DelayTrailOneFrame": {},
      "KtSetTrailSizeByScale": { "byOnTransform": ".", "scaleDefault": 0.5 } })");
  trail.object->SetActive(false);
  // Changed while the object is off, so the width has to be worked out when it is switched on: 4 *
  // 0.5 gives the factor 2.
  trail.object->SetScale(4);
  trail.object->SetActive(true);
  EXPECT_FALSE(trail.emitting);
  EXPECT_EQ(trail.widthFactor, 2);
  game.Tick();
  EXPECT_TRUE(trail.emitting);
  EXPECT_TRUE(trail.Points().empty());
}

TEST_F(Trails, ClearersEmptyTheirTrailsOnlyWhenTheyAreSetTo) {
  for (const char* json :
       {R"({ "Trail": {}, "KtClearOneTrail": { "clearOnDisable": true } })",
        R"({ "Trail": {}, "KtClearTrail": { "clearOnDisable": true, "trails": ["."] } })"}) {
    SCOPED_TRACE(json);
    auto& clearer = Make<TrailClearer>(json);
    const engine::Trail& trail = *clearer.Get<engine::Trail>();
    game.Run(2);
    clearer.SetEnabled(false);
    EXPECT_TRUE(trail.Points().empty());
    // The trail is still on and lays points while its clearer is off. Enabling the clearer must
    // leave them, since only clearOnDisable is set.
    clearer.object->SetPosition({1, 0});
    game.Run(2);
    clearer.SetEnabled(true);
    EXPECT_FALSE(trail.Points().empty());
  }
}

}  // namespace
}  // namespace game
