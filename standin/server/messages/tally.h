// What each account has done, day by day, counted from the messages that the game sends. A quest or an event
// keeps no counter of its own: it asks for the days that it runs. What the server hears of later still counts
// for the day on which it was done, unless the player has been told of another since.
//
//   Tally(c, Act::BossKilled, monday)            from that day on; days are those of Context::Today
//   Tally(c, Act::GemsSpent, first, last)        both days included
#pragma once

#include <climits>

#include "standin/server/context.h"

namespace standin {

// Saved by number: add new ones at the end.
enum class Act {
  Login,  // counts once a day
  CampaignPlayed,
  CampaignWon,
  CampaignSwept,
  BossModePlayed,
  HeroicPlayed,
  ChallengePlayed,
  ArenaPlayed,
  EnemyKilled,
  BossKilled,
  EnergySpent,
  EnergyBought,
  ShipUpgraded,
  DroneUpgraded,
  ItemUpgraded,
  ItemsFused,
  ChestOpened,  // each chest of a tenfold opening
  DailyVideoWatched,
  DailyStoreUsed,
  Spin,
  Purchase,  // with real money
  GemsGained,
  GemsSpent,
  GoldSpent,
  DailyQuestClaimed,
  StoreItemBought,
  TalentUnlocked,
  DollarsPaid,
};
ENUM_NAMES(Act, Login, CampaignPlayed, CampaignWon, CampaignSwept, BossModePlayed, HeroicPlayed,
           ChallengePlayed, ArenaPlayed, EnemyKilled, BossKilled, EnergySpent, EnergyBought, ShipUpgraded,
           DroneUpgraded, ItemUpgraded, ItemsFused, ChestOpened, DailyVideoWatched, DailyStoreUsed, Spin,
           Purchase, GemsGained, GemsSpent, GoldSpent, DailyQuestClaimed, StoreItemBought, TalentUnlocked,
           DollarsPaid);

int Tally(Context& c, Act act, int firstDay = 0, int lastDay = INT_MAX);
// The highest campaign level that was reported as won.
int CampaignLevelPassed(Context& c);

// For a handler that alone knows whether the act took place. All others are counted in tally.cpp.
void Count(Context& c, Act act, int times = 1);

}  // namespace standin
