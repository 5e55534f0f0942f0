/*
 * Runs FitScreenManager on four screen shapes and checks the size of a canvas on its scale list,
 * that of one not on it, and the scale of the home background.
 */
#include "game/app/start.h"

#include "tests/engine/ui/interface_fixture.h"

using namespace game;
using engine::CanvasMatch;
using engine::InterfaceTest;
using engine::Vec2;

TEST_F(InterfaceTest, CanvasesFitTheDevicesShape) {
  // At 1000 x 1800 the height is fitted to 1280, which makes the width 1000 * 1280 / 1800, or 711.
  // At 1000 x 1700 the width is fitted to 720, and the height becomes 1224.
  const struct {
    int width, height;
    CanvasMatch before;
    Vec2 listed, other;
    float background;
  } cases[] = {{720, 1440, CanvasMatch::Height, {720, 1440}, {720, 1440}, 7.2f},
               {1000, 1800, CanvasMatch::Height, {711, 1280}, {711, 1280}, 7.2f},
               {1000, 1700, CanvasMatch::Width, {720, 1224}, {720, 1224}, 9.7f},
               {960, 1280, CanvasMatch::Width, {960, 1280}, {720, 960}, 9.7f}};
  for (const auto& c : cases) {
    screen.Resize(c.width, c.height);
    engine::Canvas &listed = *Make("{}").Get<engine::Canvas>(), &other = *Make("{}").Get<engine::Canvas>();
    for (engine::Canvas* canvas : {&listed, &other}) canvas->SetMatch(c.before);
    engine::SceneObject& object = engine::MakeObject("fit");
    // The object sleeps while the fields are filled in, so the component wakes with all of them
    // set.
    object.SetActive(false);
    FitScreenManager& fit = object.Add<FitScreenManager>();
    fit.listCanvas = {&other, &listed};
    fit.isScaleIpad = true;
    // This is an index into listCanvas, so 1 means its second entry, listed.
    fit.listScale = {1};
    fit.bgHome = &object;
    object.SetActive(true);
    game.Run(2);
    for (const auto& [canvas, size] : {std::pair(&listed, c.listed), {&other, c.other}})
      EXPECT_LT(Distance(canvas->Get<engine::Frame>()->Size(), size), 1) << c.width << " x " << c.height;
    EXPECT_FLOAT_EQ(object.Scale().x, c.background);
  }
}
