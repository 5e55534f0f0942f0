// The daily store. A day's stock is drawn when it is first read, and sold until the next is read, so that a
// player gets what the screen shows. The game pays, and grants all but the items.
#include "protocol/messages/shop.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/equipment.h"
#include "standin/server/messages/tally.h"

namespace standin {
namespace {

constexpr int kTimesADay[] = {3, 1, 1, 1, 1, 1};

struct DailyStore {
  protocol::ResponseDailyShop stock;
  int day = 0;
  KEPT("dailyStore", stock, day);
};

// It has its id, but is not the player's yet.
protocol::ItemRawData ItemForSale(Context& c, int rarity) {
  const protocol::ItemRawData item = GiveItem(c, {.r = rarity});
  c.Kept<Inventory>().items.pop_back();
  return item;
}

// The game reads the time of the next refresh from the account's texts, so each login renews it there.
constexpr char kRefreshKey[] = "dstoreTimeTarget";
const LoginValue refreshTime(kRefreshKey, [](Context& c) {
  c.account.texts[kRefreshKey] = DateTime{(c.Today() + 1) * TimeSpan::kDay}.Text("yyyyMMddHHmmss");
  return std::optional<int>();
});

const Answer<protocol::GetDailyShop> dailyStoreRead([](Context& c, const auto&) {
  constexpr int kRare = 1, kEpic = 2;
  DailyStore& store = c.Kept<DailyStore>();
  if (std::exchange(store.day, c.Today()) == c.Today()) return store.stock;
  const auto recipe = [&c] { return c.random.Within(1, 5); };
  store.stock = {std::vector<int>(std::size(kTimesADay)),
                 recipe(),
                 recipe(),
                 recipe(),
                 recipe(),
                 ItemForSale(c, kRare),
                 ItemForSale(c, kEpic)};
  return store.stock;
});

const Answer<protocol::RequestBuyDailyShop> dailySlotBought([](Context& c, const auto& asked) {
  protocol::ResponseDailyShop& stock = c.Kept<DailyStore>().stock;
  const int slot = asked.i;
  if (slot < 0 || slot >= std::ssize(stock.s) || stock.s[slot] >= kTimesADay[slot])
    return protocol::ResponseBuyDailyShop{.s = 1, .i = slot};
  if (slot == 2 || slot == 5) {
    c.Kept<Inventory>().items.push_back(slot == 2 ? stock.i2 : stock.i5);
    Count(c, Act::StoreItemBought);
  }
  Count(c, Act::DailyStoreUsed);
  return protocol::ResponseBuyDailyShop{.i = slot, .c = ++stock.s[slot]};
});

}  // namespace
}  // namespace standin
