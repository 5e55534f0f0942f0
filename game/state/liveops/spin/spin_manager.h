// What the account keeps of the wheels: tickets, today's spins with their rewards, and cooldowns. Spinning
// itself is in lucky_spin.h and end_game_spin.h.
#pragma once

#include "engine/event/event.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::liveops {

enum class SpinType { SpinNormal, SpinMyth };

namespace SpinManager {

int SpinTicket();
int MythSpinTicket();
void ChangeSpinTicket(int change);
void ChangeMythSpinTicket(int change);

// --- Counts ---

int SpinTimesTotal();  // of both wheels, ever
int SpinTimesInOneDay(SpinType wheel);
void CountSpin(SpinType wheel);
// A day's counts begin anew, those of the end-of-match spin too. Chests that were reached and left are paid:
// the wheel may still have turned at midnight.
void SetupNewDay();
void ChangeFreeSpinState(int change);  // it stays between 0 and 2
void ResetSpin();                      // the next two spins are a new player's again

// --- The rewards for 3, 6 and 10 spins of a day; `index` is 0 to 2 ---

enum class ProgressStatus { NotReached, Claimable, Claimed };
inline constexpr int kProgressSpins[] = {3, 6, 10};

ProgressStatus GetRewardProgressStatus(SpinType wheel, int index);
rewards::RewardBonus ProgressReward(SpinType wheel, int index);
void MarkProgressClaimed(SpinType wheel, int index);  // whoever calls it grants the reward

// --- Cooldowns: the seconds left; ready at 0 or less ---

int Cd();  // of the free spin
int CdAdBtn();
int CdAdMysticBtn();
void StampFreeSpin();
void StampVideoSpin(SpinType wheel);

// --- Notices ---

void StartCdFreeSpin();  // sets the normal wheel's notice once the free spin is back
void ChangeNotiSpin(SpinType wheel, bool on);
engine::Event<bool>& SetNotiAllSpin();  // true while either wheel has a notice
void SetNotiSpin();                     // the home's badge

// --- The end-of-match spin ---

int SpinEndGameRemain();
void ChangeSpinEndGameRemain(int change);
bool GetAllowShowSpinEndGame();
void SetAllowSpinEndGame(bool isAllowed);

}  // namespace SpinManager
}  // namespace game::liveops
