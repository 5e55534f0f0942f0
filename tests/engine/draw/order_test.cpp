/*
 * Checks which drawer covers which, and when drawers learn that they are seen. Order is read in
 * two ways: from the pixel in the middle, by taking away the top drawer again and again, and from
 * PictureOrder, compared with a plain sort. Layer comes first, then order, depth and age, while
 * groups go by their place in the tree.
 */
#include "engine/draw/mesh.h"
#include "tests/engine/draw/stage.h"

using namespace engine;

namespace {

struct Order : SmallScreen {
  // From top to bottom: what is on top is taken away until nothing is left.
  std::string Pile() {
    std::string names;
    std::vector<Drawer*> all = Objects().FindAll<Drawer>();
    while (true) {
      game.Tick();
      const unsigned top = At({0, 0});
      Drawer* found = nullptr;
      for (Drawer* drawer : all) {
        // The red byte is the first letter of the name, as Add sets it, so names in a pile need
        // different first letters. The background matches none and ends the loop.
        if (top == (static_cast<unsigned>(drawer->object->name.Text()[0]) << 16)) found = drawer;
      }
      if (!found) break;
      names += found->object->name.Text();
      found->SetEnabled(false);
    }
    for (Drawer* drawer : all) drawer->SetEnabled(true);
    return names;
  }
  Sprite& Add(const char* name, float z = 0, SceneObject* parent = nullptr) {
    Sprite& sprite = Put({0, 0, z}, {name[0] / 255.f, 0, 0}, {100, 100}, parent);
    sprite.object->name = name;
    return sprite;
  }
};

TEST_F(Order, LayerThenOrderThenDepthThenAge) {
  Add("a");
  Add("b");
  Add("c", 5);
  Sprite& d = Add("d", 9);
  // At equal depth the younger is on top, and a smaller z is nearer: b over a, then c at 5 and d
  // at 9.
  EXPECT_EQ(Pile(), "bacd");
  d.order = 1;
  EXPECT_EQ(Pile(), "dbac");
  Add("e").sortingLayer = "bullets";
  Add("f", -9).sortingLayer = "scenery";
  EXPECT_EQ(Pile(), "edbacf");
  d.object->SetPosition({0, 0, -1});
  d.order = 0;
  EXPECT_EQ(Pile(), "edbacf") << "changes are seen at once";
}

TEST_F(Order, HoldsInACrowdThatChanges) {
  Random random(7);
  // From back to front; rank uses the index as the layer's height.
  const std::vector<Name> layers{"space", "", "bullets"};
  std::vector<Sprite*> crowd;
  for (const char* name : {"one", "two"}) Pictures::Add(name, std::make_unique<Texture>(4, 4));
  for (int i = 0; i < 200; ++i) {
    crowd.push_back(&Put({0, 0}, {}, {10, 10}));
    if (i % 9) crowd.back()->picture.Set(Name(i % 30 ? "one" : "two"));
  }
  const auto rank = [&](const Sprite* one) {
    const auto layer = std::find(layers.begin(), layers.end(), one->sortingLayer) - layers.begin();
    // Depth is negated because a larger z lies further back. The id settles ties, so no two
    // sprites rank alike and the sort has one result.
    return std::tuple(layer, one->order, -one->object->WorldPosition().z, one->Id());
  };
  for (int tick = 0; tick < 60; ++tick) {
    for (int i = 0; i < 6; ++i) {
      Sprite& one = *random.Pick(crowd);
      one.SetEnabled(random.Chance(0.8f));
      if (random.Chance(0.2f)) one.sortingLayer = random.Pick(layers);
      if (random.Chance(0.3f)) one.order = random.Within(-1, 1);
      // x 50 is far outside the view, so such a sprite must be unseen and take no place in the
      // order.
      one.object->SetPosition({random.Chance(0.2f) ? 50.f : 0.f, 0, float(random.Within(0, 3))});
    }
    game.Tick();
    std::vector<const Sprite*> shown;
    for (const Sprite* one : crowd) {
      const bool inView = one->On() && one->object->WorldPosition().x < 10;
      EXPECT_EQ(one->Seen(), inView);
      if (inView) shown.push_back(one);
    }
    std::sort(shown.begin(), shown.end(),
              [&](const Sprite* a, const Sprite* b) { return rank(a) < rank(b); });
    for (size_t i = 0; i < shown.size(); ++i) ASSERT_EQ(shown[i]->PictureOrder(), int(i)) << "tick " << tick;
    // Four corners for each shown sprite and none for the others.
    ASSERT_EQ(screen.counts.vertices, int(shown.size()) * 4);
  }
}

TEST_F(Order, AGroupStaysTogetherAndWhatNamesALayerLeavesIt) {
  Add("a", -1);
  SceneObject& canvas = MakeObject("canvas");
  canvas.Add<SortGroup>();
  Sprite& b = Add("b", 0, &canvas);
  Add("c", 7, b.object);
  Sprite& inner = Add("d", 0, &canvas);
  SortGroup& group = inner.object->Add<SortGroup>();
  Add("e", 0, inner.object);
  Add("f", 0, &canvas);
  Add("g", 1);
  // The canvas counts as one thing at depth 0, between a at -1 and g at 1. Inside it, children
  // cover parents and later siblings cover earlier ones, so c's depth of 7 has no effect.
  EXPECT_EQ(Pile(), "afedcbg") << "as in the tree, whatever the depth";
  group.order = 1;
  // The order raises d and its child e above their sibling f, but not out of the canvas.
  EXPECT_EQ(Pile(), "aedfcbg");
  group.order = 0;
  group.sortingLayer = "tutorial";
  EXPECT_EQ(Pile(), "edafcbg") << "raised above all others";
  // -1 makes b the last sibling, so b and its child c now cover f.
  b.object->SetIndex(-1);
  EXPECT_EQ(Pile(), "edacbfg") << "order among siblings counts";
}

TEST_F(Order, SomeAreShownOnce) {
  Mesh mesh;
  mesh.AddQuad({{-1, -1}, {}, {1, 0, 0}}, {{1, -1}, {}, {1, 0, 0}}, {{1, 1}, {}, {1, 0, 0}},
               {{-1, 1}, {}, {1, 0, 0}});
  DrawOnce(mesh);
  game.Tick();
  EXPECT_EQ(At({0, 0}), kRed);
  game.Tick();
  EXPECT_EQ(At({0, 0}), kSpace);
}

struct Watcher : Component {
  std::string seen;
  void Note(bool now) { seen += now ? '+' : '-'; }
};
DESCRIBE(Watcher);

TEST_F(Order, DrawersAreToldWhenTheyAreSeen) {
  Sprite& sprite = Put({0, 0});
  Watcher& watcher = sprite.object->Add<Watcher>();
  sprite.seenChanged.Add(&watcher, &Watcher::Note);
  game.Tick();
  EXPECT_TRUE(sprite.Seen());
  // The half width of 3.6 plus half the sprite is 4.1: at 4.05 a strip still shows, at 4.15
  // nothing does.
  sprite.object->SetPosition({4.05f, 0, 0});
  game.Tick();
  EXPECT_TRUE(sprite.Seen()) << "its edge still shows";
  sprite.object->SetPosition({4.15f, 0, 0});
  game.Tick();
  EXPECT_FALSE(sprite.Seen());
  sprite.object->SetPosition({0, 6.5f, 0});
  game.Tick();
  EXPECT_EQ(watcher.seen, "+-+");
  sprite.object->SetActive(false);
  game.Tick();
  EXPECT_FALSE(sprite.Seen());
  sprite.object->SetPosition({0, 7, 0});
  sprite.object->SetActive(true);
  game.Tick();
  // Switching off added no minus, and at y 7 the lower edge is at 6.5, just above the view's 6.4.
  EXPECT_EQ(watcher.seen, "+-+") << "a pooled one starts unseen";
  // At 160 pixels the view reaches up to 8, so the sprite comes into sight without moving.
  screen.Resize(72, 160);
  game.Tick();
  EXPECT_EQ(watcher.seen, "+-++") << "taller screens see more";
  Camera& camera = MakeObject("camera", {.position = Vec3{50, 0, 0}}).Add<Camera>();
  game.Tick();
  EXPECT_EQ(watcher.seen, "+-++-");
  camera.perspective = true;
  camera.object->SetPosition({0, 0, -20});
  game.Tick();
  EXPECT_EQ(watcher.seen, "+-++-+");
}

}  // namespace
