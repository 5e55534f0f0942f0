/*
 * Works out from the inventory what each ship wears and which stats and skills follow, and carries
 * out the player's changes to it. A change is first reported to the server, then written into the
 * items' `shipEquipt`, and then announced to the inventory; Rebuild derives the loadouts from the
 * items again. Until that rebuild the loadouts show the state before the change, which several
 * functions here rely on. Queries go to the loadout of a given ship or of the one in use.
 */
#include "game/state/ships/equipment/loadout.h"

#include "engine/object/scoped.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/app/game_manager.h"
#include "game/net/session/orders.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/inventory.h"
#include "protocol/messages/equipment.h"

namespace game::ships {
namespace {

constexpr int kLevelsForModifier = 10;

// Files a skill by the `skillType` of its SO, while GetSkillValue looks it up by
// GetSkillTypeBySkillName. The two must agree, or the value is looked for in the wrong record and
// reads as 0. An ActiveByUser skill goes into none of the records.
void AddModifier(ItemEquippedOnShipList& loadout, const ModRawData& modifier) {
  const ModifierSkillDetailSO* so = EquipmentDataSOProvider::GetModifierSOByID(modifier.id);
  if (!so)
    return engine::LogError("Wrong when get modifier a item! There is no modifier " +
                            std::to_string(modifier.id));
  if (so->skillType == SkillType::Passive) loadout.passiveInfoProvider.Set(so->itemSkillType, modifier.v);
  if (so->skillType == SkillType::ActiveByTime)
    loadout.skillActiveByTime.AddSkillToDict(so->itemSkillType, modifier.v);
  if (so->skillType == SkillType::ActiveByRequire)
    loadout.skillActiveByRequire.AddSkillToDict(so->itemSkillType, modifier.v);
}

void AddBaseValues(BaseInfoCaching& totals, const Item& item) {
  if (!item.so) return;
  // The order must match the numbers of the kinds, as the kind is used as the index: 0 adds to
  // dmg, 1 to hp, 2 to armor. A further kind needs an entry here, or the index runs past the
  // array.
  const std::array byKind{&totals.dmg, &totals.hp, &totals.armor};
  for (const ItemSO::Info& info : item.so->GetInfoByRarity(item.data.rarity)) {
    const auto [value, kind] = ItemSO::GetBaseValueByData(info, item.data.level, item.data.tier);
    *byKind[static_cast<int>(kind)] += static_cast<float>(value);
  }
}

bool IsWearInDoubt() {
  return !Unlisted<protocol::EquipItem>().empty() || !Unlisted<protocol::SwapItems>().empty();
}

template <class Message>
bool ReportWear(const Message& message) {
  // The connection is tested first, so offline nothing is reported, and the callers then leave the
  // items as they are.
  return WebSocketManager::Get().ConnectReady() && Report(message);
}

struct Loadouts {
  // A new object fills itself from the items already there and need not wait for the next change.
  Loadouts() { Rebuild(); }

  std::vector<ShipNumber> Rebuild() {
    std::array<WornItems, kShipCount> worn;
    for (Item* item : InventoryRuntimeManager::GetAllItems()) {
      if (!item->data.shipEquipt.Exists()) continue;
      engine::Ref<Item>& slot = worn[item->data.shipEquipt.Index().value][item->data.type];
      // The item that loses the slot is also taken off in its own data, so that the inventory and
      // the loadout agree.
      if (slot) slot->ChangeShipHolding(kNoShip);  // of two in one slot the later stays
      slot = item;
    }
    std::vector<ShipNumber> changed;
    for (const ShipIndex ship : kAllShips) {
      ItemEquippedOnShipList& loadout = byShip[ship.value];
      // Copied now, because RefreshSkills resets the totals.
      const BaseInfoCaching before = loadout.totals;
      // `worn` is copied into the loadout, so it is still whole for the comparison with the old
      // map. The skills are refreshed even if the items are the same: a higher level leaves the
      // map equal but can move the totals, which the next test catches.
      const bool same = std::exchange(loadout.itemEquippedDict, worn[ship.value]) == worn[ship.value];
      loadout.RefreshSkills();
      if (!same || before != loadout.totals) changed.push_back(ship.Number());
    }
    return changed;
  }

  std::array<ItemEquippedOnShipList, kShipCount> byShip;
  std::map<std::string, OtherLoadouts> itemEquippedOnOtherUserDict;
};
engine::Scoped<Loadouts> loadouts(engine::Scope::Account);

// While `player` is set, ShipCurrent answers with `ship`; after that it falls back to the chosen
// ship, so the end of a battle needs no reset here.
struct FlyingShip {
  engine::Ref<engine::Referable> player;
  ShipNumber ship;
};
engine::Scoped<FlyingShip> flyingShip(engine::Scope::App);

}  // namespace

// --- One ship ---

Item* ItemEquippedOnShipList::Worn(ItemType type) const {
  const auto found = itemEquippedDict.find(type);
  return found == itemEquippedDict.end() ? nullptr : found->second.Get();
}

bool ItemEquippedOnShipList::HaveSkill(ItemSkill skill) const {
  return passiveInfoProvider.IsHave(skill) || skillActiveByRequire.IsHave(skill) ||
         skillActiveByTime.IsHave(skill);
}

// The map holds one item per type, so a set's count is the number of slots it fills: three Winter
// Wyvern items and one other give 3.
SkillActiveBySetItem::Counts ItemEquippedOnShipList::GetEquipmentSetDatas() const {
  SkillActiveBySetItem::Counts counts;
  for (const auto& [type, item] : itemEquippedDict) {
    if (const EquipmentSetName set = InsideEquipmentSet(item->data.name); set != EquipmentSetName::None)
      ++counts[set];
  }
  return counts;
}

// Everything is emptied first, since passive values add up and a second run would double them.
// Clearing `skillActiveByRequire` drops its skills but not its kill count and gains, so a rebuild
// during a battle does not lose them.
void ItemEquippedOnShipList::RefreshSkills() {
  passiveInfoProvider.Clear();
  skillActiveByRequire.Clear();
  skillActiveByTime.Clear();
  totals = {};
  for (const auto& [type, item] : itemEquippedDict) {
    AddBaseValues(totals, *item);
    const std::vector<ModRawData>& modifiers = item->data.modifiers;
    // At level 25, 25 / 10 is 2, so the modifiers 0, 1 and 2 count, if the item has that many; at
    // level 9 just modifier 0 does.
    for (int i = 0; i < std::ssize(modifiers) && i <= item->data.level / kLevelsForModifier; ++i)
      AddModifier(*this, modifiers[i]);
  }
  // Added after the loop, when the values of all worn items have been summed. They are flat
  // amounts: base damage of 100 and 50 with IncreaseDmg of 20 and 10 gives 150 + 30 = 180.
  totals.dmg += passiveInfoProvider.GetByIndex(ItemSkill::IncreaseDmg, 0);
  totals.hp += passiveInfoProvider.GetByIndex(ItemSkill::IncreaseHP, 0);
  totals.armor += passiveInfoProvider.GetByIndex(ItemSkill::IncreaseArmor, 0);
  skillActiveBySet.Setup(GetEquipmentSetDatas());
}

namespace ItemEquippedDataManager {

// The reference leads to the live loadout, whose contents the next Rebuild replaces; copy what has
// to outlast a change.
const ItemEquippedOnShipList& GetItemEquippedDataByShip(ShipNumber ship) {
  static const ItemEquippedOnShipList empty;
  return ship.Exists() ? loadouts->byShip[ship.Index().value] : empty;
}

std::vector<ShipNumber> Rebuild() { return loadouts->Rebuild(); }

// --- Changes ---

bool EquipItem(Item& item, ShipNumber ship) {
  if (!ship.Exists()) return false;
  if (item.data.shipEquipt == ship) return true;
  // Both tests come before the first change to the item, so a refusal leaves everything as it was.
  if (MustAwaitOrder(item.data.id) || !ReportWear(protocol::EquipItem{item.data.id, ship.value}))
    return false;
  item.ChangeShipHolding(ship);
  AddItemToShip(item);
  return true;
}

void AddItemToShip(Item& item) {
  // The number is copied because `previous` can be this very item, if the loadout already has it
  // in the slot. It is then taken off and put back on by the second ChangeShipHolding.
  const ShipNumber ship = item.data.shipEquipt;
  if (Item* previous = GetItemEquippedDataByShip(ship).Worn(item.data.type))
    previous->ChangeShipHolding(kNoShip);
  item.ChangeShipHolding(ship);
  InventoryRuntimeManager::Changed();
}

void AddItemToShip(const std::string& id) {
  Item* item = InventoryRuntimeManager::GetItemByID(id);
  item ? AddItemToShip(*item) : engine::LogError("Error when add item to ship! There is no item " + id);
}

bool UnEquipItem(ShipNumber ship, ItemType type) {
  Item* item = GetItemEquippedDataByShip(ship).Worn(type);
  if (!item)
    engine::LogError(engine::Format("Can't found item type {0} equipped! It is ship {1}", type, ship.value));
  // Taking off is reported as an EquipItem with the number for no ship.
  if (!item || !ReportWear(protocol::EquipItem{item->data.id, kNoShip.value})) return false;
  item->ChangeShipHolding(kNoShip);
  InventoryRuntimeManager::Changed();
  return true;
}

bool SwapEquipment(ShipNumber fromShip, ShipNumber toShip) {
  if (!fromShip.Exists() || !toShip.Exists() ||
      !ReportWear(protocol::SwapItems{fromShip.value, toShip.value}))
    return false;
  // Both loops read the loadouts as they were before the swap. A rebuild between them would put
  // the items just moved into the second loop, which would send them back, so Changed comes after
  // both.
  for (const auto& [type, item] : GetItemEquippedDataByShip(fromShip).itemEquippedDict)
    item->ChangeShipHolding(toShip);
  for (const auto& [type, item] : GetItemEquippedDataByShip(toShip).itemEquippedDict)
    item->ChangeShipHolding(fromShip);
  InventoryRuntimeManager::Changed();
  return true;
}

void KeepWorn(std::vector<ItemData>& read) {
  if (!IsWearInDoubt()) return;
  const auto isOver = [](const auto&, int64_t) { return true; };
  // The open reports are closed before the loop, which makes new ones; closing them afterwards
  // would take in those as well.
  Unlisted<protocol::EquipItem>(isOver), Unlisted<protocol::SwapItems>(isOver);
  for (ItemData& item : read) {
    const Item* own = InventoryRuntimeManager::GetItemByID(item.id);
    // An item that is new to the inventory, or on which both sides agree, keeps what was read. If
    // the read says ship 1 and the player chose ship 2, the read is altered to 2 and EquipItem is
    // reported with 2. A swap is thus told again item by item.
    if (!own || own->data.shipEquipt == item.shipEquipt) continue;
    item.shipEquipt = own->data.shipEquipt;
    Report(protocol::EquipItem{item.id, item.shipEquipt.value});
  }
}

// --- The ship in use ---

ShipNumber ShipCurrent() { return flyingShip->player ? flyingShip->ship : GameManager::ShipUsing(); }
void SetShipInBattle(engine::Referable* player, ShipNumber ship) { *flyingShip = {player, ship}; }

float GetTotalDamageIncreaseRuntime() {
  const ItemEquippedOnShipList& loadout = Current();
  // The gain is kept apart from the totals, because each refresh works those out anew.
  return loadout.totals.dmg + loadout.skillActiveByRequire.damageIncrease;
}

float GetSkillValue(ItemSkill skill, int valueIndex, ShipNumber ship) {
  const ItemEquippedOnShipList& loadout = GetItemEquippedDataByShip(ship);
  const SkillType kind = GetSkillTypeBySkillName(skill);
  // For a skill that is there but lacks this index, the active records return 0 silently, while
  // the passive one also logs an error.
  if (kind == SkillType::ActiveByTime) return loadout.skillActiveByTime.Value(skill, valueIndex);
  if (kind == SkillType::ActiveByRequire) return loadout.skillActiveByRequire.Value(skill, valueIndex);
  return loadout.passiveInfoProvider.GetByIndex(skill, valueIndex);
}

// The pointer is for changing the counters in place. It belongs to the ship in use at the time of
// the call, so ask again when the ship may have changed.
SkillActiveByRequireDict* GetSkillActiveByRequire() {
  const ShipNumber ship = ShipCurrent();
  return ship.Exists() ? &loadouts->byShip[ship.Index().value].skillActiveByRequire : nullptr;
}

void EndBattleGains() {
  // Goes through all ships, as the one that fought need not be the one in use by now.
  // `lastTimeMakeShieldHPLow` is left alone.
  for (ItemEquippedOnShipList& loadout : loadouts->byShip) {
    SkillActiveByRequireDict& gains = loadout.skillActiveByRequire;
    gains.enemyKillCounter = 0;
    gains.damageIncrease = gains.armorIncrease = 0;
  }
}

engine::Event<const SkillDataRuntimeCommon&>& OnSkillRaised() {
  static engine::Scoped<engine::Event<const SkillDataRuntimeCommon&>> event(engine::Scope::App);
  return *event;
}

void RaiseSkill(ItemSkill skill) {
  const SkillDataRuntimeCommon* data = Current().skillActiveByRequire.GetSkillData(skill);
  // Listeners receive a reference into the loadout's own list, which the next refresh clears, so
  // they should copy what they need later.
  if (data && GetSkillTypeBySkillName(skill) == SkillType::ActiveByRequire) OnSkillRaised().Raise(*data);
}

// --- Other players ---

void AddItemEquippedDatasOtherUser(const std::string& userId, OtherLoadouts data) {
  // A later fetch replaces the player's whole record; data without a user id is dropped.
  if (!userId.empty()) loadouts->itemEquippedOnOtherUserDict[userId] = std::move(data);
}

const OtherLoadouts* GetItemEquippedOnOtherUser(const std::string& userId) {
  const auto found = loadouts->itemEquippedOnOtherUserDict.find(userId);
  // Records of other players may be added without harm to this pointer, but a new fetch for the
  // same player overwrites what it shows.
  return found == loadouts->itemEquippedOnOtherUserDict.end() ? nullptr : &found->second;
}

}  // namespace ItemEquippedDataManager
}  // namespace game::ships
