/*
 * Builds small interfaces from JSON, runs the game for some ticks and checks what the helpers and
 * layout components made of them. The fixture supplies the game, the canvas and simulated touches.
 * Animations are given in seconds and checked after enough ticks for them to finish, or on purpose
 * halfway. Layout components do their work while the game ticks, so a size changed by a test shows
 * its effect on others after the next run.
 */
#include "game/core/outside/interface.h"
#include "game/core/outside/layout_components.h"
#include "game/core/outside/mg_utils.h"
#include "tests/engine/ui/interface_fixture.h"

using namespace game;

namespace {

struct Interface : engine::InterfaceTest {};

TEST_F(Interface, GroupsComeAndGoInAPause) {
  SceneObject& canvas = Make(R"({"Panel": {"active": false, "Frame": {}, "FadeGroup": {"alpha": 0}}})");
  FadeGroup& group = *canvas.Find("Panel")->Get<FadeGroup>();
  // With the scale held at 0 for the whole test, the fades below can finish only if they run on
  // real time.
  const engine::Token pause = engine::Time().scale.Ask(0);

  UIExtension::ShowCanvas(&group);
  EXPECT_TRUE(group.object->IsActive());
  EXPECT_TRUE(group.interactable && group.catchesTouches) << "it answers while it comes";
  game.Run(14);
  EXPECT_EQ(group.alpha, 1);

  UIExtension::HideCanvas(&group, 0.2f, 0, true);
  EXPECT_FALSE(group.interactable || group.catchesTouches);
  // Six ticks are about half of the 0.2 s, so the show interrupts a hide that is still running.
  // The 20 ticks after it go past the moment when the hide would have ended.
  game.Run(6);
  UIExtension::ShowCanvas(&group);
  game.Run(20);
  EXPECT_EQ(group.alpha, 1);
  EXPECT_TRUE(group.object->IsActive()) << "the newer show wins over the hide";

  int done = 0;
  UIExtension::PushIn(group, 1, 0.1f, 0.1f, [&] { ++done; });
  EXPECT_EQ(group.alpha, 0);
  game.Run(4);
  // Unlike ShowCanvas, PushIn keeps the group from answering until its animation is over.
  EXPECT_FALSE(group.interactable);
  game.Run(5);
  EXPECT_EQ(done, 1);
  EXPECT_TRUE(group.interactable);
  EXPECT_EQ(group.object->Scale(), (engine::Vec3{1, 1, 1}));
  // A null group must be accepted and ignored.
  UIExtension::ShowCanvas(nullptr);
}

TEST_F(Interface, TextsCount) {
  SceneObject& canvas = Make(R"({"Gold": {"Frame": {}, "Label": {"size": 30}}})");
  Label& gold = *canvas.Find("Gold")->Get<Label>();
  UITextExtension::LinearIntN0(gold, 0, 12345, 0.2f);
  game.Run(15);
  EXPECT_EQ(gold.Words(), "12,345");
  UITextExtension::LinearInt(gold, 0, 12345, 0.2f);
  game.Run(15);
  EXPECT_EQ(gold.Words(), "12345");
  // The first count would last 60 ticks and end at 15, long after the second is done. Reading 7
  // after 90 ticks proves that a new count replaces the running one on the same label.
  UITextExtension::LinearInt(gold, 0, 15, 1);
  UITextExtension::LinearInt(gold, 0, 7, 0.2f);
  game.Run(90);
  EXPECT_EQ(gold.Words(), "7") << "what it was told last";
  // The label already has size 30, so there is nothing to animate and the call reports false.
  EXPECT_FALSE(UITextExtension::TweenFontSize(gold, 30, 1));
}

TEST_F(Interface, ListenersHearTheirKindOfTouch) {
  SceneObject& area = *Make(R"({"Area": {"Frame": {"size": 200}, "Image": {}}})").Find("Area");
  std::string heard;
  using Kind = MGUtils::TriggerKind;
  // The letter is copied into each listener because the loop variable is gone when the touch
  // arrives, while heard is shared by reference and outlives them.
  for (const auto& [kind, letter] : {std::pair(Kind::PointerDown, 'd'),
                                     {Kind::BeginDrag, 'b'},
                                     {Kind::EndDrag, 'e'},
                                     {Kind::PointerClick, 'c'}})
    MGUtils::AddTriggerListener(area, kind, {&area, [&heard, letter = letter] { heard += letter; }});
  game.Tick();
  Tap({0, 0});
  game.Tick();
  Drag({0, 0}, {60, 0});
  game.Tick();
  // The tap gives "dc" and the drag "dbe": a touch that became a drag does not end in a click.
  EXPECT_EQ(heard, "dcdbe");
}

TEST_F(Interface, AFullGridIsCentred) {
  SceneObject& canvas =
      Make(R"({"Grid": {"Frame": {"size": 400}, "Grid": {}, "KtGridLayerUIExtension": {"minNumber": 2},
    "children": {"1": {"Frame": {}}, "2": {"Frame": {}}}}})");
  const engine::Grid& grid = *canvas.Find("Grid")->Get<engine::Grid>();
  game.Run(10);
  EXPECT_EQ(grid.align.min.x, 0.5f);
  // Inactive children don't count, so one cell is left, below minNumber, and the alignment returns
  // to the left.
  canvas.Find("Grid/1")->SetActive(false);
  game.Run(10);
  EXPECT_EQ(grid.align.min.x, 0);
}

TEST_F(Interface, PartsFollowTheScreenAndTheirNeighbours) {
  SceneObject& canvas = Make(R"({
    "Other": {"Frame": {"size": [100, 500]}},
    "Main": {"Frame": {"size": [100, 700]}, "KtHeightOtherRectByMainRect": {"otherHeight": "Other", "yOffset": 20}},
    "Below": {"Frame": {"size": [100, 60]}, "KtSetOffsetRectByParentAndHeight": {"offset": [5, 7]}},
    "Half": {"Frame": {"size": [100, 60]},
             "KtSetHeightByOtherUI": {"otherRect": "Other", "heightDefault": 30, "mutiply": 0.5}},
    "Cells": {"Frame": {}, "Grid": {},
              "KtSetGridUIByScreen": {"cellSizeDefault": [200, 100], "screenSizeDefault": [1080, 1920], "layout": ".:Grid"}},
    "Squares": {"Frame": {}, "Grid": {}, "KtSetGridUIByScreenRatio": {"sizeDefault1": 80}}})");
  const auto frame = [&](const char* name) -> Frame& { return *canvas.Find(name)->Get<Frame>(); };
  game.Run(10);
  EXPECT_EQ(frame("Other").Height(), 500) << "a higher one leaves it";
  EXPECT_EQ(frame("Below").AnchoredPosition(), (engine::Vec2{5, 7 - 30 - 75}));
  // Half of Other's 500 plus the default height 30.
  EXPECT_EQ(frame("Half").Height(), 280);
  // Both sides shrink by the same factor, two thirds, so the cell keeps its 2:1 shape.
  engine::ExpectNear(canvas.Find("Cells")->Get<engine::Grid>()->cell, {133.33f, 66.67f});
  EXPECT_EQ(canvas.Find("Squares")->Get<engine::Grid>()->cell, (engine::Vec2{80, 80}));
  // Main now limits Other: 300 plus the yOffset of 20 gives 320, where Main at 700 left the 500
  // alone.
  frame("Main").SetHeight(300);
  game.Run(10);
  EXPECT_EQ(frame("Other").Height(), 320);
}

TEST_F(Interface, TheChosenTabIsWide) {
  // Both tabs share this layout and start at the same width of 64, so a later difference comes
  // from the component.
  const std::string tab = R"({"Frame": {"size": 64}, "Image": {}, "Label": {"size": 24}})";
  SceneObject& canvas = Make(R"({"Tabs": {"Frame": {}, "KtBtnGroupDynamicSize": {
      "btnRects": ["Tabs/1", "Tabs/2"], "texts": ["Tabs/1", "Tabs/2"], "btnImgs": ["Tabs/1", "Tabs/2"],
      "btnSprites": ["", ""], "btnColors": ["#FFFFFF", "#000000"]},
    "children": {"1": )" + tab +
                             R"(, "2": )" + tab + "}}}");
  KtBtnGroupDynamicSize& tabs = *canvas.Find("Tabs")->Get<KtBtnGroupDynamicSize>();
  const auto widths = [&] { return engine::Vec2{tabs.btnRects[0]->Width(), tabs.btnRects[1]->Width()}; };
  // Choosing the tab that is already chosen changes nothing, so even the starting widths stay.
  tabs.ActionABtn(0);
  game.Run(20);
  EXPECT_EQ(widths(), (engine::Vec2{64, 64})) << "it was chosen from the start";
  tabs.ActionABtn(1);
  game.Run(20);
  EXPECT_EQ(widths(), (engine::Vec2{100, 275}));
  EXPECT_EQ(tabs.texts[1]->Size(), 40);
  // The first colour belongs to the chosen tab and the second to the others, so tab 0 turns black.
  EXPECT_EQ(tabs.btnImgs[0]->color, engine::Color(0, 0, 0));
}

}  // namespace
