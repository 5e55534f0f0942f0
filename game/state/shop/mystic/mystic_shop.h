// The mystic shop's saved state: what was bought today, this week and this month.
#pragma once

#include "engine/value/date_time.h"
#include "game/state/shop/free/prizes.h"
#include "game/state/shop/store/shop_id.h"

namespace game::shop {

enum class MysticShopBuyType { Video, IAP };
ENUM_NAMES(MysticShopBuyType, Video, IAP);

// The day's purchases for money, and the milestones that they unlock.
struct MysticShopLine {
  static constexpr std::array<Milestone, 3> kMilestones{
      {{1, {RewardItem::Gem, 80}}, {2, {RewardItem::Gem, 80}}, {4, {RewardItem::Gem, 150}}}};

  int packBuyedThisDay = 0;
  std::vector<int> claimedAvail, claimedIndex;  // milestones: unlocked, and claimed
  int day = 0;                                  // of the year

  void AddBuy();
};

struct MysticShopDaily {
  ShopID shopID = ShopID::None;
  MysticShopBuyType mysticShopBuyType = MysticShopBuyType::IAP;
  bool isBuyed = false;
  int day = 0;
  int limit = 1;  // only stored
};
using MysticShopEvent = MysticShopDaily;  // never marked as bought

// A weekly or monthly product. Its video product takes several watches, on different days.
struct MysticShopCounted {
  ShopID shopID = ShopID::None;
  MysticShopBuyType mysticShopBuyType = MysticShopBuyType::IAP;
  int iBuyTime = 0, iBuyLimit = 1;
  engine::DateTime dtLastWatched;  // when the next video is allowed

  bool isBuy() const { return iBuyTime >= iBuyLimit; }
  int GetCounDown() const;  // seconds until then
  bool isCounDownDone() const { return GetCounDown() < 1; }
  void Buy();
};
struct MysticShopWeekly : MysticShopCounted {
  int daytoEndWeek = 0;       // from lastDay to its Sunday
  int lastDay = 0, year = 0;  // when the week was opened; year 0: in the last 365 days

  engine::DateTime Opened() const { return engine::DateTime::Of(year, 1, lastDay); }
  void Refresh(engine::DateTime today);
};
struct MysticShopMonthly : MysticShopCounted {
  int month = 0;
  int limit = 0;  // only stored
};

int DaysToSunday(engine::DateTime day);

struct MysticShop {
  MysticShopLine mysticShopLine;
  std::vector<MysticShopEvent> mysticShopEvent;
  std::vector<MysticShopDaily> mysticShopDaily;
  std::vector<MysticShopWeekly> mysticShopWeekly;
  std::vector<MysticShopMonthly> mysticShopMonthly;

  static MysticShop Load();  // a fresh one if nothing readable is stored
  void Refresh(engine::DateTime today);
  void Save() const;

  void Buy(ShopID product);
  bool IsObtained(ShopID product) const;
  const MysticShopCounted* Counted(ShopID product) const;  // null for daily and event products
  bool IsVideoAvail(ShopID product) const;                 // of a line's video product
};

}  // namespace game::shop
