// The battle pass: a season's track of levels, each with a free and a premium reward
// (assets/config/BattlePass.json). Levels count from 1. The server runs the seasons. Changes are made
// here first and then sent; only a bought level waits for the server.
//
//   BattlePassManager::IncreaseBpPoint(BattlePassManager::PointGainDailyQuest, true);
#pragma once

#include "engine/event/event.h"
#include "game/state/rewards/reward_bonus.h"
#include "protocol/messages/passes.h"

namespace game::liveops::BattlePassManager {

constexpr int MaxBpExp = 3000;            // points for a level
constexpr int PointGainDailyQuest = 200;  // of most daily quests
constexpr int MaxBpEarnInGame = 700;      // in one battle
constexpr int PlusEnergy = 100;           // the premium pass raises the most energy by it
constexpr int kGemsWithPass = 300;

enum class Track { Free, Paid };

struct State {
  std::vector<int> freeLvClaimed, paidLvClaimed;
  int level = 1, point = 0;
  bool isPaid = false;
  int remainingDays = 0, season = 1;
  std::string seasonName;
  bool firstVisitSeason = false;  // the player has opened the pass in this season
  bool readyToGetData = false;    // read since the home screen was last left
};
const State& Now();  // the open account's

engine::Event<>& ABP();       // the premium pass was activated
engine::Event<>& UpdateUI();  // level, points or claims have changed

void LoginSetup(const protocol::BattlePassData& told);
void IncreaseBpPoint(int value, bool saveNow);  // one level at most
void SaveBattlePassData();
void VisitedBattlePass();
void ActiveBattlePass();  // the product's grant calls it
// For a button: the season is over, and the player sees that the next one is being read.
bool MustAwaitSeason();

// --- Buying a level ---
int PriceOfOneLv();  // gems
bool IsBuyingLevel();
void BuyPassOneLv();  // it counts when the server has answered

// --- Rewards ---
int Levels();  // how many levels have rewards
const rewards::RewardBonus& RewardOf(int level, Track track);
bool IsClaimed(int level, Track track);
bool CanClaim(int level, Track track);
bool AreRewardsWaiting();
// They only record it; the claim flow grants.
void ClaimFreeReward(int level);
void ClaimPaidReward(int level);

}  // namespace game::liveops::BattlePassManager
