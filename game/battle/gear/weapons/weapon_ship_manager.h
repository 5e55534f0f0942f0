// Creates the extra weapon of the item that the first ship of a battle wears, and fires it on its cooldown.
#pragma once

#include "engine/object/template.h"
#include "game/battle/gear/weapons/base_weapon_ship.h"

namespace game::gear {

class WeaponShipManager : public Component {
 public:
  // By grade: 2 for Mythical and Unique, 3 for Legendary, 4 for Immortal.
  std::vector<engine::TemplateRef> gunWeaponRefs, cannonWeaponRefs, rocketWeaponRefs, bombWeaponRefs;

  // Replaces the present weapon. An item below Mythical brings none.
  void Mount(const ships::ItemData& item);

  void Start() override;
  void Update() override;

 private:
  void MountWornItem();
  void GetReady() { isReady = true; }

  engine::Ref<BaseWeaponShip> weapon;
  float timeCDRuntime = 0;  // seconds until the next shot
  bool isReady = false;
};

}  // namespace game::gear
