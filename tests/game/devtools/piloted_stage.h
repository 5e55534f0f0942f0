// A stage of a wave mode in the whole game, flown by the pilot:
//
//   PilotedStage stage({.level = 5, .ship = 2, .shipLevel = 10}, seed);
//   EXPECT_TRUE(stage.Fly().won) << stage.flight.Line();
#pragma once

#include "game/devtools/stage_flight.h"
#include "tests/game/devtools/piloted.h"

namespace game {

class PilotedStage : public PilotedGame {
 public:
  StageFlight& flight;

  explicit PilotedStage(const StageChoice& choice, uint64_t seed = 1)
      : PilotedGame(choice.level, seed), flight(StageFlight::Begin(choice)) {}

  // To the win or the ship's death, or for so many seconds at most.
  const StageFlight& Fly(float seconds = 600) {
    Until([this] { return flight.IsOver(); }, seconds);
    return flight;
  }
};

}  // namespace game
