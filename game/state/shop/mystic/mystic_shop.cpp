/*
 * Loads the shop's purchase counters from the account's data, clears those whose day, week or
 * month is over, and writes them back. Load restores the fixed product lines around whatever was
 * stored, and Refresh has to follow before the counters hold for today. Buy then records a
 * purchase or a watched video, and the query methods answer from the same entries. Changes stay in
 * memory until the caller uses Save.
 */
#include "game/state/shop/mystic/mystic_shop.h"

#include "engine/object/class_info.h"
#include "game/core/time/time_texts.h"
#include "game/data/account/daily_values.h"
#include "game/data/account/data_manager.h"

namespace game::shop {

DESCRIBE(MysticShopLine, packBuyedThisDay, claimedAvail, claimedIndex, day);
DESCRIBE(MysticShopDaily, shopID, mysticShopBuyType, isBuyed, day, limit);
DESCRIBE(MysticShopWeekly, shopID, mysticShopBuyType, iBuyTime, iBuyLimit, daytoEndWeek, lastDay,
         dtLastWatched, year);
DESCRIBE(MysticShopMonthly, shopID, mysticShopBuyType, iBuyTime, iBuyLimit, month, limit, dtLastWatched);
DESCRIBE(MysticShop, mysticShopLine, mysticShopEvent, mysticShopDaily, mysticShopWeekly, mysticShopMonthly);

namespace {

constexpr char kMysticKey[] = "dmysticshop";

// Points into the line itself, so Buy can change the entry; null when the product belongs to
// another line.
auto* MysticEntry(auto& line, ShopID product) {
  const auto found = std::ranges::find_if(line, [=](const auto& entry) { return entry.shopID == product; });
  return found == line.end() ? nullptr : &*found;
}

// Products and limits are the game's, whatever a save says.
template <class Entry>
void StockLine(std::vector<Entry>& line, ShopID first, int count, int videos) {
  // Stored entries keep their counters by position, since the ids are written anew below: the
  // second entry becomes the product after first.
  line.resize(count);
  for (int i = 0; i < count; ++i) {
    const bool isVideo = i == 0 && videos > 0;
    line[i].shopID = static_cast<ShopID>(static_cast<int>(first) + i);
    line[i].mysticShopBuyType = isVideo ? MysticShopBuyType::Video : MysticShopBuyType::IAP;
    if constexpr (std::derived_from<Entry, MysticShopCounted>) line[i].iBuyLimit = isVideo ? videos : 1;
  }
}

}  // namespace

// DayOfWeek is 0 on Sunday, so Sunday gives 0, Monday 6 and Saturday 1.
int DaysToSunday(DateTime day) { return (7 - day.DayOfWeek()) % 7; }

void MysticShopLine::AddBuy() {
  ++packBuyedThisDay;
  for (int index = 0; index < std::ssize(kMilestones); ++index) {
    // Equality unlocks a milestone once, at the purchase that reaches it: the day's first, second
    // and fourth purchase each add an index, the third adds none.
    if (packBuyedThisDay == kMilestones[index].need) claimedAvail.push_back(index);
  }
}

int MysticShopCounted::GetCounDown() const {
  constexpr int kLongest = 86'460;  // a day, and the minute after midnight
  return TimeFromToGoogle::Instance()->PauseLeftUntil(dtLastWatched, kLongest);
}

void MysticShopCounted::Buy() {
  ++iBuyTime;
  // A video's wait runs to the end of the day, not for a fixed time after the watch; a product for
  // money gets none.
  if (mysticShopBuyType == MysticShopBuyType::Video)
    dtLastWatched =
        TimeFromToGoogle::Instance()->TimeGoogle() + TimeSpan::Seconds(VelmUtil::GetSecondsToEndDay());
}

void MysticShopWeekly::Refresh(DateTime today) {
  const DateTime sunday = Opened() + TimeSpan::Days(daytoEndWeek);
  // A week opened on a Wednesday has daytoEndWeek 4 and stays open through its Sunday. A Sunday
  // more than seven days ahead can't belong to a week opened by today, so the noted date lies in
  // the future and the week starts over.
  const bool isOpen = today.Date() <= sunday, isOfWrongDate = sunday > today.Date() + TimeSpan::Days(7);
  if (isOpen && !isOfWrongDate) return;
  iBuyTime = 0;
  daytoEndWeek = DaysToSunday(today);
  lastDay = today.DayOfYear();
  year = today.Year();
}

MysticShop MysticShop::Load() {
  MysticShop shop;
  try {
    if (const std::string text = DataManager::GetDataString(kMysticKey); !text.empty())
      shop = engine::ReadAs<MysticShop>(engine::Json::Parse(text));
  } catch (const std::exception& error) {
    engine::LogWarning(std::string("the mystic shop starts over: ") + error.what());
  }
  StockLine(shop.mysticShopEvent, ShopID::neventpack1, 3, 0);
  StockLine(shop.mysticShopDaily, ShopID::ndailysale0, 6, 1);
  StockLine(shop.mysticShopWeekly, ShopID::nweeklysale0, 6, 3);
  StockLine(shop.mysticShopMonthly, ShopID::nmonthlysale0, 6, 7);
  for (MysticShopEvent& entry : shop.mysticShopEvent) entry.limit = 1000;
  const DateTime today = AccountDay();
  for (MysticShopWeekly& entry : shop.mysticShopWeekly) {  // the account may hold any number
    entry.lastDay = std::clamp(entry.lastDay, 0, 366);
    entry.daytoEndWeek = std::clamp(entry.daytoEndWeek, 0, 6);
    // The year follows from the day: day 360 read on day 10 must be last year's, day 5 this
    // year's.
    if (entry.year == 0) entry.year = today.Year() - (entry.lastDay > today.DayOfYear() ? 1 : 0);
  }
  return shop;
}

void MysticShop::Refresh(DateTime today) {
  // Days and months are kept without their year. It is that of the week in which they were noted.
  const bool isOtherYear = std::ranges::any_of(mysticShopWeekly, [&](const MysticShopWeekly& week) {
    return std::abs((today - week.Opened()).TotalDays()) > 180;
  });
  const int day = today.DayOfYear(), month = today.Month();
  if (isOtherYear || mysticShopLine.day != day)
    mysticShopLine = {.claimedAvail = {}, .claimedIndex = {}, .day = day};
  for (auto* line : {&mysticShopEvent, &mysticShopDaily}) {
    for (MysticShopDaily& entry : *line) {
      // The exchange stands first so that the day is noted even when isOtherYear is true.
      if (std::exchange(entry.day, day) != day || isOtherYear) entry.isBuyed = false;
    }
  }
  for (MysticShopWeekly& entry : mysticShopWeekly) entry.Refresh(today);
  for (MysticShopMonthly& entry : mysticShopMonthly) {
    if (std::exchange(entry.month, month) != month || isOtherYear) entry.iBuyTime = 0;
  }
}

void MysticShop::Save() const {
  engine::Json saved = engine::ToJson(*this);
  // isBuy is a method and not among the described fields, so it is added to each entry here.
  const auto withIsBuy = [](const auto& line) {
    engine::Json entries = engine::Json::List();
    for (const auto& entry : line) {
      engine::Json written = engine::ToJson(entry);
      written["isBuy"] = entry.isBuy();
      entries.Add(written);
    }
    return entries;
  };
  saved["mysticShopWeekly"] = withIsBuy(mysticShopWeekly);
  saved["mysticShopMonthly"] = withIsBuy(mysticShopMonthly);
  if (const std::string text = saved.Write(); text != DataManager::GetDataString(kMysticKey))
    DataManager::SendSetDataStringAsync(kMysticKey, text);
}

void MysticShop::Buy(ShopID product) {
  // A product stands in one line at most, so the other lookups give null; an event product is
  // found in none of the three.
  if (auto* daily = MysticEntry(mysticShopDaily, product)) daily->isBuyed = true;
  if (auto* weekly = MysticEntry(mysticShopWeekly, product)) weekly->Buy();
  if (auto* monthly = MysticEntry(mysticShopMonthly, product)) monthly->Buy();
}

const MysticShopCounted* MysticShop::Counted(ShopID product) const {
  if (const auto* weekly = MysticEntry(mysticShopWeekly, product)) return weekly;
  return MysticEntry(mysticShopMonthly, product);
}

bool MysticShop::IsObtained(ShopID product) const {
  if (const MysticShopCounted* counted = Counted(product)) return counted->isBuy();
  const MysticShopDaily* daily = MysticEntry(mysticShopDaily, product);
  return daily && daily->isBuyed;
}

bool MysticShop::IsVideoAvail(ShopID product) const {
  if (const MysticShopCounted* counted = Counted(product))
    return !counted->isBuy() && counted->isCounDownDone();
  // An empty daily line means that no shop is loaded, and then no video is offered.
  return !mysticShopDaily.empty() && !IsObtained(product);
}

}  // namespace game::shop
