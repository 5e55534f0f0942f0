// Ship equipment: the server makes, upgrades, fuses and destroys every item. It checks no price; the game
// pays and is paid by its own writes.
#pragma once

#include <algorithm>

#include "protocol/messages/item.h"

namespace protocol {

// --- Chests ---

struct GachaData {
  std::vector<ItemRawData> d;
  int v = 0, co = 0;  // chaos cores: gained, and the new total
  int mC = 0;         // mythical chests since the last mythical item
  FIELDS(d, v, co, mC);
};
struct OpenChests {
  int md = 0, v = 0;  // 0 rare, 1 mythical; 1 or 10 of them
  REQUEST("a&", kFlat, GachaData, md, v);
};

struct GachaDataS {
  std::vector<ItemRawData> d;
  int v = 0;              // chaos cores gained
  int msC = 0, msC2 = 0;  // chests since the last mythical item, and since the last one of tier S
  FIELDS(d, v, msC, msC2);
};
struct OpenSetChests {
  int v = 0;  // 1 or 10 chests
  REQUEST("a_", kFlat, GachaDataS, v);
};

// --- Reading ---

struct FetchItemData {
  std::vector<ItemRawData> arr;
  std::string k;  // whose they are
  FIELDS(arr, k);
};
struct FetchItems {
  int si = 0, li = 9999;  // skip so many, and send so many at most
  REQUEST("a7", kFlat, FetchItemData, si, li);
};
struct FetchWornItems {
  int sp = 0;                         // the ship's number; 0 is all ships
  std::optional<std::string> k = {};  // another player's id
  REQUEST("a8", kFlat, FetchItemData, sp, k);
};

// --- Wearing ---

struct EquipItem {
  std::string it;  // the item's id
  int sp = 0;      // the ship's number; 0 takes the item off
  static constexpr bool kIsListed = true;
  REPORT("a9", kFlat, it, sp);
};
struct SwapItems {
  int sp = 0, tS = 0;  // two ships' numbers
  static constexpr bool kIsListed = true;
  REPORT("a=", kFlat, sp, tS);
};

// --- New items ---

// The first four are those of ItemRawData. What is left out is drawn.
struct ItemOrder {
  std::optional<int> t = {}, sT = {}, r = {}, tr = {};
  std::optional<std::vector<int>> m = {};  // the ids of its first modifiers
  FIELDS(t, sT, r, tr, m);
};
struct ClaimItem : ItemOrder {
  REQUEST("a(", kFlat, ItemRawData, t, sT, r, tr, m);
};
struct ListItemRawData {
  std::vector<ItemRawData> d;
  FIELDS(d);
};
struct ClaimItems {
  std::vector<ItemOrder> arr;
  REQUEST("a+", kFlat, ListItemRawData, arr);
};
struct ItemDropped {  // in a battle
  PUSH("a-", ItemRawData);
};

// --- Changing items; `it` is an item's id, or several ---

struct UpgradeItem {
  std::string it;
  int lv = 0;  // the new level
  REQUEST("a`", kFlat, ItemRawData, it, lv);
  bool AnsweredBy(const ItemRawData& reply) const { return reply.id == it && reply.lv == lv; }
};

struct ModResData {
  ItemRawData d;
  FIELDS(d);
};
struct RollModifiers {  // the same modifiers with new values
  std::string it;
  REQUEST("a#", kFlat, ModResData, it);
};
struct RenewModifiers {  // other modifiers; the game keeps them when ModifiersChanged follows
  std::string it;
  REQUEST("a@", kFlat, ModResData, it);
};
struct ModifiersChanged {  // only "id" and "m" count
  PUSH("a$", ItemRawData);
};

struct ItemsBurned {
  std::optional<int> co;  // the new total of chaos cores
  FIELDS(co);
};
struct BurnItems {
  std::vector<std::string> it;
  REQUEST("a!", kFlat, ItemsBurned, it);
};

struct FuseItems {  // into the first
  std::vector<std::string> it;
  REQUEST("a~", kFlat, ItemRawData, it);
  bool AnsweredBy(const ItemRawData& reply) const { return std::ranges::count(it, reply.id) > 0; }
};

}  // namespace protocol
