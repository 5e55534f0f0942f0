/*
 * Presses, drags and taps controls built from Json and checks what they call, show and hold.
 * Places are given in canvas units from the middle of the view. Listeners hung on a control's
 * events record what reaches them, and the control's own state is read beside that. Layers are
 * checked by asking which object lies topmost under a place.
 */
#include "engine/ui/button.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/raise.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "tests/engine/ui/interface_fixture.h"

using namespace engine;

namespace {

using Controls = InterfaceTest;

struct Counter : Component {
  int count = 0;
  void Add() { ++count; }
};
DESCRIBE(Counter, count, Add);

TEST_F(Controls, ButtonsCallWhatDataAndCodeGaveThem) {
  SceneObject& canvas = Make(R"({"Button": {"Frame": {"size": [200, 100]}, "Image": {}, "Counter": {},
    "Button": {"onClick": ".:Counter.Add"}}})");
  Button& button = *canvas.GetBelow<Button>();
  const int& count = button.Get<Counter>()->count;
  int added = 0;
  std::string heard;
  button.onClick.Add(&button, [&] { ++added; });
  touches.sound.Add(&button, [&](const std::string& sound) { heard = sound; });
  Down({99, 49});
  // Ten ticks let the button shrink: below 0.95 its half width is under 95, so the finger at 99 no
  // longer lies on what is seen.
  game.Run(10);
  EXPECT_LT(button.object->WorldScale().x, 0.95f) << "it gives way";
  Up({99, 49});
  EXPECT_EQ(count, 1) << "also where it has shrunk away from the finger";
  EXPECT_EQ(added, 1);
  EXPECT_EQ(heard, "button");
  game.Run(30);
  EXPECT_FLOAT_EQ(button.object->WorldScale().x, 1);

  button.onClick.Clear();
  Tap({0, 0});
  EXPECT_EQ(count, 2) << "what data bound stays";
  EXPECT_EQ(added, 1);

  button.SetInteractable(false);
  Tap({0, 0});
  button.SetInteractable(true);
  // The group sits on the canvas above the button and blocks it too; even Click() from code then
  // calls nothing.
  canvas.GetOrAdd<FadeGroup>().interactable = false;
  Tap({0, 0});
  button.Click();
  EXPECT_EQ(count, 2);
}

TEST_F(Controls, InAGroupTheOldToggleGoesOffFirst) {
  SceneObject& canvas = Make(R"({"Group": {"ToggleGroup": {}, "children": {
    "A": {"Frame": {"position": [-200, 0]}, "Image": {}, "Toggle": {}},
    "B": {"Frame": {"position": [0, 0]}, "Image": {}, "Toggle": {"mark": "Mark"}, "children": {"Mark": {}}},
    "C": {"Frame": {"position": [200, 0]}, "Image": {}, "Toggle": {}}}}})");
  ToggleGroup& group = *canvas.GetBelow<ToggleGroup>();
  EXPECT_EQ(group.Chosen()->object->name, "A") << "one is always on";
  std::vector<std::string> story;
  for (const Ref<Toggle>& toggle : group.Toggles()) {
    toggle->onChange.Add(toggle.Get(), [&story, name = toggle->object->name](bool on) {
      story.push_back(name.Text() + (on ? " on" : " off"));
    });
  }
  Tap({0, 0});
  EXPECT_EQ(story, (std::vector<std::string>{"A off", "B on"}));
  EXPECT_TRUE(canvas.FindBelow("Mark")->IsActive());
  Tap({0, 0});
  EXPECT_EQ(group.Chosen()->object->name, "B");
  group.allowsNone = true;
  Tap({0, 0});
  EXPECT_EQ(group.Chosen(), nullptr);
  EXPECT_FALSE(canvas.FindBelow("Mark")->IsActive());
}

TEST_F(Controls, SlidersFollowTheFinger) {
  SceneObject& canvas = Make(R"({"Slider": {"Frame": {"size": [400, 40]}, "Image": {},
    "Slider": {"min": 10, "max": 20, "whole": true, "fill": "Fill", "knob": "Knob"}, "children": {
      "Fill": {"Frame": {"anchors": [0, 0, 0, 1], "size": 0}}, "Knob": {"Frame": {"anchors": "left", "size": 60}}}}})");
  Slider& slider = *canvas.GetBelow<Slider>();
  EXPECT_EQ(slider.value, 10) << "never outside its range";
  std::vector<float> told;
  slider.onChange.Add(&slider, [&](float value) { told.push_back(value); });
  Drag({-100, 0}, {500, 200}, false);
  // -100 is a quarter along the 400 wide slider: 12.5, rounded to 13. The far end of the drag lies
  // outside and gives the top of the range.
  EXPECT_EQ(told.front(), 13);
  EXPECT_EQ(told.back(), 20);
  // -80 is 0.3 of the way, so 13; the fill is 0.3 * 400 = 120 wide and the knob stands at -80,
  // which is -0.8 in the world.
  Up({-80, 0});
  EXPECT_EQ(slider.value, 13);
  ExpectNear(slider.knob->object->WorldPosition().XY(), {-0.8f, 0});
  ExpectNear(slider.fill->Size(), {120, 40});
}

TEST_F(Controls, ARaisedControlIsTheOnlyOneAboveTheDarkLayer) {
  SceneObject& canvas = Make(R"({
    "A": {"Frame": {"position": [-100, 0]}, "Image": {}, "Button": {}},
    "B": {"Frame": {"position": [100, 0]}, "Image": {}, "Button": {}},
    "Dark": {"Canvas": {"sortingLayer": "tutorial"}, "Frame": {"anchors": "all", "size": 0}, "Image": {}}})");
  // front() needs something to be there, which the Dark layer provides by spanning the canvas.
  const auto top = [&](Vec2 at) { return touches.Under(at + Vec2{360, 640}).front()->name.Text(); };
  EXPECT_EQ(top({-100, 0}), "Dark");
  Token raised = Raise(*canvas.Find("A"));
  game.Tick();
  EXPECT_EQ(top({-100, 0}), "A");
  EXPECT_EQ(top({100, 0}), "Dark");
  raised.End();
  game.Tick();
  EXPECT_EQ(top({-100, 0}), "Dark");
  // Three are the Frame, Image and Button of the data; anything Raise put on the object has to go
  // with the token.
  EXPECT_EQ(canvas.Find("A")->Components().size(), 3u) << "nothing is left behind";
}

}  // namespace
