// The records of the authored reward tables in assets/config/. Each feature brings its own tables.
//
//   engine::Config<SO_ListReward>("Spin/SpinGift").listReward
#pragma once

#include <array>
#include <string>

#include "game/state/rewards/gift_data.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::rewards {

// OnValidate is for an editor, which calls it after each change to a table; the game never does.
//
// Amounts pasted from a spreadsheet. With `refresh` they replace the table's, and both fields are cleared.
// Each blank, comma or quote ends a cell. Throws std::invalid_argument for a cell that is no number.
struct PastedAmounts {
  std::string input;
  bool refresh = false;
};

// --- The account's rewards ---

struct RewardBonusForLevel {
  Rewards level{{RewardItem::Gold, 1000}};  // for an entry that names no rewards
};
// One list for each campaign level, boss or milestone. `mode` is the difficulty, 0 to 2. Both operations
// throw std::out_of_range where the table lacks what they need.
struct SO_RewardEndBonus {
  std::vector<RewardBonusForLevel> rewardBonusAllLevel;

  const std::vector<RewardBonusForLevel>& GetBonus() const { return rewardBonusAllLevel; }
  // Levels count from 1. Nothing for level 0 or another mode. A level that was passed before pays a tenth of
  // its first entry; the first win on a harder mode adds a placeholder that is still to be drawn.
  Rewards GetRewardEndBonusCampaign(int campaignLevel, int mode, bool passThatMode) const;
  int GetRewardBonusBossMode(int bossIndex, int mode) const;
};

struct SO_ListReward : PastedAmounts {
  Rewards listReward;
  RewardItem applyAllReward = RewardItem::Gold;
  bool refreshApplyAll = false;  // every entry becomes of that kind
  void OnValidate();
};
struct ListRewardBonus {
  Rewards rewards;
};
struct So_ListListReward {
  std::vector<ListRewardBonus> listListReward;
};
struct AllTypeOfGiftS0 {
  Rewards gifts;
};

struct ShopElement {
  RewardBonus reward;
  int cost = 0;
};
struct SO_ShopListReward {
  std::vector<ShopElement> shopList;
};

struct Level {
  Rewards rewardNormal, rewardHard, rewardCrazy;
};
struct SO_RewardByMode {
  std::vector<Level> rewardByLevel;
};

struct RewardChest {
  RewardItem reward = RewardItem::Gold;
  std::array<int, 2> range{1, 1};  // of the amount, without the upper bound unless both are equal
};
struct SlotChest {
  std::vector<RewardChest> bag;
};
struct SO_Chest {
  std::vector<SlotChest> secondarySlots;
};

struct BattlePassReward {
  Rewards rewardFreeAndPaid;
};
struct SO_BattlePassReward {
  std::vector<BattlePassReward> rewards;
};
struct HeroicPassReward {
  Rewards free, paid;
};
struct SO_HeroicReward {
  std::vector<HeroicPassReward> rewards;
};

struct SO_Boss {
  std::vector<std::string> bossesName;  // one for every fifth stage
};

// --- The chapter mode's gifts ---

struct SO_Gifts {
  GiftData gift;
  void OnValidate() { gift.ResetToDefault(); }
};
struct SO_ListGift {
  std::vector<GiftData> listGifts;
  void OnValidate();
};
struct GiftArr {
  std::vector<GiftData> gifts;
};
struct SO_ListListGifts {
  std::vector<GiftArr> listArrGifts;
  void OnValidate();
};
struct ListNewReward {
  std::vector<NewReward> listReward;
};
struct SO_ListListReward {
  std::vector<ListNewReward> listList;
};
struct SO_ChapterListReward : PastedAmounts {
  std::vector<NewReward> listReward;
  NewCurrency applyAllReward = NewCurrency::Gold;
  bool refreshApplyAll = false;
  void OnValidate();
};
struct SO_ListInt : PastedAmounts {
  std::vector<int> intArray;
  void OnValidate();  // an empty cell keeps its value
};

}  // namespace game::rewards
