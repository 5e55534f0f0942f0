// What is set up when a new player has finished the tutorial. A feature names its step in its own .cpp:
//
//   const BrinHomeSetup::AfterTutorial firstSpins(BrinHomeSetup::Step::Spin, [] { ... });
//
// What features read after a login is an AfterLogin (game/net/session/replies.h), and what they cache of an
// account is Scoped to it.
#pragma once

#include <functional>

namespace game::BrinHomeSetup {

enum class Step { Spin, Achievements };  // in this order
struct AfterTutorial {
  AfterTutorial(Step place, std::function<void()> setUp);
};

// Runs the steps. Once this player is in the level select, the mode is the campaign.
void SetupByTut();

}  // namespace game::BrinHomeSetup
