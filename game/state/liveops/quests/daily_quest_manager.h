// Daily and weekly quests. Each claimed quest gives points, and the points open five chests.
//
// The server counts, and turns days and weeks; the game mirrors its last reply. Only what the player does on
// the home screen is counted here too, since no reply follows it.
#pragma once

#include "engine/event/event.h"
#include "engine/text/texts.h"
#include "game/state/liveops/claims/claim_track.h"
#include "game/state/rewards/reward_tables.h"
#include "protocol/messages/quests.h"

namespace game::liveops {

enum class DailyQuest { Daily, Weekly };
ENUM_NAMES(DailyQuest, Daily, Weekly);

enum class QuestInHome { OpenChest, WatchDailyVideo, PurchaseDailyStore, WatchEnergy, PurchaseIAP };

// Where a quest's go button leads.
enum class GoDestination {
  SelectLevelScene,
  Energy,
  None = 9,
  OpenChest,
  DailyStore,
  DailyVideo,
  Heroic,
  BossMode,
  Upgrade,  // the hangar's ships
  Pvp,
  Purchase,
  Equipment,
  Drones,
};
ENUM_NAMES(GoDestination, SelectLevelScene, Energy, None, OpenChest, DailyStore, DailyVideo, Heroic, BossMode,
           Upgrade, Pvp, Purchase, Equipment, Drones);

// assets/config/DailyGift/DailyQuests.json and WeeklyQuests.json, which the stand-in reads too.
struct QuestTable {
  struct Quest {
    std::string text, icon;  // the text's {0} is the goal
    int goal = 1, points = 0, passPoints = 0;
    GoDestination go = GoDestination::None;
    std::string counts;    // what the server counts for it
    bool onTrust = false;  // the game completes it by something that the server does not hear of
  };
  std::vector<Quest> quests;
  std::vector<int> chests;  // the points that each needs
};

// Every operation throws std::invalid_argument for a mode that is neither of the two.
class DailyQuestManager : public engine::Referable {
 public:
  static constexpr int QuestLength = 16;  // daily quests
  static DailyQuestManager& Get();        // the open account's
  DailyQuestManager();

  bool Ready1 = false, Ready2 = false;        // the daily and the weekly reply have come
  int LastDailyPoint = 0;                     // its mode's total before the last claim of a quest
  engine::Event<> UpdateDaily, UpdateWeekly;  // what can be claimed

  // --- Tables ---
  static const std::vector<QuestTable::Quest>& GetQuests(DailyQuest mode);
  static std::vector<int> GetMilestone(DailyQuest mode) { return Column(mode, &QuestTable::Quest::goal); }
  static std::vector<int> GetPointReward(DailyQuest mode) { return Column(mode, &QuestTable::Quest::points); }
  static std::vector<int> GetPointRewardBP(DailyQuest mode) {
    return Column(mode, &QuestTable::Quest::passPoints);
  }
  static std::vector<GoDestination> GetGo(DailyQuest mode) { return Column(mode, &QuestTable::Quest::go); }
  static const std::vector<int>& GetRewardPointRequired(DailyQuest mode);
  static const rewards::SO_RewardEndBonus& GetSoReward(DailyQuest mode);
  static engine::Wording GetDescription(int quest, DailyQuest mode);
  // A chest's contents as they are paid: random stones and recipes have become one kind each.
  static rewards::Rewards DrawChest(int chest, DailyQuest mode);

  // --- The server's view. The lists are empty before the mode's first reply ---
  static void Read();
  void GetData(const protocol::DailyQuestData& told) { Apply(told, DailyQuest::Daily); }
  void GetWeeklyData(const protocol::DailyQuestData& told) { Apply(told, DailyQuest::Weekly); }
  void ClearCache();

  int GetCurrentPoint(DailyQuest mode) const { return StateOf(mode).p; }
  const std::vector<int>& GetCurrentCount(DailyQuest mode) const { return StateOf(mode).c; }
  const ClaimTrack& GetQuestStatus(DailyQuest mode) const { return quests[IndexOf(mode)]; }
  const ClaimTrack& GetRewardStatus(DailyQuest mode) const { return chests[IndexOf(mode)]; }
  bool GetNoti(DailyQuest mode) const;  // something can be claimed

  // --- Claims: applied at once and reported. False if it is not claimable, or the server can't hear ---
  bool ClaimQuest(int quest, DailyQuest mode);   // also gives the battle pass its points
  bool ClaimReward(int chest, DailyQuest mode);  // records it; the claim flow grants

  void SetQuestInsideHome(QuestInHome action);

 private:
  template <class T>
  static std::vector<T> Column(DailyQuest mode, T QuestTable::Quest::*field) {
    std::vector<T> column;
    for (const QuestTable::Quest& quest : GetQuests(mode)) column.push_back(quest.*field);
    return column;
  }
  static int IndexOf(DailyQuest mode);
  const protocol::DailyQuestData& StateOf(DailyQuest mode) const { return states[IndexOf(mode)]; }
  void Apply(protocol::DailyQuestData told, DailyQuest mode);
  void AddPoints(int quest, DailyQuest mode);  // they may open chests
  void CountOne(int quest, DailyQuest mode);
  void Complete(int dailyQuest);
  template <class Done>
  void CompleteUncounted(int dailyQuest);

  std::array<protocol::DailyQuestData, 2> states;
  std::array<ClaimTrack, 2> quests{ClaimTrack(&protocol::ClaimDailyQuest::q),
                                   ClaimTrack(&protocol::ClaimWeeklyQuest::q)};
  std::array<ClaimTrack, 2> chests{ClaimTrack(&protocol::ClaimDailyQuestReward::r),
                                   ClaimTrack(&protocol::ClaimWeeklyReward::r)};
};

}  // namespace game::liveops
