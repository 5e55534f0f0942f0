#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/object/game.h"
#include "engine/object/template.h"
#include "engine/object/world.h"

namespace {

using namespace engine;

// Long after the start each sky still has its own scenery in view, and none of it has piled up.
TEST(Decor, KeepsComingAndLeaves) {
  const std::pair<const char*, const char*> skies[] = {
      {"glacier", "Ice"}, {"dunes", "Canyon"}, {"citadel", "City"}, {"rift", "Shards"}};
  for (const auto& [name, layer] : skies) {
    Game game;
    game.Add<Screen>();
    const int errors = LoggedErrors();
    SceneObject& sky = Clone(*TemplateRef(std::string("backdrop/") + name));
    game.Run(45 * 60);
    const std::vector<Sprite*> pieces = sky.Find(layer)->AllBelow<Sprite>();
    EXPECT_TRUE(std::ranges::any_of(pieces, [](Sprite* one) {
      return std::abs(one->object->WorldPosition().y) < 6;
    })) << name;
    EXPECT_LE(pieces.size(), 16u) << name;
    EXPECT_EQ(LoggedErrors(), errors) << name;
  }
}

}  // namespace
