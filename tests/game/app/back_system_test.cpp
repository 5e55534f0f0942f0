/*
 * Checks the stack of open popups behind the back key and, in a separate test, which ship ticket a
 * battle uses up. The fixture pushes Sheet components that record how often and by whom they were
 * closed. A test then reaches the stack through a key event, a ButtonBack, Pop or CloseAllPopup,
 * and reads those records.
 */
#include "game/app/back_system.h"

#include <gtest/gtest.h>

#include "engine/input/input.h"
#include "game/app/game_manager.h"
#include "game/core/game_event_manager.h"
#include "game/data/account/data_manager.h"

using namespace game;

namespace {

struct Sheet : engine::Component, Closable {
  int closed = 0;
  bool refuses = false, locks = false;
  ClosedBy by = ClosedBy::Code;
  engine::Token lock;
  bool CanClose() const override { return !refuses; }
  void Close(ClosedBy who) override {
    ++closed, by = who;
    // Keeping the token in a member holds the lock beyond this call, so CloseAllPopup still finds
    // it.
    if (locks) lock = BackSystem::Instance()->lock.Ask();
  }
};
DESCRIBE(Sheet);

struct Back : testing::Test {
  engine::Game game;
  BackSystem& back = *BackSystem::Instance();
  Sheet& Open(const char* name) {
    Sheet& sheet = engine::MakeObject(name).Add<Sheet>();
    back.Push(sheet);
    return sheet;
  }
  void PressKey() {
    engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Back});
    game.Tick();
  }
};

TEST_F(Back, ClosesTheTopmostThatIsThere) {
  Sheet& first = Open("first");
  Sheet& second = Open("second");
  Sheet& third = Open("third");
  back.Push(third);
  EXPECT_EQ(back.getPopupAliveCount(), 3) << "an open one lies there once";
  // Both objects go without being popped and leave two dead entries above second.
  Destroy(*third.object);
  Destroy(*Open("fourth").object);
  game.Tick();
  PressKey();
  EXPECT_EQ(second.closed, 0) << "a press on two that are gone takes both away, and nothing else";

  second.refuses = true;
  PressKey();
  EXPECT_EQ(back.getPopupAliveCount(), 2) << "a press is spent on one that can't close now";
  second.refuses = false;
  PressKey();
  EXPECT_EQ(second.closed, 1);
  EXPECT_EQ(second.by, ClosedBy::Player);
  EXPECT_EQ(first.closed, 0);

  // Two tokens hold the click lock at once; with one of them ended it is still in force, and the
  // press closes nothing.
  engine::Token one = PreventClick().Ask(), other = PreventClick().Ask();
  other.End();
  PressKey();
  EXPECT_EQ(first.closed, 0);
  one.End();
  back.Pop();
  EXPECT_EQ(first.closed, 1);
  EXPECT_EQ(first.by, ClosedBy::Code);
}

TEST_F(Back, ClosingAllEndsAtALock) {
  Sheet& below = Open("below");
  Open("locks").locks = true;
  Open("above");
  // Closing runs from the top: above goes first, then locks, which asks for the lock as it closes.
  // Of three entries only below is left.
  back.CloseAllPopup();
  EXPECT_EQ(below.closed, 0);
  EXPECT_EQ(back.getPopupAliveCount(), 1);
}

TEST_F(Back, AQueuedActionStandsInForOnePress) {
  Sheet& sheet = Open("sheet");
  engine::SceneObject& object = engine::MakeObject("button");
  object.Add<engine::Button>();
  ButtonBack& button = object.Add<ButtonBack>();
  int done = 0;
  // The first click spends the queued action. With none left, the second click goes on to the
  // stack and closes the sheet.
  button.AddOtherAction({&button, [&] { ++done; }});
  button.OnClickButton();
  EXPECT_EQ(done, 1);
  EXPECT_EQ(sheet.closed, 0);
  button.OnClickButton();
  EXPECT_EQ(done, 1);
  EXPECT_EQ(sheet.closed, 1);
}

TEST(BattleSetUp, OnlyATicketOfTheChosenShipIsUsedUp) {
  // Ships 1 and 11 keep their tickets although the flag is set, and ship 5 because it is not. The
  // keys powerB and superB stay at 1 in every row, whatever was chosen.
  const struct {
    int ship;
    bool ticket;
    std::vector<BoosterType> chosen;
    const char* changed;  // the one key that goes down
  } cases[] = {
      {1, true, {BoosterType::Power}, nullptr},   {10, true, {}, "ship10TK"},
      {2, true, {BoosterType::Super}, "ship2TK"}, {11, true, {}, nullptr},
      {5, false, {BoosterType::Shield}, nullptr},
  };
  for (const auto& c : cases) {
    engine::Game game;
    GameManager& manager = *GameManager::Instance();
    manager.LendShip(ShipNumber(c.ship));
    manager.boosterUsingList = c.chosen;
    constexpr std::array kKeys{"powerB", "superB", "ship1TK", "ship2TK", "ship5TK", "ship10TK", "ship11TK"};
    // With all keys at 1, a ticket taken from the wrong ship, such as ship1TK for ship 10, shows
    // up.
    for (const char* key : kKeys) DataManager::SetData(key, 1);
    manager.DecreaseBoosterData(c.ticket);
    for (const char* key : kKeys) {
      const bool isIt = c.changed && std::string(c.changed) == key;
      EXPECT_EQ(DataManager::GetDataNumber(key), isIt ? 0 : 1) << key << " with ship " << c.ship;
    }
  }
}

}  // namespace
