/*
 * Feeds events to the input by hand, from touch scripts and from the window's queue, and checks
 * what the game gets to know of them. Events added wait for the next tick, which moves the
 * fingers, sets the pointer's flags for that one frame and calls the listeners. A pause is the
 * exception and is told as soon as it is added. Later tests cover who receives typed text, and how
 * a text that an input method composes is kept from arriving twice.
 */
#include "engine/input/input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/input/mouse.h"
#include "engine/input/touch_script.h"
#include "engine/input/window.h"
#include "engine/object/game.h"

using namespace engine;

namespace {

using Kind = InputEvent::Kind;

struct Inputs : testing::Test {
  Game game;
  Screen& screen = game.Add<Screen>(ScreenOptions{.width = 360, .height = 800});
  Input& input = game.Add<Input>();
};

TEST_F(Inputs, AScriptMovesFingersInWorldAndScreenUnits) {
  // A line holds a time, an action and, for a finger, its place, with y counted down from the top.
  // Empty lines are skipped.
  TouchScript script("1 down 360 0\n1 move 370 100\n\n3 up 0 1600\n2 back\n", "made.touch");
  std::vector<std::string> told;
  const auto tell = [&](const char* what) {
    return
        [&told, what](const Finger& finger) { told.push_back(what + std::to_string(int(finger.place.y))); };
  };
  input.down.Add(&input, tell("down"));
  input.moved.Add(&input, tell("moved"));
  input.up.Add(&input, tell("up"));

  // Hands over what is due up to time 1, so the press and the move fall into one frame.
  script.Feed(1, input);
  game.Tick();
  EXPECT_TRUE(input.pointer.wentDown && input.pointer.held);
  // 1600 - 100 = 1500, as y now counts from the bottom. Two units are one pixel, which gives (185,
  // 750) below, and the world has its origin in the middle with 100 units to one: (370 - 360) /
  // 100 = 0.1 and (1500 - 800) / 100 = 7.
  EXPECT_EQ(input.pointer.place, (Vec2{370, 1500})) << "a screen of 360 by 800 pixels is 1600 units high";
  EXPECT_EQ(input.pointer.Pixels(), (Vec2{185, 750}));
  EXPECT_NEAR(input.pointer.InWorld().x, 0.1f, 1e-5f);
  EXPECT_NEAR(input.pointer.InWorld().y, 7, 1e-5f);
  script.Feed(2, input);
  game.Tick();
  EXPECT_TRUE(input.BackReleased() && input.AnyWentDown());
  EXPECT_TRUE(input.pointer.held && !input.pointer.wentDown);
  script.Feed(3, input);
  game.Tick();
  EXPECT_TRUE(input.pointer.cameUp && !input.pointer.held && !input.BackReleased());
  game.Tick();
  // Going down and coming up last a single frame, so another tick clears them.
  EXPECT_FALSE(input.pointer.cameUp || input.AnyWentDown());
  EXPECT_EQ(told, (std::vector<std::string>{"down1600", "moved1500", "up0"}));
}

TEST_F(Inputs, ScriptsTellTheLineOfAMistake) {
  for (const char* line : {"down 1 2", "5 down 1", "5 press 1 2", "5 back now", "-1 quit", "5 up 1 2 3"}) {
    try {
      TouchScript("1 back\n" + std::string(line), "made.touch");
      ADD_FAILURE() << line;
    } catch (const std::runtime_error& e) {
      EXPECT_EQ(std::string(e.what()).find("made.touch:2: "), 0u) << e.what();
    }
  }
}

TEST_F(Inputs, ThePointerStaysWithItsFingerAndAFastTapIsSeen) {
  input.Add({Kind::Down, 7, {100, 100}});
  input.Add({Kind::Down, 9, {200, 200}});
  game.Tick();
  EXPECT_EQ(input.Fingers().size(), 2u);
  // The pointer belongs to finger 7, which came first, so this move must not shift it.
  input.Add({Kind::Move, 9, {210, 200}});
  input.Add({Kind::Up, 7, {110, 100}});
  game.Tick();
  EXPECT_TRUE(input.pointer.cameUp);
  EXPECT_EQ(input.pointer.place, (Vec2{110, 100}));
  // Down and up arrive before the same tick. Both flags have to be set in that frame, or quick
  // taps would be lost.
  input.Add({Kind::Down, 7, {300, 300}});
  input.Add({Kind::Up, 7, {300, 300}});
  game.Tick();
  EXPECT_TRUE(input.pointer.wentDown && input.pointer.cameUp && !input.pointer.held);
  EXPECT_EQ(input.pointer.place, (Vec2{300, 300}));
  EXPECT_EQ(input.Fingers().size(), 2u) << "the other one still lies there";
}

TEST_F(Inputs, GoingAwayLiftsFingersAndIsToldAtOnce) {
  std::vector<bool> told;
  game.paused.Add(&input, [&](bool paused) { told.push_back(paused); });
  bool cancelled = false;
  input.up.Add(&input, [&](const Finger& finger) { cancelled = finger.cancelled; });
  input.Add({Kind::Down, 1, {}});
  game.Tick();
  input.Add({Kind::Pause});
  // A second pause in a row changes nothing and must not be told again.
  input.Add({Kind::Pause});
  EXPECT_TRUE(input.Paused());
  input.Add({Kind::Resume});
  // No tick has run since the pause, so both calls came straight from `Add`.
  EXPECT_EQ(told, (std::vector<bool>{true, false}));
  game.Tick();
  // The finger is lifted in the next frame although the game has resumed by then, and is marked as
  // cancelled so that it doesn't count as a tap.
  EXPECT_TRUE(cancelled && !input.pointer.held);
}

TEST_F(Inputs, ASleepThatNobodyHasAnnouncedWasAPauseFromItsBeginning) {
  std::vector<std::pair<bool, double>> told;
  const TimeSpan begin = Time().SinceBoot();
  const DateTime date = Time().Utc();
  game.paused.Add(&input, [&](bool paused) {
    const TimeSpan passed = Time().SinceBoot() - begin;
    // The clocks must agree while the listener runs: when it hears of the pause, both still stand
    // at the beginning of the sleep.
    EXPECT_EQ(Time().Utc() - date, passed);
    told.emplace_back(paused, std::round(passed.TotalSeconds() / 3600));
  });
  input.Add({Kind::Down, 1, {}});
  game.Tick();
  Time().manual->Sleep(TimeSpan::Hours(8));
  input.Add({Kind::Down, 2, {}});
  game.Tick();
  // The sleep is noticed only after 8 hours, yet the pause is dated at hour 0 and just its end at
  // hour 8.
  EXPECT_EQ(told, (std::vector<std::pair<bool, double>>{{true, 0}, {false, 8}}));
  ASSERT_EQ(input.Fingers().size(), 2u);
  EXPECT_TRUE(!input.Fingers()[0].held && input.Fingers()[1].held) << "the second came after it";

  told.clear();
  input.Add({Kind::Pause});
  Time().manual->Sleep(TimeSpan::Hours(1));
  input.Add({Kind::Resume});
  game.Tick();
  EXPECT_EQ(told, (std::vector<std::pair<bool, double>>{{true, 8}, {false, 9}})) << "it has been announced";
  // Moves the calendar alone, not the time since boot, as when somebody sets the clock. That is no
  // sleep, so no pause is told.
  Time().manual->utc = Time().Utc() + TimeSpan::Hours(1);
  game.Tick();
  EXPECT_EQ(told.size(), 2u) << "the device was awake";
}

TEST_F(Inputs, AWindowWithoutTheFocusLiftsFingersAndTheNextClickCounts) {
  int told = 0;
  input.turnedAway.Add(&input, [&] { ++told; });
  input.Add({Kind::Down, 1, {}});
  game.Tick();
  // Pressed in the same frame in which the focus is lost, and dropped for that reason.
  input.Add({Kind::Back});
  input.Add({.kind = Kind::Focus, .on = false});
  game.Tick();
  EXPECT_TRUE(input.pointer.cameUp && input.pointer.cancelled && !input.pointer.held);
  EXPECT_TRUE(input.IsAway() && told == 1);
  EXPECT_FALSE(input.BackReleased()) << "it would end the pause that has just begun";
  input.Add({.kind = Kind::Focus, .on = true});
  // The finger was lifted when the focus went, so the same number counts as a new press.
  input.Add({Kind::Down, 1, {}});
  game.Tick();
  EXPECT_TRUE(input.pointer.wentDown && input.pointer.held);
  EXPECT_TRUE(!input.IsAway() && told == 1);
}

TEST_F(Inputs, TypingGoesToTheFieldThatAskedAndNotToTheTools) {
  std::vector<Typed> typed;
  input.typed.Add(&input, [&](const Typed& one) { typed.push_back(one); });
  const auto type = [&] {
    typed.clear();
    input.Add({.kind = Kind::Type, .typed = {"é"}});
    input.Add({.kind = Kind::Type, .typed = {{}, EditKey::Left, true}});
    input.Add({.kind = Kind::KeyDown, .text = "A"});
    game.Tick();
    // Added after the tick, so the key is released in the next one. Without it the next round
    // wouldn't see the key go down anew.
    input.Add({.kind = Kind::KeyUp, .text = "A"});
  };
  type();
  EXPECT_TRUE(typed.empty() && input.KeyWentDown("A"));
  {
    // A field gets the typing as long as its token lives, and the latest one decides on the
    // keyboard. Both end with the block, and the keys go back to the tools.
    const Token name = input.Type();
    const Token code = input.Type(KeyboardKind::Number);
    EXPECT_EQ(input.Typing(), KeyboardKind::Number);
    type();
    ASSERT_EQ(typed.size(), 2u);
    EXPECT_EQ(typed[0].text, "é");
    EXPECT_TRUE(typed[1].key == EditKey::Left && typed[1].selects);
    EXPECT_FALSE(input.KeyWentDown("A"));
  }
  type();
  EXPECT_TRUE(typed.empty() && input.KeyWentDown("A"));
}

TEST_F(Inputs, AfterACompositionTheSameLettersCanBeTypedByKeys) {
  std::string typed;
  input.typed.Add(&input, [&](const Typed& one) { typed += one.text; });
  const Token name = input.Type();
  input.Add({.kind = Kind::Compose, .text = "ni"});
  // The touch ends the composition, so "ni" is typed at this point.
  input.Add({Kind::Down, 1, {}});
  // A letter key before the text shows that it was really typed and isn't the input method
  // repeating what it had composed. Hence "ni" and "n" make "nin".
  input.Add({.kind = Kind::KeyDown, .text = "N"});
  input.Add({.kind = Kind::Type, .typed = {"n"}});
  game.Tick();
  EXPECT_EQ(typed, "nin");
}

TEST_F(Inputs, AFinishedCompositionIsNotRepeatedAfterKeysThatTypeNothing) {
  std::string typed;
  input.typed.Add(&input, [&](const Typed& one) { typed += one.text; });
  {
    const Token chat = input.Type();
    input.Add({.kind = Kind::Compose, .text = "녕"});
    input.Add({Kind::Down, 1, {}});
    game.Tick();
  }
  input.Add({.kind = Kind::KeyDown, .text = "A"});  // in no field
  game.Tick();
  const Token name = input.Type();
  input.Add({.kind = Kind::KeyDown, .text = "Left"});
  // The input method hands over the finished text once more, now to another field. The keys since
  // then typed nothing, so it is taken for a repeat and dropped.
  input.Add({.kind = Kind::Type, .typed = {"녕"}});
  game.Tick();
  EXPECT_EQ(typed, "녕");
}

TEST(Window, TakesALongCompositionWholeAndResetsTheInputMethod) {
  Game game;
  ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_EVENTS), 0);
  Input& input = Input::Get();
  WindowInput window(input);
  const Token name = input.Type();
  // 13 characters of 3 bytes make 39, more than the 32 bytes an ordinary SDL editing event holds,
  // so it comes as the extended kind.
  const std::string phrase = "我喜欢吃苹果和香蕉叶喜欢吃";
  // The event takes over the copied text, and whoever handles it has to free it, hence
  // `SDL_strdup`.
  SDL_Event event{.editExt = {.type = SDL_TEXTEDITING_EXT, .text = SDL_strdup(phrase.c_str())}};
  SDL_PushEvent(&event);
  window.Feed();
  game.Tick();
  EXPECT_EQ(input.Composing(), phrase);

  // Text input has to be off first, or finding it on below would prove nothing.
  ASSERT_FALSE(SDL_IsTextInputActive()) << "only a screen begins it by itself";
  input.FinishComposing();
  window.Feed();
  EXPECT_TRUE(SDL_IsTextInputActive()) << "it was not begun anew";
  SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST(Window, HandsOnTheMousesWheelRightButtonAndTravel) {
  Game game;
  game.Add<Screen>(ScreenOptions{});
  ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_EVENTS), 0);
  WindowInput window(Input::Get());
  // The mouse is shared by the whole process, so what earlier tests have left is cleared.
  Mouse::Get() = {};
  int notches = 0;
  Input::Get().wheel.Add(&game, [&](Vec2, int turned) { notches += turned; });
  for (SDL_Event event : {SDL_Event{.wheel = {.type = SDL_MOUSEWHEEL, .y = 2}},
                          SDL_Event{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_RIGHT}},
                          SDL_Event{.motion = {.type = SDL_MOUSEMOTION, .xrel = 3, .yrel = 4}}})
    SDL_PushEvent(&event);
  window.Feed(0);
  game.Tick();
  EXPECT_EQ(notches, 2);
  // SDL counts y downwards and the engine upwards, so 4 becomes -4.
  EXPECT_EQ(Mouse::Get().travel, Vec2(3, -4));
  EXPECT_TRUE(Mouse::Get().rightHeld);
  EXPECT_FALSE(Input::Get().pointer.held) << "only the left button is a finger";
  SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

}  // namespace
