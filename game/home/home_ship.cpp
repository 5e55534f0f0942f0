/*
 * Shows the favourite ship and keeps it moving: Enabled tweens `away` from -8 to 0, while Update
 * adds it to a drift around `rest`, so the ship already sways as it rises into place.
 */
#include "game/home/home_ship.h"

#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "game/app/menu_hub.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

using engine::Ease;
using engine::Tween;

void HomeShip::Enabled() {
  VelmOther::GetShipSkeletonData(ShipDataManager::GetFavShipIndex(), *object->GetBelow<engine::Skeleton>());
  rest = object->Position();
  Tween(this).To(&HomeShip::away, 0, 1.2f).Ease(Ease::OutCubic);
}

void HomeShip::Update() {
  time += engine::Time().delta;
  object->SetPosition(rest + engine::Vec3{std::sin(time * 0.7f) * sway, std::sin(time * 1.3f) * rise + away});
  object->SetAngle(std::cos(time * 0.7f) * -5);
}

DESCRIBE(HomeShip, sway, rise);

}  // namespace game
