/*
 * Mounts the worn weapon item one real second after the start and lets it fire from five seconds
 * on. Update counts the cooldown down and then runs the weapon's Fire routine on the weapon
 * itself. The count stands still until firing is allowed and while the ship is dead.
 */
#include "game/battle/gear/weapons/weapon_ship_manager.h"

#include "game/battle/player/ship_data_runtime_provider.h"
#include "game/state/ships/equipment/loadout.h"

namespace game::gear {

DESCRIBE(WeaponShipManager, gunWeaponRefs, cannonWeaponRefs, rocketWeaponRefs, bombWeaponRefs);

void WeaponShipManager::Start() {
  After(1, &WeaponShipManager::MountWornItem, engine::TimeKind::Real);
  After(5, &WeaponShipManager::GetReady);
}

void WeaponShipManager::MountWornItem() {
  if (const ships::Item* item = ships::ItemEquippedDataManager::Current().Worn(ItemType::Weapon))
    Mount(item->data);
}

void WeaponShipManager::Mount(const ships::ItemData& item) {
  using enum ItemRarity;
  if (weapon) Destroy(*weapon->object);
  weapon = nullptr;
  if (item.rarity < Mythical || item.rarity > Immortal) return;
  // Used directly as an index, so a list needs five entries to serve Immortal; at() throws if it
  // is shorter.
  const int grade = item.rarity == Immortal ? 4 : item.rarity == Legendary ? 3 : 2;
  // The order must match the numbers of the weapon types.
  const std::array byKind{&cannonWeaponRefs, &rocketWeaponRefs, &gunWeaponRefs, &bombWeaponRefs};
  const auto& refs = *byKind[static_cast<int>(ships::GetWeaponType(item.name))];
  weapon = Clone(*refs.at(grade), {.parent = object}).Get<BaseWeaponShip>();
  weapon->Setup(item);
  // Setup may change the cooldown, so it is asked for afterwards. The first wait is half: 2.5 s
  // for a cooldown of 5.
  timeCDRuntime = weapon->GetTimeCD() / 2;
}

void WeaponShipManager::Update() {
  if (!isReady || !weapon || ShipDataRuntimeProvider::IsDie()) return;
  if (timeCDRuntime > 0) {
    timeCDRuntime -= engine::Time().delta;
    return;
  }
  // Restarted before Fire runs, so the time that the firing takes is part of the cooldown.
  timeCDRuntime = weapon->GetTimeCD();
  weapon->Run(weapon->Fire());
}

}  // namespace game::gear
