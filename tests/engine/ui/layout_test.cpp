/*
 * Checks where rows, columns and grids put their children, how frames grow and shrink with what
 * they hold, how little is laid out at rest, and how items are dragged into another order. The
 * fixture builds a canvas from JSON and runs two ticks, so the tests start from a settled layout.
 * After a change they mostly read sizes and places without another tick, since layout has to be up
 * to date whenever somebody asks.
 */
#include "engine/ui/arrangers.h"
#include "engine/ui/button.h"
#include "engine/ui/drag_list.h"
#include "tests/engine/ui/interface_fixture.h"

using namespace engine;

namespace {

using Layouts = InterfaceTest;

// World positions times 100 are interface units. The centers come in the order of the children,
// and inactive ones are left out, so indices count only those that show.
std::vector<Vec2> CentersBelow(const SceneObject& object) {
  std::vector<Vec2> centers;
  for (const SceneObject* child : object.Children()) {
    if (child->IsActive()) centers.push_back(child->WorldPosition().XY() * 100);
  }
  return centers;
}

TEST_F(Layouts, PlaceTheirChildren) {
  struct Case {
    const char* arranger;
    std::vector<Vec2> centers;  // of 50 by 30, 50 by 30 and 50 by 50, in 200 by 200
  };
  // The box reaches from -100 to 100 both ways. In the first row A lies at x = -100 + 5 + 25 = -70
  // and y = 100 - 7 - 15 = 78, and B a width of 50 and a spacing of 10 further. Centered with
  // spacing -10 the row is 130 wide and starts at -65. A reversed column has its first child at
  // the bottom. A grid of 60 with spacing 20 fits two columns, as a third would need 220.
  const Case cases[] = {
      {R"("Row": {"spacing": 10, "padding": [5, 0, 0, 7]})", {{-70, 78}, {-10, 78}, {50, 68}}},
      {R"("Row": {"align": "center", "spacing": -10})", {{-40, 0}, {0, 0}, {40, 0}}},
      {R"("Column": {"align": "bottomRight", "reversed": true})", {{75, -85}, {75, -55}, {75, -15}}},
      {R"("Column": {"fills": true})", {{0, 85}, {0, 55}, {0, 15}}},
      {R"("Grid": {"cell": 60, "spacing": 20})", {{-70, 70}, {10, 70}, {-70, -10}}},
      {R"("Grid": {"cell": 60, "columns": 2, "align": "center"})", {{-30, 30}, {30, 30}, {-30, -30}}},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.arranger);
    SceneObject& canvas =
        Make(R"({"Box": {"Frame": {"size": 200}, )" + std::string(one.arranger) + R"(, "children": {
      "A": {"Frame": {"size": [50, 30]}}, "Off": {"active": false, "Frame": {}},
      "B": {"Frame": {"size": [50, 30]}}, "C": {"Frame": {"size": [50, 50]}}}}})");
    const std::vector<Vec2> centers = CentersBelow(*canvas.Find("Box"));
    // "Off" stands between A and B but takes neither a place nor a spacing, so three centers
    // remain.
    for (int i = 0; i < 3; ++i) ExpectNear(centers[i], one.centers[i]);
  }
}

TEST_F(Layouts, SharesAndYieldersFollowTheRoomBothWays) {
  SceneObject& canvas = Make(R"({"Row": {"Frame": {"size": [400, 50]}, "Row": {}, "children": {
    "Shares": {"Frame": {}, "LayoutItem": {"share": 1}}, "Yields": {"Frame": {}, "LayoutItem": {"yields": true}},
    "Fixed": {"Frame": {}}}}})");
  const auto width = [&](const char* name) { return canvas.FindBelow(name)->Get<Frame>()->Width(); };
  // Frames are 100 wide by default. In 400 the share gets the 200 left by the others, in 250 only
  // 50. In 160 the share is down to 0, and only then does the yielding one shrink, to 60.
  for (const auto& [room, shares, yields] : {std::tuple(400, 200, 100), {250, 50, 100}, {160, 0, 60}}) {
    canvas.Find("Row")->Get<Frame>()->SetWidth(room);
    EXPECT_EQ(width("Shares"), shares) << room;
    EXPECT_EQ(width("Yields"), yields) << room;
    EXPECT_EQ(width("Fixed"), 100) << room;
  }
}

TEST_F(Layouts, FitFollowsWhatIsInside) {
  SceneObject& canvas = Make(R"({"List": {"Frame": {"size": [300, 0], "pivot": [0.5, 1]}, "SizeFitter": {},
    "Column": {"spacing": 10, "fills": true}, "children": {
      "Text": {"Frame": {"size": [0, 40]}},
      "Inner": {"Frame": {}, "SizeFitter": {}, "Grid": {"cell": 100}, "children": {
        "A": {"Frame": {}}, "B": {"Frame": {}}, "C": {"Frame": {}}, "D": {"Frame": {}}}}}}})");
  Frame& list = *canvas.Find("List")->Get<Frame>();
  SceneObject& inner = *canvas.FindBelow("Inner");
  // The column fills, so the grid is 300 wide and has three columns of 100; the fourth cell opens
  // a second row, which makes it 200 high.
  EXPECT_FLOAT_EQ(list.Height(), 40 + 10 + 200);
  // Three cells fit into one row, and the lower height passes from the grid through its fitter up
  // to the list.
  inner.Find("A")->SetActive(false);
  EXPECT_FLOAT_EQ(list.Height(), 40 + 10 + 100) << "known as soon as somebody asks";
  canvas.FindBelow("Text")->Get<Frame>()->SetHeight(80);
  EXPECT_FLOAT_EQ(list.Height(), 80 + 10 + 100);
  inner.Find("D")->SetIndex(0);
  EXPECT_LT(inner.Find("D")->WorldPosition().x, inner.Find("B")->WorldPosition().x);

  // Switched off right after a change it places all once more and then leaves them alone.
  Destroy(*inner.Find("D"));
  inner.Get<Grid>()->SetEnabled(false);
  const Vec2 place = inner.Find("B")->WorldPosition().XY();
  // B has moved up to the first cell: x = -150 + 50 = -100, and y = -(80 + 10 + 50) = -140 below
  // the list's top, which lies at the world's origin.
  ExpectNear(place, {-1, -1.4f});
  inner.Find("C")->SetActive(false);
  game.Run(2);
  ExpectNear(inner.Find("B")->WorldPosition().XY(), place);
}

TEST_F(Layouts, AScreenOfThreeHundredControlsAtRestLaysOutNothing) {
  std::string buttons;
  for (int i = 0; i < 300; ++i) {
    buttons += (i ? ", \"" : "\"") + std::to_string(i) +
               R"(": {"Frame": {}, "Image": {}, "Button": {}, "children": {
                 "Icon": {"Frame": {"anchors": "all", "size": -20}, "Image": {}}}})";
  }
  SceneObject& canvas = Make(R"({"List": {"Frame": {"size": [700, 0]}, "SizeFitter": {},
    "Grid": {"cell": 40}, "children": {)" +
                             buttons + "}}}");
  // The count of placed frames is a running total, so it is read after the two ticks in Make and
  // only differences matter.
  Layout& layout = Layout::Get();
  const int64_t before = layout.placed;
  game.Run(10);
  EXPECT_EQ(layout.placed, before);
  // The icon hangs by its anchors in a button and not directly in the grid, so neither the button
  // nor its 299 neighbours have to be placed again.
  canvas.FindBelow("Icon")->Get<Frame>()->SetSizeBeyondAnchors({-10, -10});
  game.Run(10);
  EXPECT_EQ(layout.placed, before + 1) << "and one change lays out one";
}

TEST_F(Layouts, ItemsAreDraggedIntoAnotherOrder) {
  SceneObject& canvas =
      Make(R"({"List": {"Frame": {"size": [400, 100]}, "Row": {}, "DragList": {}, "children": {
    "A": {"Frame": {}, "Image": {}}, "B": {"Frame": {}, "Image": {}},
    "C": {"Frame": {}, "Image": {}}, "D": {"Frame": {}, "Image": {}}}}})");
  DragList& list = *canvas.GetBelow<DragList>();
  const auto order = [&] {
    std::string names;
    for (const SceneObject* item : list.Order()) names += item->name.Text();
    return names;
  };
  int reordered = 0;
  list.onOrder.Add(&list, [&] { ++reordered; });
  // The centers are -150, -50, 50 and 150. At 60 the held item has passed those of B and C but not
  // that of D, which makes it third.
  Drag({-150, 0}, {60, 10}, false);
  EXPECT_EQ(order(), "BCAD") << "while it is held";
  // The held item follows the finger both ways and keeps to no slot, while the others close up
  // around it.
  ExpectNear(canvas.FindBelow("A")->WorldPosition().XY(), {0.6f, 0.1f});
  EXPECT_EQ(reordered, 0);
  // Listeners hear of the new order once, when the finger lifts, and not for each item passed on
  // the way.
  Up({60, 10});
  EXPECT_EQ(reordered, 1);
  // The dropped item needs some ticks to come to rest in its slot, the third, at 50.
  game.Run(60);
  std::vector<Vec2> centers = CentersBelow(*list.object);
  ExpectNear(centers[2], {50, 0});
  EXPECT_EQ(canvas.FindBelow("A")->Index(), 2);
  list.SetLocked(true);
  Drag({-150, 0}, {60, 10});
  EXPECT_EQ(order(), "BCAD");
}

}  // namespace
