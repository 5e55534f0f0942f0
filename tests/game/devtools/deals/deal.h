// What the player gives and takes with one tap. deals_test.cpp plays every deal on a bad line and on a phone
// that is full or killed, and holds that its price and its goods have both moved afterwards, or neither.
//
// A new message that changes something joins by a deal, in the file of its room beside this one:
//
//   const Deals energyDeals{
//       {.name = "energy for gems",
//        .messages = {"seb", "s"},                    that the tap sends; a mishap meets each of them once
//        .prepare = [](TestServer& server) { server.Give("crystal", 50); },      enough for one, not for two
//        .tap = [](engine::Component& screen) { shop::EnergyRefill::BuyWithGems(50); },
//        .moves = [] { return Holdings{{"crystal", -50}, {"energy", 100}}; }}};
//
// `moves` is asked right before the tap. It names the account's numbers by their keys, what Owned() adds to
// them, and what the deal's own `marks` tell.
//
//   GTEST_FILTER='*Mishap*energy_for_gems*' ./check game/devtools          the worst mishaps; with
//   DEALS_TELL=1 build/dev/test_game_devtools_long --gtest_filter='*Mishap*energy_for_gems*'      all of them
#pragma once

#include "engine/object/component.h"
#include "tests/game/devtools/deals/holdings.h"

namespace game::deals {

struct Deal {
  std::string name;
  std::vector<std::string> messages;
  std::function<void(TestServer&)> prepare = [](TestServer&) {};  // on a new account that is online
  std::function<void(engine::Component& screen)> tap;             // the screen may be left before the reply
  std::function<Holdings()> moves;
  // Lets the game read what the server has marked, and tells it.
  std::function<Holdings(TestServer&)> marks = [](TestServer&) { return Holdings(); };
  bool canRepeat = true;  // by another tap at once
  bool isRead = true;     // the game asks about it after each login; it does not about another season's event
  bool isEarned = false;  // the player has done his part: it happens once, and must count

  bool holdsElsewhere = false;  // also if another phone makes the same deal while this one is in doubt

  friend void PrintTo(const Deal& deal, std::ostream* to) { *to << deal.name; }
};

class Deals {
 public:
  Deals(std::initializer_list<Deal> deals) { All().insert(All().end(), deals); }
  static std::vector<Deal>& All() {
    static std::vector<Deal> all;
    return all;
  }
};

}  // namespace game::deals
