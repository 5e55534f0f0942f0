// What the player does, raised once where it happens. Quests, passes, missions and analytics listen; nothing
// calls them.
//
//   deeds::Raise(deeds::GemsSpent{.amount = 50, .where = pos});
//   deeds::On<deeds::GemsSpent>().Add(this, &Quests::CountGems);      void CountGems(const deeds::GemsSpent&)
//
// A deed holds plain values, since it stands below the rooms that define modes, rarities and products.
#pragma once

#include <string>

#include "engine/event/event.h"
#include "engine/object/scoped.h"

namespace game {
enum class ConsumeGemPos;
}

namespace game::deeds {

struct EnemyKilled {
  bool isCaptain = false, isBoss = false;
};

// What a battle has counted so far is kept from now on, also if the game is closed before its end.
struct BattleKept {};

// Raised before the result is saved.
struct StageEnded {
  int mode = 0;        // a GamePlayMode
  int difficulty = 0;  // a TrialModePlay
  int level = 0;
  bool won = false;
  int wave = 0;          // that was reached
  int playedBefore = 0;  // earlier finished runs of this chapter

  // --- Of the wave modes only ---
  int ship = 0;                               // the index of the one that set out
  int enemies = 0, captains = 0, bosses = 0;  // killed; captains are among the enemies too
  int clearedPercent = 0;                     // of the enemies that the stage's turns name
  int exp = 0;                                // earned; only a win is paid it
  int energy = 0;                             // spent to enter
  float seconds = 0;                          // of fighting
};

// A campaign level was passed on a harder difficulty than before.
struct CampaignStarWon {
  int level = 0;
  int stars = 0;  // that it has now, 1 to 3
};

// A booster's button was pressed in a stage.
struct BoosterUsed {
  int type = 0;  // a BoosterType
};

struct AccountLevelReached {
  int level = 0;
};

struct ShipUpgraded {
  int ship = 0;   // its index
  int level = 0;  // that it has now
};

struct ItemUpgraded {
  int rarity = 0;
  int level = 0;  // that it has now
};

// A piece of ship equipment.
struct ItemGained {
  enum class Source { Claim, Chest, Fusion };
  int type = 0, rarity = 0, tier = 0;  // an ItemType, an ItemRarity and an ItemTier
  Source source = Source::Claim;
};

struct ChestOpened {
  std::string chest;
  int count = 1;
};

struct GemsSpent {
  int amount = 0;
  ConsumeGemPos where{};
};

// A video's reward was earned; with ads removed, also without the video.
struct VideoWatched {
  std::string placement;
};

struct Purchase {
  std::string product;  // the store's id
};

struct FirstLogin {
  std::string accountType;  // "Guest", "Google", ...
};

struct LoginTypeChanged {
  int type = 0;  // a LoginType
};

struct LoginTimedOut {
  int step = 0;
};

// Listeners last until their owner is destroyed or the app restarts.
template <class Deed>
engine::Event<const Deed&>& On() {
  static engine::Scoped<engine::Event<const Deed&>> event(engine::Scope::App);
  return *event;
}

template <class Deed>
void Raise(const Deed& deed) {
  On<Deed>().Raise(deed);
}

}  // namespace game::deeds
