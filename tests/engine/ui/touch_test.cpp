/*
 * Checks which object a finger reaches, when a press turns into a click, a drag or a cancel, and
 * what covers and blocks do to it. Listeners write each call into one shared story, and the tests
 * compare its lines, so the order of calls across objects matters as much as the calls. Touches
 * act as soon as they are sent, without a tick; places are in screen units with the middle at 360,
 * 640, while drags are summed in world units, 100 times smaller.
 */
#include "engine/ui/touch.h"

#include <gtest/gtest.h>

#include "engine/collision/collisions.h"
#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/ui/fade_group.h"

using namespace engine;

namespace {

// Shared by all listeners, so that their calls stand in one sequence. Make and Story empty it.
std::vector<std::string> story;

// A component that can be touched and notes what it is told. With presses off it is passed over
// for presses and clicks, but still hears of fingers that enter and leave.
struct Listener : Component, Touchable {
  std::string drag;  // "x", "y" or none
  bool presses = true;
  void Tell(const char* what) { story.push_back(object->name.Text() + " " + what); }
  bool TakesPress() override { return presses; }
  void Pressed(const Touch&) override { Tell("pressed"); }
  void Released(const Touch&) override { Tell("released"); }
  void Clicked(const Touch&) override { Tell("clicked"); }
  void Cancelled(const Touch&) override { Tell("cancelled"); }
  void Entered(const Touch&) override { Tell("entered"); }
  void Left(const Touch&) override { Tell("left"); }
  // The longer side of the way decides, and a tie counts as "y". An empty drag matches neither, so
  // such a listener never takes one.
  bool TakesDrag(Vec2 way) override { return drag == (std::abs(way.x) > std::abs(way.y) ? "x" : "y"); }
  void DragBegan(const Touch&) override { Tell("drag began"); }
  void Dragged(const Touch& touch) override { dragged += touch.moved; }
  void DragEnded(const Touch&) override { Tell("drag ended"); }
  Vec2 dragged;
};
// Makes the two fields settable from JSON, as the scenes below do.
DESCRIBE(Listener, drag, presses);

struct Fingers : testing::Test {
  Game game;
  Screen& screen = game.Add<Screen>();
  Touches& touches = game.Add<Touches>();
  Collisions& collisions = game.Add<Collisions>();
  std::unique_ptr<SceneObject> made;
  SceneObject* root = nullptr;
  void Make(const char* json) {
    story.clear();
    made = Templates::Get().Build("root", Json::Parse(json));
    root = &Clone(*made);
    game.Run(2);
  }
  ~Fingers() override { made.reset(); }
  // Hands over the lines so far and leaves the story empty, so each check sees only what came
  // after the last.
  std::vector<std::string> Story() { return std::exchange(story, {}); }
};
using Lines = std::vector<std::string>;

// Sideways pages, a list in one of them, a button in it. The middle of the screen is at 360, 640.
constexpr const char* kNested = R"({"Canvas": {}, "Frame": {}, "children": {
  "Pages": {"Frame": {"size": 600}, "Image": {}, "Listener": {"drag": "x", "presses": false}, "children": {
    "List": {"Frame": {"size": 400}, "TouchArea": {}, "Listener": {"drag": "y", "presses": false}, "children": {
      "Button": {"Frame": {"size": 100}, "Image": {}, "Listener": {}, "children": {
        "Icon": {"Frame": {"size": 50}, "Image": {}}}}}}}}}})";

TEST_F(Fingers, DragsGoToTheNearestThatTakesThem) {
  Make(kNested);
  // The icon catches the finger but has no listener, so the press goes up to the button. Moving by
  // 5 units is too little for a drag, and the press ends as a click. Entering and leaving are told
  // from the inside out.
  touches.Down(0, {360, 640});
  touches.Move(0, {365, 640});
  touches.Up(0, {365, 640});
  EXPECT_EQ(Story(), (Lines{"Button pressed", "Button entered", "List entered", "Pages entered",
                            "Button released", "Button clicked", "Button left", "List left", "Pages left"}));

  struct Case {
    Vec2 way;
    const char* owner;
  };
  // 40 across and 10 up is mostly sideways, so the list declines and the pages around it take the
  // drag. The other way round the nearer list takes it.
  for (const Case& one : {Case{{40, 10}, "Pages"}, Case{{10, -40}, "List"}}) {
    touches.Down(0, {360, 640});
    story.clear();
    touches.Move(0, Vec2{360, 640} + one.way);
    touches.Move(0, {400, 650});
    touches.Up(0, {400, 650});
    const std::string owner = one.owner;
    const Lines told = Story();
    // The button loses its press before the new owner begins, so no click can follow a drag.
    EXPECT_EQ((Lines{told[0], told[1], told[2]}),
              (Lines{"Button cancelled", owner + " drag began", owner + " drag ended"}));
    Listener& listener = *root->FindBelow(owner)->Get<Listener>();
    // Both drags end 40 and 10 units from where they began, 0.4 and 0.1 in the world. The first
    // move, which decided the owner, is part of the sum.
    EXPECT_NEAR(listener.dragged.x, 0.4f, 1e-4) << "all of the way, and only while it is the owner";
    EXPECT_NEAR(listener.dragged.y, 0.1f, 1e-4);
  }
}

TEST_F(Fingers, EachHasItsOwnTargetAndABlockStopsAll) {
  Make(R"({"Canvas": {}, "Frame": {}, "children": {
    "A": {"Frame": {"position": [-100, 0]}, "Image": {}, "Listener": {}},
    "B": {"Frame": {"position": [100, 0]}, "Image": {}, "Listener": {}},
    "Veil": {"Frame": {"anchors": "all", "size": 0}, "FadeGroup": {"catchesTouches": false}, "Image": {}}}})");
  // The veil lies over both, but its group lets touches through.
  touches.Down(0, {260, 640});
  touches.Down(1, {460, 640});
  // The first finger lifts over B and not over A, where it pressed, so A is released without a
  // click. The second still has its own press on B.
  touches.Up(0, {460, 640});
  touches.Up(1, {460, 640});
  EXPECT_EQ(Story(), (Lines{"A pressed", "A entered", "B pressed", "B entered", "A left", "B entered",
                            "A released", "B left", "B released", "B clicked", "B left"}));

  touches.Down(0, {260, 640});
  touches.Down(1, {460, 640});
  Story();
  touches.Up(0, {260, 640});
  touches.Up(1, {460, 640});
  // A click cancels the presses of other fingers before it is told, as what it sets off may change
  // the screen.
  EXPECT_EQ(Story(), (Lines{"A released", "B cancelled", "B left", "A clicked", "A left"}))
      << "the other may be covered by now";
  EXPECT_TRUE(touches.IsOverInterface({260, 640}));
  EXPECT_FALSE(touches.IsOverInterface({260, 200}));

  touches.Down(0, {260, 640});
  FadeGroup& veil = *root->FindBelow("Veil")->Get<FadeGroup>();
  veil.catchesTouches = true;
  Story();
  // What lies under the finger is looked up again on lifting. The veil catches it now, so A is
  // left and gets no click.
  touches.Up(0, {260, 640});
  EXPECT_EQ(Story(), (Lines{"A left", "A released"})) << "something came over it";
  veil.catchesTouches = false;

  touches.Down(0, {260, 640});
  Story();
  // The block holds as long as the token lives. The tick takes the press from the finger already
  // down, and the new finger on B tells nothing.
  const Token blocked = touches.block.Ask();
  game.Tick();
  touches.Down(1, {460, 640});
  EXPECT_EQ(Story(), (Lines{"A cancelled", "A left"}));
}

TEST_F(Fingers, WorldObjectsAreTouchedWhereTheyLieOnTop) {
  Make(R"({"children": {
    "Rock": {"position": [1, 0], "CircleCollider": {"radius": 1}, "TouchArea": {}, "Listener": {},
             "Sprite": {"size": 200}},
    "Ship": {"position": [1.5, 0], "Sprite": {"size": 50, "order": 1}, "TouchArea": {}, "Listener": {}}}})");
  // Under lists what lies at a place with the topmost first.
  const auto top = [&](Vec2 place) {
    const std::vector<SceneObject*> under = touches.Under(place);
    return under.empty() ? "" : under.front()->name.Text();
  };
  // The rock covers 360 to 560 across and the ship 485 to 535. The ship's higher order puts it on
  // top where both lie.
  EXPECT_EQ(top({510, 640}), "Ship");
  EXPECT_EQ(top({420, 640}), "Rock");
  // 90 to the left and 90 up from the rock's middle is within its square picture of 200, but about
  // 127 away, beyond the radius of 100.
  EXPECT_EQ(top({370, 730}), "") << "in its picture, but not in its collider";
  EXPECT_FALSE(touches.IsOverInterface({420, 640}));
}

}  // namespace
