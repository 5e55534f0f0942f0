/*
 * Gives the panels their common helpers: reading a number from a field, emptying the inventory,
 * dropping boosters and switching damage off and on. They keep no state of their own; the switch
 * for damage lives on the ship, so panels that use it flip the same one.
 */
#include "game/devtools/panels/panel.h"

#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/battle/player/player.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"

namespace game::devtools {

// Stands on the ship, so that it ends with the battle.
struct Invulnerability : engine::Component {
  engine::Token held;
};
DESCRIBE(Invulnerability);

std::optional<int> Panel::IntegerIn(const engine::InputField& field) {
  const std::optional<int> number = engine::ParseInt(field.text);
  if (!number) engine::LogError(field.object->name.Text() + ": '" + field.text + "' is no whole number");
  return number;
}

void Panel::BurnInventory() {
  std::vector<std::string> ids;
  // The ids are copied before the removal, because the request to the server still needs them
  // afterwards.
  for (const ships::Item* item : ships::InventoryRuntimeManager::GetAllItems()) ids.push_back(item->data.id);
  if (ids.empty()) return;
  ships::InventoryRuntimeManager::RemoveItemsInInventory(ids);
  ships::EquipmentWSExtension::BurnItemReq(ids);
}

void Panel::Drop(DropBoosterType type, engine::Vec3 at) {
  if (DropBonus()) DropBonus()->DropItem(type, at, 100);
}

void Panel::ToggleCanTakeDamage() {
  const engine::Ref<Player> ship = Player::Instance();
  if (!ship) return;
  engine::Token& held = ship->object->GetOrAdd<Invulnerability>().held;
  // The first call holds a token from the ship; the next replaces it with an empty one, which
  // gives it up.
  held = held ? engine::Token() : ship->untouchable.Ask();
}

}  // namespace game::devtools
