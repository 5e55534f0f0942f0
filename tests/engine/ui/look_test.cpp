/*
 * Checks what objects further up do to the look of those below: groups hand down fade and grey,
 * masks cut off what lies outside. Both are worked out in a tick, so the tests tick before they
 * read the drawers.
 */
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/mask.h"

using namespace engine;

namespace {

struct Looks : testing::Test {
  Game game;
  Screen& screen = game.Add<Screen>();
  SceneObject& Make(const char* json, Placement where = {}) {
    made.push_back(Templates::Get().Build("root", Json::Parse(json)));
    return Clone(*made.back(), where);
  }
  ~Looks() override { made.clear(); }
  std::vector<std::unique_ptr<SceneObject>> made;
};

TEST_F(Looks, GroupsHandDownToAllDrawersBelow) {
  SceneObject& root = Make(R"({"FadeGroup": {"alpha": 0.5}, "Frame": {}, "Image": {}, "children": {
    "Inner": {"FadeGroup": {"alpha": 0.5, "grey": 1}, "children": {"Spark": {"Sprite": {"size": 10}}}}}})");
  Sprite& spark = *root.FindBelow("Spark")->Get<Sprite>();
  game.Tick();
  EXPECT_FLOAT_EQ(root.Get<Image>()->fade, 0.5f);
  // Fades multiply on the way down, 0.5 * 0.5, and reach a sprite as well as an image.
  EXPECT_FLOAT_EQ(spark.fade, 0.25f);
  EXPECT_FLOAT_EQ(spark.grey, 1);
  spark.object->SetParent(nullptr);
  game.Tick();
  EXPECT_FLOAT_EQ(spark.fade, 1) << "it left the groups";
  EXPECT_FLOAT_EQ(spark.grey, 0);
}

TEST_F(Looks, MasksShowWhatIsInsideAllOfThem) {
  SceneObject& root = Make(R"({"Frame": {"size": 200}, "Mask": {"softness": [10, 20]}, "children": {
    "Inner": {"Frame": {"size": 200, "position": [100, 0]}, "Mask": {}, "children": {
      "In": {"Frame": {"size": 50, "position": [-50, 0]}, "Image": {}},
      "Out": {"Frame": {"size": 50, "position": [50, 0]}, "Image": {}}}}}})");
  game.Tick();
  const Image &in = *root.FindBelow("In")->Get<Image>(), &out = *root.FindBelow("Out")->Get<Image>();
  // In world units the outer mask spans -1 to 1 and the inner 0 to 2 in x, which leaves x from 0
  // to 1 and the full height of 2. "Out" lies from 1.25 to 1.75, inside the inner mask only.
  EXPECT_EQ(in.clip->area, (Rect{0, -1, 1, 2}));
  // The outer mask bounds the right side, so its 10 units count there. Above and below the edges
  // of both masks coincide, and the hard inner one wins over the 20.
  EXPECT_FLOAT_EQ(in.clip->softness.x, 0.1f);
  EXPECT_FLOAT_EQ(in.clip->softness.y, 0);
  EXPECT_TRUE(in.Seen());
  EXPECT_FALSE(out.Seen()) << "what lies outside is not drawn";
}

TEST_F(Looks, AnImageWithoutAFrameIsRefusedAtItsLine) {
  try {
    Make("{\n\"Image\": {}}");
    FAIL();
  } catch (const JsonError& e) {
    EXPECT_EQ(e.line, 2) << e.what();
  }
}

}  // namespace
