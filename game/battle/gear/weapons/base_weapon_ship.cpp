/*
 * Holds what the extra weapons share: choosing numbers by rarity, working the launchers and
 * finding enemies. Setup has to store the item first, because the rarity index and the damage are
 * read from it. A Fire routine that uses the launchers calls Show, Shoot and Hide, and waits for
 * the length of the matching animation after Show and after each Shoot.
 */
#include "game/battle/gear/weapons/base_weapon_ship.h"

#include "engine/collision/collisions.h"
#include "game/battle/player/ship_data_runtime_provider.h"
#include "game/core/constants.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"

namespace game::gear {

DESCRIBE(BaseWeaponShip, onSound, offSound, fireSound, weapons, muzzleVfxs, timeCD);

int BaseWeaponShip::GetIndexByRarity() const {
  using enum ItemRarity;
  const ItemRarity rarity = weaponData.rarity;
  return rarity == Immortal ? 3 : rarity == Legendary ? 2 : rarity == Mythical || rarity == Unique ? 1 : 0;
}

float BaseWeaponShip::Damage(const ByRarity& ratio) const {
  // Read anew on each call, so a change in the ship's damage counts from the next call: ratio 2 at
  // 50 damage gives 100.
  return ratio[GetIndexByRarity()] * ShipDataRuntimeProvider::DmgCurrent();
}

void BaseWeaponShip::SetSkin(ItemRarity rarity) {
  constexpr const char* kSkins[] = {"default", "0", "0", "1-uncom", "1-uncom", "2-epic", "3-mythic"};
  // The rarity's number is the place in the table, so the order of the names matters: 5 gives
  // "2-epic". A number outside the table gives "default".
  const auto place = static_cast<size_t>(rarity);
  for (const auto& launcher : weapons)
    launcher->SetSkin(place < std::size(kSkins) ? kSkins[place] : "default");
}

void BaseWeaponShip::Show() {
  // Hide may have left a Disable waiting; it would switch the launchers off in the middle of this
  // firing.
  Cancel(&BaseWeaponShip::Disable);
  for (const auto& launcher : weapons) {
    launcher->object->SetActive(true);
    launcher->Play("start");
  }
  onSound.PlaySound();
}

void BaseWeaponShip::Shoot(bool loop) {
  for (const auto& launcher : weapons) launcher->Play("shoot", {.loop = loop});
  for (const auto& muzzle : muzzleVfxs) muzzle->Play();
  fireSound.PlaySound();
}

void BaseWeaponShip::Hide() {
  for (const auto& launcher : weapons) launcher->Play("end");
  offSound.PlaySound();
  // The launchers stay active until their end animation has run, or it would not be seen.
  After(GetHideAnimTime(), &BaseWeaponShip::Disable);
}

void BaseWeaponShip::Disable() {
  for (const auto& launcher : weapons) launcher->object->SetActive(false);
}

std::vector<engine::LifeRef<SceneObject>> BaseWeaponShip::ScanEnemies(size_t most) {
  const auto& corners = UIPosToWorld::Get().corners;
  // Corners 0 and 2 are opposite ones: (-3, -5) and (3, 5) give a box centred on (0, 0), 6 wide
  // and 10 high.
  const auto screen = engine::Probe::Box((corners[0] + corners[2]).XY() / 2, (corners[2] - corners[0]).XY());
  std::vector<engine::LifeRef<SceneObject>> found;
  for (const engine::Hit& hit : engine::Colliders().All(screen, Layers::EnemyPhysic())) {
    if (found.size() < most) found.push_back(hit.collider->object);
  }
  return found;
}

SceneObject* BaseWeaponShip::PickEnemy(const std::vector<engine::LifeRef<SceneObject>>& enemies) {
  return enemies.empty() ? nullptr : enemies[Rules().Below(static_cast<int>(enemies.size()) - 1)].Get();
}

}  // namespace game::gear
