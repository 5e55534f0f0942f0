/*
 * Opens popups by key on a cloned canvas and checks where they lie, what is dimmed, who closed
 * them and what becomes of touches and callbacks meanwhile. The canvas makes and shows the popups,
 * the back system keeps those that are open, and the tests compare the two after letting ticks
 * pass, because loading, moving and fading take time. Many cases repeat a step on a popup that is
 * kept between showings, to prove that nothing of the earlier showing is left. The last test
 * covers the highlight that darkens all but one control.
 */
#include "engine/asset/config.h"
#include "engine/input/input.h"
#include "game/core/game_event_manager.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/dialog_confirm.h"
#include "game/ui/popups/highlight.h"
#include "tests/engine/ui/interface_fixture.h"
#include "tests/game/driver.h"

using namespace game;

namespace {

// The features' dialogs need rooms above this one, so the table has bare rows for these tests.
struct Popups : engine::InterfaceTest {
  // Members are made in the order they are declared, so the canvas is cloned before the back
  // system's instance is asked for and dereferenced.
  CanvasPopup* popups = Clone(engine::Templates::Get().Read("popups/canvas")).Get<CanvasPopup>();
  BackSystem& back = *BackSystem::Instance();
  Driver ui{game};

  Popups() { game.Run(20); }
  BasePopupUI& Show(const std::string& key) {
    popups->Show(key);
    game.Run(30);
    // The popup is taken from the top of the back system and dereferenced unchecked, so this
    // serves only for keys that have opened something within 30 ticks.
    return *dynamic_cast<BasePopupUI*>(back.Top());
  }
  // A layer that catches no touches counts as 0, whatever its alpha.
  float Dark(const engine::Ref<engine::Image>& layer) { return layer->catchesTouches ? layer->color.a : 0; }
};

TEST_F(Popups, ARowSaysWhereItsDialogLiesAndWhatIsDimmed) {
  const struct {
    const char *name, *panel;
    bool front, behind;
  } cases[] = {
      {"ShowTestFront", "Front", true, false},      {"ShowTestBehind", "Behind", false, true},
      {"ShowTestFresh", "Behind", false, false},    {"ShowTestFront2", "Front2", false, false},
      {"ShowTestTop", "AlwaysFront", false, false}, {"ShowDialogConfirmOK", "AlwaysFront", true, false}};
  for (const auto& c : cases) {
    EXPECT_EQ(Show(c.name).object->Parent()->name, c.panel) << c.name;
    EXPECT_EQ(Dark(popups->rawBackgroundFront) > 0, c.front) << c.name;
    EXPECT_EQ(Dark(popups->rawBackgroundBehind) > 0, c.behind) << c.name;
    // Each row has to start with nothing open and both layers faded, or the darkness of the row
    // before would be measured.
    ui.Back();
    game.Run(30);
  }
  EXPECT_TRUE(popups->Show("ShowDialogTalent").Ended());
  EXPECT_TRUE(back.isBackSystemFree());
  EXPECT_EQ(&Show("ShowSettingHome"), popups->GetPopupCached<BasePopupUI>("settingPanel"))
      << "the one that was made ahead serves, though its row asks for no cache";
}

TEST_F(Popups, AStepBeforeTheShowMayHoldItUpOrCallItOff) {
  static std::function<void()> held;
  // The step is a lambda without captures, hence the static variable. The second call overwrites
  // the goOn of the first, which is dropped uncalled and ends as refused. The second stays
  // pending, with nothing open or dimmed, until its goOn runs.
  const BeforeShow step("ShowTestHeld", [](auto goOn) { held = goOn; });
  const engine::Outcome refused = popups->Show("ShowTestHeld");
  const engine::Outcome shown = popups->Show("ShowTestHeld");
  game.Run(30);
  EXPECT_TRUE(refused.Ended() && !refused.Ok());
  EXPECT_FALSE(shown.Ended());
  EXPECT_TRUE(back.isBackSystemFree());
  EXPECT_FALSE(popups->rawBackgroundFront->On());
  std::exchange(held, {})();
  game.Run(30);
  EXPECT_TRUE(shown.Ok());
}

TEST_F(Popups, AClosedCallBelongsToOneShowing) {
  int first = 0, second = 0;
  for (int* closes : {&first, &second}) {
    popups->Show("ShowTestFront", {.closed = {popups, [closes] { ++*closes; }}});
    ui.Tap("Close");
    game.Run(30);
  }
  // Both showings use the same kept popup. If the first call stayed attached, closing the second
  // showing would raise this count to 2.
  EXPECT_EQ(first, 1);
  EXPECT_EQ(second, 1);
}

TEST_F(Popups, ArgumentsOfTheWrongKindOpenNothing) {
  const engine::LogCapture log;
  const engine::Outcome shown = popups->Show("ShowDialogConfirm", 7);
  game.Run(30);
  EXPECT_FALSE(shown.Ok());
  EXPECT_TRUE(log.Has("takes other arguments"));
  EXPECT_EQ(Dark(popups->rawBackgroundFront), 0);
}

TEST_F(Popups, TellOnceWhoClosedThem) {
  const struct {
    const char* way;
    std::function<void(BasePopupUI&)> close;
    ClosedBy by;
  } cases[] = {
      {"back key", [&](BasePopupUI&) { ui.Back(); }, ClosedBy::Player},
      {"close button", [&](BasePopupUI&) { ui.Tap("Close"); }, ClosedBy::Player},
      {"backdrop",
       [&](BasePopupUI&) {
         // This Tap counts from the middle of the screen, which the driver calls {360, 640}, so
         // the place is {360, 40}, on the backdrop beside the popup.
         Tap({0, -600});
       },
       ClosedBy::Player},
      {"its own code", [](BasePopupUI& popup) { popup.ClosePopup(), popup.ClosePopup(); }, ClosedBy::Code},
      {"switched off", [](BasePopupUI& popup) { popup.object->SetActive(false); }, ClosedBy::Code},
  };
  for (const auto& c : cases) {
    BasePopupUI& under = Show("testBehind");
    BasePopupUI& popup = Show("testFront");
    popup.OpenPopup();  // once more: still one entry, and one touch closes it alone
    int told = 0;
    popup.onCloseAction.Add(popups, [&] { ++told; });
    c.close(popup);
    game.Run(30);
    EXPECT_EQ(told, 1) << c.way;
    EXPECT_EQ(popup.closedBy, c.by) << c.way;
    EXPECT_FALSE(popup.object->IsActive()) << c.way;
    EXPECT_TRUE(under.IsOpen()) << c.way;
    // The same popup comes back in the next round, while the callback refers to a counter that
    // ends with this one, so it must be taken off here.
    popup.onCloseAction.Clear();
    back.CloseAllPopup();
    game.Run(30);
  }
}

TEST_F(Popups, TheSecondHalfOfADoubleTapPressesNothingThatTheFirstHasBrought) {
  const auto tapTwice = [this](engine::Vec2 place) {
    for (int half = 0; half < 2; ++half) ui.TapAt(place), ui.Seconds(0.15f);
  };
  BasePopupUI& under = Show("testBehind");
  BasePopupUI& popup = Show("testFront");
  const engine::Vec2 close = Driver::PlaceOf(*ui.Find("testFront/Close"));
  // The first tap closes the front popup and bares the other one's button; the second follows 0.15
  // seconds later and must not press it. After another 0.15 + 0.3 seconds the same place works
  // again.
  tapTwice(close);
  EXPECT_FALSE(popup.IsOpen());
  EXPECT_TRUE(under.IsOpen()) << "it has a button in the same place";
  ui.Seconds(0.3f);
  ui.TapAt(close);
  EXPECT_FALSE(under.IsOpen());
  ui.Seconds(0.5f);

  engine::SceneObject& canvas =
      Make(R"({"Open": {"Frame": {"position": [0, -560], "size": 100}, "Image": {}, "Button": {}}})");
  canvas.GetBelow<engine::Button>()->onClick.Add(popups, [this] { popups->Show("ShowTestFront"); });
  // The thumb that holds the phone rests on the screen.
  engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Down, .finger = 7, .place = {5, 900}});
  // Now the first tap opens the popup, and its backdrop comes to lie under the second, which would
  // close it if it counted.
  tapTwice(Driver::PlaceOf(*ui.Find("Open")));
  EXPECT_TRUE(popup.IsOpen()) << "its backdrop lies over the button";
}

TEST_F(Popups, WhileOneIsBeingLoadedNoTouchOpensAnother) {
  engine::SceneObject& canvas =
      Make(R"({"Open": {"Frame": {"position": [0, -560], "size": 100}, "Image": {}, "Button": {}},
               "Other": {"Frame": {"position": [0, 560], "size": 100}, "Image": {}, "Button": {}}})");
  for (engine::Button* button : canvas.AllBelow<engine::Button>())
    button->onClick.Add(popups, [this] { popups->Show("ShowTestFresh"); });
  for (const char* second : {"Open", "Other"}) {
    ui.TapAt(Driver::PlaceOf(*ui.Find("Open")));
    // No time passes between the two taps, so the first load is still under way. This popup is not
    // kept, so a second request that got through would make another copy and the count would be 2.
    ui.TapAt(Driver::PlaceOf(*ui.Find(second)));
    ui.Seconds(1);
    EXPECT_EQ(back.getPopupAliveCount(), 1) << second;
    back.CloseAllPopup();
    ui.Seconds(1);
  }
}

TEST_F(Popups, TheOneInFrontClosesItselfAlsoWhenALaterOneLiesBehindIt) {
  BasePopupUI& front = Show("testFront");
  BasePopupUI& later = Show("testBehind");
  // The later popup is the top entry of the back system although it lies behind. Closing the top
  // entry instead of the popup touched would shut the wrong one.
  ui.Tap("testFront/Close");
  EXPECT_TRUE(!front.IsOpen() && later.IsOpen());
}

TEST_F(Popups, OneThatIsOpenedAgainIsWholeHoweverFarItHadClosed) {
  BasePopupUI& popup = Show("testFront");
  // Reopened at once, in the middle of closing, and after the close is complete.
  for (const int ticks : {0, 3, 30}) {
    for (const bool moves : {false, true}) {
      popup.ClosePopup();
      game.Run(ticks);
      moves ? popup.OpenPopup() : popup.OpenPopupWithoutMove(0);
      game.Run(30);
      EXPECT_TRUE(popup.object->IsActive());
      EXPECT_EQ(popup.rectPopup->Zoom(), 1) << ticks << moves;
    }
  }
}

TEST_F(Popups, TheDarkLayerFollowsWhoeverAskedForIt) {
  BasePopupUI& lower = Show("testFront");
  EXPECT_FLOAT_EQ(Dark(popups->rawBackgroundFront), 0.85f) << "as dark as it gets";
  BasePopupUI& upper = Show("testOther");
  const engine::SceneObject& dark = *popups->rawBackgroundFront->object;
  // One layer serves all popups of the panel: it moves to just below the one that needs it, and
  // back when that closes.
  EXPECT_EQ(dark.Index(), upper.object->Index() - 1);
  upper.ClosePopup();
  game.Run(30);
  EXPECT_EQ(dark.Index(), lower.object->Index() - 1);
  EXPECT_FLOAT_EQ(Dark(popups->rawBackgroundFront), 0.8f);
  Destroy(*lower.object);
  // The runs add up: the layer still catches touches 8 ticks after its popup was destroyed, and no
  // longer after 38.
  for (const int ticks : {8, 30}) {
    game.Run(ticks);
    EXPECT_EQ(popups->rawBackgroundFront->catchesTouches, ticks == 8) << "it does until it has faded";
  }
  EXPECT_EQ(Dark(popups->rawBackgroundFront), 0);
}

TEST_F(Popups, ACachedOneIsMadeOnce) {
  popups->Show("testFront");
  popups->Show("testFront");
  game.Run(30);
  EXPECT_EQ(back.getPopupAliveCount(), 1);
  const BasePopupUI* first = popups->GetPopupCached<BasePopupUI>("testFront");
  back.Pop();
  game.Run(30);
  EXPECT_EQ(&Show("testFront"), first);
  back.Pop();
  // A Ref turns empty when its object is destroyed, so it can be tested afterwards, which a plain
  // pointer could not.
  engine::Ref<BasePopupUI> fresh = &Show("testFresh");
  back.Pop();
  game.Run(30);
  EXPECT_FALSE(fresh) << "one that nobody keeps is gone with its close";
}

TEST_F(Popups, EveryLoadOfAnUnknownKeyIsAnswered) {
  engine::LogCapture log;
  int refusals = 0;
  for (int i = 0; i < 2; ++i) {
    popups->LoadPopupFront(true, "unknown", false, {popups, [&](BasePopupUI* popup) { refusals += !popup; }});
    game.Run(10);
  }
  EXPECT_EQ(refusals, 2);
}

TEST_F(Popups, AQuestionIsAnsweredOnce) {
  int yes = 0, no = 0, read = 0;
  const auto ask = [&] {
    popups->ShowDialogConfirm("Sure?", "", {popups, [&] { ++yes; }}, {popups, [&] { ++no; }});
    game.Run(30);
    return popups->GetPopupCached<DialogConfirm>("dialogconfirm");
  };
  DialogConfirm* dialog = ask();
  ask();
  engine::Token locked = back.lock.Ask();
  ui.Tap("Yes");
  // Tapped by place, not by name, because the first answer is already closing the dialog.
  ui.TapAt(ui.PlaceOf(*dialog->btnYes->object));
  EXPECT_EQ(yes, 1) << "a locked back key does not swallow the answer";
  locked.End();
  ask();
  const BasePopupUI& newer = Show("testFront");
  ui.Tap("No");
  EXPECT_TRUE(std::exchange(no, 0) == 1 && newer.IsOpen() && !dialog->IsOpen()) << "it closes itself only";
  back.Pop();
  ask();
  back.Pop();
  popups->ShowDialogConfirmOK("Done", "", {popups, [&] { ++read; }});
  game.Run(30);
  EXPECT_FALSE(dialog->btnYes->object->IsActive());
  ui.Tap("Ok");
  EXPECT_EQ(read, 1);
  // One yes remains from the start, and the no was set back to 0 when it was checked. So the
  // question closed by Pop gave neither answer, and Ok counts only as read.
  EXPECT_EQ(yes + no, 1);
}

TEST_F(Popups, ATouchBesideAQuestionClosesItOnlyIfAllowed) {
  for (const bool clickBG : {false, true}) {
    // The round that must not close leaves its question open. The next call reuses that dialog, so
    // a single touch is enough to free the back system.
    popups->ShowDialogConfirm("Sure?", "", {}, {}, clickBG);
    game.Run(30);
    ui.TapAt({360, 40});
    EXPECT_EQ(back.isBackSystemFree(), clickBG);
  }
}

TEST_F(Popups, ATickedOfferStopsTheOffersOnceItCloses) {
  ToggleShowOneTimePerDay& box = *popups->gobToggleDisplyAgain;
  // The unticked round comes first, because nothing here takes back the wish that the ticked one
  // leaves behind.
  for (const bool isTicked : {false, true}) {
    Show("testBehind"), Show("testFront");
    box.Show();
    box.toggleTick->Set(isTicked);
    ui.Back();
    EXPECT_EQ(ToggleShowOneTimePerDay::IsWanted(), isTicked);
    EXPECT_EQ(box.object->IsActive(), !isTicked) << "another offer is still open";
    ui.Back();
    EXPECT_FALSE(box.object->IsActive());
    game.Run(30);
  }
}

TEST_F(Popups, WhatWasAskedForInOneSceneDoesNotOpenInTheNext) {
  // The canvas has to outlive the scene change, or there would be nothing left to open a popup
  // late.
  game.scenes.Keep(*popups->object);
  for (const char* name : {"ShowTestFresh", "ShowTestFront"}) {
    for (int ticks = 0; ticks < 4; ++ticks) {  // a load takes four
      game.scenes.Load("Empty");
      game.Run(ticks);
      popups->Show(name);
      game.Run(60);
      EXPECT_TRUE(BackSystem::Instance()->isBackSystemFree()) << name << " after " << ticks;
    }
  }
  static std::function<void()> held;
  const BeforeShow step("ShowTestHeld", [](auto goOn) { held = goOn; });
  const engine::Outcome shown = popups->Show("ShowTestHeld");
  game.scenes.Load("Empty");
  game.Run(10);
  // The step lets go only after the scene has changed. The late call must neither open nor dim
  // anything, and the outcome ends as refused.
  std::exchange(held, {})();
  EXPECT_FALSE(popups->rawBackgroundFront->catchesTouches);
  EXPECT_TRUE(shown.Ended() && !shown.Ok());
}

TEST_F(Popups, TouchesComeBack) {
  const BasePopupUI& popup = Show("testFront");
  const engine::Token forgotten = PreventClick().Ask();
  game.Tick();
  // A world unit is 100 screen units and the world's origin is the middle of the screen: a button
  // at (0, -5.6) gives (360, 80).
  const engine::Vec2 close = popup.closeBtn->object->WorldPosition().XY() * 100;
  EXPECT_EQ(touches.Under(close + engine::Vec2{360, 640}).front(), popups->panelPreventClick.Get());
  // The token is still held, yet the panel gives way by itself: it is there after 1 + 840 ticks
  // and gone after 961.
  game.Run(14 * 60);
  EXPECT_TRUE(popups->panelPreventClick->IsActive());
  game.Run(2 * 60);
  EXPECT_FALSE(popups->panelPreventClick->IsActive());
  EXPECT_FALSE(back.isLock());
}

TEST_F(Popups, AHighlightEndsWithItsControl) {
  TutorialHighlight& highlight = *TutorialHighlight::Instance();
  engine::SceneObject& canvas =
      Make(R"({"Go": {"Frame": {}, "Image": {}, "Button": {}}, "Picture": {"Frame": {}, "Image": {}}})");
  engine::SceneObject& go = *canvas.Find("Go");
  const engine::Ref<engine::SceneObject> dark = highlight.cvasTutorial->object;
  EXPECT_THROW(highlight.ShowTutorialWithBTNLastStep(*canvas.Find("Picture")), std::invalid_argument);
  EXPECT_FALSE(dark->IsActive());

  int used = 0;
  highlight.ShowTutorialWithBTN(go, {popups, [&] { ++used; }});
  game.Run(40);
  EXPECT_EQ(touches.Under({360, 640}).front(), &go) << "it lies above the dark layer";
  EXPECT_EQ(touches.Under({100, 100}).front(), dark.Get());
  Tap({0, 0});
  game.Run(2);
  Tap({0, 0});
  game.Run(2);
  EXPECT_EQ(used, 1);
  EXPECT_FALSE(dark->IsActive());

  // The button's own handler starts a new step during the very tap that ends the old one. Ending
  // the old step must not switch off the dark layer of the new.
  go.Get<engine::Button>()->onClick.Add(popups, [&] { highlight.ShowTutorialWithBTNLastStep(go); });
  highlight.ShowTutorialWithBTN(go, {popups, [&] { ++used; }});
  game.Run(40);
  Tap({0, 0});
  game.Run(40);
  EXPECT_EQ(used, 2) << "the button's own handler began the next step";
  EXPECT_TRUE(dark->IsActive());
  Destroy(canvas);
  game.Run(2);
  EXPECT_FALSE(dark->IsActive());
}

}  // namespace
