/*
 * Checks that an image can be laid out as a line between two world points, that a label finds its
 * localized text, and that enum values and indices convert both ways.
 */
#include "engine/math/ease.h"
#include "game/core/outside/kt_extensions.h"
#include "game/core/outside/mg_utils.h"

using namespace game;

TEST(TextsAndLines, AnImageBecomesALine) {
  engine::Game game;
  engine::Frame& image = engine::MakeObject("line").Add<engine::Frame>();
  MGUtils::UIDrawLine({1, 1}, {1, 4}, image, 8);
  EXPECT_NEAR(image.Width(), 300, 0.01);
  // The line is 3 units long, so local x = 3 must land on its far end.
  const engine::Vec3 end = image.object->ToWorld({3, 0});
  EXPECT_NEAR(end.x, 1, 1e-4);
  EXPECT_NEAR(end.y, 4, 1e-4);
  engine::Label& label = engine::MakeObject("label").Add<engine::Label>();
  KtGlobalExtendsionMethod::TextLocalize(label, "language");
  EXPECT_EQ(label.Words(), "English");
  EXPECT_EQ(MGUtils::GetEnumIndexByValue(MGUtils::GetEnumValueByIndex<engine::Ease>(3)), 3);
}
