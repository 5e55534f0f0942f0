// What the chapter shop remembers of the player. It belongs to the device and saves itself at every change.
#pragma once

#include "engine/value/date_time.h"
#include "engine/value/enum_names.h"
#include "engine/value/ordered_map.h"

namespace game::chapter {

// The names are the store's product ids. NewbiePackFake is never bought: its price stands beside the pack's.
enum class ChapterShopID { NewbiePack, NewbiePackFake, gem099, gem499, gem999, gem1999, gem4999, gem9999 };
ENUM_NAMES(ChapterShopID, NewbiePack, NewbiePackFake, gem099, gem499, gem999, gem1999, gem4999, gem9999);

constexpr int kRareCrate = 0, kMythCrate = 1;
constexpr int kTenStep = 10, kFiftyStep = 50;  // openings between two guaranteed pieces

struct SuppleCrate {
  bool isFirstWatched = false;  // it has been opened for a video before
  int buyedTime = 0;            // openings, modulo ten
  std::string nextWatchAvail;   // when it can be opened for a video again
};

struct ChapterShopData {
  bool isNewUser = true;
  engine::OrderedMap<ChapterShopID, int> dictIAPBuyed;
  engine::OrderedMap<int, int> dictDailyShopStallBuyedTime;  // today's uses, by slot
  engine::OrderedMap<int, int> dictDailyShopStallItemSell;   // today's goods: an EItemType or an EItemName
  int gradleSuppliesx10 = 0, gradleSuppliesx50 = 0;          // openings since each guaranteed piece
  engine::OrderedMap<int, SuppleCrate> dictSuppleCrateStall;
  engine::OrderedMap<int, int> dictGoldStall;  // today's uses, by stall
  int dayOfYear = 0, year = 0;                 // of the last renewal; year 0: an older version made it
  std::string timeLastSave;                    // the last start of the game

  void Default() {}
  void CreateNew();
  void UpdateTime();

  void AddBuyIAP(ChapterShopID product) { ++dictIAPBuyed[product], Save(); }
  bool isIAPEarlyBuyed(ChapterShopID product) const { return dictIAPBuyed.Has(product); }

  bool IsOfToday() const;  // the daily store
  void RenewDailyShop();
  void AddBuyDailyShop(int slot) { ++dictDailyShopStallBuyedTime[slot], Save(); }
  int GetDailyStallBuyedTime(int slot) const { return Of(dictDailyShopStallBuyedTime, slot); }
  int GetDailyStallItem(int slot) const { return Of(dictDailyShopStallItemSell, slot); }
  void AddBuyGold(int stall) { ++dictGoldStall[stall], Save(); }
  int GetGoldStall(int stall) const { return Of(dictGoldStall, stall); }

  const SuppleCrate& GetSuppleCrateData(int crate) { return dictSuppleCrateStall[crate]; }
  void AddBuySuppleCrate(int crate);
  void AddTimeForSuppleCrate(int crate);
  int SecondsToNextWatch(int crate);  // 0: a video opens it
  bool GetFirstWatchedOpenChest(int crate) { return GetSuppleCrateData(crate).isFirstWatched; }
  void SetFirstWatchedOpenChest(int crate) { dictSuppleCrateStall[crate].isFirstWatched = true, Save(); }

  void AddBuyGradleSupplies() { ++gradleSuppliesx10, ++gradleSuppliesx50, Save(); }
  void ResetStep10Times() { gradleSuppliesx10 = 0, Save(); }
  void ResetStep50Times() { gradleSuppliesx10 = gradleSuppliesx50 = 0, Save(); }

 private:
  static int Of(const engine::OrderedMap<int, int>& map, int key) {
    return map.Has(key) ? *map.Find(key) : 0;
  }
  void Save() const;
};

}  // namespace game::chapter
