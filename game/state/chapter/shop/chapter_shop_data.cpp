/*
 * Holds the saved state of the shop and the rules by which it ages: daily goods, crate counters
 * and waits for videos. Moments are stored as text taken from the network clock and parsed again
 * when a wait is worked out. RenewDailyShop stamps the day and year that IsOfToday later compares
 * with the clock.
 */
#include "game/state/chapter/shop/chapter_shop_data.h"

#include "game/core/time/network_clock.h"
#include "game/core/util/q_texts.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/gear/gear_draws.h"

namespace game::chapter {

DESCRIBE(SuppleCrate, isFirstWatched, buyedTime, nextWatchAvail);
DESCRIBE(ChapterShopData, isNewUser, dictIAPBuyed, dictDailyShopStallBuyedTime, dictDailyShopStallItemSell,
         gradleSuppliesx10, gradleSuppliesx50, dictSuppleCrateStall, dictGoldStall, dayOfYear, timeLastSave,
         year);

namespace {
std::string TimeIn(TimeSpan span) {
  return QExtension::DateToString(TimeFromToGoogle::Instance()->TimeGoogle() + span);
}
// One day for the rare crate, 86,400 seconds, and three for the mythical one, 259,200.
constexpr int PauseOf(int crate) { return (crate == kRareCrate ? 1 : 3) * 86'400; }
}  // namespace

void ChapterShopData::CreateNew() {
  for (const int crate : {kRareCrate, kMythCrate})
    dictSuppleCrateStall[crate] = {.nextWatchAvail = TimeIn({})};
  isNewUser = false;
  UpdateTime();
}

void ChapterShopData::UpdateTime() {
  timeLastSave = TimeIn({});
  Save();
}

bool ChapterShopData::IsOfToday() const {
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  // The day of the year is passed as a day of January, so 9 February goes in as 40. A save with
  // year 0 is taken to be from the current year.
  return clock.GoesOn(DateTime::Of(year == 0 ? clock.Today().Year() : year, 1, dayOfYear));
}

void ChapterShopData::RenewDailyShop() {
  // Indexes by the type's own number, wrapping at the end of the list. This gives the following
  // type as long as the types are numbered from 1 in list order.
  const auto next = [](EItemType type) { return kItemTypes[static_cast<size_t>(type) % kItemTypes.size()]; };
  const EItemType recipe = RandomItemType();
  const Item epic = RandomItemWithRarity(EItemRarity::Epic);
  // Drawn from the type after the epic's, so the two gear slots don't offer the same type.
  const Item other = RandomItemWithType(next(epic.eItemType));

  const DateTime today = TimeFromToGoogle::Instance()->Today();
  dayOfYear = today.DayOfYear();
  year = today.Year();
  dictGoldStall.Clear();
  dictDailyShopStallBuyedTime.Clear();
  // DailyOffer casts these numbers back by slot: 2 and 5 are item names, 1, 3 and 4 item types.
  // Both places must change together. Slot 0 sells gems and ignores its number.
  dictDailyShopStallItemSell = {{0, 0},
                                {1, static_cast<int>(recipe)},
                                {2, static_cast<int>(epic.eItemName)},
                                {3, static_cast<int>(next(recipe))},
                                {4, static_cast<int>(next(next(recipe)))},
                                {5, static_cast<int>(other.eItemName)}};
  Save();
}

void ChapterShopData::AddBuySuppleCrate(int crate) {
  int& openings = dictSuppleCrateStall[crate].buyedTime;
  // Runs from 0 to 9 and wraps, so a 9 means that the next opening is the tenth.
  openings = (openings + 1) % kTenStep;
  Save();
}

void ChapterShopData::AddTimeForSuppleCrate(int crate) {
  dictSuppleCrateStall[crate].nextWatchAvail = TimeIn(TimeSpan::Seconds(PauseOf(crate)));
  Save();
}

int ChapterShopData::SecondsToNextWatch(int crate) {
  const auto next = DateTime::Parse(GetSuppleCrateData(crate).nextWatchAvail, QExtension::kDate);
  return TimeFromToGoogle::Instance()->PauseLeftUntil(next, PauseOf(crate));
}

void ChapterShopData::Save() const { QFile::SaveLocal(*this); }

}  // namespace game::chapter
