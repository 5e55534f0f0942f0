// The eight ships side by side, as they fly and fire: ./play --scene TestParade
#include "engine/object/game.h"
#include "engine/ui/label.h"
#include "game/battle/player/look/ship_animation.h"
#include "game/battle/player/weapons/ship_weapon.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

using namespace engine;

// Created fills places and models in the order of ships, and Update relies on one index fitting
// both. That order must also be that of ShipIndex, or the nameplates show the wrong names.
class ShipParade : public Component {
 public:
  std::vector<TemplateRef> ships;
  TemplateRef nameplate;
  Vec2 spacing{1.7f, 3.4f};
  float sway = 0.35f;  // units to each side
  float scale = 1.3f;

  void Created() override {
    for (int i = 0; i < static_cast<int>(ships.size()); ++i) {
      // Four to a row, centred on the parent: ship 0 stands at (-2.55, 1.7), ship 5 at (-0.85,
      // -1.7). The integer division i / 4 gives the row.
      const Vec3 at{(i % 4 - 1.5f) * spacing.x, (0.5f - i / 4) * spacing.y};
      places.push_back(at);
      // Cloned inactive, so that the weapon is already off when the model becomes active below.
      SceneObject& model = Clone(*ships[i], {.parent = object, .position = at, .active = false});
      if (ShipWeapon* weapon = model.Get<ShipWeapon>()) weapon->SetEnabled(false);  // it needs a battle
      model.SetScale(scale);
      model.SetActive(true);
      models.push_back(model.Get<ShipAnimation>());
      // A child of the parade and not of the model, so it neither sways nor scales with the ship.
      Clone(*nameplate, {.parent = object, .position = at - Vec3{0, 1.25f}})
          .Get<Label>()
          ->SetText(ShipDataManager::GetShipNameTxt(ShipIndex(i)));
    }
  }
  void Update() override {
    const float now = static_cast<float>(Time().time);
    for (int i = 0; i < static_cast<int>(models.size()); ++i) {
      const float phase = now * 2 + static_cast<float>(i) * 0.7f;
      models[i]->object->SetPosition(places[i] +
                                     Vec3{std::sin(phase) * sway, std::sin(phase * 0.7f) * sway * 0.5f});
      // The cosine is the direction of the sideways sine: strongest in the middle, zero at the
      // turning points.
      models[i]->Bank(std::cos(phase));
      // A recoil every 40 ticks for each ship, 5 ticks apart: ship 0 at tick 40, ship 7 at 45,
      // ship 6 at 50.
      if ((Time().tick + i * 5) % 40 == 0) models[i]->Recoil();
    }
  }

 private:
  std::vector<Vec3> places;
  std::vector<Ref<ShipAnimation>> models;
};
DESCRIBE(ShipParade, ships, nameplate, spacing, sway, scale);

}  // namespace game
