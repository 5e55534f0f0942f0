// Ship equipment. Ownership, level and rarity are checked, prices are not. The server keeps the chaos cores
// and the chests' guarantees.
#include "standin/server/messages/equipment.h"

#include <cmath>
#include <numeric>
#include <span>

#include "protocol/chest_odds.h"
#include "protocol/item_rules.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/players.h"

namespace standin {
namespace {

using protocol::ItemRawData;
using protocol::kMythicalWithin, protocol::kSetItemWithin, protocol::kSetShareOfMythical;

// The value is also the number of modifiers an item carries, so a common item has none and a
// mythical one three. DrawBy returns these values as places in a list of weights, so their order
// must match those lists.
enum Rarity { kCommon, kRare, kEpic, kMythical, kImmortal = protocol::kRarities - 1 };
constexpr int kTierS = 1, kShips = 8;

// --- Drawing ---

// Weights, from the lowest rarity or tier on.
constexpr int kAnyRarity[]{55, 30, 12, 3}, kAnyTier[]{88, 10, 2};

// Takes each weight off the roll in turn until it falls below 0. For kAnyRarity the sum is 100; a
// roll of 60 leaves 5 after the 55, then goes below 0 at the 30, which gives place 1, rare. The
// weights may have any positive sum, as the roll is drawn from it.
int DrawBy(Context& c, std::span<const int> odds) {
  int roll = c.random.Below(std::accumulate(odds.begin(), odds.end(), 0)), place = 0;
  while ((roll -= odds[place]) >= 0) ++place;
  return place;
}

// For each tier there is a list of pairs, worst value first, and a modifier gets one value for
// each pair.
struct ModifierRanges {
  using Ranges = std::vector<std::array<float, 2>>;
  int modifierID = 0;
  Ranges infoTierA, infoTierS, infoTierSS, infoTierSSS;
  FIELDS(modifierID, infoTierA, infoTierS, infoTierSS, infoTierSSS);
};
struct ModifierRangeTable {
  std::vector<ModifierRanges> modifiers;
  FIELDS(modifiers);
};
// RollModifier compares a position from one call with the end from another, so this must keep
// returning the table itself and not a copy.
const std::vector<ModifierRanges>& AllRanges(Context& c) {
  return c.Table<ModifierRangeTable>("equipment/modifiers").modifiers;
}

// Values are whole numbers, so that a player can meet the best one.
protocol::ModRawData RollModifier(Context& c, int id, int tier) {
  const auto found = std::ranges::find(AllRanges(c), id, &ModifierRanges::modifierID);
  Require(found != AllRanges(c).end(), Status::InvalidParam);
  protocol::ModRawData modifier{id, tier, {}};
  // The tier picks one of the four lists, 0 being A and 3 being SSS. The array holds pointers, so
  // the lists are not copied, and at() throws on a tier outside it.
  for (const auto& [worst, best] :
       *std::array{&found->infoTierA, &found->infoTierS, &found->infoTierSS, &found->infoTierSSS}.at(tier)) {
    // The best value may be the smaller one, so both are rounded and then put in order: worst 4.6
    // and best 2.2 give a draw from 2 to 5. The braces matter, because minmax of a list returns
    // values, while with two arguments it would return references to temporaries.
    const auto [low, high] = std::minmax({std::lround(worst), std::lround(best)});
    modifier.v.push_back(static_cast<float>(c.random.Within(static_cast<int>(low), static_cast<int>(high))));
  }
  return modifier;
}

// An item has one modifier of each rarity from rare up to its own.
void FillModifiers(Context& c, ItemRawData& item) {
  // Starts from the modifiers already there, so those that were ordered stay, and a fused item
  // gets just the one it lacks. An epic item without any looks for rarity 1, then for rarity 2.
  while (std::ssize(item.m) < item.r) {
    std::vector<int> ids;
    for (const ModifierRanges& modifier : AllRanges(c)) {
      const int id = modifier.modifierID;
      if (protocol::ModifierType(id) == item.t && protocol::ModifierRarity(id) == std::ssize(item.m) + 1)
        ids.push_back(id);
    }
    // A type without a modifier of the needed rarity is a gap in the table and not a mistake of
    // the player, hence the other status.
    Require(!ids.empty(), Status::SystemError);
    item.m.push_back(RollModifier(c, c.random.Pick(ids), item.tr));
  }
}

// --- The inventory ---

ItemRawData* FindItem(Context& c, const std::string& id) {
  std::vector<ItemRawData>& items = c.Kept<Inventory>().items;
  const auto found = std::ranges::find(items, id, &ItemRawData::id);
  // Points into the inventory's vector. Adding or removing an item can make it invalid, so use it
  // before either happens.
  return found == items.end() ? nullptr : &*found;
}
ItemRawData& OwnedItem(Context& c, const std::string& id) {
  ItemRawData* item = FindItem(c, id);
  Require(item, Status::InvalidParam);
  return *item;
}
// Copies the item before erasing it, since the reference from OwnedItem does not outlive the
// erasure. An id that is not owned is refused.
ItemRawData TakeItem(Context& c, const std::string& id) {
  ItemRawData item = OwnedItem(c, id);
  std::erase_if(c.Kept<Inventory>().items, [&](const ItemRawData& one) { return one.id == id; });
  return item;
}

// Returns the new total, so an amount of 0 simply reads the counter.
int AddTo(Context& c, const char* key, int amount) {
  return static_cast<int>(c.account.numbers[key] += amount);
}
// Ships count from 1, because 0 in an item's eS means that no ship wears it.
bool IsShip(int number) { return number >= 1 && number <= kShips; }

const Section loginItems("a8", [](Context& c) { return Context::Peek<Inventory>(c.account).items; });

const Answer<protocol::FetchItems> fetchItems([](Context& c, const protocol::FetchItems& asked) {
  Require(asked.si >= 0 && asked.li >= 0, Status::InvalidParam);
  const std::vector<ItemRawData> all = Context::Peek<Inventory>(c.account).items;
  protocol::FetchItemData reply{{}, c.account.id};
  // si is where to start and li the most to send. With 50 items, si 40 and li 20 give the last
  // ten; a start past the end gives an empty list.
  for (size_t i = asked.si; i < all.size() && std::ssize(reply.arr) < asked.li; ++i)
    reply.arr.push_back(all[i]);
  return reply;
});

const Answer<protocol::FetchWornItems> fetchWornItems([](Context& c, const protocol::FetchWornItems& asked) {
  // A made-up player gets an empty list under his own id, before the search among accounts could
  // refuse him. Without k, the asking player's own items are sent.
  if (asked.k && FindMadeUp(c, *asked.k)) return protocol::FetchItemData{{}, *asked.k};
  const Account* owner = c.Everybody().Find(asked.k.value_or(c.account.id));
  Require(owner, Status::InvalidParam);
  protocol::FetchItemData reply{Context::Peek<Inventory>(*owner).items, owner->id};
  // Works on a copy of the owner's items. Items that no ship wears are dropped, and sp 0 keeps
  // those of every ship.
  std::erase_if(reply.arr, [&](const ItemRawData& item) {
    return item.eS == 0 || (asked.sp != 0 && item.eS != asked.sp);
  });
  return reply;
});

// --- Wearing ---

const Answer<protocol::EquipItem> equipItem([](Context& c, const protocol::EquipItem& asked) {
  if (asked.sp == 0 && !FindItem(c, asked.it)) return;  // the game takes off what a fusion has used up
  Require(asked.sp == 0 || IsShip(asked.sp), Status::InvalidParam);
  ItemRawData& item = OwnedItem(c, asked.it);
  // A ship wears one item of each type, so the one in the way comes off first. When sp is 0 the
  // loop changes nothing, as it only meets items already off.
  for (ItemRawData& other : c.Kept<Inventory>().items) {
    if (other.eS == asked.sp && other.t == item.t) other.eS = 0;
  }
  item.eS = asked.sp;
});

const Answer<protocol::SwapItems> swapItems([](Context& c, const protocol::SwapItems& asked) {
  Require(IsShip(asked.sp) && IsShip(asked.tS), Status::InvalidParam);
  for (ItemRawData& item : c.Kept<Inventory>().items) {
    // Both directions are settled in one pass. Moving ship 2 to 5 first and then 5 to 2 would
    // leave everything on ship 2.
    if (item.eS == asked.sp || item.eS == asked.tS) item.eS = item.eS == asked.sp ? asked.tS : asked.sp;
  }
});

// --- New items ---

const Answer<protocol::ClaimItem> claimItem([](Context& c, const protocol::ClaimItem& asked) {
  return GiveItem(c, asked);
});

const Answer<protocol::ClaimItems> claimItems([](Context& c, const protocol::ClaimItems& asked) {
  protocol::ListItemRawData reply;
  for (const protocol::ItemOrder& order : asked.arr) reply.d.push_back(GiveItem(c, order));
  return reply;
});

// Chaos cores of one chest. The game shows ten chests as their mean, up to ten more or less, and no share may
// fall below 0.
constexpr int kLeastCores = 10, kMostCores = 20;

// Counts a chest towards a guarantee. True if the prize is won, by luck or because it is due; then the count
// begins anew.
bool WinsGuaranteed(Context& c, const char* counter, int within, bool lucky) {
  // The count goes up before it is compared, and AddTo stands first so that a lucky chest is
  // counted as well. With a guarantee within 10, nine chests without luck make the tenth one win.
  const bool wins = AddTo(c, counter, 1) >= within || lucky;
  if (wins) c.account.numbers[counter] = 0;
  return wins;
}
// certain forces a mythical result whatever was drawn. It still passes through WinsGuaranteed, so
// this counter begins anew too.
int DrawMythicalChest(Context& c, const char* counter, bool certain) {
  const int rarity = DrawBy(c, protocol::kMythicalChestOdds);
  return WinsGuaranteed(c, counter, kMythicalWithin, certain || rarity == kMythical) ? kMythical : rarity;
}
void RequireChestCount(int count) { Require(count == 1 || count == 10, Status::InvalidParam); }

const Answer<protocol::OpenChests> openChests([](Context& c, const protocol::OpenChests& asked) {
  Require(asked.md == 0 || asked.md == 1, Status::InvalidParam);
  RequireChestCount(asked.v);
  protocol::GachaData reply;
  for (int i = 0; i < asked.v; ++i) {
    // Only the mythical chest, md 1, moves the mC counter; the rare chest leaves the guarantee
    // where it was.
    reply.d.push_back(GiveItem(
        c, {.r = asked.md == 0 ? DrawBy(c, protocol::kRareChestOdds) : DrawMythicalChest(c, "mC", false)}));
    // The mythical chest gives double cores, an even number from 20 to 40.
    reply.v += c.random.Within(kLeastCores, kMostCores) * (asked.md + 1);
  }
  reply.co = AddTo(c, "co", reply.v);
  reply.mC = AddTo(c, "mC", 0);
  return reply;
});

// The set chest is a mythical chest whose best prize is a mythical item of the set, of tier S.
const Answer<protocol::OpenSetChests> openSetChests([](Context& c, const protocol::OpenSetChests& asked) {
  RequireChestCount(asked.v);
  protocol::GachaDataS reply;
  for (int i = 0; i < asked.v; ++i) {
    // The set counter is read before this chest is counted, hence the + 1. When the set item is
    // due the chest must be mythical, so that the guarantee for mythical items is settled by the
    // same prize.
    const int rarity = DrawMythicalChest(c, "msC", AddTo(c, "msC2", 0) + 1 >= kSetItemWithin);
    // The share of the set is drawn only for a mythical result; when the item is due, it is won
    // without that luck. A mythical item that misses the set still leaves the set counter one
    // higher.
    const bool ofSet = WinsGuaranteed(c, "msC2", kSetItemWithin,
                                      rarity == kMythical && c.random.Chance(kSetShareOfMythical));
    reply.d.push_back(ofSet ? GiveItem(c, {.sT = protocol::kSetSubType, .r = kMythical, .tr = kTierS})
                            : GiveItem(c, {.r = rarity, .tr = 0}));
    reply.v += 2 * c.random.Within(kLeastCores, kMostCores);
  }
  AddTo(c, "co", reply.v);
  reply.msC = AddTo(c, "msC", 0);
  reply.msC2 = AddTo(c, "msC2", 0);
  return reply;
});

// --- Changing items ---

const Answer<protocol::UpgradeItem> upgradeItem([](Context& c, const protocol::UpgradeItem& asked) {
  ItemRawData& item = OwnedItem(c, asked.it);
  // Levels go up one at a time, to a limit set by the rarity. A request for the level that the
  // item already has is refused.
  Require(asked.lv == item.lv + 1 && asked.lv <= protocol::MaxItemLevel(item.r));
  item.lv = asked.lv;
  return item;
});

const Answer<protocol::RollModifiers> rollModifiers([](Context& c, const protocol::RollModifiers& asked) {
  ItemRawData& item = OwnedItem(c, asked.it);
  // The modifiers keep their ids and only their values are drawn again, within the ranges of the
  // item's tier.
  for (protocol::ModRawData& modifier : item.m) modifier = RollModifier(c, modifier.id, item.tr);
  return protocol::ModResData{item};
});

const Answer<protocol::RenewModifiers> renewModifiers([](Context& c, const protocol::RenewModifiers& asked) {
  ItemRawData& item = OwnedItem(c, asked.it);
  // Here the modifiers themselves are drawn anew, not just their values. The list must be emptied
  // first, because FillModifiers only adds what is missing.
  item.m.clear();
  FillModifiers(c, item);
  c.Push<protocol::ModifiersChanged>(c.account.id, item);
  return protocol::ModResData{item};
});

const Answer<protocol::BurnItems> burnItems([](Context& c, const protocol::BurnItems& asked) {
  int cores = 0;
  for (const std::string& id : asked.it) {
    // Each item leaves the inventory as it is counted, so an id listed twice is refused the second
    // time.
    const ItemRawData item = TakeItem(c, id);
    cores += protocol::RecycledChaosCores(item.r, item.tr);
  }
  return protocol::ItemsBurned{AddTo(c, "co", cores)};
});

// The first stays, with a rarity and a modifier more, and the highest level and tier of the three.
const Answer<protocol::FuseItems> fuseItems([](Context& c, const protocol::FuseItems& asked) {
  Require(asked.it.size() == 3, Status::InvalidParam);
  // The two used items are taken before the first is looked up, because erasing moves the others
  // in the vector and would spoil a reference to it. It also means that one item cannot fill two
  // places: the second search for the same id finds nothing.
  const std::array used{TakeItem(c, asked.it[1]), TakeItem(c, asked.it[2])};
  ItemRawData& item = OwnedItem(c, asked.it[0]);
  Require(item.r < kImmortal);
  for (const ItemRawData& other : used) {
    Require(other.t == item.t && other.sT == item.sT && other.r == item.r);
    item.lv = std::max(item.lv, other.lv);
    item.tr = std::max(item.tr, other.tr);
  }
  // The rarity goes up first, since FillModifiers fills up to it: an epic item with two modifiers
  // becomes mythical and gets a third. That one is rolled at the highest tier of the three, while
  // the older values stay as they were.
  ++item.r;
  FillModifiers(c, item);
  return item;
});

}  // namespace

// What the order leaves open is drawn, and what it states is checked below. The result is a copy,
// so later changes to it do not reach the inventory.
ItemRawData GiveItem(Context& c, const protocol::ItemOrder& order) {
  ItemRawData item;
  item.t = order.t ? *order.t : c.random.Below(protocol::kItemTypes);
  item.sT = order.sT ? *order.sT : c.random.Within(0, protocol::kSecondFamilySubType);
  item.r = order.r ? *order.r : DrawBy(c, kAnyRarity);
  item.tr = order.tr ? *order.tr : DrawBy(c, kAnyTier);
  item.lv = 1;
  const auto below = [](int value, int count) { return value >= 0 && value < count; };
  // Checked before any modifier is rolled, as the tier picks the ranges and the rarity sets how
  // many there are. The set's subtype is never drawn at random; it comes only from an order that
  // names it.
  Require(below(item.t, protocol::kItemTypes) && below(item.r, protocol::kRarities) &&
              below(item.tr, protocol::kTiers) &&
              (below(item.sT, protocol::kSecondFamilySubType + 1) || item.sT == protocol::kSetSubType),
          Status::InvalidParam);
  // Ordered modifiers must suit the item's type and may not outnumber its rarity. FillModifiers
  // then draws the rest.
  for (const int id : order.m.value_or(std::vector<int>())) {
    Require(protocol::ModifierType(id) == item.t && std::ssize(item.m) < item.r, Status::InvalidParam);
    item.m.push_back(RollModifier(c, id, item.tr));
  }
  FillModifiers(c, item);

  Inventory& inventory = c.Kept<Inventory>();
  // The number only goes up, so an id is not used again after its item was burned or fused.
  item.id = c.account.id + "-" + std::to_string(++inventory.made);
  // The new item must go last: the daily store removes it again from the end to offer it for sale.
  inventory.items.push_back(item);
  return item;
}

}  // namespace standin
