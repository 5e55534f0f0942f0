// Lets the pilot fly one stage of a wave mode, and keeps what came of it. The scene "TestStage" takes its
// choice from the command line:
//
//   MODE=Campaign DIFFICULTY=HARD SHIP=2 SHIP_LEVEL=10 PILOT=good ./play --scene TestStage --level 5
//
// PILOT is good, poor, still (it never moves; so you can fly yourself) or immortal. That one is always healed
// and dodges little: a good one may hide in a corner for minutes.
// The account is given what comes before the stage: the campaign up to there, and the ship.
// A side mode counts as one turn, and its level is the highest stage that the account has reached.
// Without a window the game ends with the stage, after a line on the outcome.
#pragma once

#include "game/app/game_manager.h"

namespace game {

enum class PilotKind { good, poor, still, immortal };
ENUM_NAMES(PilotKind, good, poor, still, immortal);

struct StageChoice {
  GamePlayMode mode = GamePlayMode::Campaign;
  int level = 1;
  TrialModePlay difficulty = TrialModePlay::NORMAL;
  int ship = 1, shipLevel = 1;  // the account gets them, if it has less
  PilotKind pilot = PilotKind::good;
};

class StageFlight : public engine::Component {
 public:
  // Loads the battle. The flight outlives it.
  static StageFlight& Begin(const StageChoice& choice);

  StageChoice choice;
  bool won = false, died = false;
  bool IsOver() const { return won || died; }
  std::vector<int> turnSeconds;  // of each turn that was entered
  int kills = 0;
  float leastHealth = 1;  // share
  int Seconds() const;
  std::string Line() const;

  void Created() override;
  void Update() override;

 private:
  void TurnBegan();
  void Won() { won = !died; }
  void Lost() { died = !won; }  // also by the fall of a station
  double enteredTurn = 0;
};

}  // namespace game
