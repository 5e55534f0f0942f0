// The extra weapon of a ship whose weapon item is Mythical or better. WeaponShipManager creates it and runs
// its Fire routine once per cooldown.
#pragma once

#include "engine/particles/effect.h"
#include "engine/skeleton/skeleton.h"
#include "game/battle/field/damage.h"
#include "game/fx/sound_fx.h"
#include "game/state/ships/equipment/item.h"

namespace game::gear {

class BaseWeaponShip : public Component {
 public:
  using ByRarity = std::array<float, 4>;  // see GetIndexByRarity

  SoundFxToPlay onSound, offSound, fireSound;
  std::vector<engine::Ref<engine::Skeleton>> weapons;  // the launchers, seen only while it fires
  std::vector<engine::Ref<engine::Effect>> muzzleVfxs;
  float timeCD = 5;

  virtual void Setup(const ships::ItemData& item) { weaponData = item; }
  virtual engine::Routine Fire() = 0;
  virtual float GetTimeCD() const { return timeCD; }  // seconds between two firings
  // 0 up to Epic, 1 for Mythical and Unique, 2 for Legendary, 3 for Immortal.
  int GetIndexByRarity() const;

  // --- The launchers ---
  void SetSkin(ItemRarity rarity);
  void Show();
  void Hide();
  float GetShowAnimTime() const { return AnimTime("start"); }
  float GetFireAnimTime() const { return AnimTime("shoot"); }
  float GetHideAnimTime() const { return AnimTime("end"); }

 protected:
  float Damage(const ByRarity& ratio) const;  // the main gun's present damage times the ratio
  void Shoot(bool loop = false);              // the launchers' animation, muzzle flashes and sound

  static bool IsScanDue() { return engine::Time().tick % 60 == 0; }
  static std::vector<engine::LifeRef<SceneObject>> ScanEnemies(size_t most);  // on the screen
  // A random one but the last, unless that is the only one; nullptr if it is gone or there is none.
  static SceneObject* PickEnemy(const std::vector<engine::LifeRef<SceneObject>>& enemies);

 private:
  float AnimTime(engine::Name name) const { return weapons.empty() ? 0 : weapons[0]->Length(name); }
  void Disable();

  ships::ItemData weaponData;
};

}  // namespace game::gear
