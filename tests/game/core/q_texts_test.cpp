/*
 * Checks text, cloning and frame helpers inside a running engine::Game: a date survives the trip
 * to text and back, bad text throws, and corner counts depend on both the rectangle and the active
 * state.
 */
#include "game/core/outside/interface.h"
#include "game/core/outside/values.h"

using namespace game;

TEST(QTexts, DatesAndNamesAsSavesHoldThem) {
  engine::Game game;
  const engine::DateTime date = engine::DateTime::Of(2024, 3, 5, 7, 8, 9);
  EXPECT_EQ(QExtension::DateToString(date), "05/03/2024 07:08:09");
  EXPECT_EQ(QExtension::StringToDate("05/03/2024 07:08:09"), date);
  EXPECT_THROW(QExtension::StringToDate("2024"), std::invalid_argument);
  EXPECT_EQ(QUtil::GetStringMS({7, 45}), (std::array<std::string, 2>{"07", "45"}));
  const std::string name = QString::GenerateRandomString(500);
  EXPECT_EQ(name.size(), 500u);
  EXPECT_EQ(name.find_first_of("$&"), std::string::npos);
  EXPECT_EQ(QString::GenerateRandomString(-1), "");
  EXPECT_EQ(ObjectExtension::DeepClone(std::vector<int>{1, 2}), (std::vector<int>{1, 2}));
}

TEST(VisibleFrames, CountTheirCornersOnTheScreen) {
  engine::Game game;
  engine::SceneObject& parent = engine::MakeObject("parent");
  parent.Add<engine::Frame>().SetSize({400, 200});
  engine::Frame& frame = parent.AddChild("child").Add<engine::Frame>();
  RendererExtensions::StretchRect(frame);
  EXPECT_EQ(frame.Size(), (engine::Vec2{400, 200}));
  // The stretched child is 4 by 2 world units around the origin, so its corners lie at x ±2. A
  // view from -3 with width 5 ends at exactly x = 2, and a corner on that edge counts as outside.
  EXPECT_TRUE(RendererExtensions::IsFullyVisibleFrom(frame, {-3, -3, 6, 6}));
  EXPECT_EQ(RendererExtensions::CountCornersVisibleFrom(frame, {-3, -3, 5, 6}), 2)
      << "the right edge is outside";
  parent.SetActive(false);
  EXPECT_FALSE(RendererExtensions::IsFullyVisibleFrom(frame, {-3, -3, 6, 6}));
}
