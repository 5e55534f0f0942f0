/*
 * Checks scrolling by finger, wheel and code, views inside views, pages that snap, and long lists
 * that reuse a few cells. The fixture's Drag moves 10 units a tick, so a view sees a real speed
 * when the finger lifts; what follows, such as coasting, springing back or snapping, needs further
 * ticks, after which the tests read Scrolled. It is 0 at the start of the content and grows
 * towards its end, up to Furthest.
 */
#include "engine/ui/cell_list.h"
#include "engine/ui/mask.h"
#include "engine/ui/properties.h"
#include "engine/ui/scroll_view.h"
#include "tests/engine/ui/interface_fixture.h"

using namespace engine;

namespace {

using Scrolling = InterfaceTest;

// The content hangs from the view's top edge and is 2000 high in a window of 400, so it can scroll
// by 1600.
constexpr const char* kList = R"({"View": {"Frame": {"size": [400, 400]}, "Image": {}, "Mask": {},
  "ScrollView": {"content": "Content"}, "children": {
    "Content": {"Frame": {"anchors": "stretchTop", "pivot": [0.5, 1], "size": [0, 2000]}}}}})";

TEST_F(Scrolling, AViewWithoutABackgroundScrollsInsideAnotherTouchArea) {
  ScrollView& view = *Make(R"({"Page": {"Frame": {"size": 600}, "TouchArea": {}, "children": {
    "View": {"Frame": {"size": 400}, "TouchArea": {}, "ScrollView": {"content": "Content"}, "children": {
      "Content": {"Frame": {"anchors": "stretchTop", "pivot": [0.5, 1], "size": [0, 2000]},
                  "Image": {"catchesTouches": false}}}}}}})")
                          .GetBelow<ScrollView>();
  // The content's image lets touches through, so the finger lands on the view's own touch area.
  // That one has to win over the page's area behind it.
  Drag({0, -100}, {0, 100});
  EXPECT_NEAR(view.Scrolled().y, 200, 1);
}

TEST_F(Scrolling, ThrowsCoastAndEdgesGive) {
  ScrollView& view = *Make(kList).GetBelow<ScrollView>();
  ExpectNear(view.Furthest(), {0, 1600});
  Drag({0, -100}, {0, 100});
  const float thrown = view.Scrolled().y;
  EXPECT_NEAR(thrown, 200, 1);
  EXPECT_GT(view.velocity.y, 300);
  game.Run(120);
  EXPECT_GT(view.Scrolled().y, thrown + 50);
  // The speed has to become exactly zero, not just small, or the view would creep on and never
  // rest.
  EXPECT_EQ(view.velocity, Vec2());
  const float rest = view.Scrolled().y;
  game.Run(10);
  EXPECT_EQ(view.Scrolled().y, rest);

  // Beyond the end it follows less and less, and comes back.
  view.ScrollTo({0, 0}, true);
  // The finger stays down, so the view is held 200 units of finger way beyond its start and must
  // give by only 50 to 110.
  Drag({0, 100}, {0, -100}, false);
  EXPECT_LT(view.Scrolled().y, -50);
  EXPECT_GT(view.Scrolled().y, -110);
  Up({0, -100});
  game.Run(120);
  ExpectNear(view.Scrolled(), {0, 0}, 0.5f);

  // Code may move it too: by a push, a tween, or a way to go.
  view.velocity = {0, 1000};
  game.Run(5);
  EXPECT_GT(view.Scrolled().y, 50);
  // Without this the push from above would still be moving the content while the tween does.
  view.Stop();
  Tween(view.content).To(kAnchoredY, 900, 0.2f);
  game.Run(30);
  ExpectNear(view.Scrolled(), {0, 900});
  // The furthest place is now 1000 - 400 = 600, so 900 lies beyond the end and the view comes back
  // by itself.
  view.content->SetHeight(1000);
  game.Run(120);
  ExpectNear(view.Scrolled(), {0, 600}, 0.5f);
  // A larger window leaves less to scroll: 1000 - 700 = 300.
  view.Get<Frame>()->SetHeight(700);  // the window has grown
  game.Run(120);
  ExpectNear(view.Scrolled(), {0, 300}, 0.5f);
}

TEST_F(Scrolling, TheWheelScrollsTheNearestListThatGoesUpAndDownOrElseASidewaysOne) {
  SceneObject& canvas = Make(R"({
    "List": {"Frame": {"size": [400, 400], "position": [0, 200]}, "Image": {},
      "ScrollView": {"content": "Content"}, "children": {
        "Content": {"Frame": {"anchors": "stretchTop", "pivot": [0.5, 1], "size": [0, 2000]}, "children": {
          "Row": {"Frame": {"anchors": "top", "size": [400, 200], "pivot": [0.5, 1]}, "Image": {},
            "ScrollView": {"content": "Cards", "horizontal": true, "vertical": false}, "children": {
              "Cards": {"Frame": {"anchors": "left", "pivot": [0, 0.5], "size": [900, 200]}}}}}}}},
    "Pages": {"Frame": {"size": [400, 200], "position": [0, -200]}, "Image": {},
      "ScrollView": {"content": "Content", "horizontal": true, "vertical": false, "page": [300, 0]}, "children": {
        "Content": {"Frame": {"anchors": "left", "pivot": [0, 0.5], "size": [1300, 200]}}}}})");
  const auto scrolled = [&](const char* list) { return canvas.Find(list)->Get<ScrollView>()->Scrolled(); };
  const auto turn = [&](Vec2 at, int notches) {
    // Counts towards zero from either side and sends one notch at a time, with a few ticks between
    // them, then waits until all is at rest.
    for (; notches != 0; notches -= notches > 0 ? 1 : -1)
      touches.Wheel(at + Vec2{360, 640}, notches > 0 ? 1 : -1), game.Run(3);
    game.Run(60);
  };
  // The point lies on the sideways row inside the list. The row is nearer, but the list goes up
  // and down and so takes the wheel, 160 units a notch: 3 * 160 = 480.
  turn({0, 300}, -3);
  ExpectNear(scrolled("List"), {0, 480}, 0.5f);
  ExpectNear(scrolled("List/Content/Row"), {});
  // Four notches would be 640, more than the 480 there are, so the list stops at its start.
  turn({0, 300}, 4);
  ExpectNear(scrolled("List"), {}, 0.5f);
  // Nothing here goes up and down, so the sideways view takes the wheel and turns one page of 300
  // a notch.
  turn({0, -200}, -2);
  ExpectNear(scrolled("Pages"), {600, 0}, 0.5f);
  // This point is below both views, so the turn must move neither. The token then blocks the wheel
  // for as long as it lives.
  turn({0, -500}, -2);
  const Token blocked = touches.block.Ask();
  turn({0, -200}, 1);
  ExpectNear(scrolled("Pages"), {600, 0}, 0.5f);
}

TEST_F(Scrolling, AtTheEndOfAListTheWheelGoesOnWithThePageAroundItButTurnsNoPagesSideways) {
  SceneObject& canvas = Make(R"({"Pages": {"Frame": {"size": 400}, "Image": {},
    "ScrollView": {"content": "Page", "horizontal": true, "vertical": false}, "children": {
      "Page": {"Frame": {"anchors": "left", "pivot": [0, 0.5], "size": [800, 400]},
        "ScrollView": {"content": "Content"}, "children": {
          "Content": {"Frame": {"anchors": "stretchTop", "pivot": [0.5, 1], "size": [0, 560]}, "children": {
            "List": {"Frame": {"anchors": "top", "pivot": [0.5, 1], "size": [800, 300]}, "Image": {},
              "ScrollView": {"content": "Items"}, "children": {
                "Items": {"Frame": {"anchors": "stretchTop", "pivot": [0.5, 1], "size": [0, 460]}}}}}}}}}}})");
  // The point lies 100 above the middle and stays on the list even when the page has scrolled by
  // 160. List and page can each scroll 460 - 300 and 560 - 400, both 160, which is just one notch.
  const auto expectAfter = [&](int notches, float list, float page) {
    touches.Wheel({360, 740}, notches), game.Run(60);
    const auto scrolled = [&](const char* view) { return canvas.Find(view)->Get<ScrollView>()->Scrolled(); };
    ExpectNear(scrolled("Pages/Page/Content/List"), {0, list}, 0.5f);
    ExpectNear(scrolled("Pages/Page"), {0, page}, 0.5f);
    ExpectNear(scrolled("Pages"), {}, 0.5f);
  };
  expectAfter(-1, 160, 0);
  expectAfter(-1, 160, 160);
  // List and page are both at their end, and the sideways pages around them must still not turn.
  expectAfter(-1, 160, 160);
  // On the way back the list under the pointer is again the first to move, and the page follows
  // once the list is at its start.
  expectAfter(1, 0, 160);
  expectAfter(1, 0, 0);
}

TEST_F(Scrolling, PagesTurnByAFlickOrBeyondTheirMiddle) {
  ScrollView& view = *Make(R"({"View": {"Frame": {"size": 400}, "Image": {},
    "ScrollView": {"content": "Content", "horizontal": true, "vertical": false, "snaps": true}, "children": {
      "Content": {"Frame": {"anchors": "stretchLeft", "pivot": [0, 0.5], "size": [1600, 0]}}}}})")
                          .GetBelow<ScrollView>();
  EXPECT_EQ(view.PageCount(), 4);
  std::vector<int> told;
  view.onPage.Add(&view, [&](int page) { told.push_back(page); });
  // Lets the view settle for 90 ticks before its place is read.
  const auto rest = [&] { return game.Run(90), view.Scrolled().x; };
  // 60 units are far less than half a page of 400, so only the speed at lifting turns the page.
  Drag({100, 0}, {40, 0});
  EXPECT_NEAR(rest(), 400, 0.5f) << "a flick";
  // The same way, but the finger waits for 30 ticks before it lifts. The speed is gone, and the
  // view returns to the nearest page.
  Drag({100, 0}, {40, 0}, false);
  game.Run(30);
  Up({40, 0});
  EXPECT_NEAR(rest(), 400, 0.5f) << "a hesitant drag";
  view.ShowPage(3);
  EXPECT_NEAR(rest(), 1200, 0.5f);
  Drag({100, 0}, {40, 0});
  EXPECT_NEAR(rest(), 1200, 0.5f) << "there is no further page";
  // Page 2 is told although ShowPage went from 1 to 3. The drags that ended on the page they began
  // on told nothing.
  EXPECT_EQ(told, (std::vector<int>{1, 2, 3}));
}

TEST_F(Scrolling, LongListsMakeOnlyTheCellsThatShow) {
  SceneObject& canvas = Make(R"({"View": {"Frame": {"size": [400, 400]}, "Image": {}, "Mask": {},
    "ScrollView": {"content": "Content"}, "CellList": {"prototype": "Content/Cell", "size": [400, 90], "spacing": 10},
    "children": {"Content": {"Frame": {"anchors": "stretchTop", "pivot": [0.5, 1], "size": 0}, "children": {
      "Cell": {"Frame": {}, "Image": {}}}}}}})");
  CellList& list = *canvas.GetBelow<CellList>();
  std::vector<int> filled;
  list.onFill.Add(&list, [&](SceneObject*, int index) { filled.push_back(index); });
  list.SetCount(5000);
  // Cells are filled within SetCount, before any tick. One takes 90 + 10 units, so four fill the
  // window of 400 and a fifth begins at its edge.
  EXPECT_EQ(filled, (std::vector<int>{0, 1, 2, 3, 4}));
  // The cell begins 100 below the window's top at 200, so its middle lies at 200 - 100 - 45 = 55.
  ExpectNear(list.CellOf(1)->WorldPosition().XY(), {0, 0.55f});
  filled.clear();
  list.ScrollTo(4000, true);
  game.Run(2);
  EXPECT_EQ(filled.size(), 5u);
  // ScrollTo brings the cell to the middle of the window, with two more showing on either side.
  ExpectNear(list.CellOf(4000)->WorldPosition().XY(), {0, 0});
  // Cells are used again for other indices, so the children stay few however many entries there
  // are.
  EXPECT_LE(canvas.FindBelow("Content")->Children().size(), 7u);
  EXPECT_EQ(list.CellOf(1), nullptr);
}

}  // namespace
