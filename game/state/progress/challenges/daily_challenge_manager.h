// The side modes' day: scores, milestones, buff and debuff, the challenge coins and their shop. The server
// keeps most of it; Fetch reads it afresh.
#pragma once

#include "engine/text/texts.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/rewards/reward_tables.h"
#include "protocol/messages/daily_challenge.h"

namespace game::progress {

enum class DailyChallengeMode { Survival1Hp, Protect, Rescue, BombMaster };
ENUM_NAMES(DailyChallengeMode, Survival1Hp, Protect, Rescue, BombMaster);
enum class Enumly { Daily, Weekly, Monthly };  // the shop's periods
ENUM_NAMES(Enumly, Daily, Weekly, Monthly);
enum class DCBuff { RandomBooster, DmgShip, DmgDrone, Armor, Hp };
ENUM_NAMES(DCBuff, RandomBooster, DmgShip, DmgDrone, Armor, Hp);
enum class DCDebuff {
  RandomShipStart,
  EnemyMoveSpeed,
  EnemyBulletSpeed,
  EnemyDmg,
  EnemyGiant,
  MoreTrapRandom
};
ENUM_NAMES(DCDebuff, RandomShipStart, EnemyMoveSpeed, EnemyBulletSpeed, EnemyDmg, EnemyGiant, MoreTrapRandom);
enum class MilestoneStatus { Locked, Claimable, Taken };

// What "dcPlay" is opened with.
struct SideModeChoice {
  DailyChallengeMode mode = DailyChallengeMode::Survival1Hp;
};

namespace DailyChallengeManager {

engine::RunningRoutine Fetch();
bool ReadyToGetData();  // the last Fetch has been answered
engine::Event<>& Changed();
engine::Event<>& TabWanted();  // a dialog leads to the challenges tab

// Those that take a mode throw std::out_of_range for one that does not exist.
const std::vector<int>& Milestones(DailyChallengeMode mode);
const rewards::So_ListListReward& GetSo(DailyChallengeMode mode);
int HighScore(DailyChallengeMode mode);
int ConvertHighScoreToIndex(DailyChallengeMode mode);  // of the highest milestone reached; -1: none
MilestoneStatus GetRewardStatus(DailyChallengeMode mode, int index);
bool HasRewardToClaim(DailyChallengeMode mode);
void ClaimReward(DailyChallengeMode mode, int index);  // marks and reports it; the caller grants

// Tells the server of a run of Survivor with the seconds that it lasted, or of a station that was protected.
void ReportPlay(DailyChallengeMode mode, int seconds = 0);
int GetModePlayTime(DailyChallengeMode mode);  // Protect has a count of its own, the others share Survival's
std::optional<rewards::RewardBonus> PriceToPlay(DailyChallengeMode mode);  // none: a video

int ChallengeCoin();
const std::vector<rewards::ShopElement>& Shop(Enumly period);
bool IsBought(Enumly period, int index);  // also while the answer is still to come
Asked<protocol::BuyShopDc> BuyShop(Enumly period, int index);

// They are shown, and change nothing in a battle.
DCBuff GetDailyBuff();
DCDebuff GetDailyDebuff();
engine::Wording GetDailyBuffString();
engine::Wording GetDailyDebuffString();
void RandomDailyModifier();  // never keeps either

}  // namespace DailyChallengeManager
}  // namespace game::progress
