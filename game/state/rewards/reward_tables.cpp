/*
 * Describes the fields of the reward tables and holds their few operations. The OnValidate methods
 * rework a table in place: pasted text becomes amounts, one kind is stamped on a whole list, or
 * gifts drop the fields of other kinds. The payout methods only read a table and scale its amounts
 * by the row of the difficulty in kModeBonuses, rounding up.
 */
#include "game/state/rewards/reward_tables.h"

#include <cmath>

#include "engine/object/class_info.h"
#include "engine/value/text.h"

namespace game::rewards {

DESCRIBE(RewardBonusForLevel, level);
DESCRIBE(SO_RewardEndBonus, rewardBonusAllLevel);
// `input` and `refresh` come from the base PastedAmounts and are listed along with the table's own
// fields.
DESCRIBE(SO_ListReward, listReward, input, refresh, applyAllReward, refreshApplyAll);
DESCRIBE(ListRewardBonus, rewards);
DESCRIBE(So_ListListReward, listListReward);
DESCRIBE(AllTypeOfGiftS0, gifts);
DESCRIBE(ShopElement, reward, cost);
DESCRIBE(SO_ShopListReward, shopList);
DESCRIBE(rewards::Level, rewardNormal, rewardHard, rewardCrazy);
DESCRIBE(SO_RewardByMode, rewardByLevel);
DESCRIBE(RewardChest, reward, range);
DESCRIBE(SlotChest, bag);
DESCRIBE(SO_Chest, secondarySlots);
DESCRIBE(BattlePassReward, rewardFreeAndPaid);
DESCRIBE(SO_BattlePassReward, rewards);
DESCRIBE(HeroicPassReward, free, paid);
DESCRIBE(SO_HeroicReward, rewards);
DESCRIBE(SO_Boss, bossesName);
DESCRIBE(SO_Gifts, gift);
DESCRIBE(SO_ListGift, listGifts);
DESCRIBE(GiftArr, gifts);
DESCRIBE(SO_ListListGifts, listArrGifts);
DESCRIBE(ListNewReward, listReward);
DESCRIBE(SO_ListListReward, listList);
DESCRIBE(SO_ChapterListReward, listReward, input, refresh, applyAllReward, refreshApplyAll);
DESCRIBE(SO_ListInt, intArray, input, refresh);

namespace {

// What a difficulty multiplies, and what its first win adds.
struct ModeBonus {
  float first, second, boss;
  RewardItem extra;
};
// The index is the mode. The `extra` of mode 0 is not paid, because GetRewardEndBonusCampaign
// returns before it would add one.
constexpr ModeBonus kModeBonuses[] = {{1, 1, 1, RewardItem::none},
                                      {1.3f, 2, 1.25f, RewardItem::RecipeRandom},
                                      {1.6f, 3, 1.5f, RewardItem::StoneRandom}};
bool IsBonusMode(int mode) { return mode >= 0 && mode < std::ssize(kModeBonuses); }

// In single precision on purpose: 5 times 1.6 is 8 there, and would round up to 9 as a double.
int TimesRoundedUp(int amount, float factor) {
  const float product = static_cast<float>(amount) * factor;
  // Any fraction counts as a whole unit: 5 times 1.25 is 6.25 and gives 7.
  return static_cast<int>(std::ceil(product));
}

// The pasted cells laid over `amounts`, which is cut or filled up with zeros to their number.
std::vector<int> TakePasted(PastedAmounts& pasted, std::vector<int> amounts = {}) {
  std::string text = pasted.input;
  std::ranges::replace_if(
      text, [](char sign) { return sign == '\t' || sign == '\n' || sign == ',' || sign == '"'; }, ' ');
  const std::vector<std::string> cells = engine::Split(text, " ");
  amounts.resize(cells.size());
  for (size_t i = 0; i < cells.size(); ++i) {
    // An empty cell leaves what `amounts` held: with 1, 2, 3 there, the cells 5, empty, 7 give 5,
    // 2, 7. With the default argument the middle one is 0.
    if (cells[i].empty()) continue;
    const std::optional<int> amount = engine::ParseInt(cells[i]);
    // `amounts` is a copy and `pasted` is cleared only at the end, so a bad cell leaves the table
    // as it was.
    if (!amount) throw std::invalid_argument("'" + cells[i] + "' is no amount");
    amounts[i] = *amount;
  }
  // Resets only the base part, `input` and `refresh`; the rest of the table is untouched.
  pasted = {};
  return amounts;
}

template <class Table, class Kind>
void ValidateList(Table& table, Kind blank) {
  // The paste runs first, so that its new entries, which start with the `blank` kind, can still
  // receive `applyAllReward` below.
  if (table.refresh) {
    const std::vector<int> amounts = TakePasted(table);
    table.listReward.clear();
    for (const int amount : amounts) table.listReward.push_back({blank, amount});
  }
  if (!table.refreshApplyAll) return;
  for (auto& [kind, amount] : table.listReward) kind = table.applyAllReward;
}

}  // namespace

void SO_ListReward::OnValidate() { ValidateList(*this, RewardItem::none); }
void SO_ChapterListReward::OnValidate() { ValidateList(*this, NewCurrency::Gold); }
void SO_ListInt::OnValidate() {
  // Passing the present values lets empty cells keep them, whereas ValidateList starts from zeros.
  if (refresh) intArray = TakePasted(*this, intArray);
}
void SO_ListGift::OnValidate() { std::ranges::for_each(listGifts, &GiftData::ResetToDefault); }
void SO_ListListGifts::OnValidate() {
  for (GiftArr& day : listArrGifts) std::ranges::for_each(day.gifts, &GiftData::ResetToDefault);
}

Rewards SO_RewardEndBonus::GetRewardEndBonusCampaign(int campaignLevel, int mode, bool passThatMode) const {
  // Level 0 must leave before the subtraction below. A negative level wraps to a huge index, and
  // at() throws.
  if (campaignLevel == 0 || !IsBonusMode(mode)) return {};
  const Rewards& level = rewardBonusAllLevel.at(campaignLevel - 1).level;
  // The first win on mode 0 pays the whole list unscaled, however long; harder modes read just the
  // first two entries and need both.
  if (mode == 0 && !passThatMode) return level;

  const ModeBonus& bonus = kModeBonuses[mode];
  const RewardBonus& first = level.at(0);
  // The tenth is cut to a whole number before scaling: 57 on mode 2 becomes 5, then 8. Amounts
  // under 10 pay 0.
  if (passThatMode) return {{first.rewardItem, TimesRoundedUp(first.amount / 10, bonus.first)}};
  const RewardBonus& second = level.at(1);
  // On mode 2, amounts of 5 and 2 become 8 and 6, and one StoneRandom joins them, which
  // GetRewardItem can resolve.
  return {{first.rewardItem, TimesRoundedUp(first.amount, bonus.first)},
          {second.rewardItem, TimesRoundedUp(second.amount, bonus.second)},
          {bonus.extra, 1}};
}

int SO_RewardEndBonus::GetRewardBonusBossMode(int bossIndex, int mode) const {
  if (!IsBonusMode(mode)) return 0;
  // `bossIndex` counts from 0, unlike `campaignLevel`, and only the first entry's amount is used.
  return TimesRoundedUp(rewardBonusAllLevel.at(bossIndex).level.at(0).amount, kModeBonuses[mode].boss);
}

}  // namespace game::rewards
