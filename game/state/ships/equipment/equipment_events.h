// What screens and battles hear of the player's equipment. Each is raised after the inventory has changed.
//
//   EquipmentEvents().upgraded.Add(this, &ItemDetail::Refresh);
#pragma once

#include "engine/event/event.h"
#include "engine/object/scoped.h"
#include "game/core/game_event_manager.h"
#include "game/state/ships/equipment/item.h"

namespace game::ships {

struct EquipmentEventList {
  engine::Event<> inventoryChanged;          // in any way
  engine::Event<ShipNumber> loadoutChanged;  // what the ship wears, or the level of it
  engine::Event<const ItemData&> upgraded;
  engine::Event<> onFetchItemsDoneEvent;  // another player's loadouts have come
  // Found in a battle. The player has it already; the battle shows it.
  engine::Event<const ItemData&> droppedInBattle;
};

inline EquipmentEventList& EquipmentEvents() {
  static engine::Scoped<EquipmentEventList> events(engine::Scope::App);
  return *events;
}

// An open inventory shows its items anew.
inline void RefreshInventoryScreen() {
  GameEventManager::TriggerIntEvent(KtCommonDatas::RefreshInventoryUI, 1);
}

}  // namespace game::ships
