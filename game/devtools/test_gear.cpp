// The buttons of ./play --scene TestShip that try wings, equipment weapons, set orbs, the virtual shield and
// skies, whatever the account owns. For pictures, GEAR_WING, GEAR_WEAPON, GEAR_SET and GEAR_SKY say how often
// each button is pressed at the start.
#include <cstdlib>

#include "game/battle/backdrop/bg_manager.h"
#include "game/battle/gear/virtual_shield.h"
#include "game/battle/gear/weapons/weapon_ship_manager.h"
#include "game/battle/gear/wings.h"
#include "game/battle/gear/winter_wyvern.h"

namespace game {

using namespace engine;

class TestGear : public Component {
 public:
  static constexpr int kOrder = -50;  // before the ship and the sky ask for the mode

  std::vector<TemplateRef> skies;

  void Created() override { GameManager::Instance()->modePlay = GamePlayMode::Campaign; }
  void Start() override { After(0.2f, &TestGear::PressAsAsked); }

  void NextWing() { gear::WingGameplayManager::Instance()->Wear(static_cast<ships::WingType>(++wing % 5)); }

  // The four kinds, and then the same in the next grade.
  void NextWeapon() {
    using enum ships::ItemName;
    using enum ItemRarity;
    constexpr std::array kNames{ThunderCannon, FireRocket, LaserGun, BlastBomb};
    constexpr std::array kRarities{Mythical, Legendary, Immortal};
    Objects().FindFirst<gear::WeaponShipManager>()->Mount(
        {.name = kNames[weapon % 4], .rarity = kRarities[weapon / 4 % 3]});
    ++weapon;
  }

  // Two, three and four orbs, then the virtual shield too.
  void NextSet() {
    Objects().FindFirst<gear::SetSkillRuntime>()->ShowRing().Arrange(std::min(2 + set % 4, 4));
    gear::VirtualShieldUI::Instance()->SetShare(set++ % 4 == 3 ? 0.25f : 0);
  }

  void NextSky() {
    BGManager& maps = *BGManager::Instance();
    for (SceneObject* map : std::vector(maps.object->Children())) Destroy(*map);
    maps.LoadMapByRef(skies[sky++ % skies.size()]);
    maps.object->Children().back()->Find("Clouds")->SetActive(false);
  }

 private:
  void PressAsAsked() {
    const std::pair<const char*, void (TestGear::*)()> buttons[] = {{"GEAR_WING", &TestGear::NextWing},
                                                                    {"GEAR_WEAPON", &TestGear::NextWeapon},
                                                                    {"GEAR_SET", &TestGear::NextSet},
                                                                    {"GEAR_SKY", &TestGear::NextSky}};
    for (const auto& [name, press] : buttons) {
      const char* times = std::getenv(name);
      for (int left = times ? std::atoi(times) : 0; left > 0; --left) (this->*press)();
    }
  }

  int wing = 0, weapon = 0, set = 0;
  size_t sky = 0;
};
DESCRIBE(TestGear, skies, NextWing, NextWeapon, NextSet, NextSky);

}  // namespace game
