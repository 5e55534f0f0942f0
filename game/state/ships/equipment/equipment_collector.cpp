#include "engine/object/game.h"
#include "game/net/login/login.h"
#include "game/state/rewards/owed_equipment.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"

namespace game::ships {

// Gets the equipment that the player is owed from the server: when it is won, and after each login.
class EquipmentCollector : public engine::Component {
 public:
  void Created() override {
    Login::Get().ended.Add(this, &EquipmentCollector::Collect);
    Owed::Grown().Add(this, &EquipmentCollector::Collect);
  }

 private:
  using Owed = rewards::OwedEquipment;

  void Collect() {
    if (!std::exchange(isCollecting, true)) Run(CollectAll());
  }

  engine::Routine CollectAll() {
    while (!Owed::Get().waiting.empty() || !Owed::Get().ordered.empty()) {
      if (!co_await EquipmentWSExtension::CreateFetchItemReq(Overlay::None)) break;
      const std::vector<ClaimRequestData> orders = NextOrders();
      if (!orders.empty() && !co_await EquipmentWSExtension::ClaimListItemByCustomData(orders)) break;
      Owed::Get().ordered.clear();
      Owed::Get().ownedBeforeOrder.clear();
      Owed::Get().Save();
    }
    isCollecting = false;
  }

  // An order has no id by which the server could tell a repetition. So one whose answer was lost is made
  // again only if the inventory has gained nothing since. It is on the disk before it goes out.
  static std::vector<ClaimRequestData> NextOrders() {
    Owed& owed = Owed::Get();
    rewards::ItemIds owned;
    for (const Item* item : InventoryRuntimeManager::GetAllItems()) owned.push_back(item->data.id);
    const auto isNew = [&](const std::string& id) {
      return std::ranges::count(owed.ownedBeforeOrder, id) == 0;
    };
    if (std::ranges::any_of(owned, isNew)) owed.ordered.clear();
    for (const rewards::RewardBonus& entry : std::exchange(owed.waiting, {}))
      rewards::AddUp(owed.ordered, entry);
    owed.ownedBeforeOrder = std::move(owned);
    owed.Save();

    std::vector<ClaimRequestData> orders;
    for (const auto& [item, amount] : owed.ordered) {
      const auto [rarity, tier, type] = rewards::ConvertRewardItemData(item);
      orders.insert(orders.end(), amount,
                    {.type = type, .rarity = rarity, .tier = tier, .modifierIds = std::vector<int>()});
    }
    return orders;
  }

  bool isCollecting = false;
};
DESCRIBE(EquipmentCollector);

}  // namespace game::ships
