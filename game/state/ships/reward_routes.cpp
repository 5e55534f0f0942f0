// How rewards become ships, wings and revive items.
#include <list>

#include "game/data/currency/currency_data.h"
#include "game/state/rewards/claim.h"
#include "game/state/ships/materials.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wings.h"

namespace game::ships {
namespace {

// Built once at program start and kept until its end. A list never moves its elements, so each
// handler stays where it was made.
const std::list<RewardHandler> shipAndWingRoutes = [] {
  std::list<RewardHandler> routes;
  for (const ShipIndex ship : kAllShips) {
    // The amount is ignored. A ship that is already owned keeps its level, since UnlockShip only
    // ever raises it to 1.
    routes.emplace_back(rewards::RewardOf(ship),
                        [ship](int) { ShipDataManager::UnlockShipButNotSelect(ship); });
  }
  for (const WingType wing : engine::AllValues<WingType>()) {
    if (wing == WingType::WingBase) continue;  // it stands for no wing, and is only shown
    // The reward is found by the wing's name, so each wing but the base needs a reward item of the
    // same name.
    routes.emplace_back(engine::FromName<RewardItem>(engine::NameOf(wing)).value(),
                        [wing](int) { WingManager::CollectWing(wing); });
  }
  return routes;
}();

const rewards::GiftRoute materialRoute(rewards::MaterialType::Other, [](const rewards::GiftData& gift) {
  BrinMaterialData::ChangeMaterial(gift.typeOtherMaterial, gift.materialNum);
});

}  // namespace
}  // namespace game::ships
