// How rewards become ships, wings, equipment and revive items.
#include <list>

#include "engine/object/game.h"
#include "game/data/currency/currency_data.h"
#include "game/state/rewards/claim.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/materials.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wings.h"

namespace game::ships {
namespace {

RewardItem RewardNamed(const std::string& name) { return engine::FromName<RewardItem>(name).value(); }

const std::list<RewardHandler> shipAndWingRoutes = [] {
  std::list<RewardHandler> routes;
  for (const ShipIndex ship : kAllShips) {
    routes.emplace_back(RewardNamed("ship_" + std::to_string(ship.Number().value)),
                        [ship](int) { ShipDataManager::UnlockShipButNotSelect(ship); });
  }
  for (const WingType wing : engine::AllValues<WingType>()) {
    if (wing == WingType::WingBase) continue;  // it stands for no wing, and is only shown
    routes.emplace_back(RewardNamed(engine::NameOf(wing)), [wing](int) { WingManager::CollectWing(wing); });
  }
  return routes;
}();

engine::Routine OrderEquipment(std::vector<ClaimRequestData> orders,
                               engine::Callback<const rewards::ItemIds&> done) {
  const auto claimed = co_await EquipmentWSExtension::ClaimListItemByCustomData(orders);
  rewards::ItemIds ids;
  for (const ItemRawData& item : claimed->d) {
    if (InventoryRuntimeManager::GetItemByID(item.id)) ids.push_back(item.id);
  }
  done(ids);
}

const rewards::EquipmentRoute equipmentRoute([](const std::vector<rewards::EquipmentOrder>& wanted,
                                                engine::Callback<const rewards::ItemIds&> done) {
  std::vector<ClaimRequestData> orders;
  for (const auto& [rarity, tier, type] : wanted)
    orders.push_back({.type = type, .rarity = rarity, .tier = tier, .modifierIds = std::vector<int>()});
  engine::App().Keep(OrderEquipment(std::move(orders), std::move(done)));
});

const rewards::GiftRoute materialRoute(rewards::MaterialType::Other, [](const rewards::GiftData& gift) {
  BrinMaterialData::ChangeMaterial(gift.typeOtherMaterial, gift.materialNum);
});

}  // namespace
}  // namespace game::ships
