// Every chapter has three milestones of time survived, each with a gift (chapter_config.h). This keeps which
// are reached and which claimed, in the device's preferences.
#pragma once

#include <utility>

#include "engine/value/enum_names.h"

namespace game::chapter {

enum class MilestoneStatus { Locked, Claimable, Claimed };
ENUM_NAMES(MilestoneStatus, Locked, Claimable, Claimed);

namespace RewardChapterManager {

MilestoneStatus GetStatus(int chapterIndex, int milestone);  // Locked for one that does not exist
// A status never goes down, and a locked milestone can't be claimed.
void SetRewardStatus(int chapterIndex, int milestone, MilestoneStatus value);
void ClaimReward(int chapterIndex, int milestone);  // grants the gift and marks it, as one save
// Chapter index and milestone of the first that is not claimed; 0, 0 if all are.
std::pair<int, int> GetNextIndexChapterAndMilestoneCanClaim();
bool GetNoti();  // one can be claimed

}  // namespace RewardChapterManager
}  // namespace game::chapter
