// The 27 achievements, each with six milestones that pay gems: assets/config/Achievement/AchievementSO.json.
// The game counts (achievement_counter.cpp), and only the server moves an achievement on to its next
// milestone. Nothing is kept on the device.
//
//   co_await kit::ClaimFlow::ShowWhatComes(AchievementManager::ClaimAchievement(index));
#pragma once

#include "engine/event/event.h"
#include "engine/text/texts.h"
#include "game/data/currency/reward_item.h"
#include "game/data/deeds.h"
#include "protocol/messages/achievements.h"

namespace game::deeds {
// The normal or the mythic wheel was spun.
struct WheelSpun {};
}  // namespace game::deeds

namespace game::liveops {

struct Achievement {
  engine::Wording name;
  std::vector<int> require;  // ascending
  std::vector<int> reward{10, 10, 10, 20, 20, 30};
  bool overrideRequire = false;  // its progress counts milestones; `require` is only shown
};
struct AchievementSO {
  std::vector<Achievement> achievements;
};

namespace AchievementManager {

constexpr int kTotalAchievement = 27, kMilestones = 6;

engine::Event<>& UpdateAchievements();  // the server has told of one or all
bool ReadyToGetData();                  // the server's list has come

// --- Progress. Nothing counts offline or in the tutorial; `saveNow` pushes it at once ---
void ChangeAchievementPassValue(int index, int value, bool saveNow);
void SetAchievementPassValue(int index, int value, bool saveNow);  // never lowers it
// Equipment counts by its rarity, from epic on.
void ChangeAchievementPassValue(ItemRarity rarity, int value, bool saveNow);
void ChangeListAchievementPassValue(const std::vector<ItemRarity>& items);  // also pushes all achievements
void SaveAchievementData(int index);
void SaveAllAchievementData();
void New();  // a player has finished the tutorial

// Waits behind the overlay. The gems are paid once the server has moved on, also if it says so late, and left
// to rewards::Arrivals.
engine::Outcome ClaimAchievement(int index);

void LoadAll(const protocol::AchievementRespArr& told);
void UpdateOne(const protocol::AchievementRespData& told);

// --- For the list and the badges ---
bool GetNoti();
bool IsClaimable(int index);
bool IsMaxAchievement(int index);
int GetAchievementPassValue(int index);
int GetAchievementDoneState(int index);  // milestones claimed
int GetAchievementCurrentRequiredValue(int index, bool getOrigin);
int GetAchievementReward(int index);
const engine::Wording& GetAchievementNameGroup(int index);
bool GetIsOverride(int index);
engine::Wording GetAchievementDescription(int index);

}  // namespace AchievementManager
}  // namespace game::liveops
