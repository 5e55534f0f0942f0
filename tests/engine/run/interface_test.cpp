// What other rooms draw takes its place in the interface.
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/particles/particle_emitter.h"
#include "engine/skeleton/skeleton.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/mask.h"

using namespace engine;

namespace {

// Puts a skeleton and particles between two images in one window with a mask and a fade group,
// then checks the values their drawers were given, the picture itself and what happens outside the
// mask.
TEST(InTheInterface, SkeletonsAndParticlesLieFadeAndAreMaskedAsControlsDo) {
  Game game;
  Screen& screen = game.Add<Screen>();
  const auto source =
      Templates::Get().Build("canvas", Json::Parse(R"({"Canvas": {}, "Frame": {}, "children": {
    "Window": {"Frame": {"size": 300}, "Mask": {}, "FadeGroup": {"alpha": 0.5, "grey": 1}, "children": {
      "Below": {"Frame": {"size": 300}, "Image": {"color": "#000000"}},
      "Ship": {"Frame": {}, "Skeleton": {"skeleton": "ships/azure", "animation": "idle"}},
      "Sparks": {"Frame": {}, "ParticleEmitter": {"loops": true, "rate": 200, "speed": 0, "size": 200, "inWorld": false}},
      "Above": {"Frame": {"size": 40}, "Image": {"color": "#FF0000"}}}}}})"));
  SceneObject& canvas = Clone(*source);
  game.Run(20);
  std::vector<int> places;
  for (const char* name : {"Below", "Ship", "Sparks", "Above"}) {
    const Drawer& drawer = *canvas.FindBelow(name)->Get<Drawer>();
    places.push_back(drawer.PictureOrder());
    EXPECT_FLOAT_EQ(drawer.fade, 0.5f) << name;
    EXPECT_FLOAT_EQ(drawer.grey, 1) << name;
    EXPECT_TRUE(drawer.clip) << name;
  }
  EXPECT_EQ(places, (std::vector<int>{0, 1, 2, 3})) << "as in the tree";

  const std::vector<uint8_t> pixels = screen.Pixels();
  if (pixels.empty()) GTEST_SKIP() << "there is no graphics library";
  // Three bytes make a pixel; this is the one in the middle of the screen, where Above lies on
  // top.
  const uint8_t* middle = &pixels[(screen.Height() / 2 * screen.Width() + screen.Width() / 2) * 3];
  // Above is pure red, so without the group's grey its first two channels would lie far apart.
  EXPECT_NEAR(middle[0], middle[1], 12) << "red made grey";

  // The mask reaches 150 from the middle of a window 300 wide, so at 500 nothing of either is left
  // inside.
  for (const char* name : {"Ship", "Sparks"}) {
    canvas.FindBelow(name)->Get<Frame>()->SetAnchoredPosition({500, 0});
  }
  // Particles born before the move are dropped, so that only those at the new place count.
  canvas.FindBelow("Sparks")->Get<ParticleEmitter>()->Clear();
  game.Run(2);
  EXPECT_FALSE(canvas.FindBelow("Ship")->Get<Drawer>()->Seen()) << "beyond the mask";
  EXPECT_FALSE(canvas.FindBelow("Sparks")->Get<Drawer>()->Seen());
}

}  // namespace
