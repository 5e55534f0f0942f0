// What the mystic shop and the free rewards share: milestones, and their draws of stones and recipes.
#pragma once

#include "game/state/rewards/reward_bonus.h"

namespace game::shop {

// A prize for so many purchases or videos in one day.
struct Milestone {
  int need;
  rewards::RewardBonus prize;
};

enum class StoneOdds {
  Even,      // over all eight
  Weighted,  // over all eight; low ones are likelier
  Supplies,  // the online rewards' weights, over seven
};
enum class RecipeKinds { All, WithoutWing };

// The list with drawn kinds in the place of StoneRandom and RecipeRandom.
rewards::Rewards DrawPrize(const rewards::Rewards& shown, StoneOdds stones, RecipeKinds recipes);

// The account's day, as it is stored beside a day's state: 20260307.
int DayStamp();

}  // namespace game::shop
