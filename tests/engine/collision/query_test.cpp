/*
 * Asks the collision world which shapes a probe touches, standing still or swept along a way.
 * Shapes are placed at known spots, and the answers of All, First and Into are compared by name,
 * distance and point. Apart from the layer check at the end, no tick runs between a change and the
 * question, so queries must see the present state.
 */
#include <gtest/gtest.h>

#include "engine/collision/collisions.h"
#include "engine/object/game.h"

using namespace engine;

namespace {

struct Queries : testing::Test {
  Game game{{.assets = "tests/engine/collision/assets"}};
  Collisions& collisions = game.Add<Collisions>();

  template <class Shape>
  Shape& Make(const char* name, Vec2 at, float angle = 0) {
    SceneObject& object = MakeObject(name, {.position = at, .angle = angle});
    return object.Add<Shape>();
  }
  std::string Names(const Probe& probe, SortBy sort = SortBy::Distance) {
    std::string names;
    for (const Hit& hit : collisions.All(probe, LayerMask::All(), sort)) names += hit->name.Text();
    return names;
  }
};

TEST_F(Queries, EveryShapeIsFoundWhereItIsNow) {
  Make<CircleCollider>("c", {0, 0});                     // to 0.5
  Make<BoxCollider>("b", {4, 0}, 45);                    // a diamond, to 0.707
  Make<CapsuleCollider>("k", {8, 0}, 90).size = {1, 3};  // lies: 1.5 to both sides, 0.5 up
  Make<PolygonCollider>("p", {12, 0}).points = {
      {-1, -1}, {1, -1}, {1, 1}, {0, 0}, {-1, 1}};                      // a notch from above
  Make<EdgeCollider>("e", {16, 0}).points = {{-1, 0}, {0, 1}, {1, 0}};  // a roof
  // Several points lie just outside a shape but inside a simpler one: {4.4, 0.4} is within the
  // unturned box, yet 0.4 + 0.4 exceeds the diamond's 0.707. An edge has no inside, so {16, 0.5}
  // under the roof finds nothing.
  const struct {
    Vec2 at;
    const char* found;
  } points[] = {{{0.3f, 0.3f}, "c"},  {{0.4f, 0.4f}, ""}, {{4.6f, 0}, "b"},   {{4.4f, 0.4f}, ""},
                {{9.4f, 0}, "k"},     {{8, 0.6f}, ""},    {{12, -0.5f}, "p"}, {{12, 0.5f}, ""},
                {{12.8f, 0.5f}, "p"}, {{16, 0.5f}, ""},   {{9.4f, 0.4f}, ""}, {{16.5f, 0.5f}, "e"}};
  for (const auto& point : points) {
    EXPECT_EQ(Names(Probe::Point(point.at)), point.found) << point.at.x << " " << point.at.y;
  }
  // The roof's slopes are 0.5 / sqrt(2) = 0.354 away, between the two radii.
  EXPECT_EQ(Names(Probe::Circle({16, 0.5f}, 0.4f)), "e");
  EXPECT_EQ(Names(Probe::Circle({16, 0.5f}, 0.3f)), "");
  EXPECT_EQ(Names(Probe::Box({6, 0}, {3, 0.1f})), "kb") << "both are reached, k is nearer to its centre";
  EXPECT_EQ(Names(Probe::Box({6, 0}, {3, 0.1f}, 90)), "");
  // The capsule reaches down to 0.55: above the circle's top at 0.5, below the diamond's at 0.707.
  EXPECT_EQ(Names(Probe::Capsule({0, 1}, {4, 1}, 0.45f)), "b");
  EXPECT_EQ(Names(Probe::Box({8, 0}, {30, 5}), SortBy::Id), "cbkpe");

  SceneObject& circle = *Objects().FindByName("c");
  circle.SetScale({1, 3, 1});
  // The largest scale counts for the whole circle: 0.5 * 3 = 1.5, also along x, which is not
  // scaled.
  EXPECT_EQ(Names(Probe::Point({1.4f, 0})), "c") << "in the same tick";
  EXPECT_EQ(Names(Probe::Of(*circle.Get<Collider>())), "") << "without itself";
  circle.SetPosition({3, 0});
  EXPECT_EQ(Names(Probe::Of(*circle.Get<Collider>())), "b");
  circle.SetActive(false);
  Destroy(*Objects().FindByName("b"));
  EXPECT_EQ(Names(Probe::Point({4, 0})), "");
}

TEST_F(Queries, SweepsMeetTheirTargetsInOrder) {
  Make<BoxCollider>("far", {0, 8}).size = {4, 1};
  Make<CircleCollider>("near", {0, 5});
  Make<EdgeCollider>("edge", {0, 6}).points = {{-3, 0}, {3, 0}};
  const struct {
    Probe probe;
    const char* first;
    float distance;
    Vec2 point;
  } cases[] = {
      {Probe::Ray({0, 0}, {0, 2}, 20), "near", 4.5f, {0, 4.5f}},
      {Probe::Ray({1, 0}, {0, 1}, 20), "edge", 6, {1, 6}},
      {Probe::Line({2, 10}, {-1, 7}), "far", 2.1213f, {0.5f, 8.5f}},
      {Probe::Circle({0.3f, 0}, 0.5f).Moved({0, 1}, 20), "near", 4.0461f, {0.15f, 4.523f}},
      {Probe::Circle({3, 10}, 0.9f).Moved({0, -1}, 20), "edge", 3.1f, {3, 6}},
      {Probe::Box({0, 0}, {1, 1}).Moved({0, 1}, 20), "near", 4, {0, 4.5f}},
      {Probe::Box({3, 9}, {1, 1}, 45).Moved({-1, 0}, 20), "far", 0.7929f, {2, 8.5f}},
      {Probe::Circle({0, 5}, 0.1f).Moved({0, 1}, 0), "near", 0, {0, 5}},
      {Probe::Ray({0, 0}, {0, 1}, 4.4f), "", 0, {}},
  };
  int number = 0;
  for (const auto& c : cases) {
    const Hit hit = collisions.First(c.probe);
    EXPECT_EQ(hit ? hit->name.Text() : "", c.first) << number;
    EXPECT_NEAR(hit.distance, c.distance, 1e-3f) << number;
    EXPECT_NEAR(Distance(hit.point, c.point), 0, 1e-2f)
        << number << ": " << hit.point.x << " " << hit.point.y;
    ++number;
  }
  EXPECT_EQ(Names(Probe::Ray({0, 0}, {0, 1}, 20)), "nearedgefar");
  Hit room[2];
  // Three shapes lie on the ray but the array holds two; it gets the nearest, far and edge, and
  // near is left out.
  EXPECT_EQ(collisions.Into(room, Probe::Ray({0, 10}, {0, -1}, 20)), 2);
  EXPECT_EQ(room[1]->name, "edge");
  Objects().FindByName("near")->layer.number = 2;
  game.Tick();
  // Layer 2 is not in this mask, so the ray passes near and meets edge.
  EXPECT_EQ(collisions.First(Probe::Ray({0, 0}, {0, 1}, 20), LayerMask::Of("Enemy", "Bullet"))->name, "edge");
}

}  // namespace
