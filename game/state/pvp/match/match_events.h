// What happens in a room, for the screens. All are raised on the main thread, after the state has changed.
//
//   MatchNews().countdownBegan.Add(this, &PvPRoomUI::ShowUIInfoUser);
//   MatchNews().battle = {this, [](OwnShip& own) { own = ...; }};        the battle's HUD, when it is created
#pragma once

#include "engine/event/event.h"

namespace game::pvp {

// How this player stands in the battle.
struct OwnShip {
  int slot = 0;  // of the lineup
  int health = 0, power = 0;
  int wave = 1;
};

enum class OpponentChange { Wave, Ship, Health, Power, Died };

struct MatchNotice {
  std::string text;
  bool isRed = false;
};

struct MatchEvents {
  // For the lobby.
  engine::Event<> findingBegan;    // the room waits for an opponent
  engine::Event<> joinRefused;     // nothing comes of it; the player has been told
  engine::Event<> countdownBegan;  // enter the battle. A replay loads the lobby and waits for a listener

  // Answers for the battle while its owner lives. Without it the opponent's live pushes are dropped.
  engine::Callback<OwnShip&> battle;
  engine::Event<> started;                                            // the clock is set
  engine::Event<const std::string&, OpponentChange> opponentChanged;  // by the user id of a known opponent
  engine::Event<const std::string&, int> opponentSuper;               // user id and seconds
  engine::Event<bool> opponentDisconnected;                           // false: the opponent is back
  engine::Event<> stateRead;                                          // all opponents were refreshed
  engine::Event<> penalty;                                            // the clock has been shortened already
  engine::Event<const std::string&> attacked;  // a card's parameter string: short and rare, else unchecked
  engine::Event<bool> ended;                   // won or not; once, before "LevelWin" or "SEGUL"
  engine::Event<> replayOffered;
  engine::Event<> opponentLeft;  // for good: there is no replay

  // For MatchVoice, which shows them.
  engine::Event<const MatchNotice&> told;
  engine::Event<bool> versusWanted;
};
MatchEvents& MatchNews();

}  // namespace game::pvp
